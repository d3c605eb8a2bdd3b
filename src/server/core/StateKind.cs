using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

public readonly record struct StoredState(int Version, JsonElement State);

/// <summary>How one feature's state is read from a player and written back.</summary>
sealed record StateKind(IFeature Feature, string Name, Type Type, Func<Call, object> Create, int Version, Action<JsonObject, int>? Upgrade)
{
    static readonly JsonSerializerOptions Format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <exception cref="JsonException">It is damaged, or a later version of the game wrote it.</exception>
    public object Read(StoredState stored)
    {
        if (stored.Version == Version)
            return stored.State.Deserialize(Type, Format) ?? throw new JsonException("It holds nothing.");
        if (stored.Version > Version || Upgrade is null || stored.State.ValueKind != JsonValueKind.Object)
            throw new JsonException($"Its version is {stored.Version}, not {Version}.");

        var state = JsonObject.Create(stored.State)!;
        for (var version = stored.Version; version < Version; version++)
            Upgrade(state, version);
        return state.Deserialize(Type, Format)!;
    }

    public void Prepare() => Read(Write(Activator.CreateInstance(Type)!));

    public StoredState Write(object state) => new(Version, JsonSerializer.SerializeToElement(state, Type, Format));
}
