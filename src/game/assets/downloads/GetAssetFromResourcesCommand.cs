/*
 * Starts an engine load for the given path and hands the caller a JobHandle that completes when
 * the load is done. The failure callback is for a missing path; a load that finds nothing still
 * ends in the completed callback.
 */
using Vexo.App;

namespace Vexo.Assets;

/// <summary>Loads a built-in asset asynchronously. If there is no asset at the path, the completed callback gets null.</summary>
public sealed class GetAssetFromResourcesCommand : BasicCommand
{
    string? _path;
    Action? _onFailedCallbackHandler;
    Action<EngineObject?>? _onLoadingCompletedCallback;
    Action<JobHandle>? _activeJobCallback;

    public GetAssetFromResourcesCommand WithPath(string? path) => this.With(() => _path = path);

    /// <summary>
    /// A second call replaces the callback, unlike WithActiveJobCallback, which adds one.
    /// </summary>
    public GetAssetFromResourcesCommand WithLoadingFailedCallback(Action? callback) => this.With(() => _onFailedCallbackHandler = callback);

    public GetAssetFromResourcesCommand WithLoadingCompletedCallback(Action<EngineObject?>? callback) =>
        this.With(() => _onLoadingCompletedCallback = callback);

    public GetAssetFromResourcesCommand WithActiveJobCallback(Action<JobHandle>? callback) =>
        this.With(() => _activeJobCallback += callback);

    protected override void InternalExecute()
    {
        if (string.IsNullOrEmpty(_path))
        {
            VexoLog.LogError("GetAssetFromResourcesCommand: Can't load asset without providing file path!");
            _onFailedCallbackHandler?.Invoke();
            // No job exists yet, so the active job callback isn't called for an empty path.
            return;
        }

        var job = new JobHandle();
        var loading = Resources.LoadAsync<EngineObject>(_path);
        loading.OnDone(() => _onLoadingCompletedCallback?.Invoke(loading.Result));
        loading.OnDone(job.Complete);
        _activeJobCallback?.Invoke(job);
    }
}
