namespace Gemtide.Testing;

/// <summary>A clock that moves only when it is told to. Give it to the server too, and both sides agree on the time.</summary>
public sealed class ManualClock : TimeProvider
{
    readonly DateTimeOffset _start = DateTimeOffset.UtcNow;
    long _ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => _start.AddTicks(GetTimestamp());

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan span) => Interlocked.Add(ref _ticks, span.Ticks);
}
