using Vexo.App;
using Vexo.Assets;
using VexoCore;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Providers.AssetsProviders.VexoProviders;

/// <summary>
/// All requests for a downloadable bundle come here. This class decides whether the stored copy is used, replaced or deleted, or a new one
/// is downloaded.
/// </summary>
public sealed partial class AssetBundlesManager
{
    public static readonly string LOGGER_PREFIX_TEXT = $"{nameof(AssetBundlesManager).Bold().ColorHex("#e02c36")}:";

    readonly IAssetProvider _assetProvider;
    readonly ILocalStorageManager _storageManager;
    readonly Dictionary<string, AssetData> _assets = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, float> _assetsDownloadProgress = [];
    readonly OrderedDictionary<string, VexoEvent> _pendingBundleRequestsDictionary = [];
    bool _finishedCheckingInitBundles;

    public AssetBundlesManager(IAssetProvider assetProvider, ILocalStorageManager storageManager)
    {
        (Instance, _assetProvider, _storageManager) = (this, assetProvider, storageManager);
        VexoEventSystem.AppEvents.StartDownloadingAssetBundles.AddSingle(StartDownloadingAssetBundlesEventHandler);
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(StartCheckingAdditionalBundles);
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnForceReloginEventHandler);
    }

    public static AssetBundlesManager Instance { get; private set; } = null!;

    public Action<string>? OnDownloadBundleStarted { get; set; }
    public Action<AssetData>? OnDownloadBundleCompleted { get; set; }

    /// <summary>
    /// Gets a bundle, and downloads it if necessary. <paramref name="completeCallback"/> may be called before this method returns. Until
    /// the list of bundles has arrived, requests wait, and only the first one for each bundle is kept. A failed download is tried again,
    /// and each failure calls <paramref name="onDownloadFailedCallback"/>.
    /// </summary>
    public void GetBundleByName(
        string name, Action<IAssetPackage>? completeCallback = null, Action<string>? onStartedDownload = null,
        Action<float>? progressCallback = null, bool forceDownload = false, Action<DownloadRequest?>? onDownloadFailedCallback = null)
    {
        if (!_finishedCheckingInitBundles)
        {
            Action again = () =>
                GetBundleByName(name, completeCallback, onStartedDownload, progressCallback, forceDownload, onDownloadFailedCallback);
            if (!_pendingBundleRequestsDictionary.TryAdd(name, again))
                BundleLog.Debug($"Already contains an invocation of the asset bundle '<b>{name}</b>' in _pendingBundleRequestsDictionary");
        }
        else if (!IsAnyBundlesExist())
        {
            BundleLog.Error($"No Bundles Loaded, failed to load '{name.Bold()}'");
        }
        else if (_bundles.Find(bundle => bundle.bundleName.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } bundle)
        {
            GetBundle(bundle, onStartedDownload, asset => completeCallback?.Invoke(_assetProvider.GetAssetsPackage(asset)),
                progressCallback, forceDownload, onDownloadFailedCallback);
        }
        else
        {
            BundleLog.Error($"could not find asset bundle with the name '{name.Bold()}'");
            onDownloadFailedCallback?.Invoke(null);
        }
    }

    public void GetBundleByType(
        AssetBundleType type, Action<IAssetPackage>? completeCallback = null, Action<string>? onStartedDownload = null,
        Action<float>? progressCallback = null, bool forceDownload = false, Action<DownloadRequest?>? onDownloadFailedCallback = null) =>
        GetBundleByName(type.ToString(), completeCallback, onStartedDownload, progressCallback, forceDownload, onDownloadFailedCallback);

    public void PreloadBundleByName(string assetBundleName)
    {
        if (_bundles.Find(bundle => bundle.bundleName == assetBundleName) is { } bundle)
            PreloadBundle(bundle);
    }

    public bool IsBundleInStorage(string bundleName) => GetBundleStatus(bundleName)?.Status == AssetStatus.InStorage;

    public bool IsFeatureInStorage(params string[] bundleNames) => bundleNames.All(IsBundleInStorage);

    public bool IsDownloading() => _assetProvider.IsDownloading();

    public string GetAssetPath(AssetBundleType type) => _assetProvider.GetAssetPath(type.ToString());

    public float GetAssetDownloadProgress(string assetName) => _assetsDownloadProgress.GetValueOrDefault(assetName);

    public float GetAssetDownloadProgress(string[] assetNames) => assetNames.Sum(GetAssetDownloadProgress) / assetNames.Length;

    /// <summary>
    /// The mean progress of the mandatory bundles, from 0 to 1. It is 0 while there is no list of bundles, and NaN if no bundle is
    /// mandatory.
    /// </summary>
    public float GetMandatoryBundlesDownloadProgress()
    {
        if (!IsAnyBundlesExist())
            return 0;

        var (sum, count) = (0f, 0);
        foreach (var bundle in _bundles)
            if (bundle.isMandatoryBundle)
                (sum, count) = (sum + GetAssetDownloadProgress(bundle.bundleName), count + 1);
        return sum / count;
    }

    public bool IsAssetBundleLoaded(string name) => PackageOf(name)?.IsPackageLoaded() == true;

    public bool IsAssetBundleLoaded(AssetBundleType type) => IsAssetBundleLoaded(type.ToString());

    public List<string>? GetAllLoadedBundles() => _assets.Count == 0 ? null : [.. _assets.Keys.Where(IsAssetBundleLoaded)];

    public void UnloadBundle(string name, Action? onFinishedUnloadCallback = null)
    {
        if (IsAssetBundleLoaded(name))
            PackageOf(name)!.UnloadPackage(onFinishedUnloadCallback);
        else
            BundleLog.Debug($"could not find asset bundle with the name {name} to unload");
    }

    public void UnloadBundle(AssetBundleType type, Action? onFinishedUnloadCallback = null)
    {
        if (type == AssetBundleType.None)
            VexoLog.Log($"{LOGGER_PREFIX_TEXT} Check where trying to unload bundle of type {type}!");
        else
            UnloadBundle(type.ToString(), onFinishedUnloadCallback);
    }

    public void UnloadAllBundles()
    {
        foreach (var name in _assets.Keys.ToArray())
            UnloadBundle(name);
    }

    /// <summary>Forgets a stored bundle whose file is missing or damaged, so that the next request downloads it again.</summary>
    internal void DiscardDamaged(string path)
    {
        foreach (var (name, known) in _assets.ToArray())
            if (known.AssetLocation == path)
                _assets.Remove(name);
        _storageManager.DeleteAsset(new AssetData { AssetLocation = path });
    }

    /// <summary>Deletes all stored bundles. Each one is downloaded again when it is next needed.</summary>
    internal void DiscardAll()
    {
        _assets.Clear();
        Vexo.Utils.DeleteCachedAssetBundlesFolder();
        _storageManager.ResetStorage();
    }

    void GetBundle(
        AssetBundleData bundle, Action<string>? onStartedDownload, Action<AssetData>? onComplete, Action<float>? onProgress,
        bool forceDownload, Action<DownloadRequest?>? onDownloadFailed)
    {
        var name = bundle.bundleName;
        var version = GameManager.IsAndroid() ? bundle.androidVersion : bundle.iosVersion;

        // The player may have deleted the file since the game has started.
        if (GetBundleStatus(name) is { Status: AssetStatus.InStorage, AssetLocation: var file }
            && !IsAssetBundleLoaded(name) && !File.Exists(file))
            DiscardDamaged(file);
        var stored = _storageManager.GetAsset(name);
        if (_assets.GetValueOrDefault(name) is { Status: AssetStatus.InStorage } known)
        {
            if (known.Version >= version)
                Complete(known);
            else
                Refresh(disableCaching: false);
        }
        else if (bundle.canBeRemovedFromCache)
        {
            if (stored != null)
                DeleteAssetBundle(bundle, stored);
            Fail(null);
        }
        else if (stored is null or { Status: AssetStatus.None })
        {
            Fetch(forceDownload || bundle.isMandatoryBundle, bundle.disableCaching);
        }
        else
        {
            BundleLog.Guard(() =>
            {
                if (bundle.disableCaching)
                    DeleteAssetBundle(bundle, stored);
                if (stored.Version < version || stored.Status != AssetStatus.InStorage)
                    Refresh(bundle.disableCaching);
                else
                    Complete(stored);
            }, $" Error adding asset to 'AssetsDictionary'! Asset -> {name} | Version - {version} | URL - {bundle.bundleUrl} | ex -> ");
        }

        AssetData? Fetch(bool force, bool disableCaching) =>
            _assetProvider.GetAsset(name, version, bundle.bundleUrl, force, Start, Complete, Progress, Fail, disableCaching);

        void Refresh(bool disableCaching)
        {
            _assets.Remove(name);
            if (Fetch(forceDownload, disableCaching) is { Status: AssetStatus.Downloading } coming)
                _assets[name] = coming;
        }

        // The two dictionaries are updated first, because onComplete may throw. It may also unload the bundle or report it as damaged,
        // which works only if the bundle is in _assets.
        void Complete(AssetData asset)
        {
            _assetsDownloadProgress[asset.Name] = 1;
            _assets[asset.Name] = asset;
            onComplete?.Invoke(asset);
            OnDownloadBundleCompleted?.Invoke(asset);
        }

        void Start(string fileName)
        {
            _assetsDownloadProgress[fileName] = 0;
            onStartedDownload?.Invoke(fileName);
            OnDownloadBundleStarted?.Invoke(fileName);
        }

        // The progress stays below 1 until the file has been checked and moved to its place. At 1 the loading screen would close, although
        // the file may still fail the check.
        void Progress(float share)
        {
            if (!IsBundleInStorage(name))
                _assetsDownloadProgress[name] = Math.Min(share, 0.99f);
            BundleLog.Guard(() => onProgress?.Invoke(share), " callProgress failed - ");
        }

        void Fail(DownloadRequest? request) => BundleLog.Guard(() => onDownloadFailed?.Invoke(request), " callFailed failed - ");
    }

    void PreloadBundle(AssetBundleData bundle) => PreloadBundle(bundle, onDownloadFailed: null);

    void PreloadBundle(AssetBundleData bundle, Action<DownloadRequest?>? onDownloadFailed) =>
        BundleLog.Guard(() => GetBundle(bundle, null, null, null, false, onDownloadFailed), ", ex -> ");

    AssetData? GetBundleStatus(string name) => _assets.GetValueOrDefault(name) ?? _storageManager.GetAsset(name);

    IAssetPackage? PackageOf(string name) => _assets.TryGetValue(name, out var asset) ? _assetProvider.GetAssetsPackage(asset) : null;

    void DeleteAssetBundle(AssetBundleData bundle, AssetData asset)
    {
        _storageManager.DeleteAsset(asset);
        BundleLog.Debug($"{"Deleted AssetBundle ->".Color(BundleLog.Red)} '{bundle.bundleName}'");
    }

    void StartDownloadingAssetBundlesEventHandler()
    {
        if (!IsAnyBundlesExist())
        {
            BundleLog.Error("bundles list of -> '_bundles' is NULL or EMPTY!, Current config leads to manager of -> "
                + $"{GameManager.GetManagerAssetBundlesName()}, Check config in Mongo!");
            return;
        }

        // The loading screen waits for these bundles, so the player is told if a download fails.
        foreach (var bundle in GetMandatoryBundlesList())
            PreloadBundle(bundle, _ => HttpProvider.Show(ConnectionNotice.ConnectionLost));
        _finishedCheckingInitBundles = true;
        var waiting = _pendingBundleRequestsDictionary.Values.ToArray();
        _pendingBundleRequestsDictionary.Clear();
        foreach (var request in waiting)
            request.Invoke();
    }

    void StartCheckingAdditionalBundles() => _bundles.FindAll(bundle => !bundle.isLoadOnDemand).ForEach(PreloadBundle);

    void OnForceReloginEventHandler()
    {
        _storageManager.ResetStorage();
        _assetsDownloadProgress.Clear();
        _finishedCheckingInitBundles = false;
        _bundles.Clear();
        _assets.Clear();
    }
}
