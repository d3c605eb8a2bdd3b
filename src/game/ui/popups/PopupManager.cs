using Vexo.App;
using static Vexo.UI.Popup;

namespace Vexo.UI;

/// <summary>
/// Shows all popups, one at a time: by type in the order of <see cref="Priorities"/>, then in the order in which they were added. When a
/// popup has closed, the next one is created at once, in the same call.
/// </summary>
public sealed partial class PopupManager : VexoSingleton<PopupManager>
{
    const string _className = "<color=#7B9A64><b>PopupManager</b></color>";

    static readonly PopupTypeEnum[] Priorities =
    [
        PopupTypeEnum.System, PopupTypeEnum.Prizes, PopupTypeEnum.BoardFeature, PopupTypeEnum.GameplayView,
        PopupTypeEnum.VillageView, PopupTypeEnum.Tutorial, PopupTypeEnum.Sales, PopupTypeEnum.Default,
    ];

    bool _isInitialized;
    bool _isClearing;
    PopupBase? _currentPopup;

    public enum State { NONE, Idle, Busy, ShowingPopup }

    /// <summary>
    /// Raised at each change of state. Listeners should ignore Busy, because it is reported only after the next state has been reported.
    /// </summary>
    public static event Action<State>? OnPopupManagerChangedStateEvent;

    public State CurrentState { get; private set; }

    public PopupBase? CurrentPopup => _currentPopup is { IsDestroyed: false } ? _currentPopup : null;

    public void InitPopupManager()
    {
        if (_isInitialized)
            return;

        _isInitialized = true;
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnAppReloginEventHandler);
        VexoEventSystem.DataEvents.UserDataUpdate.AddSingle(CheckForPopups);
        UpdateState(State.Idle);
    }

    public void ShowPopup(Popup popup)
    {
        if (AddPopup(popup))
            CheckForPopups();
    }

    public void CheckForPopups()
    {
        // If the state isn't Idle, a popup is opening or open. The next popup follows when it ends.
        if (CurrentState == State.Idle && !_isClearing)
            UpdateState(State.Busy);
    }

    public bool IsPopupManagerIdle() => CurrentState == State.Idle;

    public void OnAppReloginEventHandler()
    {
        var waiting = _popupsList.ToArray();
        _isClearing = true;
        ResetPopupsQueue();
        ResetCurrentPopup();
        foreach (var popup in waiting)
            popup.DestroyedPopupCallback.Invoke();

        // Popups that these callbacks have added belong to the old login too.
        ResetPopupsQueue();
        _isClearing = false;
        ResetPopupManagerState();
    }

    /// <summary>Ends the popup on show without opening the next one.</summary>
    public void ResetCurrentPopup()
    {
        if (CurrentPopup is not { } view)
            return;

        _currentPopup = null;
        view.OnPopupEndEvent -= OnPopupEndEventHandler;
        RemovePopup(view.PopupData);
        view.End();
    }

    public void ResetPopupManagerState() => UpdateState(State.Idle);

    void UpdateState(State state)
    {
        if (state == State.Busy && _popupsList.Count == 0)
            state = State.Idle;
        if (state == CurrentState)
            return;

        Trace("Manager changed State ->", $"{CurrentState} to {state}");
        CurrentState = state;
        if (state == State.Busy)
            DisplayPopup();
        else if (state == State.Idle && _popupsList.Count > 0)
            Jobs.After(0, CheckForPopups);
        Announce(state);
    }

    void Announce(State state)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(OnPopupManagerChangedStateEvent))
        {
            // An earlier listener may have opened or closed a popup. The other listeners have then already heard of the newer state.
            if (state != State.Busy && state != CurrentState)
                return;
            Guarded.Run(state, listener);
        }
    }

    void DisplayPopup()
    {
        if (GetNextPopup() is not { } popup)
        {
            VexoLog.LogError($"{_className}: Next popup is NULL while {_className} state is {CurrentState}!, this should not happen!");
            UpdateState(State.Idle);
            return;
        }

        Trace("Loading popup ->", popup.PopupName);
        if (CreateView(popup) is { } view)
            InitPopup(popup, view);
        else
            Drop(popup, popup.DestroyedPopupCallback);
    }

    void InitPopup(Popup popup, PopupBase view)
    {
        _popupsDictionary[popup.PopupGuid] = popup;
        _currentPopup = popup.popupBase = view;
        view.Present(popup);
        view.OnPopupEndEvent += OnPopupEndEventHandler;
        UpdateState(State.ShowingPopup);
        try
        {
            if (!view.IsDestroyed)
                view.InitPopup(popup.PopupData);
        }
        catch (Exception exception)
        {
            VexoLog.LogException(
                view.DescribeInitFailure(exception) ?? $"{_className}: Error initiating popup named '{popup.PopupName}! ex -> {exception}",
                exception);
            if (view.IsDestroyed)
                return;

            view.OnPopupEndEvent -= OnPopupEndEventHandler;
            _currentPopup = null;
            Drop(popup, view.End);
        }
    }

    // The state is set before the callback, because the callback may show the next popup and so change the state again.
    void Drop(Popup popup, Action callBack)
    {
        RemovePopup(popup);
        UnloadPopupBundle(popup);
        UpdateState(State.Idle);
        callBack();
    }

    void OnPopupEndEventHandler(PopupBase view, SceneObject popupObject)
    {
        Trace("Closing popup ->", view.popupName);
        view.OnPopupEndEvent -= OnPopupEndEventHandler;
        RemovePopup(view.PopupData);
        popupObject.Destroy();
        UnloadPopupBundle(view.PopupData);
        UpdateState(State.Busy);
    }

    static PopupBase? CreateView(Popup popup)
    {
        try
        {
            var prefab = string.IsNullOrEmpty(popup.prefabPath) ? popup.Prefab : Resources.Load<SceneObject>(popup.prefabPath);
            if (prefab == null)
            {
                VexoLog.LogError($"{_className}: No prefab Path String Or Prefab Object: {popup.PopupName}");
                return null;
            }

            if (prefab.Get<PopupBase>() is not { } template)
            {
                VexoLog.LogError($"{_className}: Popup object is missing a PopupBase script on object named {prefab.Name}");
                return null;
            }

            var view = template.Instantiate(GetCanvas(popup)?.Transform);
            view.Transform.LocalPosition = Vector3.Zero;
            view.Transform.LocalScale = Vector3.One;
            return view;
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: No prefab Path String Or Prefab Object - {exception}", exception);
            return null;
        }
    }

    static Canvas? GetCanvas(Popup popup)
    {
        if (popup.PopupType is PopupTypeEnum.VillageView or PopupTypeEnum.Prizes)
            VexoLog.LogError($"{_className}: No canvas settings for popup type -> {popup.PopupType}");

        var scene = Referencer.Instance;
        var canvas = popup.PopupType switch
        {
            PopupTypeEnum.System => scene?._systemCanvas,
            PopupTypeEnum.Tutorial => scene?._tutorialCanvas,
            PopupTypeEnum.BoardFeature or PopupTypeEnum.GameplayView or PopupTypeEnum.Sales => scene?._popupCanvas,
            _ => scene?._mainCanvas,
        };
        if (canvas == null)
            VexoLog.LogError($"{_className}: No canvas was found for popup {popup.PopupName}");
        return canvas;
    }

    static void Trace(string step, string subject, string end = "")
    {
        if (ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF, whenAbsent: true))
            Log.Info($"{_className}: {step.Bold().Color(Color.White)} {subject.Bold().Color(Utils.ToColor("yellow"))}{end}");
    }
}
