/*
 * Answers the second request of a login. FinishLogin copies the fixed part, lets the features add
 * their fields through LoggingIn, and then writes the player's own data. IsOpen decides whether a
 * gate is open at a level, from the configured levels and the switches in the fixed part.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// What the client learns about its player at login: the designers' fixed part, each feature's fields, and the player's own data, such as
/// coins and level.
/// </summary>
sealed class UserRecord(JsonObject fixedPart, Dictionary<Gate, int> levels) : IFeature
{
    public const string LoginPath = "login/finish_login";

    static readonly Dictionary<Gate, string> Switches = new()
    {
        [Gate.Tumbo] = "tumbo",
        [Gate.ChaseTournament] = "chaseTournaments",
        [Gate.PartyTime] = "partyTime",
        [Gate.Dig] = "dig",
    };

    public void Map(FeatureMap map)
    {
        map.Command(LoginPath, FinishLogin);
        map.Command("player/enabled_features_by_level", call => new JsonObject { ["availableFeatures"] = Gates(call.Player) });
    }

    /// <summary>
    /// A gate without an entry in Switches needs only the level. For one with an entry, a switch
    /// that is missing from the fixed part counts as off.
    /// </summary>
    public bool IsOpen(Gate gate, int level) =>
        level >= levels[gate] && (!Switches.TryGetValue(gate, out var name) || (bool?)fixedPart["enableBySwitch"]?[name] == true);

    JsonObject FinishLogin(Call call)
    {
        var player = call.Player;
        player.IsLoggingIn = false;
        // The fixed part serves each login, so one player's data must go into a copy.
        var user = fixedPart.DeepClone().AsObject();
        var answer = new JsonObject { ["user"] = user };
        user["guid"] = player.Id;
        user["create_date"] = player.Created;
        user["isNewUser"] = player.Logins == 1;
        user["isDev"] = call.IsDeveloper;
        call.Tell(new LoggingIn(answer, user));

        // Collect comes before Winnings, so that the moves gained here are in the totals below.
        user["collectMovesResult"] = call.Feature<MoveRefill>().Collect(call);
        user["maxMoves"] = player.MaxMoves;
        user["maxShields"] = player.MaxShields;
        user["winnings"] = player.Winnings();
        user["level"] = player.LevelRecord();
        user["availableFeatures"] = Gates(player);
        user["playerData"] = player.Profile();
        return answer;
    }

    JsonArray Gates(PlayerState player) => Wire.List(levels, gate => new JsonObject
    {
        ["feature"] = gate.Key.ToString(),
        ["unlockFromLevel"] = gate.Value,
        ["isUnlocked"] = player.Level >= gate.Value,
    });
}
