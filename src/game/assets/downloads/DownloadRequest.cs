namespace Vexo.Assets;

public enum DownloadStatus { None, InQueue, Downloading, Updating, Completed, Failed }

/// <summary>One file to download. If a listener throws, the other listeners are still called and the download goes on.</summary>
public sealed class DownloadRequest
{
    public event Action<string>? OnStartedDownload;
    public event Action? OnComplete;
    public event Action<float>? OnProgress;
    public event Action<DownloadRequest>? OnFailed;

    public string Url { get; init; } = "";
    public string FileName { get; init; } = "";
    public string TargetLocation { get; init; } = "";

    /// <summary>If true, the file is downloaded at once, without waiting in the queue, even if it is already stored.</summary>
    public bool ForceUpdate { get; init; }

    /// <summary>Returns whether the file at the given path is complete and undamaged. Called on another thread.</summary>
    public Func<string, bool> IsWhole { get; init; } = _ => true;

    public DownloadStatus Status { get; set; }
    public float Progress { get; set; }

    /// <summary>The file's size in megabytes. Negative while it isn't known.</summary>
    public float FileSize { get; set; } = -1;

    public void InvokeStartedDownload() => Raise(OnStartedDownload, listener => listener(FileName));

    public void InvokeProgress(float percentage) => Raise(OnProgress, listener => listener(percentage));

    public void InvokeComplete() => Raise(OnComplete, listener => listener());

    public void InvokeFailed() => Raise(OnFailed, listener => listener(this));

    public override string ToString() => $"\nURL = {Url}\nTargetLocation = {TargetLocation}\nFileSize = {FileSize} MB";

    void Raise<T>(T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            BundleLog.Guard(() => call(listener), $" A callback of {FileName} failed - ");
    }
}
