/*
 * Moves each DownloadRequest between three lists: waiting, running and failed. AddDownloadRequest
 * queues or starts a request, CheckForNextDownload fills the free places, and DownloadFile checks,
 * downloads, reports and then asks for the next one. Two repeating jobs, created on demand, report
 * progress and bring failed requests back; they stop when all three lists are empty. Reset
 * replaces the cancellation source, and by its old token a running download knows that it no
 * longer belongs to the current lists. The lists have no lock, so they must be used from one
 * thread.
 */
using Vexo.App;
using static Providers.AssetsProviders.VexoProviders.AssetBundlesManager;

namespace Vexo.Assets;

public interface IDownloadManager
{
    void AddDownloadRequest(DownloadRequest request);

    /// <summary>Does nothing, because other callers may wait for the same file.</summary>
    void CancelDownload(DownloadRequest request);

    /// <summary>Moves a waiting request to the end of the queue.</summary>
    void BumpRequest(DownloadRequest request);

    /// <summary>
    /// Drops all requests. A request that was running reports a failure; one that was waiting reports nothing. None is tried again.
    /// </summary>
    void Reset();

    /// <summary>Whether a request is running or waits in the queue. A failed one that waits for its next try doesn't count.</summary>
    bool IsDownloading();
}

/// <summary>
/// Downloads two files at a time, and tries a failed download again until it succeeds. Requests with ForceUpdate don't wait for their turn.
/// Only complete files are moved to their place.
/// </summary>
public sealed class HttpPartitionDownloadManager : IDownloadManager
{
    /// <summary>
    /// Forced requests count towards this limit but aren't held back by it. If one queued and two
    /// forced downloads run, the next waiting request starts after two of the three have ended.
    /// </summary>
    const int MAX_DOWNLOAD_COUNT = 2;
    const int RetrySeconds = 5;
    const int SilenceSeconds = 20;

    readonly List<DownloadRequest> _currentDownload = [];
    readonly List<DownloadRequest> _downloadRequestQueue = [];
    readonly List<DownloadRequest> _failedDownloadRequests = [];

    // The files whose failure is already in the log. Further failures of the same file aren't logged.
    readonly HashSet<string> _failingFiles = [];
    readonly IFileSystemProvider _fileSystem;
    readonly string _arrivingFolder = Path.Combine(Folders.Cache, "downloads");
    /// <summary>
    /// Shared by the downloads started since the last Reset. Each takes the token at its start and
    /// keeps it, so a new source doesn't revive old downloads.
    /// </summary>
    CancellationTokenSource _cutOff = new();
    JobHandle? _downloadProgressJob;
    JobHandle? _failedDownloadProgressJob;

    public HttpPartitionDownloadManager(IFileSystemProvider fileSystem)
    {
        _fileSystem = fileSystem;
        Zentro.App.onQuit += OnAppQuitEventHandler;
        // Arriving files have random names, so no later run could find and continue them.
        if (Directory.Exists(_arrivingFolder))
            BundleLog.Guard(() => Directory.Delete(_arrivingFolder, recursive: true),
                " Could not clear what the last run left half done - ");
    }

    public bool IsDownloading() => _currentDownload.Count + _downloadRequestQueue.Count > 0;

    /// <summary>
    /// Failed requests come back through here too: a forced one starts at once again, while another
    /// goes to the end of the queue.
    /// </summary>
    public void AddDownloadRequest(DownloadRequest request)
    {
        request.Status = DownloadStatus.InQueue;
        if (request.ForceUpdate)
            Start(request);
        else
            _downloadRequestQueue.Add(request);
        CheckForNextDownload();
    }

    public void CancelDownload(DownloadRequest request) { }

    public void BumpRequest(DownloadRequest request)
    {
        if (_downloadRequestQueue.Remove(request))
            _downloadRequestQueue.Add(request);
    }

    public void Reset()
    {
        _currentDownload.Clear();
        _downloadRequestQueue.Clear();
        _failedDownloadRequests.Clear();
        _failingFiles.Clear();
        StopJobs();
        var cutOff = _cutOff;
        // The new source is in place and the lists are empty before Cancel, which may run the rest
        // of the downloads at once. A request that a failure callback adds then belongs to the new
        // round and isn't cancelled.
        _cutOff = new CancellationTokenSource();
        cutOff.Cancel();
    }

    /// <summary>
    /// For example, 1572864 bytes give 1.5. An unknown size of -1 stays just below zero, which
    /// FileSize treats as unknown.
    /// </summary>
    static float ConvertBytesToMegabytes(long bytes) => bytes / 1024f / 1024f;

    void CheckForNextDownload()
    {
        if (!Device.IsRunning)
            return;
        while (_downloadRequestQueue is [var next, ..] && _currentDownload.Count < MAX_DOWNLOAD_COUNT)
        {
            // Removed before Start, whose callbacks can lead back into this method and would
            // otherwise meet the same request again.
            _downloadRequestQueue.RemoveAt(0);
            Start(next);
        }
    }

    void Start(DownloadRequest request)
    {
        if (string.IsNullOrEmpty(request.Url))
        {
            BundleLog.Error($"There is no URL to download {request.FileName} from.");
            // Without a URL another try can't succeed, so the request doesn't join the failed
            // list.
            Fail(request);
            return;
        }
        _currentDownload.Add(request);
        DownloadFile(request, _cutOff.Token).Forget();
    }

    /// <summary>
    /// Sees one request through to its end. An exception, cancellation included, counts as not
    /// arrived.
    /// </summary>
    async Task DownloadFile(DownloadRequest request, CancellationToken cutOff)
    {
        var arrived = false;
        try
        {
            arrived = await IsAlreadyThere(request, cutOff) || await DownloadSimpleFile(request, cutOff);
        }
        catch (Exception exception)
        {
            if (!cutOff.IsCancellationRequested && !IsFailing(request))
                VexoLog.LogException($"{LOGGER_PREFIX_TEXT} Failed downloading - {exception}", exception);
        }

        // Frees the place before the callbacks run, so that a listener that adds a request or asks
        // IsDownloading sees the current state.
        _currentDownload.Remove(request);
        if (arrived)
            Complete(request);
        else
            Fail(request);
        // After a Reset the lists and jobs belong to newer requests, so this one neither retries
        // nor stops them.
        if (cutOff.IsCancellationRequested)
            return;

        if (!arrived)
            OnFailedDownloading(request);
        CheckForNextDownload();
        if (IsDownloading() || _failedDownloadRequests.Count > 0)
            return;
        StopJobs();
        BundleLog.Debug("Finished downloading all bundles in queue".Color(Color.White).Bold().Size(10));
    }

    void Complete(DownloadRequest request)
    {
        if (_failingFiles.Remove(request.TargetLocation))
            VexoLog.Log($"{LOGGER_PREFIX_TEXT} {request.FileName} has arrived after all.");
        request.Status = DownloadStatus.Completed;
        request.InvokeComplete();

        // An earlier request for the same file may still wait for its next try. The file is there, so that request is complete too.
        if (_failedDownloadRequests.Find(other => other.TargetLocation == request.TargetLocation) is not { } earlier)
            return;
        // Must come before the recursive call, which would otherwise find the same request
        // forever. With two earlier requests for the file, the first completes the second in its
        // turn.
        _failedDownloadRequests.Remove(earlier);
        Complete(earlier);
    }

    static void Fail(DownloadRequest request)
    {
        request.Status = DownloadStatus.Failed;
        request.InvokeFailed();
    }

    bool IsFailing(DownloadRequest request) => _failingFiles.Contains(request.TargetLocation);

    async Task<bool> IsAlreadyThere(DownloadRequest request, CancellationToken cutOff)
    {
        // The size is asked for even if the download is forced, because FileSize needs it.
        var (path, size) = (request.TargetLocation, await GetFileSize(request, cutOff));
        request.FileSize = ConvertBytesToMegabytes(size);
        // A missing file has the size null and an unknown remote size is -1, so neither matches.
        // The costlier content check runs only if the sizes agree.
        var isThere = !request.ForceUpdate && _fileSystem.GetFileSize(path) == size && await IsWhole(request, path);
        cutOff.ThrowIfCancellationRequested();
        if (isThere)
            BundleLog.Debug($"File is already in path -> {path}");
        return isThere;
    }

    static async Task<long> GetFileSize(DownloadRequest request, CancellationToken cutOff)
    {
        var answer = await Http.Send(new HttpRequest(request.Url) { Method = HttpMethod.Head }, cutOff);
        return answer is { IsSuccess: true, ContentLength: { } size } && answer.Header("Accept-Ranges") == "bytes" ? size : -1;
    }

    async Task<bool> DownloadSimpleFile(DownloadRequest request, CancellationToken cutOff)
    {
        (request.Status, request.Progress) = (DownloadStatus.Downloading, 0);
        if (!IsFailing(request))
            BundleLog.Debug($"{"Started downloading".Color(BundleLog.Yellow)} -> {request}");
        request.InvokeStartedDownload();
        _downloadProgressJob ??= Jobs.Repeat(0.5f, 2, Jobs.Endless, ReportProgress);

        var arriving = Path.Combine(_arrivingFolder, Guid.NewGuid().ToString("N"));
        try
        {
            var answer = await Http.Download(request.Url, arriving, NoteProgress, cutOff, SilenceSeconds);
            var error = answer == null ? "the connection broke, or the file could not be written"
                : !answer.IsSuccess ? $"HTTP {answer.Status} {answer.Reason}"
                : !await IsWhole(request, arriving) ? "the file is damaged"
                : null;
            // Comes before the error is handled, so a download cut off by Reset is neither logged
            // as a failure nor moved to its place.
            cutOff.ThrowIfCancellationRequested();
            if (error != null)
            {
                if (!IsFailing(request))
                    BundleLog.Error($"Failed downloading - {request.Url}, error -> {error}");
                return false;
            }

            _fileSystem.CreateDirectoryIfNotExit(Path.GetDirectoryName(request.TargetLocation)!);
            File.Move(arriving, request.TargetLocation, overwrite: true);
            BundleLog.Debug($"{"Download completed:".Color(BundleLog.Green)} -> {request}");
            return true;
        }
        finally
        {
            // After a success the file has been moved away, so this clears up only after a failure
            // or cancellation.
            if (_fileSystem.CheckIfFileExists(arriving))
                _fileSystem.DeleteFile(arriving);
        }

        // An unknown or zero total gives 0, which avoids a division by zero; 3 MB of 12 MB give
        // 0.25.
        void NoteProgress(long done, long? total) => request.Progress = total > 0 ? (float)done / total.Value : 0;
    }

    static Task<bool> IsWhole(DownloadRequest request, string path) => Background.RunAsync(() => Task.FromResult(request.IsWhole(path)));

    void ReportProgress()
    {
        // Iterates over a copy, because a listener may add requests or call Reset.
        foreach (var request in _currentDownload.ToArray())
            request.InvokeProgress(request.Progress);
    }

    void OnFailedDownloading(DownloadRequest data)
    {
        if (_failingFiles.Add(data.TargetLocation))
            BundleLog.Error($"OnFailedDownloading bundle of {data.FileName.Bold()}, retry again in {RetrySeconds} seconds");
        _failedDownloadRequests.Add(data);
        _failedDownloadProgressJob ??= Jobs.Repeat(RetrySeconds, RetrySeconds, Jobs.Endless, TryDownloadFailedRequests);
    }

    /// <summary>
    /// Brings back one request per run, the oldest first. Three failed files thus need three runs,
    /// five seconds apart.
    /// </summary>
    void TryDownloadFailedRequests()
    {
        if (_failedDownloadRequests is not [var oldest, ..])
            return;
        _failedDownloadRequests.RemoveAt(0);
        AddDownloadRequest(oldest);
    }

    void StopJobs()
    {
        _downloadProgressJob?.Kill();
        _failedDownloadProgressJob?.Kill();
        // Null lets the ??= assignments create new jobs when they are next needed.
        _downloadProgressJob = _failedDownloadProgressJob = null;
    }

    void OnAppQuitEventHandler()
    {
        Zentro.App.onQuit -= OnAppQuitEventHandler;
        Reset();
    }
}
