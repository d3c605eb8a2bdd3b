/*
 * Alternates between a countdown and a badge: UpdateEndDate clears the badge and starts the timer,
 * and the timer's end callback hides the timer and shows the badge.
 */
using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>Counts down to the next treat, then shows its badge.</summary>
public sealed class TreatStreakSideButton : SideButtonBase
{
    ButtonTimerObject _timerObject = null!;

    public override void InitButton()
    {
        base.InitButton();
        // The timer starts hidden, so a player without an end date sees neither timer nor badge.
        // The callback is set before UpdateEndDate starts the countdown.
        _timerObject.WithTimerName(nameof(TreatStreakSideButton)).WithTimerEndedCallback(OnTimerFinished).HideTimer();
        UpdateEndDate();
    }

    public override void OnClickSideButton() =>
        Open(new GetPopupCommand(PopupsNames.TREAT_STREAK_POPUP, AssetBundleType.Treat_Streak).WithCommandFailedCallback(LogFailure));

    public void UpdateEndDate()
    {
        ToggleNotificationObject(false);
        // Without user data or an end date the timer is left as it is, and only the badge is
        // switched off.
        if (GameManager.GetUserData()?.treatStreakEndDate is { } end)
            _timerObject.WithEndDate(end).UpdateTimer();
    }

    static void LogFailure() => VexoLog.LogError("TreatStreakSideButton: There was an error in the ShowTreatStreakPopupCommand!");

    void OnTimerFinished()
    {
        _timerObject.HideTimer();
        ToggleNotificationObject(true);
    }
}
