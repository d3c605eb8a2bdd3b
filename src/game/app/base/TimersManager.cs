/*
 * Keeps countdown timers in a dictionary and ticks each one until its target time has passed. A
 * timer starts ticking in its constructor, reports through its public delegates, and leaves the
 * dictionary when it is canceled. Reaching the target also leads to cancellation, so both ways of
 * finishing share one cleanup path. A timer can be tied to a scene object, whose AutoDestroyTimer
 * component cancels it when the object is destroyed.
 */
namespace Vexo.App;

/// <summary>Countdowns towards a moment in UTC, kept by id.</summary>
public sealed class TimersManager : SingletonObject<TimersManager>
{
    const string _className = "<color=#3dcee2><b>TimersManager</b></color>";

    readonly Dictionary<Guid, Timer> _timersDictionary = [];

    public enum TimerState { NONE, Ended, Canceled, Running, Paused }

    /// <summary>
    /// The first tick comes after 200 ms. So the caller can attach its handlers first, even if the target time has already passed.
    /// </summary>
    public Guid CreateNewTimer(DateTime targetTime, SceneObject? owner = null)
    {
        var guid = Guid.NewGuid();
        var timer = new Timer(targetTime).SetTimerGuid(guid);
        if (owner != null)
            owner.GetOrAdd<AutoDestroyTimer>().Init(timer);
        // Lets a timer that ends or is canceled directly take itself out of the dictionary.
        timer.OnTimerCanceled += RemoveTimerFromDictionary;
        _timersDictionary.Add(guid, timer);
        return guid;
    }

    /// <summary>
    /// Creates the timer, then looks it up by its id to name it and set its handler. No further
    /// call is needed to start it.
    /// </summary>
    public Timer StartTimer(DateTime targetTime, string name, Action onEnded, SceneObject? owner = null)
    {
        var timer = _timersDictionary[CreateNewTimer(targetTime, owner)].SetTimerName(name);
        timer.OnTimerEnded = onEnded;
        return timer;
    }

    /// <summary>
    /// Gives null for an unknown id, which includes a timer that has finished. The error is logged
    /// only while other timers exist.
    /// </summary>
    public Timer? GetTimerByGuid(Guid guid)
    {
        if (!_timersDictionary.TryGetValue(guid, out var timer) && _timersDictionary.Count > 0)
            VexoLog.LogError($"{_className}: Can't find requested timer with Guid of {guid}");
        return timer;
    }

    public void RemoveTimerFromDictionary(Guid guid)
    {
        if (!_timersDictionary.Remove(guid, out var timer))
            return;

        // Detached first, so that CancelTimer doesn't call back into this method. Other cancel
        // handlers are still told.
        timer.OnTimerCanceled -= RemoveTimerFromDictionary;
        timer.CancelTimer();
    }

    public sealed class Timer
    {
        const float TickSeconds = 0.2f;

        public Action? OnTimerEnded;
        public Action<Guid>? OnTimerCanceled;
        public Action? OnTimerPaused;
        public Action? OnTimerResumed;
        public Action? OnTimerUpdateTargetTime;
        public Action<TimeSpan>? OnTimerTick;

        readonly JobHandle _ticks;
        DateTime _targetTime;
        Guid _timerGuid;
        TimeSpan _timeSpan;
        string _timerName = "";
        bool _showLog;
        TimerState _currentState = TimerState.Running;

        internal Timer(DateTime targetTime)
        {
            _targetTime = targetTime;
            _ticks = Jobs.Repeat(TickSeconds, TickSeconds, -1, Tick);
        }

        public bool isRunning => IsRunning();

        internal bool IsCanceled => _currentState == TimerState.Canceled;

        string Details => $"{_timerName} State = {_currentState} | Guid = {_timerGuid} | TimeSpan = {_timeSpan}";

        public bool IsRunning() => _currentState == TimerState.Running;

        public DateTime GetTargetTime() => _targetTime;

        public Guid GetTimerGuid() => _timerGuid;

        /// <summary>
        /// The id must stay equal to the dictionary key, because cancellation passes it on to find
        /// the entry to remove.
        /// </summary>
        public Timer SetTimerGuid(Guid guid)
        {
            _timerGuid = guid;
            return this;
        }

        public Timer SetTimerName(string name)
        {
            _timerName = name;
            return this;
        }

        public Timer ToggleTimerLog(bool show)
        {
            _showLog = show;
            return this;
        }

        public Timer UpdateTargetTime(DateTime targetTime)
        {
            // A default DateTime lies in the year 1, so the next tick would end the timer at once.
            // The old target is kept instead.
            if (targetTime == default)
            {
                VexoLog.LogError($"{_className}: Trying to update timer with default value of {nameof(targetTime)} => {targetTime}, "
                    + $"Don't do that!\nTimer details -> {this}");
                return this;
            }

            _targetTime = targetTime;
            OnTimerUpdateTargetTime?.Invoke();
            return this;
        }

        /// <summary>
        /// Pausing doesn't move the target time. A timer with 60 seconds left that is paused for 20
        /// seconds resumes with 40, and one whose target passes meanwhile ends on the first tick
        /// after it resumes.
        /// </summary>
        public void PauseTimer() => Enter(TimerState.Paused, OnTimerPaused, "Pause");

        public void ResumeTimer() => Enter(TimerState.Running, OnTimerResumed, "Resume");

        /// <summary>
        /// OnTimerCanceled is raised here after a normal end too, so its handlers can't take it as
        /// a sign that the countdown was cut short.
        /// </summary>
        public void CancelTimer()
        {
            _ticks.Kill();
            Enter(TimerState.Canceled, () => OnTimerCanceled?.Invoke(_timerGuid), "Cancel");
        }

        public override string ToString() => $"TimerName: {_timerName} | TargetTime: {_targetTime} | TimeSpan: {_timeSpan}";

        void Enter(TimerState state, Action? handler, string request)
        {
            // Canceled is final. This check also stops the circle in which CancelTimer raises
            // OnTimerCanceled, which removes the timer from the dictionary, which calls
            // CancelTimer again.
            if (IsCanceled)
                return;

            // Set before the handler runs, so the handler sees the new state, and the state holds
            // even if the handler throws.
            _currentState = state;
            handler?.Invoke();
            VexoLog.Log($"{_className}: {request} Timer requested!");
        }

        void Tick()
        {
            try
            {
                if (_showLog)
                    VexoLog.Log($"{_className}: {Details}");
                if (!IsRunning())
                    return;

                // Zero or negative on the last tick: a tick that comes 0.05 seconds after the
                // target passes -0.05 seconds to the handlers.
                _timeSpan = _targetTime - Clock.UtcNow;
                OnTimerTick?.Invoke(_timeSpan);
                if (_timeSpan <= TimeSpan.Zero)
                    Enter(TimerState.Ended, OnTimerEnded, "End");
            }
            catch (Exception exception)
            {
                VexoLog.LogException($"{_className}: Exception in {Details}", exception);
            }

            // Outside the try, so the timer is cleaned up even if OnTimerEnded threw. A handler
            // that sets a later target and calls ResumeTimer has made the state Running again, and
            // the timer goes on.
            if (_currentState == TimerState.Ended)
                CancelTimer();
        }
    }
}

/// <summary>Cancels the timers of its scene object when the object is destroyed.</summary>
public sealed class AutoDestroyTimer : Component
{
    readonly List<TimersManager.Timer> _timers = [];

    public void Init(TimersManager.Timer timer)
    {
        // Drops finished timers, so that a long-lived owner doesn't collect them.
        _timers.RemoveAll(held => held.IsCanceled);
        if (_timers.Contains(timer))
            VexoLog.LogError("AutoDestroyTimer: already initiated!");
        else
            _timers.Add(timer);
    }

    protected override void OnDestroyed()
    {
        if (_timers.Count == 0)
            VexoLog.LogError("AutoDestroyTimer: Timer object is NULL!");
        // Loops over a copy, because a cancel handler may start another timer for this owner and
        // so change the list.
        foreach (var timer in _timers.ToArray())
            timer.CancelTimer();
    }
}
