/*
 * Turns the server's settings into a base address and the bundle lists of AssetBundlesManager.
 * Each run reads the manifest, builds the address and fills the manager, and only then raises
 * StartDownloadingAssetBundles, so that the downloads find complete lists. Without a manager the
 * run ends quietly; a missing manifest or a failing list ends it with an exception.
 */
using Vexo.App;

namespace VexoCore;

/// <summary>Builds the list of bundles whenever the game's settings arrive from the server, and starts the first downloads.</summary>
public static class AssetBundlesInitializer
{
    const string _className = "AssetBundlesInitializer";

    public static void Initialize() => VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddSingle(FetchAssetBundles);

    static void FetchAssetBundles()
    {
        var manifest = GetManifestData();
        var url = CreateURL();
        if (!SetAssetBundlesURLs(url, manifest))
            return;

        VexoEventSystem.AppEvents.StartDownloadingAssetBundles.Invoke();
        VexoLog.Log($"{_className}: Got Manifest for Asset Bundles from URL -> {url}");
    }

    static AssetBundlesData? GetManifestData()
    {
        var manifest = GameManager.GetManagerAssetBundles();
        if (manifest != null)
            VexoLog.Log($"{_className}: Resolved _manifestData");
        else
            VexoLog.LogError($"{_className}: _manifestData is NULL!");
        return manifest;
    }

    static string CreateURL()
    {
        if (GameManager.GetCDNHost() is not { Length: > 0 } host)
            return "";

        // A version from the settings wins over the app's own: with 1.2 chosen, app 1.3 on Android
        // gets an address that ends in "/1.2/Android".
        var version = GameManager.GetManagerAssetBundlesVersion() is { Length: > 0 } chosen ? chosen : GameManager.GetVersion();
        var url = $"{host}/{GameManager.CurrentEnvironment}/{version}/{GameManager.GetDeviceType()}";
        VexoLog.Log($"{_className}: Resolved URL -> {url}");
        return url;
    }

    static bool SetAssetBundlesURLs(string url, AssetBundlesData? manifest)
    {
        if (GameManager.GetAssetBundlesManager() is not { } manager)
            return false;
        try
        {
            // Thrown inside the try block, so that a missing manifest is logged like any other
            // failure before it is passed on.
            ArgumentNullException.ThrowIfNull(manifest);
            manager.SetBundlesList(url, manifest.assetBundleDataList ?? []);
            manager.SetLocationsBundleList(url, manifest.totalLocationsCount, manifest.mandatoryLocationBundlesCount);
            manager.SetLocationsProgressionSpriteBundleList(url, manifest.totalLocationsCount,
                manifest.mandatoryLocationsSpriteBundlesCount);
            manager.SetCollectionsBundleList(url, manifest.totalCollectionsCount);
            manager.SetAvatarsBundleList(url, manifest.totalAvatarsCount);
            // Comes last, when the lists that an override may concern are in place.
            manager.CheckOverriddenBundleList(manifest.overrideAssetBundleDataList);
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: Failed setting bundles!, ex -> {exception}", exception);
            // Rethrowing leaves FetchAssetBundles before its event, so no download starts from
            // half-filled lists.
            throw;
        }
        VexoLog.Log($"{_className}: Resolved setting AssetBundles");
        return true;
    }
}
