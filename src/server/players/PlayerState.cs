using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

/// <summary>All that is kept of a player. It is stored as JSON, so a new member needs no migration.</summary>
public sealed class PlayerState
{
    [JsonIgnore]
    public long Id { get; internal set; }

    public string Name { get; set; } = "";
    public DateTime Created { get; set; }
    public int Logins { get; set; }
    public bool IsDev { get; set; }
    public int Level { get; set; } = 1;

    public Tally Coins { get; set; } = new();
    public Tally Moves { get; set; } = new();
    public Tally Shields { get; set; } = new();
    public int MaxMoves { get; set; }
    public int MaxShields { get; set; }
    public int Stars { get; set; }
    public int Attacks { get; set; }
    public int Steals { get; set; }

    /// <summary>None while the moves are full.</summary>
    public DateTime? NextRefill { get; set; }

    /// <summary>Symbol ids as the client lays them out: [row][column], the bottom row first.</summary>
    public int[][] Board { get; set; } = [];

    public bool HasMovedSinceLogin { get; set; }

    /// <summary>The amounts of the claw packs that wait to be collected, oldest first.</summary>
    public List<int> Claws { get; set; } = [];

    /// <summary>What a claw has paid since the last move.</summary>
    public List<RewardMessage>? ClawPaid { get; set; }

    public int LastMessageId { get; set; }

    /// <summary>Rewards that are granted but not yet pushed.</summary>
    public List<RewardMessage> Outbox { get; set; } = [];

    /// <summary>Shields above the maximum become moves, one for one.</summary>
    internal (long Shields, long Moves) SplitShields(long amount)
    {
        var shields = Math.Clamp(MaxShields - Shields.Total, 0, amount);
        return (shields, amount - shields);
    }

    internal JsonObject Winnings() => new()
    {
        ["vexoCoins"] = Coins.Total,
        ["moves"] = Moves.Total,
        ["shields"] = Shields.Total,
        ["attack"] = Attacks,
        ["steal"] = Steals,
        ["claw"] = Claws.Count,
        ["stars"] = Stars,
        ["vexoCoinsUpdateCount"] = Coins.UpdateCount,
        ["movesUpdateCount"] = Moves.UpdateCount,
        ["shieldsUpdateCount"] = Shields.UpdateCount,
    };
}

/// <summary>A total and the count of its changes. The client takes a total only with a count that it has not seen.</summary>
public sealed class Tally
{
    [JsonInclude]
    public long Total { get; internal set; }

    [JsonInclude]
    public int UpdateCount { get; internal set; } = 1;

    public void Set(long total) => Add(total - Total);

    public void Add(long amount)
    {
        if (amount == 0)
            return;
        Total += amount;
        UpdateCount++;
    }
}
