using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>What the client learns of its player at login: the designers' fixed part with the player's own state on top.</summary>
internal sealed class UserRecord(Tuning tuning, MoveRefill refill)
{
    public JsonObject FinishLogin(PlayerState player)
    {
        var user = tuning.User.DeepClone();
        user["collectMovesResult"] = refill.Collect(player);
        user["guid"] = player.Id;
        user["create_date"] = player.Created;
        user["isGuest"] = true;
        user["isNewUser"] = player.Logins == 1;
        user["isDev"] = player.IsDev;
        user["maxMoves"] = player.MaxMoves;
        user["maxShields"] = player.MaxShields;
        user["winnings"] = player.Winnings();
        user["level"] = Level(player);
        user["availableFeatures"] = Features(player);
        user["playerData"] = new JsonObject
        {
            ["guid"] = player.Id,
            ["name"] = player.Name,
            ["avatar"] = 0,
            ["isBot"] = false,
            ["winnings"] = player.Winnings(),
            ["level"] = Level(player),
        };
        return new JsonObject
        {
            ["user"] = user,
            ["IAPManager"] = new JsonObject { ["storePrices"] = new JsonArray(), ["pricesIAP"] = new JsonArray() },
        };
    }

    public JsonObject FeaturesByLevel(PlayerState player) => new() { ["availableFeatures"] = Features(player) };

    private static JsonObject Level(PlayerState player) => new() { ["experiencePoints"] = 0, ["levelNumber"] = player.Level };

    private JsonArray Features(PlayerState player) => Wire.List(tuning.Game.FeatureLevels, feature => new JsonObject
    {
        ["feature"] = feature.Key,
        ["unlockFromLevel"] = feature.Value,
        ["isUnlocked"] = player.Level >= feature.Value,
    });
}
