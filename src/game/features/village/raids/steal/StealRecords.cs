namespace Feature.Location;

/// <summary>
/// The player from whom is stolen, and what the steal will win. The server decides that before the player opens anything.
/// </summary>
public sealed class StealTargetData : PlayerData
{
    public DateTime? expireDate { get; set; }

    /// <summary>The player's bet, by which the coins are multiplied.</summary>
    public int steal { get; set; }
    public StealResult stealResult { get; set; } = new();
}

public sealed class StealResult
{
    /// <summary>The rewards, in the order in which the player sees them. It doesn't matter what they open.</summary>
    public Queue<StealTarget> targets { get; set; } = [];

    /// <summary>The coins of the best reward.</summary>
    public long totalTarget { get; set; }
    public long totalWin { get; set; }

    /// <summary>The prize of each of the vault's panels.</summary>
    public List<long>? totalWinOptions { get; set; }
    public int winTarget { get; set; }
}

public sealed class StealTarget
{
    public long totalWin { get; set; }

    /// <summary>The index of the vault's panel that gets a gem by this reward.</summary>
    public int target { get; set; }
    public bool isMaxReward { get; set; }
}

public sealed class StealResponseData : RaidPayout
{
    public int steal { get; set; }
    public int multiplier { get; set; } = 1;
}
