using System.Text.Json;
using System.Text.Json.Serialization;

namespace Gemtide.Server;

/// <summary>Stores the players. Every command reads its player afresh, so a failed command leaves no half-changed player behind.</summary>
sealed class PlayerStore(Database database)
{
    // Lower ids are taken: a client uses 1 before it logs in, and the made-up players have ids from 101 on.
    const long FirstId = 1001;

    public long? FindBySecret(string secret) => database.Scalar(
        "SELECT id FROM players WHERE secret_hash = ?1 UNION ALL SELECT player FROM further_secrets WHERE hash = ?1",
        Wire.Hash(secret)) as long?;

    /// <summary>Adds a secret that identifies the player. Their other secrets stay valid.</summary>
    public void AddSecret(long id, string secret) =>
        database.Execute("INSERT INTO further_secrets (hash, player) VALUES (?1, ?2)", Wire.Hash(secret), id);

    /// <summary>The player who sent a request. Null if its id and secret don't belong to the same player.</summary>
    public long? Identify(Fields request)
    {
        var sender = request["applicationInfo"];
        var id = sender["socket_guid"].Text is { } secret ? FindBySecret(secret) : null;
        return id == sender["userGuid"].Long ? id : null;
    }

    public long NewestId() =>
        database.Scalar("SELECT max(id) FROM players") as long? ?? throw new InvalidOperationException("Nobody has logged in yet.");

    public long Add(string secret, PlayerState player) => (long)database.Scalar(
        "INSERT INTO players (id, secret_hash, state) VALUES ((SELECT coalesce(max(id) + 1, ?1) FROM players), ?2, ?3) RETURNING id",
        FirstId,
        Wire.Hash(secret),
        Write(player))!;

    public PlayerState Load(long id)
    {
        var state = database.Scalar("SELECT state FROM players WHERE id = ?1", id) as string
            ?? throw new KeyNotFoundException($"No player {id}.");
        var player = JsonSerializer.Deserialize(state, PlayerJson.Default.PlayerState)!;
        player.Id = id;
        return player;
    }

    // An unchanged player isn't written, so that commands that only read don't wait for the disk.
    public void Save(PlayerState player) =>
        database.Execute("UPDATE players SET state = ?2 WHERE id = ?1 AND state <> ?2", player.Id, Write(player));

    static string Write(PlayerState player) => JsonSerializer.Serialize(player, PlayerJson.Default.PlayerState);
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(PlayerState))]
sealed partial class PlayerJson : JsonSerializerContext;
