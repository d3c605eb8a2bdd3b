using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Location;

/// <summary>An island as the server knows it. Entry i of each list is building i.</summary>
public sealed class LocationData : ConvertableObject
{
    public List<BuildingCosts> buildingCost { get; set; } = [];
    public List<BuildingState> buildings { get; set; } = [];

    /// <summary>The island that the lists describe; 0 where the server doesn't say.</summary>
    public int userLevel { get; set; }
    public bool isLastIslandFinished { get; set; }
    public int numberOfAvailableBuildingToBuild { get; set; }

    /// <summary>The player's totals.</summary>
    public MatchData.Winnings? winnings { get; set; }

    /// <summary>
    /// The answer to a completing build was lost: only a login brings the new level or the last chest, and all that hangs on them.
    /// </summary>
    internal bool NeedsLogin => userLevel > DataLayer.Instance.GetCurrentUserLevel()
        || (isLastIslandFinished && DataLayer.Instance.UserData is { isLastIslandFinished: false });
}

public sealed class BuildingCosts
{
    /// <summary>Entry L raises the building from level L.</summary>
    public long[]? costByLevel { get; set; }
}

public sealed class BuildingState
{
    public int level { get; set; }

    /// <summary>An attack has cost it a level, which a repair brings back.</summary>
    public bool isRebuildAvailable { get; set; }
    public int maxLevel { get; set; }
    public PlayerData? attackingUserData { get; set; }
}

public sealed class LocationBuildData : ConvertableObject
{
    public int buildingIndex { get; set; }
    public int userLevel { get; set; }
    public TutorialDataToServer[] updateTutorial { get; set; } = TutorialService.GetUpdateTutorialData();
}

public sealed class LocationBuildResponseData : ConvertableObject
{
    public int maxShields { get; set; }
    public int maxMoves { get; set; }
    public bool isMaxMovesChanged { get; set; }

    /// <summary>The build has completed the island: the lists still describe it, the level is already the next.</summary>
    public bool isVillageUpgrade { get; set; }

    /// <summary>The last island is whole for the first time. It has its chest too, but stays.</summary>
    public bool isLastIslandFinished { get; set; }
    internal bool IsIslandFinished => isVillageUpgrade || isLastIslandFinished;
    public List<Message>? readMessages { get; set; }
    public User.Level? level { get; set; }
    public long vexoCoins { get; set; }
    public long vexoCoinsDelta { get; set; }
    public int vexoCoinsUpdateCount { get; set; }
    public StarsData? starsData { get; set; }
    public int numberOfAvailableBuildingToBuild { get; set; }
    public CardDeckType chestRarity { get; set; }
    public bool isOutOfCoins { get; set; }
    public StealType stealType { get; set; }
    public List<BuildingCosts> buildingCost { get; set; } = [];
    public List<BuildingState> buildings { get; set; } = [];

    /// <summary>Written by the client: the building that it asked for.</summary>
    public int structureIndex { get; set; } = -1;
}
