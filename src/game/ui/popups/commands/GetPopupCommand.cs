using Providers.AssetsProviders;
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>
/// Loads a popup's template from the game or from a bundle. Then calls back once: with the template, or to tell that loading has failed.
/// </summary>
public class GetPopupCommand : BasicCommand
{
    const string _commandName = nameof(GetPopupCommand);

    // Seconds until the player is told that the popup can't come. The download goes on, so the popup may open at once when the player asks
    // for it again.
    const float PlayersPatience = 6;

    protected Action<CommandPayload>? _commandCompletedCallback;
    protected Action? _commandFailedCallback;
    protected Action? _destroyedPopupCallback;
    protected object? _popupData;

    readonly string? _popupName;
    Action? _createdPopupCallback;
    CommandPayload? _commandPayload;
    string? _assetName;
    string? _path;
    string? _bundleName;
    AssetBundleType _assetBundleType;
    LoginSession _session = LoginSession.Current;
    bool _hasStarted;
    bool _isLoading;
    bool _hasFailed;
    JobHandle? _patience;

    public GetPopupCommand() { }

    /// <summary>For a popup whose template ships with the game.</summary>
    public GetPopupCommand(string popupName) => (_popupName, _path) = (popupName, PopupsPaths.Of(popupName));

    /// <param name="assetName">The template's name, if it differs from the popup's.</param>
    public GetPopupCommand(string popupName, AssetBundleType bundle, string? assetName = null) =>
        (_popupName, _assetBundleType, _assetName) = (popupName, bundle, assetName ?? popupName);

    /// <summary>For a popup from the bundle that is named <paramref name="bundle"/>. The popup's template has the popup's name.</summary>
    public GetPopupCommand(string popupName, string bundle) => (_popupName, _bundleName, _assetName) = (popupName, bundle, popupName);

    public sealed record CommandPayload(SceneObject? LoadedPrefab, string? BundleName, AssetBundleType AssetBundleType, object? PopupData);

    /// <summary>
    /// False while the command still waits for something besides the template, such as the popup's data. Call <see cref="TryComplete"/>
    /// when it has arrived.
    /// </summary>
    protected virtual bool IsReady => true;

    public virtual GetPopupCommand WithCommandCompletedCallback(Action<CommandPayload>? callback) =>
        this.With(() => _commandCompletedCallback += callback);

    public virtual GetPopupCommand WithCommandFailedCallback(Action? callback) => this.With(() => _commandFailedCallback += callback);

    public virtual GetPopupCommand WithPopupDestroyedCallback(Action? callback) => this.With(() => _destroyedPopupCallback += callback);

    /// <summary>Logs this error if the command fails. A new login ends the command too, but that is not logged.</summary>
    public GetPopupCommand WithFailureLogged(string error) => WithCommandFailedCallback(() =>
    {
        if (GameManager.IsConnected())
            VexoLog.LogError(error);
    });

    public GetPopupCommand WithPopupCreatedCallback(Action? callback) => this.With(() => _createdPopupCallback += callback);

    /// <summary>The callback is called once: when the popup has ended, or when it could not be shown.</summary>
    public GetPopupCommand WithEndedCallback(Action? callback)
    {
        VexoOnceEvent ended = callback;
        return WithPopupDestroyedCallback(ended).WithCommandFailedCallback(ended);
    }

    /// <summary>Shows a popup that the player has asked for. If loading it fails or takes too long, the player is told.</summary>
    public GetPopupCommand WithWaitingPlayer()
    {
        var (askedAt, notice) = (Time.UnscaledNow, ConnectionNotice.ConnectionLost);
        _patience = Jobs.After(PlayersPatience, () =>
        {
            notice = ConnectionNotice.SlowConnection;
            OnCommandFailed();
        });
        return WithAutoShowPopup().WithCommandFailedCallback(() =>
        {
            // The player is told nothing if the popup wasn't due, if a new login has ended the command, or if they have been told about the
            // connection since they asked for the popup.
            if (_hasStarted && GameManager.IsConnected() && !HttpProvider.HasToldSince(askedAt))
                HttpProvider.Show(notice);
        });
    }

    /// <summary>Adds the popup to the queue as soon as it is loaded.</summary>
    public GetPopupCommand WithAutoShowPopup() => this.With(() => _commandCompletedCallback += Show);

    public GetPopupCommand WithPopupData(object? data) => this.With(() => _popupData = data);

    public GetPopupCommand WithAssetName(string name) => this.With(() => _assetName = name);

    public GetPopupCommand WithAssetBundleType(AssetBundleType type) => this.With(() => _assetBundleType = type);

    public GetPopupCommand WithAssetPath(string path) => this.With(() => _path = path);

    public GetPopupCommand WithBundleName(string name) => this.With(() => _bundleName = name);

    /// <summary>Shows a popup that the player has not asked for. The board takes no move until the popup has ended.</summary>
    public void ShowAndHoldBoard() => WithAutoShowPopup().WithEndedCallback(MatchManager.Instance.HoldBoard()).Execute();

    protected override void InternalExecute()
    {
        _hasStarted = _isLoading = true;
        _session = LoginSession.Current;

        // A new login cancels the bundle requests, and they never call back. So the command fails as soon as the login begins.
        VexoEventSystem.AppEvents.ForceReloginEvent += OnCommandFailed;
        Load();
    }

    protected override void OnCommandFailed()
    {
        if (_hasFailed)
            return;

        _hasFailed = true;
        StopLoading();
        Guarded.Each(_commandFailedCallback);
        PopupManager.ReleaseBundle(_commandPayload?.BundleName);
    }

    // If the same popup is already open or waiting, the new one isn't added. The first one then also runs the new one's destroyed callback.
    protected virtual void Show(CommandPayload payload)
    {
        var popup = Describe(payload);
        if (PopupManager.FindPopupInQueue(IsTheSame) is { } first)
            first.WithPopupDestroyedCallback(first.DestroyedPopupCallback + popup.DestroyedPopupCallback);
        else
            PopupManager.Instance.ShowPopup(popup);

        bool IsTheSame(Popup other) => other.PopupName == popup.PopupName && ShowsTheSame(other.PopupData, popup.PopupData);
    }

    protected virtual bool ShowsTheSame(object? first, object? second) => Equals(first, second);

    protected virtual Popup Describe(CommandPayload payload) => new Popup()
        .WithName(_popupName ?? _assetName ?? _path ?? "")
        .WithPopupType(Popup.PopupTypeEnum.GameplayView)
        .WithPrefabObject(payload.LoadedPrefab)
        .WithAssetBundleType(payload.AssetBundleType)
        .WithBundleName(payload.BundleName)
        .WithData(payload.PopupData)
        .WithPopupCreatedCallback(() => Guarded.Each(_createdPopupCallback))
        .WithPopupDestroyedCallback(() => Guarded.Each(_destroyedPopupCallback));

    protected void TryComplete()
    {
        if (!_isLoading || _commandPayload is not { } payload || !IsReady)
            return;

        if (_session.IsOver)
        {
            OnCommandFailed();
        }
        else if (payload.LoadedPrefab == null)
        {
            // The bundle was unloaded when another popup from it ended, so the template is loaded again.
            _commandPayload = null;
            Load();
        }
        else
        {
            StopLoading();
            if (!Guarded.Run(payload with { PopupData = _popupData }, loaded => _commandCompletedCallback?.Invoke(loaded)))
                OnCommandFailed();
        }
    }

    void Load()
    {
        if (_assetBundleType == AssetBundleType.None && _bundleName == null)
            LoadBuiltIn();
        else
            LoadFromBundle();
    }

    void LoadBuiltIn()
    {
        if (string.IsNullOrEmpty(_path))
        {
            Fail("Could not load '_assetName'!");
            return;
        }

        new GetAssetFromResourcesCommand()
            .WithPath(_path)
            .WithActiveJobCallback(Await)
            .WithLoadingCompletedCallback(loaded => Take(loaded as SceneObject, bundleName: null, "Error"))
            .WithLoadingFailedCallback(() => Fail("Command failed!"))
            .Execute();
    }

    void LoadFromBundle()
    {
        if (string.IsNullOrEmpty(_assetName))
        {
            Fail("Missing '_assetName' is NULL or EMPTY!");
            return;
        }

        var bundleName = string.IsNullOrEmpty(_bundleName) ? _assetBundleType.ToString() : _bundleName;
        new GetAssetBundleCommand()
            .WithBundleName(bundleName)
            .WithForceDownload(true)
            .WithActiveJobCallback(Await)
            .WithCompleteCallback(Open)
            .WithDownloadFailedCallback(_ => Fail("Command failed!"))
            .Execute();

        void Open(IAssetPackage package)
        {
            if (!_isLoading)
                return;

            Take(package.LoadAssetFromPackage<SceneObject>(_assetName), bundleName,
                $"Couldn't load asset named '{_assetName.Bold()}' in AssetBundle of type '{bundleName.Bold()}'!");
            if (_hasFailed)
                PopupManager.ReleaseBundle(bundleName);
        }
    }

    void Take(SceneObject? prefab, string? bundleName, string whenMissing)
    {
        if (prefab == null)
            Fail(whenMissing);
        else
            _commandPayload = new CommandPayload(prefab, bundleName, _assetBundleType, _popupData);
    }

    void Await(JobHandle job) => Jobs.WhenAll([job], () =>
    {
        if (_commandPayload == null)
            OnCommandFailed();
        TryComplete();
    });

    void Fail(string reason)
    {
        // The command may have failed already because it took too long.
        if (_hasFailed)
            return;

        VexoLog.LogError($"{_commandName}: {reason}");
        OnCommandFailed();
    }

    void StopLoading()
    {
        _isLoading = false;
        _patience?.Kill();
        VexoEventSystem.AppEvents.ForceReloginEvent -= OnCommandFailed;
    }
}
