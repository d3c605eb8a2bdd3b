using Feature.Games;
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.PartyTime;

/// <summary>It fails quietly without a party, and at a login also while no gift waits.</summary>
public sealed class ShowPartyTimePopupCommand()
    : GetPopupWithDataCommand<PartyTimeData>(PopupsNames.PARTY_TIME_POPUP, AssetBundleType.Party_Time)
{
    bool _openInLogin;

    protected override bool IsDue => PartyTimeService.Instance.IsPartyTimeActive();

    public GetPopupCommand WithLoginOpening(bool isLogin) => With(() => _openInLogin = isLogin);

    protected override void RequestData(Action<PartyTimeData> onReceived, Action onFailed) =>
        PartyTimeService.Instance.GetPartyTimeData(data =>
        {
            if (_openInLogin && !data.isCollectAvailable)
                onFailed();
            else
                onReceived(data);
        }, onFailed);
}

public sealed class CollectPartyTimeGiftCommand(int giftIndex) : HttpCommand
{
    const string Failure = "CollectPartyTimeGiftCommand: Error 'HandleResponse', ex -> ";

    Action<CollectPartyTimePrizeResponse>? _onResponseCallback;

    public CollectPartyTimeGiftCommand WithResponseCallback(Action<CollectPartyTimePrizeResponse>? callback)
    {
        _onResponseCallback += callback;
        return this;
    }

    protected override void InternalExecute()
    {
        var request = new CollectPartyTimePrizeRequest { collectIndex = giftIndex };
        HttpProvider.PostData<CollectPartyTimePrizeResponse>(HttpAPICommands.COLLECT_PARTY_TIME_PRIZE, request, HttpRequestType.Cached)
            .Send(Failure, Failure, HandleResponse, HandleFailedResponse);
    }

    void HandleResponse(CollectPartyTimePrizeResponse response)
    {
        PartyTimeService.Instance.GetPartyTimeDataModel().SetCollectPrizeResponse(response);
        _onResponseCallback?.Invoke(response);
    }
}
