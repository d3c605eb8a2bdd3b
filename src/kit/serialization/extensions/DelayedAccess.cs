namespace Zentro;

/// <summary>A gate that opens at most once an interval.</summary>
public sealed class DelayedAccess
{
    public enum AccessMoment
    {
        /// <summary>Open at first.</summary>
        Delayed,

        /// <summary>The first interval starts now.</summary>
        ThisMoment,

        /// <summary>Opens somewhere within the first interval, so that gates made together don't open together.</summary>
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

    // Not the time of day, which may be set back.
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
