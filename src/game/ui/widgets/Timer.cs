using Vexo.App;

namespace Vexo.UI;

/// <summary>Writes the time that is left until a moment in UTC into a label.</summary>
public sealed class Timer : Component
{
    Label _timerText = null!;
    string _timerName = "Timer Timer";
    TimersManager.Timer? _timer;
    Action? _onTimerTickCallback;
    Action? _onTimerEndedCallback;

    public Timer WithTimerName(string name) => this.With(() => _timerName = name);

    /// <summary>A countdown that is running takes the new end.</summary>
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
    /// <summary>Rounded up, so that zero shows when the time is over. The last tick comes later still, and the form has no sign.</summary>
    public static TimeSpan InWholeSeconds(this TimeSpan left) => TimeSpan.FromSeconds(Math.Max(Math.Ceiling(left.TotalSeconds), 0));

    /// <summary>In the form of <see cref="StringExtension.ToDate"/>. Several run at all times, so it makes no garbage.</summary>
    public static void ShowTimeLeft(this Label label, TimeSpan left)
    {
        Span<char> text = stackalloc char[20];
        left = left.InWholeSeconds();
        left.TryFormat(text, out var length, left.Days < 1 ? @"hh\:mm\:ss" : @"dd\d\ hh\h");
        label.Write(text[..length]);
    }
}
