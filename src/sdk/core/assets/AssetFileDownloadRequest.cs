/*
 * Downloads a file to a path in the cache and turns the outcome into a finished request.
 * StartDownload hands the transfer to a FileDownloadRequest; when that raises Executed, Store has
 * the cache adopt the file or records the failure, and then the matching callback runs. FoundAt
 * and FailedWith can also end a request without a download, after which StartDownload refuses to
 * run. FailedProcessingAssetFileDownloadRequest stands for a request that was over from the start.
 */
using Pelagon.Web;

namespace Pelagon.Assets;

public interface IAssetFileDownloadRequest
{
    bool IsDone { get; }
    bool IsSuccessful { get; }

    /// <summary>One of the constants in <see cref="AssetsRequestStatusCode"/>.</summary>
    int StatusCode { get; set; }
    string? Error { get; }

    /// <summary>The absolute path of the file. It has no extension until the file has been downloaded.</summary>
    string? DestinationPath { get; }

    /// <summary>The file's path relative to the persistent data folder; null until the request has succeeded.</summary>
    string? DownloadedFileLocation { get; }
    string FileUrl { get; }

    void StartDownload(
        Action<float>? progressChangedTo = null, Action<IAssetFileDownloadRequest>? succeeded = null,
        Action<IAssetFileDownloadRequest>? failed = null);

    void CancelDownload();
}

/// <summary>
/// Downloads one file into the cache, then calls either <c>succeeded</c> or <c>failed</c>. A failed download leaves no file behind.
/// </summary>
public sealed class AssetFileDownloadRequest(string url, string relativeSavePath, uint version, int timeout) : IAssetFileDownloadRequest
{
    readonly FileDownloadRequest _fileDownloadRequest =
        new(url, relativeSavePath, Cache.CacheTargetDirectory, timeout) { OverwriteIfExists = true };
    bool _downloadStarted;

    public bool IsDone { get; private set; }
    /// <summary>
    /// FoundAt doesn't set the status code, so success relies on StatusCode holding Success
    /// already.
    /// </summary>
    public bool IsSuccessful => IsDone && StatusCode == AssetsRequestStatusCode.Success;
    public int StatusCode { get; set; }
    public string? Error { get; private set; }
    /// <summary>
    /// Points to relativeSavePath until FoundAt sets the final location.
    /// </summary>
    public string DestinationPath => Cache.Whole(DownloadedFileLocation ?? relativeSavePath);
    public string? DownloadedFileLocation { get; private set; }
    public string FileUrl => url;

    public void StartDownload(
        Action<float>? progressChangedTo = null, Action<IAssetFileDownloadRequest>? succeeded = null,
        Action<IAssetFileDownloadRequest>? failed = null)
    {
        // A request can be started only once. A refused call invokes neither callback.
        if (IsDone || _downloadStarted)
        {
            Log.Error(IsDone ? "The download process has already been finalized." : "The download process has already been started");
            return;
        }
        _downloadStarted = true;
        _fileDownloadRequest.DownloadProgressChangedTo += progressChangedTo;
        // The outcome is stored before the callback runs, so the callback finds IsDone, StatusCode
        // and the location final.
        _fileDownloadRequest.Executed += () =>
        {
            Store();
            (IsSuccessful ? succeeded : failed)?.Invoke(this);
        };
        _fileDownloadRequest.StartDownload();
    }

    /// <summary>
    /// Doesn't itself end this request: IsDone changes only through FoundAt or FailedWith.
    /// </summary>
    public void CancelDownload() => _fileDownloadRequest.CancelDownload();

    /// <summary>Ends the request successfully. The location is the file's path in the cache.</summary>
    internal AssetFileDownloadRequest FoundAt(string location)
    {
        (IsDone, DownloadedFileLocation) = (true, location);
        return this;
    }

    internal AssetFileDownloadRequest FailedWith(int statusCode, string? error)
    {
        (IsDone, StatusCode, Error) = (true, statusCode, error);
        return this;
    }

    /// <summary>
    /// Ignores parameters and case: "Image/JPEG; q=1" is cut at the semicolon, trimmed and lowered
    /// to "image/jpeg", which gives ".jpg". A missing or unlisted type gives no extension.
    /// </summary>
    static string ExtensionOf(string? contentType) => contentType?.Split(';')[0].Trim().ToLowerInvariant() switch
    {
        "video/mp4" => ".mp4",
        "text/html" => ".html",
        "image/png" => ".png",
        "image/gif" => ".gif",
        "image/jpg" or "image/jpeg" => ".jpg",
        _ => "",
    };

    void Store()
    {
        var (status, contentType) = (_fileDownloadRequest.StatusCode, _fileDownloadRequest.ContentType);
        try
        {
            // Adopt runs before FoundAt, so if it throws, no location is set and the catch block
            // ends the request instead.
            if (status == FileDownloaderStatusCode.Success)
                FoundAt(Cache.Adopt(relativeSavePath, version, contentType, ExtensionOf(contentType)));
            else
                FailedWith(AssetsRequestStatusCode.AnalyzeFileDownloaderStatusCode(status), _fileDownloadRequest.Error);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            // The transfer worked but the file couldn't be kept, so this failure gets its own code
            // instead of one derived from the downloader's status.
            FailedWith(AssetsRequestStatusCode.ResourceSaveFailed, failure.Message);
        }
        // Stands after the try block so that it covers a failed transfer and a failed save alike.
        if (!IsSuccessful)
            Cache.DeleteFile(relativeSavePath, deleteEmptyParentDirectories: true);
    }
}

/// <summary>The result of a request that couldn't be started, for example because its URL is empty.</summary>
public sealed class FailedProcessingAssetFileDownloadRequest(string url) : IAssetFileDownloadRequest
{
    public bool IsDone => true;
    public bool IsSuccessful => false;
    public int StatusCode { get; set; }
    public string Error => "Request failed during processing.";
    public string? DestinationPath => null;
    public string? DownloadedFileLocation => null;
    public string FileUrl => url;

    /// <summary>
    /// Calls neither callback, so callers have to see from IsDone that the request is already over.
    /// </summary>
    public void StartDownload(
        Action<float>? progressChangedTo = null, Action<IAssetFileDownloadRequest>? succeeded = null,
        Action<IAssetFileDownloadRequest>? failed = null)
    {
    }

    public void CancelDownload() { }
}
