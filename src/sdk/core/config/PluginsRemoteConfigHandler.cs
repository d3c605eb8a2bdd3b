/*
 * Patches the core configuration with text that the plug-in service receives as a remote
 * parameter. Initialize reads the parameter's name and waits for the SDK's start to succeed;
 * FollowPlugins then waits for the plug-in service, and OnPluginsReady applies the first patch and
 * subscribes TryRemotePatch to later downloads. Deinitialize drops the subscriptions of all three
 * stages.
 */
namespace Pelagon.Initialization;

public interface IRemoteConfigHandler
{
    /// <summary>Whether the start of the SDK may wait for configDownloadedCallback.</summary>
    bool IsAwaitable { get; }

    void Initialize(Action? configDownloadedCallback);
    void Deinitialize(Action? callback);
}

public sealed class PluginsRemoteHandlerConfig : ConfigNode
{
    public const string ConfigKey = "PluginsRemoteHandlerConfig";

    /// <summary>The name of the remote parameter that contains a configuration patch.</summary>
    public string coreDiffKey = "CORE_CONFIG_DIFF";

    public override string Key => ConfigKey;
}

/// <summary>Applies the configuration patches that the plug-in service receives as a remote parameter.</summary>
public sealed class PluginsRemoteConfigHandler : IRemoteConfigHandler
{
    PluginsRemoteHandlerConfig _config = null!;

    public bool IsAwaitable => false;

    public void Initialize(Action? configDownloadedCallback)
    {
        _config = Core.Config.GetConfigNode<PluginsRemoteHandlerConfig>(PluginsRemoteHandlerConfig.ConfigKey);
        // An empty key turns patching off, because nothing else leads to FollowPlugins.
        if (!string.IsNullOrEmpty(_config.coreDiffKey))
            Core.InitializationSucceeded += FollowPlugins;
        // Runs at once, before any patch has been looked for, in line with IsAwaitable being
        // false.
        configDownloadedCallback?.Invoke();
    }

    public void Deinitialize(Action? callback)
    {
        Core.InitializationSucceeded -= FollowPlugins;
        Core.Plugins?.Initialized -= OnPluginsReady;
        Core.Plugins?.Config.NewConfigDownloaded -= TryRemotePatch;
        callback?.Invoke();
    }

    void FollowPlugins()
    {
        if (Core.Plugins is { IsInitialized: true })
            OnPluginsReady();
        else
            Core.Plugins?.Initialized += OnPluginsReady;
    }

    void OnPluginsReady()
    {
        // Leaves one call per subscription; after a direct call from FollowPlugins there is
        // nothing to remove.
        Core.Plugins?.Initialized -= OnPluginsReady;
        TryRemotePatch();
        Core.Plugins?.Config.NewConfigDownloaded += TryRemotePatch;
    }

    void TryRemotePatch()
    {
        if (Core.Plugins?.Config.GetParameter(_config.coreDiffKey, "") is { Length: > 0 } patch)
            ConfigTools.ApplyPatch(patch, permanent: true);
    }
}
