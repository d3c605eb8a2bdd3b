namespace Gemtide.Server;

/// <summary>
/// The captains (made-up players) who compete with the player. Their points are computed from the tournament's seed and elapsed time.
/// </summary>
static class Rivals
{
    // All tasks give multiples of 5 points, so a rival with any other number of points would look made up.
    const int Step = 5;

    // The rivals begin as if this share of the tournament had passed, so that the player has a ranking to climb at once.
    const double HeadStart = 0.06;

    /// <summary>The rivals and their points, the best first.</summary>
    /// <param name="share">How much of the tournament has passed, from 0 to 1.</param>
    public static (Captain Captain, int Points)[] At(double share, int seed, RivalNumbers numbers, IReadOnlyList<Captain> captains)
    {
        var random = new Random(seed);
        var drawn = captains.ToArray();
        random.Shuffle(drawn);
        var rivals = drawn.Take(numbers.Count).Select((captain, place) =>
        {
            var strength = (place + random.NextDouble()) / numbers.Count;
            var final = numbers.FewestPoints * Math.Pow((double)numbers.MostPoints / numbers.FewestPoints, strength);

            // Some rivals start fast and others finish fast, so that they overtake each other.
            var run = Math.Pow(double.Lerp(HeadStart, 1, Math.Clamp(share, 0, 1)), double.Lerp(0.45, 1.1, random.NextDouble()));
            return (Captain: captain, Points: (int)(final * run / Step) * Step);
        });
        return [.. rivals.OrderByDescending(rival => rival.Points)];
    }
}
