namespace Gemtide.Engine;

/// <summary>Thrown if this machine can't draw. The message says what to install.</summary>
public sealed class NoGraphicsException(Exception reason) : Exception(Advice, reason)
{
    internal static string Advice => OperatingSystem.IsLinux()
        ? "There is no graphics driver: install the packages libegl1 and libgl1 (their names in Debian and Ubuntu)."
        : "There is no graphics driver that knows OpenGL: install the newest one for this computer's graphics card.";
}
