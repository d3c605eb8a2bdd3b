using Vexo.App;

namespace Vexo.Play;

/// <summary>
/// Lets a shown number count up or down to its new value. If yet another value comes meanwhile, the count goes on from the number that is
/// shown then.
/// </summary>
public sealed class RunningNumbersTextTween(Action<long>? _tweenCallback, Action<long>? _tweenEndedCallback = null)
{
    const float Seconds = 1;

    long _currentBalance;
    Tween? _runningNumbersTween;

    public RunningNumbersTextTween WithTweenCallback(Action<long> callback) => this.With(() => _tweenCallback += callback);

    public RunningNumbersTextTween WithTweenEndedCallback(Action<long> callback) => this.With(() => _tweenEndedCallback += callback);

    public void RunTween(long updatedBalance)
    {
        _runningNumbersTween?.Kill();
        _runningNumbersTween = Tween.Value(_currentBalance, updatedBalance, Seconds, Show).OnEnd(() =>
        {
            Show(updatedBalance);
            _tweenEndedCallback?.Invoke(updatedBalance);
        });
    }

    public void ShowAtOnce(long balance)
    {
        _runningNumbersTween?.Kill();
        Show(balance);
    }

    void Show(long balance)
    {
        _currentBalance = balance;
        _tweenCallback?.Invoke(balance);
    }
}
