using Vexo.App;
using Vexo.UI;
using VexoCore.Providers.Login;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.FriendsAndPerk;

public enum FriendsPopupType { InviteFriend, FriendsAndPerks }

public sealed record PopupDataObject(FriendsPopupType friendsPopupType);

public sealed class ShowFriendsAndPerksPopupCommand(FriendsPopupType type)
    : GetPopupWithDataCommand<PopupDataObject>(PopupsNames.FRIENDS_AND_PERKS_POPUP, AssetBundleType.Friends_And_Perks)
{
    protected override void RequestData(Action<PopupDataObject> onReceived, Action onFailed) => new GetFriendsAndPerksDataCommand()
        .WithResponseCallback(_ => onReceived(new PopupDataObject(type)))
        .WithFailedResponseCallback(onFailed)
        .Execute();
}

public sealed class GetFriendsAndPerksDataCommand : HttpCommand
{
    Action<FriendsAndPerksData>? _onResponseCallback;

    public override string FailureText => "Error 'OnFriendsAndPerksDataReceived', ex -> ";

    public GetFriendsAndPerksDataCommand WithResponseCallback(Action<FriendsAndPerksData>? callback) =>
        this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute()
    {
        var request = new ProgressionDataRequest { fbIds = FacebookLogin.GetFacebookFriendsIds() };
        Post<FriendsAndPerksData>(HttpAPICommands.GET_FRIENDS_AND_PERKS, request, HttpRequestType.Cached, data =>
        {
            FriendsAndPerksService.Instance.UpdateFriendsAndPerksData(data);
            _onResponseCallback?.Invoke(data);
        });
    }
}
