namespace Vexo.Assets;

public enum DownloadStatus { None, InQueue, Downloading, Updating, Completed, Failed }

/// <summary>One file to fetch. A listener that throws neither stops the others nor fails the download.</summary>
public sealed class DownloadRequest
{
    public event Action<string>? OnStartedDownload;
    public event Action? OnComplete;
    public event Action<float>? OnProgress;
    public event Action<DownloadRequest>? OnFailed;

    public string Url { get; init; } = "";
    public string FileName { get; init; } = "";
    public string TargetLocation { get; init; } = "";

    /// <summary>Urgent: past the queue, and even if the file seems to be there.</summary>
    public bool ForceUpdate { get; init; }

    /// <summary>Asked, off the main thread, of a file's path before the file counts.</summary>
    public Func<string, bool> IsWhole { get; init; } = _ => true;

    public DownloadStatus Status { get; set; }
    public float Progress { get; set; }

    /// <summary>In megabytes.</summary>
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
