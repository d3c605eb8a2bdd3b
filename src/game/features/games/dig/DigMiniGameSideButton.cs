/*
 * Keeps the side button in step with the dig game through two timers and two static events. One
 * timer removes the button when the event ends; the other, visible one counts down to the end of
 * the pick-axes and then leaves "FINISHED". OnUpdateCurrency is the common refresh: InitButton,
 * the currency event and the visible timer's end lead to it.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.DigMiniGame;

/// <summary>
/// The dig game's side button. It shows how much longer pick-axes can be used, has a badge while the player has some, and is removed when
/// the game can't be played any more.
/// </summary>
public sealed class DigMiniGameSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;
    Image _sideButtonIconImage = null!;

    static DigMiniGameService Service => DigMiniGameService.Instance;

    public override bool IsButtonActive() => Service.IsDigMiniGameActive();

    public override void InitButton()
    {
        base.InitButton();
        _timerObject.WithTimerName(nameof(DigMiniGameSideButton)).WithTimerEndedCallback(OnTimerFinished);
        SetEndTimeTimer();
        OnUpdateCurrency(Service.GetDataModel().GetCurrencyAmount());
        ShowIcon();
        // Both events are static, so OnDestroyed has to remove these handlers.
        DigMiniGameDataModel.OnUpdateCurrencyEvent += OnUpdateCurrency;
        DigMiniGameService.OnFinishedDownloadingDynamicImagesEvent += ShowIcon;
        if (Service.GetDataModel().GetSideButtonIconSprite() == null)
            Service.DownloadDynamicImages();
    }

    public override void OnClickSideButton() => Open(new ShowDigMiniGamePopupCommand());

    protected override void OnDestroyed()
    {
        DigMiniGameDataModel.OnUpdateCurrencyEvent -= OnUpdateCurrency;
        DigMiniGameService.OnFinishedDownloadingDynamicImagesEvent -= ShowIcon;
    }

    void SetEndTimeTimer()
    {
        var end = Service.GetDataModel().GetDigLoginData()!.endDate;
        TimersManager.Instance.StartTimer(end, "DigMiniGameSideButton End Time Timer", RemoveButton, Object);
    }

    void OnUpdateCurrency(long amount)
    {
        ToggleNotificationObject(amount > 0);
        // Checked first, because finishing all stages or passing the end date ends the game
        // however many pick-axes are left.
        if (!IsButtonActive())
            RemoveButton();
        else if (Service.GetDataModel().GetCurrencyEndDate() is var end && end > Clock.UtcNow)
            _timerObject.WithEndDate(end).UpdateTimer();
        else
            ShowFinished();
    }

    /// <summary>
    /// The date is compared again, so a date that has moved on in the meantime restarts the
    /// countdown instead of showing "FINISHED".
    /// </summary>
    void OnTimerFinished() => OnUpdateCurrency(Service.GetDataModel().GetCurrencyAmount());

    void ShowFinished()
    {
        _timerObject.SetTimerText("FINISHED");
        _timerObject.ToggleTimer(true);
    }

    void ShowIcon()
    {
        _sideButtonIconImage.Sprite = Service.GetDataModel().GetSideButtonIconSprite();
        // Without a sprite, the image stays hidden until the download's event calls this method
        // again.
        _sideButtonIconImage.Enabled = _sideButtonIconImage.Sprite != null;
    }
}
