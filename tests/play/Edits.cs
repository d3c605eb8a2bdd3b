using System.Text.Json.Nodes;
using Gemtide.Server;

namespace Gemtide.Testing;

/// <summary>Changes to the files of content/server, as a test's server reads them. They add up with +.</summary>
static class Edits
{
    public static Action<string, JsonObject> NoPacks => In("game", json => json["board"]!["packChancePerMove"] = 0);

    public static Action<string, JsonObject> In(string name, Action<JsonObject> edit) => (file, json) =>
    {
        if (file == name)
            edit(json);
    };

    /// <summary>
    /// No popup opens by itself but what says that coins or moves are out, whatever the features' files add. The one at the login
    /// doesn't show: without any, the remaining bundles wouldn't be fetched.
    /// </summary>
    public static void KeepPopupsAway(string file, JsonObject json)
    {
        if (file != "user")
            json["user"]?.AsObject().Remove("popupsFlowSettings");
        else
            json["popupsFlowSettings"] = JsonNode.Parse("""
                { "loginPopups": ["UpdatePopup"], "outOfCoinsPopups": ["OutOfCoins"], "outOfMovesPopups": ["OutOfMoves"] }
                """);
    }

    /// <summary>A login shows these popups.</summary>
    public static Action<string, JsonObject> AtLogin(params string[] popups) =>
        In("user", json => json["popupsFlowSettings"]!["loginPopups"] = new JsonArray([.. popups.Select(popup => (JsonNode)popup)]));

    /// <summary>For the argument "server" of <see cref="PlayedGame.Start"/>.</summary>
    public static Func<ServerOptions, ServerOptions> Server(Action<string, JsonObject>? edit) =>
        options => options with { EditContent = options.EditContent + edit };
}
