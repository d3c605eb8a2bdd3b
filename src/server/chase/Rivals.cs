namespace Gemtide.Server;

/// <summary>The captains who sail against the player. Their points follow from the tournament's seed and how much of it has run.</summary>
static class Rivals
{
    // Every task's points are a multiple of this.
    const int Step = 5;

    // The field is under way when the player joins, so that there is a ranking to climb from the first hour.
    const double HeadStart = 0.06;

    /// <summary>The best first. No rival's points ever fall while the share rises from 0 to 1.</summary>
    public static (Captain Captain, int Points)[] At(double share, int seed, RivalNumbers numbers, IReadOnlyList<Captain> captains)
    {
        var random = new Random(seed);
        var drawn = captains.ToArray();
        random.Shuffle(drawn);
        var rivals = drawn.Take(numbers.Count).Select((captain, place) =>
        {
            var strength = (place + random.NextDouble()) / numbers.Count;
            var final = numbers.FewestPoints * Math.Pow((double)numbers.MostPoints / numbers.FewestPoints, strength);

            // Some start fast and some finish fast, so that places change.
            var run = Math.Pow(double.Lerp(HeadStart, 1, Math.Clamp(share, 0, 1)), double.Lerp(0.45, 1.1, random.NextDouble()));
            return (Captain: captain, Points: (int)(final * run / Step) * Step);
        });
        return [.. rivals.OrderByDescending(rival => rival.Points)];
    }
}
