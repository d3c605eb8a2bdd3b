/*
 * Loads the friends data from the server and then opens the popup in the wanted view.
 * GetFriendsAndPerksDataCommand puts the answer into FriendsAndPerksService, so the popup itself
 * receives just the type of view. The service also runs that command alone to refresh data it
 * already has.
 */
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
    /// <summary>
    /// A failed load goes to onFailed, so no popup data is handed over without a fresh answer.
    /// </summary>
    protected override void RequestData(Action<PopupDataObject> onReceived, Action onFailed) => new GetFriendsAndPerksDataCommand()
        .WithResponseCallback(_ => onReceived(new PopupDataObject(type)))
        .WithFailedResponseCallback(onFailed)
        .Execute();
}

public sealed class GetFriendsAndPerksDataCommand() : SessionCommand<FriendsAndPerksData>(
    nameof(GetFriendsAndPerksDataCommand),
    HttpAPICommands.GET_FRIENDS_AND_PERKS,
    new ProgressionDataRequest { fbIds = FacebookLogin.GetFacebookFriendsIds() },
    HttpRequestType.Cached)
{
    public override string FailureText => "Error 'OnFriendsAndPerksDataReceived', ex -> ";

    protected override void OnResponse(FriendsAndPerksData answer)
    {
        // Stored before the base handles the answer, so that callbacks run from there read the new
        // data.
        FriendsAndPerksService.Instance.UpdateFriendsAndPerksData(answer);
        base.OnResponse(answer);
    }
}
