/*
 * Drives the vibration motor and stores the player's choice to allow it. AndroidVibrate only moves
 * a shared end time and makes sure that one routine runs; that routine starts the motor for the
 * time left, waits that long and looks again. The settings module copies its stored value to
 * Vibrator.Active, which is checked before the motor is started.
 */
using System.Collections;

namespace Zentro;

public interface IVibratorService
{
    void Vibrate(long milliseconds);

    void Cancel();
}

/// <summary>
/// Makes the device vibrate. <see cref="AndroidVibrate"/> merges vibrations that overlap, so that the motor doesn't stop and start again.
/// </summary>
public static class Vibrator
{
    public enum iOSVibrateType
    {
        Pop,
        Peek,
        Nope,
    }

    const long PlainMilliseconds = 500;

    /// <summary>The device's vibration motor. A desktop has none, so it is null there.</summary>
    public static IVibratorService? vibrator;

    static float androidVibrateUntil;
    static bool _running;

    public static bool Active { get; set; } = true;

    public static bool HasVibrator() => vibrator is not null;

    public static void AndroidVibrate(float seconds)
    {
        if (!Active || vibrator is null)
            return;

        // The later end wins. With an end at 10.5, a call at 10.2 for 0.1 s changes nothing, while
        // one at 10.4 for 0.5 s moves the end to 10.9; the routine then wakes at about 10.5 and
        // vibrates for the remaining 0.4 s.
        androidVibrateUntil = MathF.Max(androidVibrateUntil, Time.Real + seconds);
        // Run executes the first step at once, so the motor starts and the flag is set within this
        // call.
        if (!_running)
            Vibrating(vibrator).Run();
    }

    public static void AndroidVibrateCancel() => vibrator?.Cancel();

    /// <summary>Has no effect, because the game reports Android as its platform.</summary>
    public static void iOSVibrate(iOSVibrateType type)
    {
    }

    public static void Vibrate() => AndroidVibrate(0.1f);

    public static void VibrateWithPower(float power) => AndroidVibrate(0.02f);

    /// <summary>Starts a vibration of standard length, which isn't merged with others.</summary>
    public static void EngineVibrate()
    {
        if (Active)
            vibrator?.Vibrate(PlainMilliseconds);
    }

    [OnLaunch(1000)]
    static void Start()
    {
        const string group = "Vibrator";
        if (!OnceAccess.GetAccess("Vibrator"))
            return;

        DebugPanel.Log("Vibrate", group, Vibrate);
        foreach (var seconds in new[] { 0.01f, 0.03f, 0.1f, 0.2f, 0.5f, 0.7f, 1, 2 })
            DebugPanel.Log("Vibrate {0} s.".FormatText(seconds), group, () => AndroidVibrate(seconds));
    }

    static IEnumerator Vibrating(IVibratorService motor)
    {
        _running = true;
        while (Active && androidVibrateUntil - Time.Real is > 0 and var left)
        {
            motor.Vibrate((long)MathF.Round(left * 1000));
            // Waits in real time, like the end time, so the game's time scale doesn't matter.
            yield return new WaitTimeSpan(left);
        }
        _running = false;
    }
}

public static class VibratorUtils
{
    public static void VibrateWithPower(float power)
    {
        Vibrator.iOSVibrate(power >= 0.7f ? Vibrator.iOSVibrateType.Peek : Vibrator.iOSVibrateType.Pop);
        Vibrator.VibrateWithPower(power);
    }
}

public sealed class VibratorSettings : SettingsModule
{
    public bool vibeEnabled { get; private set; } = true;

    public override void Initialize() => Vibrator.Active = vibeEnabled;

    public void SetVibeEnable(bool value)
    {
        // Set before the comparison, so Active follows the value even if the setting is unchanged.
        // It also decides whether the sample vibration below is felt: only switching on gives one.
        Vibrator.Active = value;
        if (value == vibeEnabled)
            return;
        vibeEnabled = value;
        SetDirty();
        Vibrator.AndroidVibrate(0.3f);
    }

    public override void Serialize(Writer writer) => writer.Write("vibe", vibeEnabled);

    /// <summary>
    /// Without a stored entry, the present value stays.
    /// </summary>
    public override void Deserialize(Reader reader) => vibeEnabled = reader.ReadOr("vibe", vibeEnabled);
}
