using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Location;

/// <summary>The server's data of an island. Entry i of each list describes building i.</summary>
public sealed class LocationData : ConvertableObject
{
    public List<BuildingCosts> buildingCost { get; set; } = [];
    public List<BuildingState> buildings { get; set; } = [];

    /// <summary>The number of the island that the lists describe; 0 if the server doesn't say.</summary>
    public int userLevel { get; set; }
    public bool isLastIslandFinished { get; set; }
    public int numberOfAvailableBuildingToBuild { get; set; }

    /// <summary>The player's totals, such as coins and moves.</summary>
    public MatchData.Winnings? winnings { get; set; }

    /// <summary>
    /// True if an island was finished, but the server's answer to the request for its last building was lost. The new level, or the last
    /// island's chest, then comes only with a login.
    /// </summary>
    internal bool NeedsLogin => userLevel > DataLayer.Instance.GetCurrentUserLevel()
        || (isLastIslandFinished && DataLayer.Instance.UserData is { isLastIslandFinished: false });
}

public sealed class BuildingCosts
{
    /// <summary>Entry L is the price of the step from level L to the next.</summary>
    public long[]? costByLevel { get; set; }
}

public sealed class BuildingState
{
    public int level { get; set; }

    /// <summary>True if an attack has taken one of the building's levels. A repair brings that level back.</summary>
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

    /// <summary>
    /// True if this build has completed the island. <see cref="buildings"/> and <see cref="buildingCost"/> still describe that island, but
    /// <see cref="level"/> is already that of the next island.
    /// </summary>
    public bool isVillageUpgrade { get; set; }

    /// <summary>
    /// True if this build has completed the last island for the first time. The player gets its chest, but stays on the island.
    /// </summary>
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

    /// <summary>The index of the building that the client has asked to build or repair. The client fills this in, not the server.</summary>
    public int structureIndex { get; set; } = -1;
}
