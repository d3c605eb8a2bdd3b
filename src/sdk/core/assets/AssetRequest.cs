namespace Pelagon.Assets;

public enum AssetRequestState { Idle, Downloading, Loading }

public interface IAssetRequest
{
    AssetRequestState State { get; }
    bool IsDone { get; }
    bool IsSuccessful { get; }
    string? Error { get; set; }

    /// <summary>One of the constants in <see cref="AssetsRequestStatusCode"/>.</summary>
    int StatusCode { get; set; }
    float Progress { get; }

    void CancelDownload();
}

/// <summary>A request for a resource, which is downloaded first if necessary. Subclasses load the file into memory.</summary>
public class AssetRequest : IAssetRequest
{
    public IAssetFileDownloadRequest? FileDownloadRequest { get; internal set; }
    public AssetRequestState State { get; internal set; }
    public bool IsDone { get; private set; }
    public bool IsSuccessful { get; private set; }
    public string? Error { get; set; }
    public int StatusCode { get; set; }

    public float Progress
    {
        get;
        internal set
        {
            field = value;
            OnProgress();
        }
    }

    /// <summary>Ends the request at once. OnFinished is called now, and again when the download has stopped.</summary>
    public void CancelDownload()
    {
        if (State != AssetRequestState.Downloading)
        {
            Log.Warning("Cannot cancel request which is currently not downloading file.");
            return;
        }

        // FileDownloadRequest.CancelDownload can report the end of the download at once, but listeners should hear of the cancellation
        // first.
        Close();
        FileDownloadRequest?.CancelDownload();
    }

    /// <summary>Ends the request as failed, because the result is no longer wanted.</summary>
    internal void Close()
    {
        (StatusCode, Error) = (AssetsRequestStatusCode.ClientClosedRequest, "Client closed the request.");
        End(success: false);
    }

    internal void Fail(int statusCode, string? error)
    {
        (StatusCode, Error) = (statusCode, error);
        Finish(success: false);
    }

    internal void Finish(bool success)
    {
        if (success)
        {
            Log.Info("Asset request has been completed.");
        }
        else if (!string.IsNullOrEmpty(Error))
        {
            Log.Error($"Asset request finished with an error: \"{Error}\".");
        }
        else
        {
            (StatusCode, Error) = (AssetsRequestStatusCode.UnknownError, "Unknown texture request error.");
            Log.Error("Asset request finished with an unknown error.");
        }
        End(success);
    }

    internal virtual void Load(string path) => Finish(success: true);

    private protected virtual void OnProgress() { }

    private protected virtual void OnFinished() { }

    void End(bool success)
    {
        IsSuccessful = success;
        Progress = 1;
        State = AssetRequestState.Idle;
        IsDone = true;
        OnFinished();
    }
}
