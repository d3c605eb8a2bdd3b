using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>What the game is told about the machine: a phone, held upright.</summary>
public static class Device
{
    public const string Platform = "Android";
    public const string AppId = "com.vexo.gemtide";
    public const string AppName = "Gemtide";
    public const string Company = "Vexo";

    /// <summary>English, in the numbering of the game's language table.</summary>
    public const int Language = 10;

    public static bool IsRunning { get; internal set; }
    public static bool IsDebugBuild { get; set; }
    public static string Version { get; set; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    /// <summary>The same for as long as the player's folder lives. It is enough to log in, so it belongs in no log.</summary>
    public static string Id => Secrets.DeviceId;
    public static string Model => $"Desktop {RuntimeInformation.ProcessArchitecture}";
    public static string System => RuntimeInformation.OSDescription;

    public static double SecondsSinceProcessStart
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return (DateTime.Now - process.StartTime).TotalSeconds;
        }
    }

    /// <summary>Set from any thread; the host closes after the present frame.</summary>
    internal static bool WantsToQuit { get; set; }

    internal static Action<Uri> Browser { get; set; } =
        address => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    internal static event Action<string>? Copied;

    /// <summary>What the game copied last. Setting it fills the system's clipboard, which only the player's own paste reads.</summary>
    public static string Clipboard
    {
        get;
        set
        {
            field = value;
            Copied?.Invoke(value);
        }
    } = "";

    /// <summary>Like <see cref="Id"/>, but another one for each purpose, and none tells anything about the others.</summary>
    public static string SecretFor(string purpose) => Secrets.For(purpose);

    public static void Quit() => WantsToQuit = true;

    /// <summary>Web and mail only: addresses come from the server, and the shell would start programs too.</summary>
    /// <returns>False where no program for it was found.</returns>
    public static bool OpenAddress(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Info($"Not opened, since it is no web or mail address: {address}");
            return false;
        }
        try
        {
            Browser(uri);
            return true;
        }
        catch (Win32Exception failure)
        {
            Log.Warning($"No program here opens {uri}: {failure.Message}");
            return false;
        }
    }
}
