namespace Gemtide.Testing;

/// <summary>A clock that moves only when it is told to. Give it to the server too, and both sides agree on the time.</summary>
/// <param name="start">In UTC; the noon of an ordinary day if left out, so that a test runs alike at any hour.</param>
public sealed class ManualClock(DateTime? start = null) : TimeProvider
{
    long _start = (start ?? new DateTime(2026, 5, 13, 12, 0, 0)).Ticks;
    long _ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _start) + GetTimestamp(), TimeSpan.Zero);

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan span) => Interlocked.Add(ref _ticks, span.Ticks);

    /// <summary>As when the system's clock is set: the date changes, but no time has passed.</summary>
    public void Shift(TimeSpan span) => Interlocked.Add(ref _start, span.Ticks);
}
