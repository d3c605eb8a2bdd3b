/*
 * Fills the summary of a won game, and leaves the coins, the multiplier and the close button to
 * SummaryView. SetSummaryView adds new pictures and empty places without removing earlier ones, so
 * call it once for a view. The add-friends button also ends in onClose, so the caller's closing
 * steps run on both ways out.
 */
using Feature.FriendsAndPerk;
using Feature.Location;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.Tumbo;

/// <summary>
/// Shows the won coins and their multiplier, the friends who have helped, and an empty place for each friend whom the player can still add.
/// </summary>
public sealed class TumboSummeryView : SummaryView
{
    Transform _friendsContent = null!;
    ActiveFriendUI _activeFriendUIPrefab = null!;
    SceneObject _topSummeryPanel = null!;
    Transform _emptyFriendTransform = null!;
    SceneObject _emptyFriendIcon = null!;
    VexoButton _addFriendsButton = null!;
    Label _addFriendsText = null!;

    public void SetSummaryView(CollectRewardData reward, WinningTumbo coins, Action onClose)
    {
        // With 5 friends of at most 8, three places stay empty. At the maximum or above, the
        // result is 0, so the panel is hidden and no icon is made.
        var missing = reward.GetNumberOfMissingFriends();
        _topSummeryPanel.SetActive(missing > 0);
        _addFriendsText.Text = $"({reward.numberOfFriends}/{reward.numberOfMaxFriends})";
        _addFriendsButton.AddListener(() =>
        {
            OpenAddFriendsPopup();
            // In the wake-up popup this pays the coins and closes it, so a player who leaves to
            // add friends is paid too.
            onClose();
        });
        for (var slot = 0; slot < missing; slot++)
            _emptyFriendIcon.Instantiate(_emptyFriendTransform);
        // The list can be null, which counts as no friends. Indexes 0, 2 and 4 get the offset, 1
        // and 3 don't.
        foreach (var (index, friend) in (reward.friendsClicked ?? []).Index())
            _activeFriendUIPrefab.Instantiate(_friendsContent).InitActiveFriend(new ActiveFriendData(friend, isInOffset: index % 2 == 0));

        SetSummaryView(new SummaryViewData(null, coins.vexoCoinsBeforeMultiple, coins.vexoCoinsDelta, reward.multiple, onClose));
        ToggleCloseButtonInteraction(true);
    }

    void OpenAddFriendsPopup()
    {
        // Stops a second click from opening the friends popup twice.
        _addFriendsButton.ToggleButtonInteraction(false);
        new ShowFriendsAndPerksPopupCommand(FriendsPopupType.InviteFriend).WithWaitingPlayer().Execute();
    }
}

public sealed record ActiveFriendData(FriendData friendData, bool isInOffset);

/// <summary>The picture of a friend who has helped. Every second picture stands lower.</summary>
public sealed class ActiveFriendUI : Component
{
    const float START_VALUE = -61.7f;
    const float END_VALUE = 23.7f;
    const float Seconds = 0.9f;

    UiRect _offsetTransform = null!;
    Image _avatarImage = null!;

    public void InitActiveFriend(ActiveFriendData data)
    {
        SetFriendPosition(data);
        _avatarImage.ShowPlayer(data.friendData);
    }

    void SetFriendPosition(ActiveFriendData data)
    {
        // Pictures with the offset rise from -61.7 to 23.7 and the others sink from 23.7 to -61.7,
        // so neighbours pass each other.
        var (from, to) = data.isInOffset ? (START_VALUE, END_VALUE) : (END_VALUE, START_VALUE);
        // The start is set directly, so the picture doesn't show at the prefab's own position
        // before the tween moves it.
        _offsetTransform.AnchoredPosition = new Vector2(0, from);
        _offsetTransform.TweenAnchoredPosition(new Vector2(0, to), Seconds).WithEase(Ease.OutBack);
    }
}
