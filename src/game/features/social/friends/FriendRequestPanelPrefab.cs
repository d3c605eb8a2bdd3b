/*
 * Fills a row for a player who has either asked for friendship or been suggested. The kind picks
 * which of two groups of objects is visible, and the buttons hand the friend's id to
 * FriendsAndPerksService. A click leaves the row in place: it goes when the service has changed
 * its lists and RequestsAndSuggestionsContainerBase compares them with its rows.
 */
using Vexo;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

public sealed class FriendRequestPanelPrefab : FriendRow
{
    Image _avatarImage = null!;
    Label _friendName = null!;
    Label _mutualFriendText = null!;
    SceneObject _suggestionRequestObject = null!;
    SceneObject _friendRequestObject = null!;
    VexoButton _sendRequestButton = null!;
    VexoButton _acceptButton = null!;
    VexoButton _denyButton = null!;

    public enum FriendsRequestType { Request, Suggestion }

    /// <summary>
    /// Runs once for a row, right after Follow has instantiated it, so the listeners are added
    /// without resetButton.
    /// </summary>
    public void InitFriendRequest(FriendData friend, FriendsRequestType kind)
    {
        Name = $"player-{friend._id}";
        _avatarImage.ShowPlayer(friend);
        _friendName.Text = Utils.GetPlayerName(friend) ?? "";
        _mutualFriendText.Text = $"{friend.numberOfMutualFriends}";
        _suggestionRequestObject.SetActive(kind == FriendsRequestType.Suggestion);
        _friendRequestObject.SetActive(kind == FriendsRequestType.Request);
        _acceptButton.AddListener(() => FriendsAndPerksService.Instance.AcceptFriend(friend._id));
        _denyButton.AddListener(() => FriendsAndPerksService.Instance.DeclineFriend(friend._id));
        _sendRequestButton.AddListener(() => FriendsAndPerksService.Instance.SendFriendRequest(friend._id));
    }
}
