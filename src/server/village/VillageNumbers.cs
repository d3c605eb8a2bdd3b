namespace Gemtide.Server;

/// <param name="Price">
/// The price of the first building's first level. All other prices are computed from it by the factors in <see cref="VillageNumbers"/>.
/// </param>
/// <param name="MaxMoves">The player's maximum of moves on this island.</param>
/// <param name="MaxShields">The player's maximum of shields on this island.</param>
/// <param name="Chest">The prizes for finishing the island.</param>
/// <param name="Steepness">
/// The power to which the factors in <see cref="VillageNumbers"/> are raised. A low one keeps an expensive island's last levels affordable.
/// </param>
sealed record IslandNumbers(
    long Price, int MaxMoves, int MaxShields, Deck ChestColour, Prize[] Chest, double Steepness = 1);

sealed record VillageNumbers(double[] BuildingFactors, double[] LevelFactors, IslandNumbers[] Islands) : IChecked
{
    /// <summary>The price of raising a building from this level to the next, rounded so that it is easy to read.</summary>
    public long Price(int island, int building, int level)
    {
        var (first, steepness) = (Islands[island - 1].Price, Islands[island - 1].Steepness);
        var exact = first * Math.Pow(BuildingFactors[building], steepness) * Math.Pow(LevelFactors[level], steepness);
        var step = Math.Pow(10, Math.Floor(Math.Log10(exact)) - 1);
        return (long)(Math.Round(exact / step) * step);
    }

    public void Check(NumberCheck check)
    {
        check.That(BuildingFactors.Length == VillageState.BuildingCount && BuildingFactors.Min() >= 1, "buildingFactors: 5, from 1 up.");
        check.That(LevelFactors.Length == Building.TopLevel && LevelFactors.Min() >= 1, "levelFactors: 5, from 1 up.");
        check.That(Islands.Length == check.Numbers<GameTuning>().Islands, "islands: needs one entry for each island.");
        foreach (var (index, island) in Islands.Index())
        {
            check.That(island is { Price: >= 10, MaxShields: >= 3 and <= 5 }, $"islands[{index}]: a price from 10 up, and 3 to 5 shields.");
            check.That(island.Steepness is >= 0 and <= 1, $"islands[{index}]: a steepness from 0 to 1.");
        }
        check.That(
            Islands.All(island => island is { ChestColour: not Deck.None, Chest.Length: >= 1 and <= 6 }),
            "islands: each needs a chest colour and 1 to 6 prizes.");
    }
}
