namespace Feature.Location;

/// <summary>Whom the player steals from, and the whole outcome: it is decided before anything is opened.</summary>
public sealed class StealTargetData : PlayerData
{
    public DateTime? expireDate { get; set; }

    /// <summary>The bet.</summary>
    public int steal { get; set; }
    public StealResult stealResult { get; set; } = new();
}

public sealed class StealResult
{
    /// <summary>In the order in which they are revealed, whatever the player picks.</summary>
    public Queue<StealTarget> targets { get; set; } = [];

    /// <summary>The best reward.</summary>
    public long totalTarget { get; set; }
    public long totalWin { get; set; }

    /// <summary>The vault's prizes, by panel.</summary>
    public List<long>? totalWinOptions { get; set; }
    public int winTarget { get; set; }
}

public sealed class StealTarget
{
    public long totalWin { get; set; }

    /// <summary>The vault's panel that this pick adds to.</summary>
    public int target { get; set; }
    public bool isMaxReward { get; set; }
}

public sealed class StealResponseData : RaidPayout
{
    public int steal { get; set; }
    public int multiplier { get; set; } = 1;
}
