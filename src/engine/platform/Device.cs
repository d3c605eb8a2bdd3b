using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>The program, and the machine on which it runs.</summary>
public static class Device
{
    public const string Platform = "Android";
    public const string AppId = "com.vexo.gemtide";
    public const string AppName = "Gemtide";
    public const string Company = "Vexo";

    /// <summary>The number of English in the enum <c>Zentro.Language</c>.</summary>
    public const int Language = 10;

    public static bool IsRunning { get; internal set; }
    public static bool IsDebugBuild { get; set; }
    public static string Version { get; set; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    /// <summary>
    /// Stays the same until the player's data folder is deleted. Whoever knows this id can log in as the player, so never write it to a
    /// log.
    /// </summary>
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

    /// <summary>Set this to true to end the program after the current frame. Thread-safe.</summary>
    internal static bool WantsToQuit { get; set; }

    internal static Action<Uri> Browser { get; set; } =
        address => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    internal static event Action<string>? Copied;

    /// <summary>
    /// The text that the game copied last, even if the system's clipboard holds another by now. Setting it also fills the system's
    /// clipboard.
    /// </summary>
    public static string Clipboard
    {
        get;
        set
        {
            field = value;
            Copied?.Invoke(value);
        }
    } = "";

    /// <summary>Like <see cref="Id"/>, but different for each purpose. None of these secrets reveals another.</summary>
    public static string SecretFor(string purpose) => Secrets.For(purpose);

    public static void Quit() => WantsToQuit = true;

    /// <summary>Opens web and mail addresses only. An address of another kind could make the system start a program.</summary>
    /// <returns>False if the address isn't allowed, or no program can open it.</returns>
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
