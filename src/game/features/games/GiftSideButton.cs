using Vexo.UI;

namespace Feature.Games;

/// <summary>A side button with a countdown to the next gift. It has a badge while a gift can be collected.</summary>
public abstract class GiftSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;

    /// <summary>When the next gift comes. If this date has passed, a gift can be collected.</summary>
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
