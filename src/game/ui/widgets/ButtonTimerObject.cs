/*
 * Shows the time left on one TimersManager timer, either created here from an end date or adopted
 * by its Guid. The With methods store the settings and so come before StartTimer, which finds or
 * creates the timer and subscribes to its events. Guid.Empty means that no timer is followed; the
 * timer's end, its cancelling and CancelTimer all go back to that. _ownsTimer decides whether
 * CancelTimer stops the timer or only unsubscribes from it.
 */
using Vexo.App;

namespace Vexo.UI;

/// <summary>The countdown under a button. It is hidden until it starts, and shows "Ended" after its end.</summary>
public sealed class ButtonTimerObject : Component
{
    Label _timerText = null!;
    DateTime _endDate;
    Guid _timerGuid;
    bool _ownsTimer;
    string _timerName = "";
    Action? _onTimerEndedCallback;

    TimersManager.Timer? Followed => _timerGuid == Guid.Empty ? null : TimersManager.Instance.GetTimerByGuid(_timerGuid);

    public ButtonTimerObject WithEndDate(DateTime endDate) => this.With(() => _endDate = endDate);

    /// <summary>Shows the time of a timer that is already running, instead of starting a new one.</summary>
    public ButtonTimerObject WithTimerGuid(Guid guid) => this.With(() => (_timerGuid, _ownsTimer) = (guid, false));

    public ButtonTimerObject WithTimerName(string name) => this.With(() => _timerName = name);

    /// <summary>
    /// Callbacks add up, so passing the same one twice runs it twice at the end.
    /// </summary>
    public ButtonTimerObject WithTimerEndedCallback(Action? callback) => this.With(() => _onTimerEndedCallback += callback);

    public bool IsRunning() => Followed is { isRunning: true };

    public void StartTimer()
    {
        if ((_timerGuid == Guid.Empty && !CreateTimer()) || Followed is not { } timer)
            return;

        if (_timerName.Length > 0)
            timer.SetTimerName(_timerName);
        // Removing each handler before adding it keeps a single subscription when StartTimer runs
        // again on the same timer.
        timer.OnTimerTick = timer.OnTimerTick - OnTick + OnTick;
        timer.OnTimerEnded = timer.OnTimerEnded - OnEnded + OnEnded;
        timer.OnTimerCanceled = timer.OnTimerCanceled - Forget + Forget;
        // Writes the time now, so that no old text stays until the first tick.
        OnTick(timer.GetTargetTime() - Clock.UtcNow);
        ToggleTimer(true);
    }

    public void UpdateTimer()
    {
        if (_timerGuid == Guid.Empty)
            StartTimer();
        else if (_endDate != default)
            Followed?.UpdateTargetTime(_endDate);
    }

    /// <summary>Stops the countdown. If another object has started the timer, the timer itself goes on.</summary>
    public void CancelTimer()
    {
        if (_ownsTimer)
        {
            Followed?.CancelTimer();
        }
        else if (Followed is { } timer)
        {
            timer.OnTimerTick -= OnTick;
            timer.OnTimerEnded -= OnEnded;
            timer.OnTimerCanceled -= Forget;
        }
        _timerGuid = Guid.Empty;
    }

    public void HideTimer()
    {
        CancelTimer();
        ToggleTimer(false);
    }

    public void ToggleTimer(bool state) => Object.SetActive(state);

    public void SetTimerText(string text) => _timerText.Text = text;

    protected override void OnDestroyed() => CancelTimer();

    bool CreateTimer()
    {
        // A default end date counts as not set. In this case and for a past date the Guid stays
        // empty, so StartTimer stops there.
        if (_endDate == default)
            VexoLog.LogError($"ButtonTimerObject: The _endDate was not set!\nStack trace -> {Environment.StackTrace}");
        else if (_endDate < Clock.UtcNow)
            ToggleTimer(false);
        else
            (_timerGuid, _ownsTimer) = (TimersManager.Instance.CreateNewTimer(_endDate, Object), true);
        return _timerGuid != Guid.Empty;
    }

    void OnTick(TimeSpan left) => _timerText.ShowTimeLeft(left);

    void OnEnded()
    {
        SetTimerText("Ended");
        // Cleared before the callback runs, so that the callback can start a new countdown.
        _timerGuid = Guid.Empty;
        _onTimerEndedCallback?.Invoke();
    }

    void Forget(Guid canceled)
    {
        // By now another timer may be followed, and cancelling an older one must not drop it.
        if (canceled == _timerGuid)
            _timerGuid = Guid.Empty;
    }
}
