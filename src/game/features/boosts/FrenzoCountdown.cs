/*
 * Ties a label and an end callback to the timer of one boost, from Follow until Stop.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.FrenzoFeatures;

/// <summary>Shows in a label how long a boost still lasts.</summary>
sealed class FrenzoCountdown(FrenzoType type, Label label, Action onEnded)
{
    TimersManager.Timer? _timer;

    public void Follow()
    {
        // Detaches from the previous timer first, so repeated calls leave one subscription.
        Stop();
        var guid = FrenzoService.Instance.GetTimerGuid(type);
        if (guid == Guid.Empty || (_timer = TimersManager.Instance.GetTimerByGuid(guid)) == null)
            return;

        _timer.OnTimerTick += UpdateTimerText;
        _timer.OnTimerEnded += onEnded;
        // Fills the label at once instead of leaving it unchanged until the next tick.
        UpdateTimerText(_timer.GetTargetTime() - Clock.UtcNow);
    }

    public void Stop()
    {
        _timer?.OnTimerTick -= UpdateTimerText;
        _timer?.OnTimerEnded -= onEnded;
        _timer = null;
    }

    void UpdateTimerText(TimeSpan remaining) => label.ShowTimeLeft(remaining);
}
