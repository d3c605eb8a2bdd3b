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

    /// <summary>A login shows these popups and no others.</summary>
    public static Action<string, JsonObject> AtLogin(params string[] popups) =>
        In("user", json => json["popupsFlowSettings"]!["loginPopups"] = new JsonArray([.. popups.Select(popup => (JsonNode)popup)]));

    /// <summary>For the argument "server" of <see cref="PlayedGame.Start"/>.</summary>
    public static Func<ServerOptions, ServerOptions> Server(Action<string, JsonObject>? edit) =>
        options => options with { EditContent = options.EditContent + edit };
}
