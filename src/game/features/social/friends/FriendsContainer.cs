/*
 * Keeps the rows of the friends tab in step with the service's friend list. InitTab fills the list
 * and subscribes, and each ResetFriendList event compares list and rows again. To remove a friend,
 * a row opens the question, a yes calls RemoveFriend, and the row leaves once the service raises
 * the event.
 */
using Vexo;

namespace Feature.FriendsAndPerk;

public sealed class FriendsContainer : TabContainerBase
{
    readonly Dictionary<long, FriendPanelPrefab> _friendPanelDict = [];
    FriendPanelPrefab _friendPanelPrefab = null!;
    AreYouSurePopup _areYouSurePopup = null!;

    public override void InitTab()
    {
        FriendsAndPerksService.ResetFriendList += Refresh;
        Refresh();
    }

    protected override void OnDestroyed() => FriendsAndPerksService.ResetFriendList -= Refresh;

    void Refresh()
    {
        _emptyListText.SetActive(!Service.HaveFriends());
        Follow(_friendPanelDict, Service.GetFriendsList(), friend => friend._id, _friendPanelPrefab,
            (row, friend) => row.InitFriendPanel(friend, () => OpenAreYouSurePopup(friend)));
    }

    void OpenAreYouSurePopup(FriendData friend) => _areYouSurePopup
        .WithAcceptCallback(() => Service.RemoveFriend(friend._id))
        .InitPopup($"Do you want to remove \n{Utils.GetPlayerName(friend)}\n from your Friends?");
}
