/*
 * Checks how the configuration is loaded, patched and restored, and how the log filter follows it.
 * A permanent patch is stored as lastPatch.json beside lastCounterPatch.json, which holds the
 * former values and is used to undo it before the next patch is merged. Tests read single values
 * by path through ValueOf, or hold on to a configuration record to see it change in place.
 * RemotePatches plays the plug-ins that deliver patches while the SDK runs.
 */
using System.IO.Compression;
using Pelagon.Assets;
using Pelagon.FilteredLogger;
using Pelagon.FilteredLoggerConfigurator;
using Pelagon.Plugins;

namespace Pelagon.Tests;

public class ConfigTests
{
    /// <summary>
    /// Holds a value that is no boolean, a valid change and a key that the configuration lacks.
    /// </summary>
    const string PatchA = """{"diagnostics":{"throwExceptions":"maybe"},"appsFlyer":{"storeVariant":"amazon","added":{"x":1}}}""";
    const string PatchB = """{"CoreAssets":{"serverConfig":{"url":"http://b"}}}""";

    [Fact]
    public void A_second_patch_undoes_the_first_now_and_after_a_restart()
    {
        using var host = new TestHost();
        ConfigTools.ResetConfigCache();
        ConfigTools.ApplyPatch(PatchA, permanent: true);
        Assert.Equal("amazon", ValueOf(ConfigTools.LoadConfig(forceReload: true), "appsFlyer/storeVariant"));

        ConfigTools.ApplyPatch(PatchB, permanent: true);

        // The configuration in memory and the one read afresh, as after a restart, must agree that
        // nothing of the first patch is left.
        foreach (var config in new[] { ConfigTools.LoadConfig(), ConfigTools.LoadConfig(forceReload: true) })
        {
            Assert.Equal("""{"throwExceptions":true}""", Json.GetJsonFromPropertyTree(config.GetPropertyTree("diagnostics")!));
            Assert.Equal(("1", "http://b"), (ValueOf(config, "appsFlyer/storeVariant"), ValueOf(config, "CoreAssets/serverConfig/url")));
            Assert.False(config.ContainsPropertyTreeKey("appsFlyer/added"));
        }
        // The counter-patch has the shape of the patch but the values from before it, here "/" for
        // the address.
        Assert.Equal(PatchB.Replace("http://b", "/"), File.ReadAllText(Path.Combine(Folders.Data, "lastCounterPatch.json")));
        Assert.Empty(host.Errors);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("for another configuration")]
    public void A_stored_patch_that_no_longer_fits_is_dropped_and_can_be_applied_again(string fault)
    {
        using var host = new TestHost();
        ConfigTools.ResetConfigCache();
        ConfigTools.ApplyPatch(PatchB, permanent: true);
        // Either the patch loses its closing brace, or it stays whole and the stored hash no
        // longer matches the configuration.
        if (fault == "cut")
            File.WriteAllText(Path.Combine(Folders.Data, "lastPatch.json"), PatchB[..^1]);
        else
            Settings.SetString("Core_PatchedConfigHash", "older");

        Assert.Equal("/", ValueOf(ConfigTools.LoadConfig(forceReload: true), "CoreAssets/serverConfig/url"));
        // The patch and its counter-patch must both go, so that the same patch can be applied
        // anew.
        Assert.Empty(Directory.GetFiles(Folders.Data));
        ConfigTools.ApplyPatch(PatchB, permanent: true);
        Assert.Equal("http://b", ValueOf(ConfigTools.LoadConfig(), "CoreAssets/serverConfig/url"));
    }

    [Fact]
    public void No_patch_is_merged_if_the_last_one_cannot_be_undone()
    {
        using var host = new TestHost();
        ConfigTools.ResetConfigCache();
        ConfigTools.ApplyPatch(PatchA, permanent: true);
        // Without this file the first patch can't be taken back, so the second is refused instead
        // of being mixed with it: the address stays "/" and one error is logged.
        File.Delete(Path.Combine(Folders.Data, "lastCounterPatch.json"));

        ConfigTools.ApplyPatch(PatchB, permanent: true);

        Assert.Equal("/", ValueOf(ConfigTools.LoadConfig(), "CoreAssets/serverConfig/url"));
        Assert.StartsWith("Can't load last patch's counter-patch.", Assert.Single(host.Errors));
    }

    [Fact]
    public void A_patch_changes_the_shared_record_in_place_and_reports_the_change_once()
    {
        using var host = new TestHost();
        var config = ConfigTools.LoadConfig("""{"a":{"timeout":5,"resources":[{"identifier":"one"}]}}""");
        var told = new List<string?>();
        config.GetConfigNode<AssetsConfigNode>("a").UpdatedExternally += () => told.Add("record");
        config.GetProperty("a/timeout")!.ValueChangedFrom += (now, before) => told.Add($"{before} to {now}");
        // No local variable holds the record or the property, so this shows that the subscriptions
        // survive a collection.
        GC.Collect();

        // An object with numbers as keys addresses list elements: "1" adds a second resource
        // behind "one". The field "odd" is unknown and costs one error, not the patch.
        config.Update(Json.GetPropertyTreeFromJson("""{"a":{"timeout":6,"odd":1,"resources":{"1":{"identifier":"two"}}}}"""));

        var node = config.GetConfigNode<AssetsConfigNode>("a");
        // The property reports first; the record reports once although two of its fields changed.
        Assert.Equal(["5 to 6", "record"], told);
        Assert.Equal((6, 7), (node.timeout, node.temporaryResourcesRetention));
        Assert.Equal(["one", "two"], node.resources.Select(resource => resource.identifier));
        Assert.StartsWith("Could not find field `odd`", Assert.Single(host.Errors));

        // When a patch is undone, keys that only the patch had added become null.
        config.Update(Json.GetPropertyTreeFromJson("""{"a":{"timeout":null,"resources":null}}"""));
        // The same record object as before: null puts the timeout at 60000 and empties the list
        // without making it null.
        Assert.Equal((60000, 0), (node.timeout, node.resources.Count));
        Assert.Empty(ConfigTools.LoadConfig("""{"a":{"resources":null}}""").GetConfigNode<AssetsConfigNode>("a").resources);
    }

    [Fact]
    public void The_compressed_configuration_is_unpacked()
    {
        var packed = new MemoryStream();
        // The writer has to be closed before the bytes are taken, since the compressed stream is
        // completed only then. ToArray still works on the closed stream.
        using (var writer = new StreamWriter(new GZipStream(packed, CompressionMode.Compress)))
            writer.Write(PatchB);
        Assert.Equal(PatchB, ConfigTools.Decompress(packed.ToArray()));
    }

    [Fact]
    public void The_log_follows_a_patch_and_its_deepest_category_wins() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.ForgetRecords();
        // The message is passed as a function, which must not run when the line is filtered out;
        // here it would throw.
        Log.Info(() => throw new InvalidOperationException("A filtered line was built."));

        // Three nested categories: Pelagon is shut, ConfigTests lets lines through from priority
        // 5, and Whisper sets no limit of its own. So priority 4 is dropped, 5 is kept, and both
        // lines of Whisper appear.
        ConfigTools.ApplyPatch($$"""
            {"{{LoggerConfiguratorConfigNode.ConfigKey}}": {
              "releaseBuildFilterSettings": {"typeFilter":7, "autogenerateCategories":true},
              "customCategories": [
                {"category":"Pelagon","logTypeFilter":0}, {"category":"Pelagon.Tests.ConfigTests","minimumPriority":5},
                {"category":"Pelagon.Tests.ConfigTests.Whisper"}] } }
            """, permanent: false);
        Log.InfoFormat(4, "priority {0}", 4);
        Log.InfoFormat(5, "priority {0}", 5);
        StorePlatformMistake();
        Whisper().Wait();

        Assert.Equal(["priority 5", "awaiting", "in a lambda"], sdk.Log);
        Assert.False(Log.CanDisplayLog(Severity.Error));
    });

    [Fact]
    public void Information_is_for_developers_alone() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.ForgetRecords();
        Log.Info("unread");
        // The same call is dropped before this switch and kept after it, so the flag is looked up
        // while the SDK runs.
        Device.IsDebugBuild = true;
        Log.Info("read");

        Assert.Equal(["read"], sdk.Log);
    });

    [Fact]
    public void Patches_from_plug_ins_are_applied_from_their_start_until_the_SDK_stops() => Isolated.Run(() =>
    {
        var plugins = new RemotePatches { Patch = PatchA };
        using var sdk = new SdkHost(before: () => Core.Plugins = plugins);
        // The plug-ins have a patch ready, but it isn't applied until they announce that they are
        // initialized.
        Assert.Equal("1", ValueOf(Core.Config, "appsFlyer/storeVariant"));

        plugins.Initialize();
        Assert.Equal("amazon", ValueOf(Core.Config, "appsFlyer/storeVariant"));
        plugins.Download(PatchB);
        // After the stop a further download must go unheard, so the stored patch remains the
        // second one.
        Core.Deinitialize();
        plugins.Download(PatchA);

        Assert.Equal(PatchB, File.ReadAllText(Path.Combine(Folders.Data, "lastPatch.json")));
    });

    /// <summary>
    /// One line is logged from an async body and one from a lambda; both must count as Whisper's
    /// category.
    /// </summary>
    static async Task Whisper()
    {
        Log.Info("awaiting");
        await Task.CompletedTask;
        Array.ForEach(["in a lambda"], text => Log.Info(text));
    }

    static void StorePlatformMistake() => ApplicationMetadata.StorePlatformExtensions.StorePlatformFromString("Switch");

    /// <summary>
    /// Gives null for a path that the configuration doesn't have.
    /// </summary>
    static string? ValueOf(Config config, string path) => config.GetProperty(path)?.Value;

    /// <summary>
    /// One object serves as the service, its configuration and its system. IsInitialized stays
    /// false throughout, so a listener learns of the start through the event alone.
    /// </summary>
    sealed class RemotePatches : IPluginsService, IPluginsConfig, IPluginsSystem
    {
        public event Action? Initialized;
        public event Action? NewConfigDownloaded;
        public event Action? DisableAllTouches { add { } remove { } }
        public event Action? EnableAllTouches { add { } remove { } }

        public required string Patch { get; set; }
        public bool IsInitialized => false;
        public IPluginsConfig Config => this;
        public IPluginsSystem System => this;
        public IPluginsTracking Tracking => throw new InvalidOperationException("The shipped configuration doesn't match its digest.");

        /// <summary>
        /// Answers for the patch parameter and returns the caller's default for other names.
        /// </summary>
        public string GetParameter(string name, string defaultValue) => name == "CORE_CONFIG_DIFF" ? Patch : defaultValue;

        public void Initialize() => Initialized?.Invoke();

        public void Deinitialize() { }

        public void Download(string patch)
        {
            // Set before the event, so that a listener asking for the parameter gets the new
            // patch.
            Patch = patch;
            NewConfigDownloaded?.Invoke();
        }
    }
}
