using Vexo.App;

namespace Feature.Location;

/// <summary>The player whose village can be attacked.</summary>
public sealed class TargetData : PlayerData
{
    public List<BuildingState> buildings { get; set; } = [];
    public DateTime? expireDate { get; set; }

    /// <summary>The bet of the attacking player. The coins that the attack brings are multiplied by it.</summary>
    public int attacks { get; set; }

    /// <summary>From which list the target was chosen. Like <see cref="uniqueId"/>, it is set by the game and not by the server.</summary>
    public AttackListPopup.PanelType targetType { get; set; }

    /// <summary>The id of the earlier raid for which this attack is the revenge.</summary>
    public string? uniqueId { get; set; }
}

/// <summary>The request to attack a random target.</summary>
public sealed class StamShtut : ConvertableObject
{
    public int buildingIndex { get; set; }
    public long? targetGuid { get; set; }
}

/// <summary>The request to attack a friend or to take revenge.</summary>
public sealed class AttackLocationData : ConvertableObject
{
    public int buildingIndex { get; set; }
    public long? targetGuid { get; set; }
    public string? uniqueId { get; set; }
}

public sealed class LocationBuildingAttackResponseData : RaidPayout
{
    public bool isShieldUsed { get; set; }
}
