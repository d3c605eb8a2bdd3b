namespace Feature.Location;

/// <summary>The player from whom the coins are stolen, and the result of the steal, which the server has decided in advance.</summary>
public sealed class StealTargetData : PlayerData
{
    public DateTime? expireDate { get; set; }

    /// <summary>
    /// The multiplier of this steal, shown to the player as the bet. The coins in <see cref="stealResult"/> are already multiplied by it.
    /// </summary>
    public int steal { get; set; }
    public StealResult stealResult { get; set; } = new();
}

public sealed class StealResult
{
    /// <summary>
    /// The rewards, in the order in which the player gets them. The order doesn't depend on which buttons the player presses.
    /// </summary>
    public Queue<StealTarget> targets { get; set; } = [];

    /// <summary>The coins of the best reward.</summary>
    public long totalTarget { get; set; }
    public long totalWin { get; set; }

    /// <summary>Only for a steal from a vault: the prize that each panel shows.</summary>
    public List<long>? totalWinOptions { get; set; }
    public int winTarget { get; set; }
}

public sealed class StealTarget
{
    public long totalWin { get; set; }

    /// <summary>Only for a steal from a vault: the index of the panel to which this reward adds a gem.</summary>
    public int target { get; set; }
    public bool isMaxReward { get; set; }
}

public sealed class StealResponseData : RaidPayout
{
    public int steal { get; set; }
    public int multiplier { get; set; } = 1;
}
