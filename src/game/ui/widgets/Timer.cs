using Vexo.App;

namespace Vexo.UI;

/// <summary>Shows in a label how much time is left until a moment in UTC.</summary>
public sealed class Timer : Component
{
    Label _timerText = null!;
    string _timerName = "Timer Timer";
    TimersManager.Timer? _timer;
    Action? _onTimerTickCallback;
    Action? _onTimerEndedCallback;

    public Timer WithTimerName(string name) => this.With(() => _timerName = name);

    /// <summary>Starts the countdown. If one is already running, only its end is changed.</summary>
    public Timer SetTimer(DateTime endDate)
    {
        _timerText.ShowTimeLeft(endDate - Clock.UtcNow);
        if (_timer is { isRunning: true })
        {
            _timer.UpdateTargetTime(endDate);
            return this;
        }

        _timer = TimersManager.Instance.StartTimer(endDate, _timerName, OnEnded, _timerText.Object);
        _timer.OnTimerTick += OnTick;
        return this;
    }

    public Timer WithOnTimerTickCallback(Action? callback) => this.With(() => _onTimerTickCallback += callback);

    public Timer WithOnTimerEndedCallback(Action? callback) => this.With(() => _onTimerEndedCallback += callback);

    protected override void OnDestroyed() => _timer?.CancelTimer();

    void OnTick(TimeSpan left)
    {
        _timerText.ShowTimeLeft(left);
        _onTimerTickCallback?.Invoke();
    }

    void OnEnded()
    {
        _timer = null;
        _onTimerEndedCallback?.Invoke();
    }
}

static class CountdownText
{
    /// <summary>Rounds up to whole seconds, so that "00:00:00" appears only when the time is over. Negative times become zero.</summary>
    public static TimeSpan InWholeSeconds(this TimeSpan left) => TimeSpan.FromSeconds(Math.Max(Math.Ceiling(left.TotalSeconds), 0));

    /// <summary>
    /// Writes the time like <see cref="StringExtension.ToDate"/>. Countdowns call this several times a second, so it allocates no memory.
    /// </summary>
    public static void ShowTimeLeft(this Label label, TimeSpan left)
    {
        Span<char> text = stackalloc char[20];
        left = left.InWholeSeconds();
        left.TryFormat(text, out var length, left.Days < 1 ? @"hh\:mm\:ss" : @"dd\d\ hh\h");
        label.Write(text[..length]);
    }
}
