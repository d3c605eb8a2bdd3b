/*
 * Gives download tests a game whose server offers a few small bundles. Launch prepares the content
 * folder and returns while the game is still loading; Start goes on until loading and downloads
 * are over. Prepare copies the files once for each home folder and writes the manifest at every
 * launch. OnServer and OnDevice locate the two copies of a bundle, so a test can damage either,
 * and Asked and Fetch show what the game made of it.
 */
using System.Text.Json.Nodes;
using Providers.AssetsProviders.VexoProviders;

namespace Gemtide.Play.Tests;

/// <summary>Starts the real game with a server that offers only a few bundles, each with a single small picture.</summary>
static class Served
{
    public const string Core = "Core_Assets";
    public const string Popups = "Core_Assets_Popups";

    const string Manifest = $$"""
        { "totalLocationsCount": 3, "mandatoryLocationBundlesCount": 0, "mandatoryLocationsSpriteBundlesCount": 0,
          "assetBundleDataList": [
            { "bundleName": "{{Core}}", "isMandatoryBundle": true }, { "bundleName": "{{Popups}}", "isMandatoryBundle": true },
            { "bundleName": "Tumbo", "isLoadOnDemand": true },
            { "bundleName": "Party_Time", "isLoadOnDemand": true, "disableCaching": true } ],
          "overrideAssetBundleDataList": [] }
        """;

    /// <summary>
    /// The server has more files than the manifest lists by name, because the game also asks for
    /// islands and avatars by number. Range takes a start and a count: Range(2, 7) gives 002 to
    /// 008.
    /// </summary>
    static readonly string[] Names =
    [
        Core, Popups, "Tumbo", "Party_Time",
        .. Enumerable.Range(2, 7).Select(number => $"locations/locations_bundles/00{number}"),
        .. Enumerable.Range(1, 8).Select(number => $"locations/locations_progression_sprites/00{number}"),
        .. Enumerable.Range(1, 6).Select(number => $"edit_profile/avatars/{number}"),
    ];

    public static AssetBundlesManager Manager => AssetBundlesManager.Instance;

    public static PlayedGame Launch(string? home = null, Action<JsonNode>? manifest = null) =>
        PlayedGame.Launch(player: null, home, options => options with { ContentFolder = Prepare(manifest) });

    public static PlayedGame Start(string? home = null, Action<JsonNode>? manifest = null)
    {
        var game = Launch(home, manifest);
        game.UntilLoaded();
        // Loading waits for the mandatory bundles alone. Waiting for the rest as well keeps late
        // requests out of the counts that a test takes next.
        game.Until(() => !Manager.IsDownloading());
        return game;
    }

    public static string OnServer(string name) => Path.Combine(Folders.Home, "served/bundles", name + Bundle.Extension);

    /// <summary>
    /// Stored bundles have no extension, unlike those on the server. An empty name gives the folder
    /// of all stored bundles.
    /// </summary>
    public static string OnDevice(string name) => Path.Combine(Folders.Data, "Assets", name);

    /// <summary>How many requests the game has sent for a bundle. A download takes two: one for the size, one for the file.</summary>
    public static int Asked(this PlayedGame game, string name) => game.Network.To("/Android/" + name.ToLowerInvariant()).Count;

    /// <summary>Loads the picture in a bundle, like a feature would; null if that fails.</summary>
    public static Sprite? Fetch(this PlayedGame game, string name)
    {
        (JobHandle? job, Sprite? sprite) = (null, null);
        new Vexo.Assets.GetAssetBundleCommand()
            .WithBundleName(name)
            .WithCompleteCallback(package => sprite = package.LoadSingleAssetFromPackage<Sprite>())
            .WithActiveJobCallback(handle => job = handle)
            .Execute();
        // A job that is still null keeps the wait going, so this ends only after the command has
        // handed over its handle and that job is done. If the complete callback never came, the
        // sprite is still null.
        game.Until(() => job is { IsScheduled: false });
        return sprite;
    }

    static string Prepare(Action<JsonNode>? change)
    {
        var folder = Path.Combine(Folders.Home, "served");
        // A second start in the same home skips the copying. That keeps what a test has done to
        // the server's files, and Copy would throw on files that exist.
        if (!Directory.Exists(folder))
        {
            // GetFiles does not look into subfolders, so each folder is named by itself.
            string[] parts = ["rules", "server", "server/pictures/promo"];
            foreach (var file in parts.SelectMany(part => Directory.GetFiles(Path.Combine(Folders.Shipped, part))))
                Copy(file, Path.Combine(folder, Path.GetRelativePath(Folders.Shipped, file)));
            // One small avatar pack stands behind all names, so all bundles have the same size and
            // each holds one picture.
            foreach (var name in Names)
                Copy(Path.Combine(Folders.Shipped, "bundles/edit_profile/avatars/1.pack"), OnServer(name));
        }

        var path = Path.Combine(folder, "server/design.json");
        var design = JsonNode.Parse(File.ReadAllText(path))!;
        // The variable is the node inside the design, so what the caller changes in it is written
        // out with the rest.
        var manifest = design["managerAssetsBundle"] = JsonNode.Parse(Manifest)!;
        change?.Invoke(manifest);
        File.WriteAllText(path, design.ToJsonString());
        return folder;
    }

    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Copy(from, to);
    }
}
