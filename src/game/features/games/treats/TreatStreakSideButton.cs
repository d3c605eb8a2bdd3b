/*
 * Drives a side button from TreatStreakService: the service supplies the countdown's end date, its
 * OnUpdateEndDate event sets the timer again, and a click opens the streak popup.
 */
using Feature.Games;

namespace Feature.TreatStreak;

public sealed class TreatStreakSideButton : GiftSideButton
{
    protected override DateTime NextGift => TreatStreakService.Instance.GetTreatStreakTimerDate();

    public override void InitButton()
    {
        base.InitButton();
        TreatStreakService.OnUpdateEndDate += SetTimer;
    }

    public override void OnClickSideButton() => Open(new ShowTreatStreakPopupCommand()
        .WithOpenFromButton(true)
        .WithFailureLogged("TreatStreakSideButton: There was an error in the ShowTreatStreakPopupCommand!"));

    protected override void OnDestroyed() => TreatStreakService.OnUpdateEndDate -= SetTimer;
}
