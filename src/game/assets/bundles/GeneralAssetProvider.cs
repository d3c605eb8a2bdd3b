/*
 * Answers a request for a bundle from a running download, from the storage or with a new download,
 * in that order. Running downloads are kept in _requests until they complete or fail, and
 * completed ones are recorded in the local storage unless caching is disabled. The resulting
 * AssetData can then be turned into a package or a sprite. A forced relogin drops the running
 * requests.
 */
using IoC;
using Vexo.App;
using Vexo.Assets;

namespace Providers.AssetsProviders;

public interface IAssetProvider
{
    /// <summary>
    /// Returns null if no download can be started. The callbacks may run before the method returns,
    /// and the returned asset may still be downloading.
    /// </summary>
    AssetData? GetAsset(
        string name, int version, string? uri, bool forceUpdate, Action<string>? onStartedDownload, Action<AssetData>? completeCallback,
        Action<float>? progressCallback, Action<DownloadRequest?>? downloadFailedCallback, bool disableCaching);

    Sprite? LoadSprite(AssetData asset);
    IAssetPackage GetAssetsPackage(AssetData asset);
    string GetAssetPath(string assetName);
    bool IsDownloading();
}

/// <summary>
/// Finds or downloads the file of a bundle. If the same bundle is already being downloaded, the new request joins that download.
/// </summary>
public sealed class GeneralAssetProvider : IAssetProvider
{
    readonly IDownloadManager _downloadManager;
    readonly IFileSystemProvider _fileSystem;
    readonly ILocalStorageManager _storageManager;
    readonly Dictionary<string, (AssetData Asset, DownloadRequest Request)> _requests = [];
    readonly Dictionary<string, IAssetPackage> packages = [];

    public GeneralAssetProvider(ILocalStorageManager storageManager, IDownloadManager downloadManager, IFileSystemProvider fileSystem)
    {
        (_storageManager, _downloadManager, _fileSystem) = (storageManager, downloadManager, fileSystem);
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(Reset);
    }

    public AssetData? GetAsset(
        string name, int version, string? uri, bool forceUpdate, Action<string>? onStartedDownload, Action<AssetData>? completeCallback,
        Action<float>? progressCallback, Action<DownloadRequest?>? downloadFailedCallback, bool disableCaching)
    {
        // The version is part of the key, so a request for version 3 doesn't join a running
        // download of version 2.
        var id = $"{name}_v{version}";
        if (_requests.TryGetValue(id, out var running))
        {
            BundleLog.Debug($"{"Asset still downloading:".Color(BundleLog.Yellow)} -> {name}");
            // A joining caller is told only of completion and failure. The start and progress
            // callbacks, the force flag and the caching choice of the first request stay in
            // effect.
            running.Request.OnComplete += () => completeCallback?.Invoke(running.Asset);
            running.Request.OnFailed += downloadFailedCallback;
            _downloadManager.BumpRequest(running.Request);
            return running.Asset;
        }

        // FindStored may delete the stored copy, so it runs only after the check for a running
        // download. It comes before the address check, so a stored bundle is usable without an
        // address.
        if (FindStored(name, version, forceUpdate) is { } stored)
        {
            completeCallback?.Invoke(stored);
            return stored;
        }

        if (string.IsNullOrEmpty(uri) || !BundleFolder.Holds(GetAssetPath(name)))
        {
            BundleLog.Error($"local asset named '{name}' could not be found. Please provide URL for downloading!");
            downloadFailedCallback?.Invoke(null);
            return null;
        }

        // The caller gets this same object, and its status changes to InStorage when the download
        // completes.
        var asset = new AssetData { Name = name, Version = version, AssetLocation = GetAssetPath(name), Status = AssetStatus.Downloading };
        var request = new DownloadRequest
        {
            Url = uri,
            FileName = name,
            TargetLocation = asset.AssetLocation,
            ForceUpdate = forceUpdate,
            IsWhole = Bundle.IsWhole,
        };
        request.OnStartedDownload += onStartedDownload;
        request.OnProgress += progressCallback;
        // Handlers run in the order they are added. This one must come before the caller's
        // callback, which then finds the asset marked as stored and the request gone from
        // _requests.
        request.OnComplete += () =>
        {
            (asset.Status, asset.FileSize) = (AssetStatus.InStorage, request.FileSize);
            if (!disableCaching)
                _storageManager.AddAsset(asset);
            Forget(id, request);
        };
        request.OnComplete += () => completeCallback?.Invoke(asset);
        // The request is forgotten before the caller hears of the failure. A callback that asks
        // again thus starts a new request instead of joining the failed one.
        request.OnFailed += _ => Forget(id, request);
        request.OnFailed += downloadFailedCallback;

        BundleLog.Debug($"{"Started Downloading:".Color(BundleLog.Yellow)} {name} | Version - {version} | URL - {uri}");
        // The entry must exist before the request is handed over. If the request ended during that
        // call, Forget would find nothing, and the entry added afterwards would stay.
        _requests[id] = (asset, request);
        _downloadManager.AddDownloadRequest(request);
        return asset;
    }

    /// <summary>
    /// Returns null if the file can't be read or decoded; the exception is only logged.
    /// </summary>
    public Sprite? LoadSprite(AssetData asset)
    {
        Sprite? sprite = null;
        BundleLog.Guard(
            () => sprite = new Sprite(new Texture(Pixels.Decode(_fileSystem.ReadFile(asset.AssetLocation)))) { Name = asset.Name },
            $" could not load PNG named '{asset.Name}', error -> ");
        return sprite;
    }

    /// <summary>
    /// Packages are cached by path, which contains no version, so a newer version of a bundle gets
    /// the same package object. If Resolve fails, null is stored and the next call tries again.
    /// </summary>
    public IAssetPackage GetAssetsPackage(AssetData asset) =>
        packages.GetValueOrDefault(asset.AssetLocation)
        ?? (packages[asset.AssetLocation] = DependencyManager.Resolve<IAssetPackage>([asset.AssetLocation])!);

    public string GetAssetPath(string assetName) => BundleFolder.PathOf(assetName);

    public bool IsDownloading() => _downloadManager.IsDownloading();

    /// <summary>
    /// Returns the stored bundle if its file exists and is new enough. Otherwise, or if <paramref name="forceUpdate"/> is true, removes the
    /// bundle from the storage and returns null.
    /// </summary>
    AssetData? FindStored(string name, int version, bool forceUpdate)
    {
        // The loop ends when a usable record is found or none is left under this name. It relies
        // on DeleteAsset removing the record, or it would never end. Stored version 3 satisfies a
        // request for version 2, but stored version 2 is deleted when 3 is wanted.
        while (_storageManager.GetAsset(name) is { } stored)
        {
            var isPresent = BundleFolder.Holds(stored.AssetLocation) && _fileSystem.CheckIfFileExists(stored.AssetLocation);
            if (isPresent && !forceUpdate && stored.Version >= version)
            {
                stored.Status = AssetStatus.InStorage;
                return stored;
            }
            _storageManager.DeleteAsset(stored);
        }
        return null;
    }

    // A failed request is taken off _requests, but the download manager tries it again. So it may end while a newer request for the same
    // bundle is running. The newer request must stay in _requests.
    void Forget(string id, DownloadRequest request)
    {
        // For a missing key the default tuple has a null Request, which doesn't equal the given
        // one, so nothing is removed.
        if (_requests.GetValueOrDefault(id).Request == request)
            _requests.Remove(id);
    }

    void Reset()
    {
        // A request that still ends after this finds no entry, and its Forget does nothing. The
        // cached packages are kept.
        _requests.Clear();
        _downloadManager.Reset();
    }
}
