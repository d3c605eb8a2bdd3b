namespace Gemtide.Testing;

/// <summary>A clock that moves only when it is told to. Give it to the server too, and both sides agree on the time.</summary>
public sealed class ManualClock : TimeProvider
{
    long _start = DateTime.UtcNow.Ticks;
    long _ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _start) + GetTimestamp(), TimeSpan.Zero);

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan span) => Interlocked.Add(ref _ticks, span.Ticks);

    /// <summary>As when the system's clock is set: the date changes, but no time has passed.</summary>
    public void Shift(TimeSpan span) => Interlocked.Add(ref _start, span.Ticks);
}
