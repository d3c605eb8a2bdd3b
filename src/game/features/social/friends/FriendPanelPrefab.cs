using Vexo;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>The row of one friend. The burger button shows and hides the button that removes the friend.</summary>
public sealed class FriendPanelPrefab : FriendRow
{
    Image _avatarImage = null!;
    Label _nameText = null!;
    Label _starText = null!;
    VexoButton _burgerButton = null!;
    VexoButton _removeButton = null!;

    public void InitFriendPanel(FriendData friend, Action onRemove)
    {
        Name = $"friend-{friend._id}";
        _avatarImage.ShowPlayer(friend);
        _nameText.Text = Utils.GetPlayerName(friend) ?? "";
        _starText.Text = $"{friend.winnings?.stars}";
        _burgerButton.AddListener(() => _animator.SetTrigger(_removeButton.Object.ActiveSelf ? "Reset" : "ReadyToRemove"));
        _removeButton.AddListener(onRemove);
    }
}
