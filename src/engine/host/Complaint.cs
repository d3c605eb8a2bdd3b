namespace Gemtide.Engine;

/// <summary>Tells the player why the program can't run.</summary>
public static class Complaint
{
    // Windows gives the program no terminal, nor does any desktop that starts it by a double click: it would just not open.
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
