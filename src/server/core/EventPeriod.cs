namespace Gemtide.Server;

/// <summary>One run of an event that repeats for ever. The next begins when the player is first seen after its end.</summary>
sealed record EventPeriod(int Number, DateTime End)
{
    public static EventPeriod After(EventPeriod? last, DateTime now, double hours) => new((last?.Number ?? 0) + 1, now.AddHours(hours));

    public bool IsOver(DateTime now) => End <= now + Call.Grace;

    /// <summary>With no more than a whole run left, whatever was done to the clock.</summary>
    public EventPeriod Within(DateTime now, double hours) => End > now.AddHours(hours) ? this with { End = now.AddHours(hours) } : this;
}
