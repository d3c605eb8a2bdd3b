namespace Gemtide.Engine;

/// <summary>The game's time in seconds. Jobs, tweens and animators use the unscaled time.</summary>
public static class Time
{
    public const float FixedDelta = 0.02f;

    /// <summary>The longest time by which one frame advances the game, so that it doesn't leap ahead after a stall.</summary>
    const float LongestFrame = 0.1f;

    /// <summary>A tolerance for rounding errors in the sum of the frame times.</summary>
    internal const double Slack = 1e-4;

    static double _scaled;
    static long _startedAt = Clock.Provider.GetTimestamp();

    public static float Now => (float)_scaled;
    public static float Delta { get; private set; }
    public static float UnscaledNow => (float)Exact;
    public static float UnscaledDelta { get; private set; }

    /// <summary>How long the frame really took, including a stall.</summary>
    public static float RealDelta { get; private set; }

    public static float Scale { get; set; } = 1;
    public static int Frame { get; private set; }

    /// <summary>
    /// The seconds since the game started, read from the clock. Unlike <see cref="UnscaledNow"/>, this value also rises within a frame.
    /// </summary>
    public static float Real => (float)Clock.Provider.GetElapsedTime(_startedAt).TotalSeconds;

    internal static double Exact { get; private set; }

    internal static bool HasReached(double moment) => Exact + Slack >= moment;

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        UnscaledDelta = Math.Min(seconds, LongestFrame);
        Delta = UnscaledDelta * Scale;
        Exact += UnscaledDelta;
        _scaled += Delta;
    }

    internal static void Reset()
    {
        Exact = 0;
        _scaled = 0;
        Delta = 0;
        UnscaledDelta = 0;
        Scale = 1;
        Frame = 0;
        _startedAt = Clock.Provider.GetTimestamp();
    }
}

/// <summary>The current date and time. Tests can replace the Provider.</summary>
public static class Clock
{
    public static TimeProvider Provider { get; set; } = TimeProvider.System;

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;
    public static DateTime LocalNow => DateTime.SpecifyKind(Provider.GetLocalNow().DateTime, DateTimeKind.Local);
    public static TimeSpan UtcOffset => Provider.GetLocalNow().Offset;
}
