using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

/// <summary>All that is kept of a player: what every feature shares, and the states of the features. It is stored as JSON.</summary>
public sealed class PlayerState
{
    [JsonIgnore]
    public long Id { get; internal set; }

    public string Name { get; set; } = "";
    public DateTime Created { get; set; }
    public int Logins { get; set; }

    /// <summary>Between the two steps of a login, where a report of the client may overtake the second.</summary>
    public bool IsLoggingIn { get; set; }

    public bool IsDev { get; set; }

    /// <summary>0 for none.</summary>
    public int Avatar { get; set; }

    /// <summary>Of the account whose picture stands for avatar 0.</summary>
    public string? FacebookId { get; set; }

    /// <summary>The number of the island that is being built.</summary>
    public int Level { get; set; } = 1;

    public Tally Coins { get; set; } = new();
    public Tally Moves { get; set; } = new();
    public Tally Shields { get; set; } = new();
    public int MaxMoves { get; set; }
    public int MaxShields { get; set; }
    public int Stars { get; set; }

    /// <summary>The amounts of the packs that wait, added up: the bet of the next raid.</summary>
    public int Attacks { get; set; }
    public int Steals { get; set; }

    /// <summary>None while the moves are full.</summary>
    public DateTime? NextRefill { get; set; }

    /// <summary>Symbol ids as the client lays them out: [row][column], the bottom row first.</summary>
    public int[][] Board { get; set; } = [];

    /// <summary>The bets that the client may be showing.</summary>
    public int[] OfferedBets { get; set; } = [];

    /// <summary>The amounts of the claw packs that wait to be collected, oldest first.</summary>
    public List<int> Claws { get; set; } = [];

    public int LastMessageId { get; set; }

    /// <summary>Pushes that wait for the player's socket. Version 1.0.0 stored something else as "outbox".</summary>
    [JsonPropertyName("pushes")]
    public List<Push> Outbox { get; set; } = [];

    /// <summary>The features' states as they were last stored. One that this version doesn't know, or can't read, stays as it is.</summary>
    public Dictionary<string, StoredState> Features { get; set; } = [];

    internal Dictionary<Type, object> States { get; } = [];
    internal HashSet<IFeature> Unreadable { get; } = [];

    /// <summary>A feature's state, as <see cref="FeatureMap.State"/> keeps it.</summary>
    public T State<T>() where T : class => States.GetValueOrDefault(typeof(T)) as T ?? throw new MissingState(typeof(T));

    /// <summary>Shields above the maximum become moves, one for one.</summary>
    internal (long Shields, long Moves) SplitShields(long amount)
    {
        var shields = Math.Clamp(MaxShields - Shields.Total, 0, amount);
        return (shields, amount - shields);
    }

    internal JsonObject LevelRecord() => new() { ["experiencePoints"] = 0, ["levelNumber"] = Level };

    /// <summary>As the client's record of a player, like <see cref="Captain.Profile"/>.</summary>
    internal JsonObject Profile() => new()
    {
        ["guid"] = Id,
        ["name"] = Name,
        ["avatar"] = Avatar,
        ["fb"] = FacebookId,
        ["isBot"] = false,
        ["winnings"] = Winnings(),
        ["level"] = LevelRecord(),
    };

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

public sealed record Push(string Name, JsonObject Data);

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
