namespace Gemtide.Testing;

/// <summary>One session of play, from a login to the last move.</summary>
sealed class Sitting(int number, int level)
{
    public const int PerDay = 3;

    /// <summary>For each island, the number of the sitting by which it should be finished. A third more or less is fine.</summary>
    public static readonly int[] Pace = [1, 1, 1 * PerDay, 2 * PerDay, 4 * PerDay, 7 * PerDay, 11 * PerDay, 16 * PerDay];

    public int Number => number;
    public int Day => (number - 1) / PerDay + 1;
    public double Minutes { get; set; }
    public int Swaps { get; set; }
    public long MovesSpent { get; set; }

    /// <summary>The moves won back during the sitting, from packs, prizes and refills. Bought moves don't count.</summary>
    public long MovesBack { get; set; }

    public long CoinsEarned { get; set; }
    public int Raids { get; set; }
    public int Builds { get; set; }
    public int Collections { get; set; }

    public override string ToString() =>
        $"sitting {number}, island {level}: {Minutes:0.0} min, {Swaps} swaps, {MovesBack} of {MovesSpent} moves back, "
        + $"{CoinsEarned:N0} coins, {Raids} raids, {Builds} builds";
}
