using Vexo.App;

namespace Feature.Location;

/// <summary>The village that is offered for an attack.</summary>
public sealed class TargetData : PlayerData
{
    public List<BuildingState> buildings { get; set; } = [];
    public DateTime? expireDate { get; set; }

    /// <summary>The bet.</summary>
    public int attacks { get; set; }

    /// <summary>How the player came to this target; like <see cref="uniqueId"/> it is not sent by the server.</summary>
    public AttackListPopup.PanelType targetType { get; set; }

    /// <summary>The entry of the history that is avenged.</summary>
    public string? uniqueId { get; set; }
}

/// <summary>The attack on a random target.</summary>
public sealed class StamShtut : ConvertableObject
{
    public int buildingIndex { get; set; }
    public long? targetGuid { get; set; }
}

/// <summary>The attack on a friend, or a revenge.</summary>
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
