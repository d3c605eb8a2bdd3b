/*
 * Defines the contract for downloading, caching and loading assets. Its methods form two groups:
 * resources are found by identifier and optional variant, temporary ones by URL, with a version
 * that the caller supplies. Starting a download or a load returns a request object, which the
 * callbacks receive too. The bundle methods for checking, deleting and downloading only forward to
 * their resource counterparts. The service attribute names the implementing class as text, so the
 * compiler won't notice if that class is renamed.
 */
namespace Pelagon.Assets;

/// <summary>
/// Downloads files, keeps them in a cache and loads them. Resources are listed in the configuration and have an identifier. Temporary
/// resources have only a URL, and are deleted after some days without use.
/// </summary>
[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "assetsServiceType", "Pelagon.Assets.AssetsService")]
[ServiceInitializationConfiguration(true)]
public interface IAssetsService : ICoreService
{
    void AddDefaultVariant(string variantIdentifier);
    IReadOnlyList<string> GetDefaultVariants();
    bool IsDownloadingResource(string resourceIdentifier, string? variantIdentifier = null);
    IAssetRequest? GetCurrentDownloadRequest(string resourceIdentifier, string? variantIdentifier = null);
    void CancelDownload(string resourceIdentifier, string? variantIdentifier = null);
    bool IsResourceUpToDate(string resourceIdentifier, string? variantIdentifier = null);
    void DeleteCachedResource(string resourceIdentifier, string? variantIdentifier = null);
    string GetCachedResourcePath(string resourceIdentifier, string? variantIdentifier = null);

    IAssetFileDownloadRequest DownloadResource(
        string resourceIdentifier, string? variantIdentifier = null, Action<float>? progressChangedTo = null,
        Action<IAssetFileDownloadRequest>? succeeded = null, Action<IAssetFileDownloadRequest>? failed = null);

    /// <summary>
    /// One callback covers the end of the request, unlike the separate pair in DownloadResource, so
    /// the handler has to look at the request. For a TextureRequest, LoadedTexture is null when the
    /// file couldn't be decoded.
    /// </summary>
    ITextureRequest LoadTexture(
        string resourceIdentifier, string? variantIdentifier = null, Action<ITextureRequest>? ended = null,
        Action<ITextureRequest>? progressUpdated = null);

    IBundleRequest LoadBundle(
        string resourceIdentifier, string? variantIdentifier = null, Action<IBundleRequest>? ended = null,
        Action<IBundleRequest>? progressUpdated = null);

    /// <summary>
    /// The caller passes the version, because a temporary resource has only a URL and no
    /// configuration entry. Deletion and path lookup take the URL alone.
    /// </summary>
    bool IsTemporaryResourceUpToDate(string url, uint resourceVersion);
    void DeleteTemporaryResource(string url);
    string GetCachedTemporaryResourcePath(string url);

    /// <summary>If the file is cached already, the callbacks are called before this method returns.</summary>
    IAssetFileDownloadRequest DownloadTemporaryResource(
        string? url, uint resourceVersion, Action<float>? progressChangedTo = null,
        Action<IAssetFileDownloadRequest>? succeeded = null, Action<IAssetFileDownloadRequest>? failed = null);

    ITextureRequest LoadTemporaryTexture(
        string url, uint resourceVersion, Action<ITextureRequest>? ended = null, Action<ITextureRequest>? progressUpdated = null,
        TextureLoadArgs? loadArgs = null);

    IBundleRequest LoadTemporaryBundle(
        string url, uint resourceVersion, Action<IBundleRequest>? ended = null, Action<IBundleRequest>? progressUpdated = null);

    /// <summary>
    /// By default a bundle is checked as the resource with the same identifier and variant. Since
    /// this is a default interface method, callers reach it only through IAssetsService, unless the
    /// class declares it itself.
    /// </summary>
    bool IsBundleUpToDate(string resourceIdentifier, string? variantIdentifier = null) =>
        IsResourceUpToDate(resourceIdentifier, variantIdentifier);

    void DeleteCachedBundle(string resourceIdentifier, string? variantIdentifier = null) =>
        DeleteCachedResource(resourceIdentifier, variantIdentifier);

    IAssetFileDownloadRequest DownloadBundle(
        string resourceIdentifier, string? variantIdentifier = null, Action<float>? progressChangedTo = null,
        Action<IAssetFileDownloadRequest>? succeeded = null, Action<IAssetFileDownloadRequest>? failed = null) =>
        DownloadResource(resourceIdentifier, variantIdentifier, progressChangedTo, succeeded, failed);
}
