using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Tells the player why the program can't run.</summary>
public static partial class Complaint
{
    const uint ErrorIcon = 0x10;

    public static void Show(string reason)
    {
        Console.Error.WriteLine(reason);

        // Windows gives the program no terminal: where nobody catches what it writes, it would just not open.
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null)
            MessageBox(0, reason, Device.AppName, ErrorIcon);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
