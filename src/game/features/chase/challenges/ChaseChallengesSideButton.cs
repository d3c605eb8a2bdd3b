/*
 * Follows the challenges through two static events: one from the service, for the timer, and one
 * from the data model, for the progress and the badge. InitButton subscribes and OnDestroyed must
 * undo both, or the events would keep calling a destroyed button.
 */
using Vexo.UI;

namespace Feature.ChaseChallenges;

/// <summary>Shows the time left, the progress of the current task, and a badge if a prize can be collected.</summary>
public sealed class ChaseChallengesSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;
    Label _progressionText = null!;

    static ChaseChallengesDataModel DataModel => ChaseChallengesService.Instance.GetDataModel();

    /// <summary>
    /// Before the data arrives the end date is the default, and the login flag alone decides. After
    /// that, a past date hides the button and a future one shows it.
    /// </summary>
    public override bool IsButtonActive() =>
        ChaseChallengesService.IsChaseChallengesAvailable() && DataModel.GetEndDate() is var end && (end == default || end > Clock.UtcNow);

    public override void InitButton()
    {
        base.InitButton();
        ChaseChallengesService.OnChaseChallengesEventTimerUpdateEvent += SetTimer;
        ChaseChallengesDataModel.OnChaseChallengesDataUpdateEvent += OnChaseChallengesDataUpdateEventHandler;
        _timerObject.WithTimerEndedCallback(RemoveButton).HideTimer();
        // The data may have arrived before this button existed, so the current state is read once
        // without waiting for an event.
        SetTimer();
        OnChaseChallengesDataUpdateEventHandler();
    }

    public override void OnClickSideButton() => Open(new ShowChaseChallengesPopupCommand());

    public void SetTimer()
    {
        // The event comes with every data update, so a timer that already runs is left alone.
        if (ChaseChallengesService.Instance.GetTimerGuid() is var guid && guid != Guid.Empty && !_timerObject.IsRunning())
            _timerObject.WithTimerGuid(guid).StartTimer();
    }

    public void OnChaseChallengesDataUpdateEventHandler()
    {
        UpdateProgressionText();
        ToggleNotificationObject(DataModel.HasUnclaimedRewards());
    }

    public void UpdateProgressionText()
    {
        _progressionText.Text = DataModel.GetCurrentTaskProgressionText();
        // Hides the parent too, so that no empty frame remains when there is no current task.
        _progressionText.Transform.Parent!.Object.SetActive(_progressionText.Text != "");
    }

    protected override void OnDestroyed()
    {
        ChaseChallengesService.OnChaseChallengesEventTimerUpdateEvent -= SetTimer;
        ChaseChallengesDataModel.OnChaseChallengesDataUpdateEvent -= OnChaseChallengesDataUpdateEventHandler;
    }
}
