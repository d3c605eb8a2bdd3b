/*
 * Offers haptic calls whose pulses do nothing, along with a saved on/off choice. VibratorSettings
 * owns the stored flag and copies it into Vibrator.Active, both in Initialize and on each
 * SetVibeEnable.
 */
namespace Zentro;

/// <summary>Haptic pulses. A desktop has no motor, so only the player's choice is kept.</summary>
public static class Vibrator
{
    public enum iOSVibrateType
    {
        Pop,
        Peek,
        Nope,
    }

    public static bool Active { get; set; } = true;

    public static bool HasVibrator() => false;

    public static void AndroidVibrate(float seconds)
    {
    }

    public static void iOSVibrate(iOSVibrateType type)
    {
    }

    public static void Vibrate() => AndroidVibrate(0.1f);

    public static void VibrateWithPower(float power) => AndroidVibrate(0.02f);
}

public sealed class VibratorSettings : SettingsModule
{
    bool vibeEnabled = true;

    public override void Initialize() => Vibrator.Active = vibeEnabled;

    public void SetVibeEnable(bool value)
    {
        // Set even when the stored flag is unchanged, because Active is public and may have been
        // switched elsewhere. Only a real change marks the settings dirty.
        Vibrator.Active = value;
        if (value == vibeEnabled)
            return;
        vibeEnabled = value;
        SetDirty();
    }

    public override void Serialize(Writer writer) => writer.Write("vibe", vibeEnabled);

    public override void Deserialize(Reader reader) => reader.Read("vibe", ref vibeEnabled);
}
