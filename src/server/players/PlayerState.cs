using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

/// <summary>Everything that is stored of a player, as JSON: what all features share, and the state of each feature.</summary>
public sealed class PlayerState
{
    [JsonIgnore]
    public long Id { get; internal set; }

    public string Name { get; set; } = "";
    public DateTime Created { get; set; }
    public int Logins { get; set; }

    /// <summary>
    /// A login takes two requests: the first identifies the player, the second gets their data. This is true between the two.
    /// </summary>
    public bool IsLoggingIn { get; set; }

    public bool IsDev { get; set; }

    /// <summary>The number of the player's picture; 0 for none.</summary>
    public int Avatar { get; set; }

    /// <summary>The id of the account whose picture is shown while <see cref="Avatar"/> is 0.</summary>
    public string? FacebookId { get; set; }

    /// <summary>The number of the island that the player is building.</summary>
    public int Level { get; set; } = 1;

    public Tally Coins { get; set; } = new();
    public Tally Moves { get; set; } = new();
    public Tally Shields { get; set; } = new();
    public int MaxMoves { get; set; }
    public int MaxShields { get; set; }
    public int Stars { get; set; }

    /// <summary>The sum of the amounts of all attack packs won since the last attack. It multiplies the next attack's coins.</summary>
    public int Attacks { get; set; }
    public int Steals { get; set; }

    /// <summary>When the player gets the next moves back. Null while no moves are to come.</summary>
    public DateTime? NextRefill { get; set; }

    /// <summary>The ids of the board's symbols by row and column, the bottom row first.</summary>
    public int[][] Board { get; set; } = [];

    /// <summary>The bets offered since the last move. The client may still show any of them.</summary>
    public int[] OfferedBets { get; set; } = [];

    /// <summary>The amounts of the claw packs that wait to be collected, oldest first.</summary>
    public List<int> Claws { get; set; } = [];

    public int LastMessageId { get; set; }

    /// <summary>
    /// Pushes that wait until the client is connected. Not stored as "outbox", because version 1.0.0 used that name differently.
    /// </summary>
    [JsonPropertyName("pushes")]
    public List<Push> Outbox { get; set; } = [];

    /// <summary>
    /// The features' states as last stored. A state that this version of the game doesn't know, or can't read, is kept unchanged.
    /// </summary>
    public Dictionary<string, StoredState> Features { get; set; } = [];

    internal Dictionary<Type, object> States { get; } = [];
    internal HashSet<IFeature> Unreadable { get; } = [];

    /// <summary>The state that a feature has registered with <see cref="FeatureMap.State"/>.</summary>
    public T State<T>() where T : class => States.GetValueOrDefault(typeof(T)) as T ?? throw new MissingState(typeof(T));

    /// <summary>Splits shields into those that the player has room for and the rest, which become moves, one for one.</summary>
    internal (long Shields, long Moves) SplitShields(long amount)
    {
        var shields = Math.Clamp(MaxShields - Shields.Total, 0, amount);
        return (shields, amount - shields);
    }

    internal JsonObject LevelRecord() => new() { ["experiencePoints"] = 0, ["levelNumber"] = Level };

    /// <summary>The player in the same form as <see cref="Captain.Profile"/>.</summary>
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

/// <summary>A total, and the number of its changes. By this number the client recognises an outdated total, and ignores it.</summary>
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
