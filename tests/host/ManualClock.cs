namespace Gemtide.Testing;

/// <summary>
/// A clock that moves only when it is told to. The server gets the same clock, so that game and server agree on the time.
/// </summary>
/// <param name="start">
/// The date at which the clock starts, in UTC. The default is noon on an ordinary day, so that tests don't depend on the time of day.
/// </param>
public sealed class ManualClock(DateTime? start = null) : TimeProvider
{
    long _start = (start ?? new DateTime(2026, 5, 13, 12, 0, 0)).Ticks;
    long _ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _start) + GetTimestamp(), TimeSpan.Zero);

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan span) => Interlocked.Add(ref _ticks, span.Ticks);

    /// <summary>Changes the date although no time has passed, as when somebody sets the system's clock.</summary>
    public void Shift(TimeSpan span) => Interlocked.Add(ref _start, span.Ticks);
}
