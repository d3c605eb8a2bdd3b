namespace Zentro;

/// <summary>Limits how often something is done: <see cref="GetAccess"/> returns true at most once in each interval.</summary>
public sealed class DelayedAccess
{
    public enum AccessMoment
    {
        /// <summary>The first call of <see cref="GetAccess"/> returns true.</summary>
        Delayed,

        /// <summary>The first interval starts when the object is created.</summary>
        ThisMoment,

        /// <summary>
        /// Like <see cref="ThisMoment"/>, but the first interval is shorter by a random amount. So objects that are created together don't
        /// all act at once.
        /// </summary>
        Unsync,
    }

    readonly TimeSpan timeSpan;
    TimeSpan nextTime = TimeSpan.MinValue;

    public DelayedAccess(float delay, AccessMoment moment = AccessMoment.Delayed)
    {
        timeSpan = WholeMilliseconds(delay);
        if (moment == AccessMoment.ThisMoment)
            ResetTimer();
        else if (moment == AccessMoment.Unsync)
            nextTime = Now + WholeMilliseconds(ZRandom.main.Range(0f, delay));
    }

    // The time since a fixed moment. The time of day isn't used, because it can be set back.
    static TimeSpan Now => Clock.Provider.GetElapsedTime(0);

    public bool GetAccess()
    {
        if (Now < nextTime)
            return false;
        ResetTimer();
        return true;
    }

    public void ResetTimer() => nextTime = Now + timeSpan;

    static TimeSpan WholeMilliseconds(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));
}
