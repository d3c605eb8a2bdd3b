using System.Net.Sockets;
using static Pelagon.Web.FileDownloaderStatusCode;

namespace Pelagon.Web;

public static class FileDownloaderStatusCode
{
    public const int Success = 0, UnknownError = 1, Timeout = 2;
    public const int FileSaveFailed = 100, NoSpaceOnDisk = 101, FileAlreadyExist = 102;
    public const int BadWebRequest = 400, WebRequestCanceled = 401, ServerError = 500;

    public static string? GetMessage(int statusCode) => statusCode switch
    {
        Success => "File has been successfully downloaded.",
        UnknownError => "Unknown file downloading error.",
        Timeout => "Request timed out.",
        FileSaveFailed => "Unknown error while saving file on disk.",
        NoSpaceOnDisk => "Not enough space on disk to save file.",
        FileAlreadyExist => "Destination target file exists. Set OverwriteIfExists to true, if you want to enable file overwrites",
        BadWebRequest => "Invalid web request.",
        WebRequestCanceled => "Web request has been cancelled.",
        ServerError => "Unknown server error.",
        _ => null,
    };

    public static int AnalyzeHttpStatusCode(int code) => (code / 100) switch { 2 => Success, 5 => ServerError, _ => BadWebRequest };
}

/// <summary>
/// Downloads one file to the disk. Reports the result through events on the main thread, exactly
/// once, and never throws. A failed download leaves no partial file.
/// </summary>
/// <param name="destinationPath">By default, the file name at the end of fileUrl.</param>
/// <param name="timeout">The download fails if it makes no progress for this many milliseconds. 0 means the default.</param>
public sealed class FileDownloadRequest(
    string fileUrl, string? destinationPath = null, TargetDirectory targetDirectory = TargetDirectory.Global, int timeout = 0)
{
    const int DefaultTimeout = 60000;

    readonly CancellationTokenSource _cancellation = new();

    public event Action? DownloadProgressChanged;
    public event Action<float>? DownloadProgressChangedTo;
    public event Action? Succeded;
    public event Action? Failed;
    public event Action? Executed;

    public string FileUrl => fileUrl;

    public string DestinationPath { get; } =
        FileUtility.GetGlobalPathToFile(destinationPath ?? Path.GetFileName(fileUrl.Split('?', '#')[0]), targetDirectory);

    public bool OverwriteIfExists { get; set; }
    public float DownloadProgress { get; private set; }
    public bool Completed { get; private set; }
    public string? Error { get; private set; }
    public int StatusCode { get; private set; }

    /// <summary>The Content-Type header of the server's answer.</summary>
    public string? ContentType { get; private set; }

    public void StartDownload()
    {
        if (OverwriteIfExists || !File.Exists(DestinationPath))
        {
            Download().Forget();
            return;
        }
        End(FileAlreadyExist, $"Destination target file ({DestinationPath}) exists. "
            + "Set OverwriteIfExists to true, if you want to enable file overwrites.");
    }

    public void CancelDownload() => _cancellation.Cancel();

    static (int Status, string Error) Describe(Exception? failure)
    {
        var message = failure?.InnerException is { } inner ? $"{failure.Message} InnerException: {inner.Message}" : $"{failure?.Message}";
        return failure switch
        {
            OperationCanceledException => (WebRequestCanceled, "Request has been cancelled."),
            TimeoutException => (FileDownloaderStatusCode.Timeout, "Request timed out."),
            HttpRequestException or UriFormatException or NotSupportedException => (BadWebRequest, message),
            HttpIOException or { InnerException: SocketException } => (UnknownError, message),
            IOException disk when FileUtility.IsDiskFull(disk) => (NoSpaceOnDisk, "There is no space on the disk to download the file"),
            IOException => (FileSaveFailed, $"Unhandled IO exception during file download.\n{message} "),
            _ => (FileSaveFailed, $"Unhandled exception during file download.\n{message} "),
        };
    }

    async Task Download()
    {
        HttpResponse? answer = null;
        Exception? failure = null;
        try
        {
            var url = await ContentHost.Resolve(fileUrl, _cancellation.Token);
            var seconds = (timeout > 0 ? timeout : DefaultTimeout) / 1000f;
            answer = await Http.Download(url, DestinationPath, OnProgress, _cancellation.Token, seconds, reason => failure = reason);
        }
        catch (Exception thrown)
        {
            failure = thrown;
        }
        ContentType = answer?.Header("Content-Type");
        var (status, error) = answer is null
            ? Describe(failure)
            : (AnalyzeHttpStatusCode(answer.Status), $"The server answered {answer.Status} {answer.Reason}");
        if (status == NoSpaceOnDisk)
            Log.Error("Can't start download, because disk is full");
        End(status, status == Success ? null : error);
    }

    void OnProgress(long bytes, long? total)
    {
        if (Completed || total is not > 0)
            return;
        DownloadProgress = (float)bytes / total.Value;
        Guarded.Each(DownloadProgressChanged);
        Guarded.Each(DownloadProgressChangedTo, DownloadProgress);
    }

    void End(int statusCode, string? error)
    {
        (Completed, StatusCode, Error) = (true, statusCode, error);
        Guarded.Each(statusCode == Success ? Succeded : Failed);
        Guarded.Each(Executed);
    }
}
