/*
 * Gives the bundle commands their common course. A caller chains the With methods, then the
 * derived class's InternalExecute calls RunBundleJob, or RunPictureJob if it needs a Sprite. The
 * answer comes back through two local functions that share one JobHandle, whose state tells a
 * later answer that an earlier one has already ended the job.
 */
using Providers.AssetsProviders;
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;

namespace Vexo.Assets;

/// <summary>
/// Requests one bundle and reports its success or failure. The command's job handle is completed after a success and killed after a
/// failure.
/// </summary>
public abstract class BundleCommand<TSelf> : BasicCommand where TSelf : BundleCommand<TSelf>
{
    Action<string>? _onStartedDownload;
    Action<float>? _progressCallback;
    Action<DownloadRequest?>? _onDownloadFailedCallback;
    Action<JobHandle>? _activeJobCallback;

    protected static string CommandName => typeof(TSelf).Name;

    /// <summary>Whether a success is still reported if the download has failed before and was then tried again.</summary>
    protected virtual bool OutlivesFailure => false;

    /// <summary>
    /// Several callbacks can be added, and a null one changes nothing. The cast lets the chain go
    /// on with the derived command's own methods; it holds as long as each class names itself as
    /// TSelf.
    /// </summary>
    public TSelf WithStartedDownloadCallback(Action<string>? callback) => ((TSelf)this).With(() => _onStartedDownload += callback);

    public TSelf WithProgressCallback(Action<float>? callback) => ((TSelf)this).With(() => _progressCallback += callback);

    /// <summary>The callback's argument is null if the bundle could not even be requested.</summary>
    public TSelf WithDownloadFailedCallback(Action<DownloadRequest?>? callback) =>
        ((TSelf)this).With(() => _onDownloadFailedCallback += callback);

    public TSelf WithActiveJobCallback(Action<JobHandle>? callback) => ((TSelf)this).With(() => _activeJobCallback += callback);

    protected void RunBundleJob(string name, bool force, Action<IAssetPackage> onSuccess)
    {
        var (job, session) = (new JobHandle(), LoginSession.Current);
        // The started and progress delegates are passed as they are now, so callbacks added later
        // don't reach this request.
        AssetBundlesManager.Instance.GetBundleByName(name, Succeed, _onStartedDownload, _progressCallback, force, Fail);
        _activeJobCallback?.Invoke(job);

        void Succeed(IAssetPackage package)
        {
            if (job.IsScheduled || OutlivesFailure)
                GuardSuccess(name, () => onSuccess(package));
            job.Complete();
        }

        void Fail(DownloadRequest? request)
        {
            // A failed download is tried again and may fail repeatedly. The first failure kills
            // the job, so the later ones stop here and the caller hears of one failure.
            if (!job.IsScheduled)
                return;
            // The session is the one in which the request began. If it is over, the failure isn't
            // reported, but the job still ends.
            if (!session.IsOver)
                BundleLog.Guard(() => HandleFailedCommand(request), $": Downloading failed for asset bundle {name}, ex -> ", CommandName);
            job.Kill();
        }
    }

    protected void RunPictureJob(string name, bool force, Action<Sprite> onPicture) => RunBundleJob(name, force, package =>
    {
        // A bundle without a sprite is only logged. It still counts as a success, so the job
        // completes and the failure callback isn't called.
        if (package.LoadSingleAssetFromPackage<Sprite>() is { } sprite)
            onPicture(sprite);
        else
            VexoLog.LogError($"{CommandName}: Couldn't load sprite from: {name}!");
    });

    protected static void GuardSuccess(string name, Action step) =>
        BundleLog.Guard(step, $": Error on completed callback for asset bundle {name}, ex -> ", CommandName);

    protected static void Refuse(string reason) => VexoLog.LogError($"{CommandName}: {reason}\nStackTrace -> {Environment.StackTrace}");

    protected virtual void HandleFailedCommand(DownloadRequest? downloadRequest) => _onDownloadFailedCallback?.Invoke(downloadRequest);
}
