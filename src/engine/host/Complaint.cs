namespace Gemtide.Engine;

/// <summary>Tells the player why the program can't run.</summary>
public static class Complaint
{
    // True if the player sees no terminal, for example after a double click. Without a message box, the game would just not open.
    static bool IsUnread => OperatingSystem.IsWindows()
        ? Console.OpenStandardError() == Stream.Null
        : Console.IsInputRedirected && Console.IsErrorRedirected;

    public static void Show(string reason)
    {
        Console.Error.WriteLine(reason);
        if (IsUnread)
            Sdl.ShowError(Device.AppName, reason);
    }
}
