namespace Zentro;

/// <summary>Provides the current time. Check <see cref="HasTime"/> first, because the time may not be known yet.</summary>
public interface ITimeProvider
{
    bool HasTime { get; }
    DateTime Now { get; }
    DateTime UTCNow { get; }
}

public sealed class SystemTimeProvider : ITimeProvider
{
    public bool HasTime => true;

    public DateTime Now => UTCNow.ToLocalTime();

    public DateTime UTCNow => Clock.UtcNow;
}
