namespace Gemtide.Engine;

/// <summary>Tells the player why the program can't run.</summary>
public static class Complaint
{
    // True if no terminal shows the message, for example after a double click on the program.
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
