using Vexo.UI;

namespace Feature.Games;

/// <summary>Counts down to the next gift, and wears its badge while one waits.</summary>
public abstract class GiftSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;

    /// <summary>The default value while none is known.</summary>
    protected abstract DateTime NextGift { get; }

    public override void InitButton()
    {
        base.InitButton();
        _timerObject.WithTimerName(GetType().Name).WithTimerEndedCallback(OnTimerFinished);
        SetTimer();
    }

    public void SetTimer()
    {
        OnTimerFinished();
        if (NextGift <= Clock.UtcNow)
            return;

        ToggleNotificationObject(false);
        _timerObject.WithEndDate(NextGift).StartTimer();
    }

    void OnTimerFinished()
    {
        _timerObject.HideTimer();
        ToggleNotificationObject(true);
    }
}
