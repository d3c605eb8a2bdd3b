/*
 * Fills the row of one perk and passes a claim to FriendsAndPerksService.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

public sealed class PerkPanelPrefab : FriendRow
{
    Image _avatarImage = null!;
    Label _nameText = null!;
    Label _timeText = null!;
    RewardContainer _prize = null!;
    VexoButton _claimButton = null!;

    public void InitPerkPanel(PerksPrize perk)
    {
        Name = $"perk-{perk._id}";
        _avatarImage.ShowPlayer(perk.friendData);
        _nameText.Text = Utils.GetPlayerName(perk.friendData) ?? "";
        _timeText.Text = perk.date.TotalTimeSpan();
        _prize.SetReward(perk);
        // The icon is looked up at the click and not while the row is filled. The service keeps it
        // until the prize message arrives.
        _claimButton.AddListener(() => FriendsAndPerksService.Instance.ClaimPerk(perk._id ?? "", _prize.GetIconTransform()));
    }
}
