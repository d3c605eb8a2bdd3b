/*
 * Fills the invitation view from the state in FriendsAndPerksService, which must be loaded before
 * InitInviteFriend runs. The reward display gets a snapshot as ProgressionData and follows a later
 * collection through its own event. The share buttons ask the service for an invitation link, and
 * SocialShareCommand copies it when the answer comes.
 */
using Vexo.UI;
using static Feature.FriendsAndPerk.ProgressionUIContainer;
using static Feature.FriendsAndPerk.SocialShareCommand;

namespace Feature.FriendsAndPerk;

/// <summary>The view in which the player invites friends. It shows the rewards and has two buttons that share an invitation.</summary>
public sealed class InviteFriendsPopup : Component
{
    ProgressionUIContainer _progressionUIContainer = null!;
    Label _minFriendsLevelText = null!;
    VexoButton _nativeShareButton = null!;
    VexoButton _messengerButton = null!;

    static FriendsAndPerksService Service => FriendsAndPerksService.Instance;

    public void InitInviteFriend()
    {
        _minFriendsLevelText.Text = Service.GetMinLevelSendRewardText();
        SetProgressionPopup();
        _nativeShareButton.AddListener(() => Service.SendInvitation(ShareType.NativeShare), resetButton: true);
        _messengerButton.AddListener(() => Service.SendInvitation(ShareType.Messenger), resetButton: true);
    }

    /// <summary>
    /// Collected is tested first and wins if both flags are set, so a reward already taken isn't
    /// offered again.
    /// </summary>
    static ProgressStatus GetProgressStatus() =>
        Service.InviteFriendPrizeWasCollected() ? ProgressStatus.Collected
        : Service.InviteFriendCanCollectPrize() ? ProgressStatus.Collect
        : ProgressStatus.Progress;

    void SetProgressionPopup() => _progressionUIContainer.InitProgressionUI(new ProgressionData(
        GetProgressStatus(), Service.GetInviteFriendsText(), Service.GetInviteFriendsPrize(), Service.GetInviteFriendProgressionFill()));
}
