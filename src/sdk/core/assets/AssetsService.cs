/*
 * Loads and downloads files by URL through a disk cache, and runs the requests for configured
 * resources too. A current cached copy goes straight to Load; otherwise Download starts the
 * transfer, and its local function Ended passes the finished file to Load or the error to Fail.
 * Track keeps running requests in _requests, so that Deinitialize can end them. Initialize must
 * run first, because it sets _configNode.
 */
using Pelagon.Engine;
using Callback = System.Action<Pelagon.Assets.IAssetFileDownloadRequest>;

namespace Pelagon.Assets;

[RequiredServices(typeof(ISceneComponentHostService))]
public sealed partial class AssetsService : CoreService, IAssetsService
{
    readonly List<string> _defaultVariants = [];
    readonly List<AssetRequest> _requests = [];
    AssetsConfigNode _configNode = null!;

    /// <summary>
    /// Asking counts as use: if the copy is current, its access time is renewed, which postpones
    /// its deletion in Initialize.
    /// </summary>
    public bool IsTemporaryResourceUpToDate(string url, uint resourceVersion) => CurrentCopyOf(url, resourceVersion) != null;

    public void DeleteTemporaryResource(string url) =>
        Cache.DeleteFile(AssetsUtility.GetTemporaryBasePath(url), deleteEmptyParentDirectories: true);

    public string GetCachedTemporaryResourcePath(string url) => Cache.Whole(AssetsUtility.GetTemporaryCachePathForUrl(url, out _));

    public IAssetFileDownloadRequest DownloadTemporaryResource(
        string? url, uint resourceVersion, Action<float>? progressChangedTo = null, Callback? succeeded = null, Callback? failed = null)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Error($"Invalid url `{url}`.");
            return Report(new FailedProcessingAssetFileDownloadRequest(url ?? ""), progressChangedTo, failed);
        }
        var download = TemporaryDownload(url, resourceVersion);
        if (CurrentCopyOf(url, resourceVersion) is { } cached)
            return Report(download.FoundAt(cached), progressChangedTo, succeeded);
        Log.Info($"Downloading resource \"{url}\" from remote server...");
        Download(new AssetRequest(), download, variant: null, progressChangedTo, succeeded, failed);
        return download;
    }

    public ITextureRequest LoadTemporaryTexture(
        string url, uint resourceVersion, Action<ITextureRequest>? ended = null, Action<ITextureRequest>? progressUpdated = null,
        TextureLoadArgs? loadArgs = null) =>
        LoadTemporaryResource(Listened(new TextureRequest(loadArgs), ended, progressUpdated), url, resourceVersion);

    public IBundleRequest LoadTemporaryBundle(
        string url, uint resourceVersion, Action<IBundleRequest>? ended = null, Action<IBundleRequest>? progressUpdated = null) =>
        LoadTemporaryResource(Listened(new BundleRequest(), ended, progressUpdated), url, resourceVersion);

    protected override void Initialize()
    {
        _configNode = Core.Config.GetConfigNode<AssetsConfigNode>(AssetsConfigNode.ConfigKey);
        // A copy at the old path stays listed until it is moved, or the next call would delete it.
        // Locate adds the extension, because Clean compares whole file names.
        var configured = _configNode.resources
            .SelectMany(resource => resource.GetVariants(), (resource, variant) => new Choice(resource, variant))
            .Select(choice => Cache.Locate(choice.IsAtOldLocation ? choice.OldPath : choice.CachePath)).ToHashSet();
        Cache.Clean(AssetsUtility.ResourcesRelativePath, file => !configured.Contains(file),
            "Removed undefined assets resource from the cache: {0}", deleteEmptyDirectories: true);
        // With a retention of 7 days, a file last used 8 days ago is deleted, and one used 6 days
        // ago is kept.
        Cache.Clean(AssetsUtility.TemporaryFilesRelativePath,
            file => Clock.UtcNow - Cache.GetLastAccessTimeToFile(file) > _configNode.TemporaryResourcesRetentionTimeSpan,
            "Removed unused assets temporary file from the cache: {0}", deleteEmptyDirectories: false);
    }

    protected override void Deinitialize()
    {
        // FindAll makes a copy, because a cancelled download can call Ended, which may remove its
        // request from _requests during the loop.
        foreach (var request in _requests.FindAll(request => !request.IsDone))
        {
            if (request.State == AssetRequestState.Downloading)
                request.CancelDownload();
            else
                request.Close();
        }
    }

    /// <summary>
    /// An outdated copy counts as none: with version 2 in the cache, asking for 3 gives null, and
    /// asking for 1 or 2 gives the path.
    /// </summary>
    static string? CurrentCopyOf(string url, uint version) =>
        Cache.GetCachedFilePathForUrl(url, version, out var isUpToDate) is { } path && isUpToDate ? path : null;

    static IAssetFileDownloadRequest Report(IAssetFileDownloadRequest ended, Action<float>? progressChangedTo, Callback? callback)
    {
        progressChangedTo?.Invoke(1);
        callback?.Invoke(ended);
        return ended;
    }

    /// <summary>
    /// Listeners are attached before loading starts, because a request can end before the caller
    /// gets it. Adding null to an event does nothing.
    /// </summary>
    static TextureRequest Listened(TextureRequest request, Action<ITextureRequest>? ended, Action<ITextureRequest>? progressUpdated)
    {
        request.Finished += ended;
        request.ProgressUpdated += progressUpdated;
        return request;
    }

    static BundleRequest Listened(BundleRequest request, Action<IBundleRequest>? ended, Action<IBundleRequest>? progressUpdated)
    {
        request.Finished += ended;
        request.ProgressUpdated += progressUpdated;
        return request;
    }

    AssetFileDownloadRequest TemporaryDownload(string url, uint version) =>
        new(url, AssetsUtility.GetTemporaryBasePath(url), version, _configNode.timeout);

    T LoadTemporaryResource<T>(T request, string url, uint version) where T : AssetRequest
    {
        if (CurrentCopyOf(url, version) is { } cached)
        {
            Log.Info($"Will load resource '{url}' from local cache under path '{cached}'.");
            Load(request, Cache.Whole(cached));
        }
        else
        {
            Log.Info($"Will download resource '{url}' from remote server.");
            Download(request, TemporaryDownload(url, version), variant: null);
        }
        return request;
    }

    void Download(
        AssetRequest request, AssetFileDownloadRequest download, AssetsResourceVariant? variant,
        Action<float>? progressChangedTo = null, Callback? succeeded = null, Callback? failed = null)
    {
        Track(request, AssetRequestState.Downloading);
        request.FileDownloadRequest = download;
        // This must precede StartDownload. If the download ended within that call, setting the
        // request afterwards would leave the variant marked as busy.
        variant?.DownloadRequest = request;
        // Ended comes first in the combined delegates, so the variant is free again when succeeded
        // or failed runs.
        download.StartDownload((progress => request.Progress = progress) + progressChangedTo, Ended + succeeded, Ended + failed);

        // After a cancellation the request is already done. A failed download then calls Fail a
        // second time, and one that still succeeded isn't loaded.
        void Ended(IAssetFileDownloadRequest _)
        {
            // Cleared before Fail or Load, whose listeners may want to start the variant again.
            variant?.DownloadRequest = null;
            // A plain AssetRequest without a variant comes from DownloadTemporaryResource. Its caller gets the result, so nothing is loaded
            // or logged here.
            if (variant is null && request.GetType() == typeof(AssetRequest))
                _requests.Remove(request);
            else if (!download.IsSuccessful)
                request.Fail(download.StatusCode, download.Error);
            else if (!request.IsDone)
                Load(request, download.DestinationPath);
        }
    }

    void Load(AssetRequest request, string path)
    {
        // The state is set before the request loads, because loading may finish at once and set it
        // to Idle.
        Track(request, AssetRequestState.Loading);
        request.Load(path);
    }

    void Track(AssetRequest request, AssetRequestState state)
    {
        // A downloaded request comes here twice, for Downloading and then for Loading; removing it
        // first keeps a single entry. Finished requests stay listed until this line runs again.
        _requests.RemoveAll(known => known.IsDone || known == request);
        _requests.Add(request);
        request.State = state;
    }
}
