/*
 * Turns a feature's state into versioned JSON and back. Write stamps the JSON with the kind's
 * current version; Read compares that stamp with the current version and either deserializes
 * directly or first runs Upgrade step by step. Both directions share one set of options, whose
 * type information comes from StatesJson, so a state type must be listed there to be read or
 * written.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

/// <summary>
/// The version stands beside the JSON, not inside it, so Read can choose its path before it
/// deserializes anything.
/// </summary>
public readonly record struct StoredState(int Version, JsonElement State);

/// <summary>Reads one feature's state from a stored player, and writes it back.</summary>
sealed record StateKind(IFeature Feature, string Name, Type Type, Func<Call, object> Create, int Version, Action<JsonObject, int>? Upgrade)
{
    /// <summary>
    /// Stored property names and enum member names depend on these options and on the C# names.
    /// After a rename, old JSON no longer matches unless an upgrade converts it.
    /// </summary>
    static readonly JsonSerializerOptions Format = new()
    {
        TypeInfoResolver = StatesJson.Default,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <exception cref="JsonException">The state is damaged, or its version can't be read.</exception>
    public object Read(StoredState stored)
    {
        if (stored.Version == Version)
            return stored.State.Deserialize(Type, Format) ?? throw new JsonException("It holds nothing.");
        // Upgrades only go forward: a state stored as version 3 is refused where the current
        // version is 2. They also edit properties, so the JSON must be an object.
        if (stored.Version > Version || Upgrade is null || stored.State.ValueKind != JsonValueKind.Object)
            throw new JsonException($"Its version is {stored.Version}, not {Version}.");

        var state = JsonObject.Create(stored.State)!;
        // Upgrade changes the object in place and gets the version it starts from: from stored
        // version 1 to current version 3, it runs with 1, then with 2.
        for (var version = stored.Version; version < Version; version++)
            Upgrade(state, version);
        return state.Deserialize(Type, Format)!;
    }

    /// <summary>
    /// Sends a default instance through Write and Read and drops the result, so a type that can't
    /// be serialized throws here. The versions are equal, so Upgrade isn't run.
    /// </summary>
    public void Prepare() => Read(Write(Activator.CreateInstance(Type)!));

    public StoredState Write(object state) => new(Version, JsonSerializer.SerializeToElement(state, Type, Format));
}

/// <summary>
/// The features' states. The build generates the code that reads and writes them, because reflection would slow down each start.
/// </summary>
[JsonSerializable(typeof(AccountsState))]
[JsonSerializable(typeof(AlbumState))]
[JsonSerializable(typeof(AttackState))]
[JsonSerializable(typeof(BoostState))]
[JsonSerializable(typeof(ChallengeState))]
[JsonSerializable(typeof(ClawState))]
[JsonSerializable(typeof(CoinStoreState))]
[JsonSerializable(typeof(CouponState))]
[JsonSerializable(typeof(DigState))]
[JsonSerializable(typeof(EndlessSaleState))]
[JsonSerializable(typeof(FriendsState))]
[JsonSerializable(typeof(MissionState))]
[JsonSerializable(typeof(NotificationState))]
[JsonSerializable(typeof(PartyState))]
[JsonSerializable(typeof(PurchaseState))]
[JsonSerializable(typeof(RaiderState))]
[JsonSerializable(typeof(SalesState))]
[JsonSerializable(typeof(StealState))]
[JsonSerializable(typeof(TournamentState))]
[JsonSerializable(typeof(TreatState))]
[JsonSerializable(typeof(TutorialState))]
[JsonSerializable(typeof(VillageState))]
[JsonSerializable(typeof(WakeUpState))]
[JsonSerializable(typeof(WheelState))]
sealed partial class StatesJson : JsonSerializerContext;
