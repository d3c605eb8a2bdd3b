/*
 * Finds, downloads and loads the resources named in the configuration. Public methods turn the
 * identifiers of a resource and a variant into a Choice, which computes the cache paths and checks
 * what is on disk. DownloadResource and LoadResource then go on to Load, Download or Report. A
 * variant's DownloadRequest is set while its download runs, and makes a second download of that
 * variant fail. Initialize must have set _configNode before Choose is called.
 */
using Callback = System.Action<Pelagon.Assets.IAssetFileDownloadRequest>;

namespace Pelagon.Assets;

// This part of the class serves the resources that the configuration lists. Each is taken from the copy shipped with the app, or else from
// the cache, or else from the server.
public sealed partial class AssetsService
{
    const string BusyError = "Another request is already downloading the resource variant. "
        + "Check if any request is downloading the variant before starting the download. ";

    /// <summary>
    /// The order of these identifiers doesn't matter. With defaults "hd" and "sd" and variants
    /// configured as "sd", "hd", GetVariant takes "sd", the first configured one that is among the
    /// defaults.
    /// </summary>
    public void AddDefaultVariant(string variantIdentifier) => _defaultVariants.Add(variantIdentifier);

    public IReadOnlyList<string> GetDefaultVariants() => _defaultVariants;

    public bool IsDownloadingResource(string resourceIdentifier, string? variantIdentifier = null) =>
        Choose(resourceIdentifier, variantIdentifier).Variant.IsDownloading;

    public IAssetRequest? GetCurrentDownloadRequest(string resourceIdentifier, string? variantIdentifier = null) =>
        Choose(resourceIdentifier, variantIdentifier).Variant.DownloadRequest;

    /// <summary>
    /// After a cancellation the variant keeps its request until the download reports its end, but
    /// the state is Idle already. A second call in that time does nothing.
    /// </summary>
    public void CancelDownload(string resourceIdentifier, string? variantIdentifier = null)
    {
        var request = GetCurrentDownloadRequest(resourceIdentifier, variantIdentifier);
        var variant = variantIdentifier is null ? "" : $" with variant {variantIdentifier}";
        if (request is null)
            Log.Warning($"There is no asset download request being active for the resource: {resourceIdentifier}{variant}.");
        else if (request.State == AssetRequestState.Downloading)
            request.CancelDownload();
    }

    public bool IsResourceUpToDate(string resourceIdentifier, string? variantIdentifier = null) =>
        Choose(resourceIdentifier, variantIdentifier) is { Variant.IsStreamingAssetsResourceUpToDate: true } or { IsCached: true };

    public void DeleteCachedResource(string resourceIdentifier, string? variantIdentifier = null) =>
        Cache.DeleteFile(Choose(resourceIdentifier, variantIdentifier).CachePath, deleteEmptyParentDirectories: true);

    /// <summary>
    /// The path is returned even if nothing is cached; without metadata it lacks the extension.
    /// </summary>
    public string GetCachedResourcePath(string resourceIdentifier, string? variantIdentifier = null) =>
        Cache.Whole(Cache.Locate(Choose(resourceIdentifier, variantIdentifier).CachePath));

    public IAssetFileDownloadRequest DownloadResource(
        string resourceIdentifier, string? variantIdentifier = null, Action<float>? progressChangedTo = null,
        Callback? succeeded = null, Callback? failed = null)
    {
        var choice = Choose(resourceIdentifier, variantIdentifier);
        var download = DownloadOf(choice);
        // TryMoveFromOldLocation changes the disk, so it comes last and runs only if no current
        // copy was found. The download isn't started in this case; it only carries the result.
        if (choice.Variant.IsStreamingAssetsResourceUpToDate || choice.IsCached || choice.TryMoveFromOldLocation())
            return Report(download.FoundAt(Cache.Locate(choice.CachePath)), progressChangedTo, succeeded);
        if (choice.Variant.IsDownloading)
            return Report(download.FailedWith(AssetsRequestStatusCode.AlreadyDownloading, BusyError), progressChangedTo, failed);
        Log.Info($"Downloading resource {choice} from remote server...");
        Download(new AssetRequest(), download, choice.Variant, progressChangedTo, succeeded, failed);
        return download;
    }

    public ITextureRequest LoadTexture(
        string resourceIdentifier, string? variantIdentifier = null, Action<ITextureRequest>? ended = null,
        Action<ITextureRequest>? progressUpdated = null) =>
        LoadResource(Listened(new TextureRequest(), ended, progressUpdated), Choose(resourceIdentifier, variantIdentifier));

    public IBundleRequest LoadBundle(
        string resourceIdentifier, string? variantIdentifier = null, Action<IBundleRequest>? ended = null,
        Action<IBundleRequest>? progressUpdated = null)
    {
        var (choice, request) = (Choose(resourceIdentifier, variantIdentifier), Listened(new BundleRequest(), ended, progressUpdated));
        // An open bundle ends the request at once, before the caller has it, so the listeners must
        // be attached by now. Versions aren't compared in this case.
        return request.TryLoadFromMemory(choice.Variant.resourceName) ? request : LoadResource(request, choice);
    }

    /// <summary>
    /// Throws ArgumentException if the resource or variant isn't found. Null selects by the default
    /// variants. A resource without variants accepts only null, because its defaultVariant isn't
    /// searched by identifier.
    /// </summary>
    Choice Choose(string resourceIdentifier, string? variantIdentifier)
    {
        var resource = _configNode.FindResource(resourceIdentifier);
        var variant = variantIdentifier is null ? resource.GetVariant(_defaultVariants) : resource.GetVariant(variantIdentifier);
        return new Choice(resource, variant);
    }

    AssetFileDownloadRequest DownloadOf(Choice choice) => new(
        AssetsUtility.CombineUri(_configNode.GetServerConfig(choice.Variant).url, choice.Variant.serverRelativePath),
        choice.CachePath, choice.Variant.requiredVersion, _configNode.timeout);

    T LoadResource<T>(T request, Choice choice) where T : AssetRequest
    {
        var variant = choice.Variant;
        if (variant.IsStreamingAssetsResourceUpToDate)
        {
            // With required version 3, a shipped version 4 is loaded with this warning, and
            // version 3 without it.
            if (variant.versionInStreamingAssets > variant.requiredVersion)
            {
                Log.Warning($"Resource {choice} version in streaming assets is higher than required. "
                    + "It can cause unexpected error in future updates.");
            }
            Log.Info($"Loading resource {choice} from streaming assets...");
            Load(request, FileUtility.GetGlobalPathToFile(variant.streamingAssetsPath, TargetDirectory.StreamingAssets));
        }
        else if (choice.IsCached || choice.TryMoveFromOldLocation())
        {
            Log.Info($"Loading resource {choice} from local cache...");
            // Locate reads the extension from the metadata, so the path must be computed after a
            // possible move.
            Load(request, Cache.Whole(Cache.Locate(choice.CachePath)));
        }
        else if (variant.IsDownloading)
        {
            request.Fail(AssetsRequestStatusCode.AlreadyDownloading, BusyError);
        }
        else
        {
            Log.Info($"Downloading resource {choice} from remote server...");
            Download(request, DownloadOf(choice), variant);
        }
        return request;
    }

    /// <summary>
    /// IsCached and IsAtOldLocation read the metadata anew at each access, so their answers change
    /// after a move.
    /// </summary>
    readonly record struct Choice(AssetsResource Resource, AssetsResourceVariant Variant)
    {
        public string CachePath => AssetsUtility.GetVariantCachePath(Resource, Variant);
        public bool IsCached => Cache.IsCachedVersionUpToDate(CachePath, Variant.requiredVersion);

        /// <summary>Where earlier releases cached the file: under the path that it has on the server.</summary>
        public string OldPath => AssetsUtility.GetFilePathInCache(Variant.serverRelativePath);
        /// <summary>
        /// With required version 2, version 1 at the new path and version 2 at the old one, this is
        /// true.
        /// </summary>
        public bool IsAtOldLocation =>
            OldPath != CachePath && !IsCached && Cache.IsCachedVersionUpToDate(OldPath, Variant.requiredVersion);

        public bool TryMoveFromOldLocation()
        {
            if (!IsAtOldLocation)
                return false;
            Log.Info($"Moving resource {this} to the new path...");
            // The outdated copy can have another extension than the moved file. The move wouldn't
            // replace it then, and it would stay behind without metadata.
            Cache.DeleteFile(CachePath, deleteEmptyParentDirectories: false);
            Cache.MoveFile(OldPath, CachePath);
            return true;
        }

        /// <summary>
        /// Replaces the record's generated text, which would evaluate the public properties and so
        /// read the disk for a log line.
        /// </summary>
        public override string ToString() =>
            $"\"{Resource.identifier}\"{(string.IsNullOrEmpty(Variant.identifier) ? "" : $" variant \"{Variant.identifier}\"")}";
    }
}
