using System.Text.Json.Nodes;
using Gemtide.Server;

namespace Gemtide.Testing;

/// <summary>
/// Changes to the files of content/server. Only the server of one test sees these changes. Several can be combined with +.
/// </summary>
static class Edits
{
    public static Action<string, JsonObject> NoPacks => In("game", json => json["board"]!["packChancePerMove"] = 0);

    public static Action<string, JsonObject> In(string name, Action<JsonObject> edit) => (file, json) =>
    {
        if (file == name)
            edit(json);
    };

    /// <summary>Lets no popup open by itself, except those that say that the coins or the moves are used up.</summary>
    public static void KeepPopupsAway(string file, JsonObject json)
    {
        if (file != "user")
            json["user"]?.AsObject().Remove("popupsFlowSettings");
        else
            json["popupsFlowSettings"] = JsonNode.Parse("""
                { "loginPopups": [], "outOfCoinsPopups": ["OutOfCoins"], "outOfMovesPopups": ["OutOfMoves"] }
                """);
    }

    /// <summary>
    /// Lets the game download each bundle only when it needs it. Downloading all of them in advance would make every test slower.
    /// </summary>
    public static void FetchWhenNeeded(string file, JsonObject json)
    {
        if (file != "design")
            return;

        var folder = Path.Combine(Folders.Shipped, "bundles");
        var flags = json["managerAssetsBundle"]!["assetBundleDataList"]!.AsArray();
        var flagged = flags.Select(entry => (string?)entry!["bundleName"]).ToHashSet();
        foreach (var path in Directory.GetFiles(folder, $"*{Bundle.Extension}", SearchOption.AllDirectories))
            if (Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/') is var name && !flagged.Contains(name))
                flags.Add(new JsonObject { ["bundleName"] = name, ["isLoadOnDemand"] = true });
    }

    /// <summary>Shows these popups at each login.</summary>
    public static Action<string, JsonObject> AtLogin(params string[] popups) =>
        In("user", json => json["popupsFlowSettings"]!["loginPopups"] = new JsonArray([.. popups.Select(popup => (JsonNode)popup)]));

    /// <summary>Turns an edit into a value for the parameter "server" of <see cref="PlayedGame.Start"/>.</summary>
    public static Func<ServerOptions, ServerOptions> Server(Action<string, JsonObject>? edit) =>
        options => options with { EditContent = options.EditContent + edit };
}
