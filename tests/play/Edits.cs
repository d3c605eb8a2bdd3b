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

    /// <summary>No popup opens by itself but what says that coins or moves are out, whatever the features' files add.</summary>
    public static void KeepPopupsAway(string file, JsonObject json)
    {
        if (file != "user")
            json["user"]?.AsObject().Remove("popupsFlowSettings");
        else
            json["popupsFlowSettings"] = JsonNode.Parse("""
                { "loginPopups": [], "outOfCoinsPopups": ["OutOfCoins"], "outOfMovesPopups": ["OutOfMoves"] }
                """);
    }

    /// <summary>The game fetches a bundle when it first needs it. All of them ahead would be a good part of every test's work.</summary>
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

    /// <summary>A login shows these popups. After the last one, the game fetches all bundles that it lacks.</summary>
    public static Action<string, JsonObject> AtLogin(params string[] popups) =>
        In("user", json => json["popupsFlowSettings"]!["loginPopups"] = new JsonArray([.. popups.Select(popup => (JsonNode)popup)]));

    /// <summary>For the argument "server" of <see cref="PlayedGame.Start"/>.</summary>
    public static Func<ServerOptions, ServerOptions> Server(Action<string, JsonObject>? edit) =>
        options => options with { EditContent = options.EditContent + edit };
}
