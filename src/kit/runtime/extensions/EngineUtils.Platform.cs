using System.Collections;

namespace Zentro;

public enum DeviceType
{
    Phone,
    Tablet,
    Desktop,
}

public static partial class EngineUtils
{
    static readonly DelayedAccess frameAccess = new(1f / 30);

    /// <summary>
    /// Returns true at most thirty times a second. A long routine should call this in its loop and yield on true, so that a frame can be
    /// drawn.
    /// </summary>
    public static bool GetFrameAccess() => frameAccess.GetAccess();

    public static DeviceType GetDeviceType()
    {
        var isSquat = Math.Max(Screen.Width, Screen.Height) / Math.Min(Screen.Width, Screen.Height) < 2;
        return isSquat && Screen.Size.Length() / Screen.Dpi > 6.5f ? DeviceType.Tablet : DeviceType.Phone;
    }

    public static string ToText(this Enum flags) => string.Join('|', Enum.GetValues(flags.GetType()).Cast<Enum>().Where(flags.HasFlag));

    public static bool IsNumericType(this Type type) => Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal;

    /// <summary>Runs the actions in parallel, off the main thread, and waits until all have finished.</summary>
    public static IEnumerator ExecuteAsync(params IEnumerable<Action> actions)
    {
        var work = Background.Track(Task.WhenAll(actions.Select(Task.Run)));
        while (!work.IsCompleted)
            yield return null;
        work.GetAwaiter().GetResult();
    }
}
