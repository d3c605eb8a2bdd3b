/*
 * Counts Enter and Exit calls, and lets the first Enter start the wait and the last Exit end it.
 * With a state service, Enter requests the activity state, and OnActiveStateChanged shows the
 * window once that state is active; without one, the window is shown directly. If the state
 * machine isn't started or is switching, flags record what to resume when its events arrive.
 * Callbacks collect in two delegates, which FinishEntering and CallExitCallbacks empty. The last
 * Exit drops a wait, postpones itself until the activity state is active, or hides the window and
 * then leaves the state.
 */
using Pelagon.FilteredLoggerConfigurator;

namespace Pelagon;

/// <summary>
/// Makes the player wait: shows the activity window if the app has a UI service, and enters the activity state if it has a state service.
/// </summary>
[RequiredServices, InitializeAfterServices(typeof(ILoggerConfiguratorService), typeof(IStateService), typeof(IUIService))]
public class ActivityService : AsyncCoreService, IActivityService
{
    /// <summary>
    /// Counts the Enters that have no Exit yet.
    /// </summary>
    readonly Semaphore _entered = new();
    ActivityConfig _config = null!;
    /// <summary>
    /// The activity state that this service has to leave; null before it is active and after
    /// TakeActivityState.
    /// </summary>
    IState? _activityState;
    Action<bool>? _enterCallback;
    Action<bool>? _exitCallback;
    bool _enterWithTransition;
    bool _lastExitStateWithTransition;
    /// <summary>
    /// True from the first Enter until FinishEntering; Enters made meanwhile share its result.
    /// </summary>
    bool _isEntering;
    bool _isAwaitingStateTransition;
    bool _isAwaitingStateMachineStartup;
    /// <summary>
    /// Set when the last Exit came while a state switch was still running; OnActivityStateActive
    /// then completes the exit.
    /// </summary>
    bool _isAwaitingStateTransitionDuringExit;
    /// <summary>
    /// Set together with _isAwaitingStateTransition when the activity state was exited under an
    /// open Enter, so the hidden window has to be shown again.
    /// </summary>
    bool _wasActivityStateAborted;

    public bool IsEntered => _entered.IsLocked;

    static IWindow? Window => Core.UI?.ActivityWindow;

    public void Enter(bool withTransition = true, Action<bool>? callback = null)
    {
        Log.Info("Activity Enter");
        _enterWithTransition = withTransition;
        _entered.Raise();
        // The activity state is still on its way, so this Enter only cancels the postponed exit:
        // the exit callbacks get false, and this callback gets true at once.
        if (_isAwaitingStateTransitionDuringExit)
        {
            _isAwaitingStateTransitionDuringExit = false;
            CallExitCallbacks(false);
            callback?.Invoke(true);
        }
        else if (_entered.Value < 2)
        {
            _isEntering = true;
            _enterCallback += callback;
            if (Core.States is { } states)
                EnterActivityState(states);
            else
                ShowWindow(OnShowCancelled);
        }
        else
        {
            Log.Info($"Activity was already entered. Raising entered state to '{_entered.Value}'");
            if (_isEntering)
                _enterCallback += callback;
            else
                callback?.Invoke(true);
        }
    }

    public void Exit(bool withTransition = true, Action<bool>? callback = null)
    {
        Log.Info("Activity Exit");
        _entered.Release();
        _exitCallback += callback;
        // For example, after two Enters the first Exit lowers the count from 2 to 1 and only
        // stores its callback; the second reaches 0, and both callbacks get the same result.
        if (IsEntered)
        {
            Log.Info($"Activity entered state released. Current entered state is '{_entered.Value}'");
            return;
        }
        _lastExitStateWithTransition = withTransition;
        // The activity state hasn't been requested yet, or was lost, so there is no state to
        // leave.
        if (_isAwaitingStateMachineStartup || _isAwaitingStateTransition)
            GiveUpWaiting();
        else if (_activityState is null && Core.States is { IsSwitchingState: true })
            _isAwaitingStateTransitionDuringExit = true;
        else
            HideAndLeave();
    }

    protected override void Initialize(Action<bool> callback)
    {
        // Read before subscribing, because the handlers use the configured state key.
        _config = Core.Config.GetConfigNode<ActivityConfig>(ActivityConfig.ConfigKey);
        Core.States?.ActiveStateChanged += OnActiveStateChanged;
        Core.States?.StartSucceeded += OnStateMachineStarted;
        Core.Plugins?.System.DisableAllTouches += OnTouchesDisabled;
        Core.Plugins?.System.EnableAllTouches += OnTouchesEnabled;
        callback(true);
    }

    protected override void Deinitialize(Action callback)
    {
        Core.States?.ActiveStateChanged -= OnActiveStateChanged;
        Core.States?.StartSucceeded -= OnStateMachineStarted;
        Core.Plugins?.System.DisableAllTouches -= OnTouchesDisabled;
        Core.Plugins?.System.EnableAllTouches -= OnTouchesEnabled;
        callback();
    }

    static void Leave(IState? state)
    {
        if (state != null)
            Core.States?.ExitState(state);
    }

    /// <summary>
    /// Disabling touches counts as an Enter, so it needs a matching OnTouchesEnabled to release its
    /// count.
    /// </summary>
    void OnTouchesDisabled() => Enter();

    void OnTouchesEnabled() => Exit();

    void EnterActivityState(IStateService states)
    {
        // A machine that is shutting down is treated like one that hasn't started: the request is
        // repeated when it next starts.
        if (states.IsShuttingDown)
        {
            Log.Warning("Activity attempting to enter activity state while state machine is shutting down. This is a prohibited action.");
            _isAwaitingStateMachineStartup = true;
        }
        else if (!states.IsStarted)
        {
            Log.Info("Activity awaiting for state machine startup.");
            _isAwaitingStateMachineStartup = true;
        }
        else if (states.IsSwitchingState)
        {
            Log.Info("Activity awaiting for end of state transition.");
            _isAwaitingStateTransition = true;
        }
        else if (string.IsNullOrEmpty(_config.activityStateKey))
        {
            Log.Error("Activity State in activity config is not configured. Check ActivityConfig.");
        }
        else
        {
            Log.Info($"Enter ActivityState '{_config.activityStateKey}'");
            states.EnterState(_config.activityStateKey);
        }
    }

    void OnStateMachineStarted()
    {
        if (!_isAwaitingStateMachineStartup)
            return;
        // Cleared first, because EnterActivityState can set it again.
        _isAwaitingStateMachineStartup = false;
        EnterActivityState(Core.States!);
    }

    void OnActiveStateChanged(IState? previous, IState? current)
    {
        if (Core.States is not { IsSwitchingState: false } states || Core.IsDeinitializing)
            return;
        if (_isAwaitingStateTransition)
        {
            // The window returns before the state is entered again. ShowWindow later finds it
            // visible and reports success.
            if (_wasActivityStateAborted)
                Window?.ShowWithoutTransition();
            _isAwaitingStateTransition = _wasActivityStateAborted = false;
            EnterActivityState(states);
        }
        else if (current != null && current.Key == _config.activityStateKey)
        {
            Log.Info($"ActivityState became active over '{previous}'");
            OnActivityStateActive(current);
        }
    }

    void OnActivityStateActive(IState state)
    {
        if (!IsEntered && !_isAwaitingStateTransitionDuringExit)
        {
            Log.Warning("Activity State became active without use of Core.Activity service. This is not recommended."
                + "Use 'Core.Activity.Enter' instead of manipulating ActivityState yourself.");
            return;
        }
        _activityState = state;
        if (_isAwaitingStateTransitionDuringExit)
        {
            _isAwaitingStateTransitionDuringExit = false;
            // The enter callbacks run before the exit ones. The state is already in
            // _activityState, where HideAndLeave picks it up.
            FinishEntering(false);
            HideAndLeave();
            return;
        }
        state.Exited += OnActivityStateExited;
        ShowWindow(failure: () =>
        {
            OnShowCancelled();
            // Taking the state removes the Exited handler, so leaving it here isn't mistaken for
            // an interruption.
            Leave(TakeActivityState());
        });
    }

    void OnActivityStateExited()
    {
        TakeActivityState();
        if (!IsEntered)
            return;
        Log.Info("ActivityState exited. It will be resumed once next state is loaded.");
        // OnActiveStateChanged resumes the wait at the next state change that finds the machine no
        // longer switching.
        _isAwaitingStateTransition = _wasActivityStateAborted = true;
        Window?.HideWithoutTransition();
    }

    /// <summary>
    /// Gives up the state and its Exited handler together, so that the state is handed out for
    /// leaving only once. Returns null if none is held.
    /// </summary>
    IState? TakeActivityState()
    {
        (var state, _activityState) = (_activityState, null);
        state?.Exited -= OnActivityStateExited;
        return state;
    }

    void ShowWindow(Action failure)
    {
        // Without a window, or with one already visible, there is nothing to show, so entering
        // counts as successful.
        if (Window is not { IsVisible: false } window)
        {
            Log.Info("Activity cannot show ActivityWindow. Reporting successful show anyways.");
            FinishEntering(true);
            return;
        }
        Log.Info("Activity show ActivityWindow");
        if (_enterWithTransition)
            window.Show(() => FinishEntering(true), failure);
        else
            window.ShowWithoutTransition(() => FinishEntering(true), failure);
    }

    void OnShowCancelled()
    {
        if (!IsEntered)
            return;
        Log.Error("Something is interfering with ActivityWindow while Activity is using it. This should never happen!");
        FinishEntering(false);
    }

    /// <summary>
    /// Clears the fields before the call, so that a callback can call Enter and register a new
    /// callback without losing it.
    /// </summary>
    void FinishEntering(bool result)
    {
        Log.Info($"Activity finish entering with result '{result}'");
        (var callback, _enterCallback, _isEntering) = (_enterCallback, null, false);
        callback?.Invoke(result);
    }

    void GiveUpWaiting()
    {
        Log.Info(_isAwaitingStateMachineStartup
            ? "Exit Activity during state during state machine startup wait"
            : "Exit Activity during state transition wait");
        _isAwaitingStateMachineStartup = _isAwaitingStateTransition = _wasActivityStateAborted = false;
        if (_isEntering)
            FinishEntering(false);
        CallExitCallbacks(true);
    }

    void HideAndLeave()
    {
        // Held in a local, so that a new Enter during the hiding can fill _activityState without
        // disturbing this exit.
        var state = TakeActivityState();
        Log.Info(Window is null
            ? "Activity cannot hide ActivityWindow. Reporting successful hide anyways."
            : "Activity hide ActivityWindow");
        if (Window is not { } window)
            Hidden();
        else if (_lastExitStateWithTransition)
            window.Hide(Hidden, NotHidden);
        else
            window.HideWithoutTransition(Hidden, NotHidden);

        void Hidden()
        {
            Log.Info($"Hide Activity Window Success. Leaving ActivityState '{state}'");
            Leave(state);
            CallExitCallbacks(true);
        }

        void NotHidden()
        {
            Log.Info("Hide Activity Window Fail.");
            // If a new Enter came during the hiding, the state is kept for it; otherwise it is
            // left even though the window didn't hide.
            if (!IsEntered)
            {
                Log.Info("Leaving ActivityState on exit cancel");
                Leave(state);
            }
            CallExitCallbacks(false);
        }
    }

    void CallExitCallbacks(bool result)
    {
        Log.Info($"Activity call exit callback with result '{result}'");
        (var callback, _exitCallback) = (_exitCallback, null);
        callback?.Invoke(result);
    }
}

/// <summary>
/// Behaves exactly like ActivityService, under another type name.
/// </summary>
public sealed class ActivityModule : ActivityService;
