namespace Gemtide.Server;

sealed class Building
{
    public const int TopLevel = 5;

    public int Level { get; set; }
    public bool IsDamaged { get; set; }

    /// <summary>The id of the made-up player who damaged the building; 0 for none.</summary>
    public long Attacker { get; set; }

    /// <summary>
    /// The highest level that the building ever had. Only a new highest level brings a star, so repairs after raids bring none.
    /// </summary>
    public int BestLevel { get; set; }
}

/// <summary>The island that the player is building. Its number is the player's level.</summary>
sealed class VillageState
{
    public const int BuildingCount = 5;

    public Building[] Buildings { get; set; } = Plots();
    public bool IsLastIslandFinished { get; set; }

    internal bool IsWhole => Buildings.All(building => building.Level == Building.TopLevel);

    public static Building[] Plots() => [.. Enumerable.Range(0, BuildingCount).Select(_ => new Building())];

    /// <summary>Takes one level from a building, which must have at least one.</summary>
    public void Damage(int index, long attacker)
    {
        var building = Buildings[index];
        ArgumentOutOfRangeException.ThrowIfZero(building.Level);
        building.BestLevel = Math.Max(building.BestLevel, building.Level--);
        (building.IsDamaged, building.Attacker) = (true, attacker);
    }
}
