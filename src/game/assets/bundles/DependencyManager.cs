/*
 * Creates the services on first use and hands them out through Resolve. The registered classes are
 * singletons, except that asset packages are built anew by a factory, because each needs its own
 * file path. Failures are logged and returned as null, so callers must be ready for that.
 */
using Microsoft.Extensions.DependencyInjection;
using Providers.AssetsProviders;
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.Assets;

namespace IoC;

/// <summary>The dependency injection container for the classes that store and download bundles.</summary>
public static class DependencyManager
{
    static readonly string LOGGER_PREFIX_TEXT = $"{nameof(DependencyManager).ColorHex("#610025")}:";
    /// <summary>
    /// Register runs once, at the first access. If it throws, Lazy keeps the exception, and each
    /// later Resolve fails in the same way.
    /// </summary>
    static readonly Lazy<ServiceProvider> container = new(Register);

    /// <param name="parameters">Arguments for the constructor, matched by type. The container supplies those that are missing.</param>
    public static T? Resolve<T>(List<object>? parameters = null) where T : class
    {
        try
        {
            // Parameters are used only if a factory for T is registered; otherwise they are
            // ignored and the singleton is returned. IAssetPackage has only a factory, so
            // resolving it without parameters gives null.
            return parameters != null && container.Value.GetService<Factory<T>>() is { } factory
                ? factory([.. parameters])
                : container.Value.GetRequiredService<T>();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{LOGGER_PREFIX_TEXT} Could not resolve dependency {typeof(T)}\n{exception}", exception);
            return null;
        }
    }

    public static T? ResolveComponent<T>(string gameObjectName) where T : Component, new() =>
        container.Value.GetKeyedService<SceneObject>(gameObjectName)?.GetOrAdd<T>();

    delegate T Factory<out T>(object[] parameters);

    static ServiceProvider Register()
    {
        Log.Info($"{LOGGER_PREFIX_TEXT} Start Dependency Manager Registration");
        // Singletons are constructed when first resolved, not here. AssetBundlesManager.Instance
        // is therefore null until the manager has been resolved.
        var built = new ServiceCollection()
            .AddSingleton<IDownloadManager, HttpPartitionDownloadManager>()
            .AddSingleton<IFileSystemProvider, FileSystemProvider>()
            .AddSingleton<Providers.Logger.ILogger, Providers.Logger.Log>()
            .AddSingleton<ILocalStorageManager, LocalStorageManager>()
            .AddSingleton<Factory<IAssetPackage>>(
                services => given => ActivatorUtilities.CreateInstance<AssetBundlePackage>(services, given))
            .AddSingleton<IAssetProvider, GeneralAssetProvider>()
            .AddSingleton<AssetBundlesManager>()
            .BuildServiceProvider();
        Log.Info($"{LOGGER_PREFIX_TEXT} Registration is DONE!");
        return built;
    }
}
