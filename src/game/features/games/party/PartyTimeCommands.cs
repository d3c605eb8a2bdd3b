/*
 * Connects the party time popup and its gifts with the server. The first command fetches fresh
 * PartyTimeData for the popup; the second sends the index of the picked gift and passes the answer
 * to the data model.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.PartyTime;

/// <summary>Opens the popup of party time while this event is active. At the login, it opens only if a gift can be collected.</summary>
public sealed class ShowPartyTimePopupCommand()
    : GetPopupWithDataCommand<PartyTimeData>(PopupsNames.PARTY_TIME_POPUP, AssetBundleType.Party_Time)
{
    bool _openInLogin;

    /// <summary>
    /// At the login, a next date that still lies ahead is enough to make the command not due.
    /// </summary>
    protected override bool IsDue => PartyTimeService.Instance.IsPartyTimeActive()
        && (!_openInLogin || PartyTimeService.Instance.GetPartyTimeDataModel().GetNextCollectDate() <= Clock.UtcNow);

    public GetPopupCommand WithLoginOpening(bool isLogin) => this.With(() => _openInLogin = isLogin);

    protected override void RequestData(Action<PartyTimeData> onReceived, Action onFailed) =>
        PartyTimeService.Instance.GetPartyTimeData(data =>
        {
            // The server has the last word: a login opening without a collectable gift is treated
            // as failed, although the data arrived.
            if (_openInLogin && !data.isCollectAvailable)
                onFailed();
            else
                onReceived(data);
        }, onFailed);
}

public sealed class CollectPartyTimeGiftCommand(int giftIndex) : SessionCommand<CollectPartyTimePrizeResponse>(
    nameof(CollectPartyTimeGiftCommand),
    HttpAPICommands.COLLECT_PARTY_TIME_PRIZE,
    new CollectPartyTimePrizeRequest { collectIndex = giftIndex },
    HttpRequestType.Cached)
{
    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public override bool TellsRefusal => true;

    protected override void OnResponse(CollectPartyTimePrizeResponse answer)
    {
        // Stored before the base class goes on with the answer, and also when the popup has closed
        // in the meantime.
        PartyTimeService.Instance.GetPartyTimeDataModel().SetCollectPrizeResponse(answer);
        base.OnResponse(answer);
    }
}
