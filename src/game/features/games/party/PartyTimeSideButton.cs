/*
 * Side button for party time that takes its countdown date and visibility from PartyTimeService,
 * and removes itself when a time update finds the event inactive.
 */
using Feature.Games;

namespace Feature.PartyTime;

public sealed class PartyTimeSideButton : GiftSideButton
{
    protected override DateTime NextGift => DataModel.GetNextCollectDate();

    static PartyTimeDataModel DataModel => PartyTimeService.Instance.GetPartyTimeDataModel();

    public override bool IsButtonActive() => PartyTimeService.Instance.IsPartyTimeActive();

    public override void InitButton()
    {
        base.InitButton();
        DataModel.UpdateTimeData += SetTimer;
        DataModel.UpdateTimeData += LeaveWhenOver;
    }

    public override void OnClickSideButton() => Open(new ShowPartyTimePopupCommand());

    protected override void OnDestroyed()
    {
        // The model belongs to the singleton service and can outlive this button, so both handlers
        // must be detached here.
        DataModel.UpdateTimeData -= SetTimer;
        DataModel.UpdateTimeData -= LeaveWhenOver;
    }

    void LeaveWhenOver()
    {
        if (!IsButtonActive())
            RemoveButton();
    }
}
