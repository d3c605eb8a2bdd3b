namespace Gemtide.Server;

/// <summary>
/// One run of an event that is held again and again. After its end, the next run begins only when the player sends a request.
/// </summary>
sealed record EventPeriod(int Number, DateTime End)
{
    public static EventPeriod After(EventPeriod? last, DateTime now, double hours) => new((last?.Number ?? 0) + 1, now.AddHours(hours));

    public bool IsOver(DateTime now) => End <= now + Call.Grace;

    public EventPeriod Within(Call call, double hours) => this with { End = call.Within(TimeSpan.FromHours(hours), End) };
}
