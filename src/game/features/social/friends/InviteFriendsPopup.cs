using Vexo.UI;
using static Feature.FriendsAndPerk.SocialShareCommand;

namespace Feature.FriendsAndPerk;

/// <summary>The invite view: what an invited friend brings, and the two ways to pass the link on.</summary>
public sealed class InviteFriendsPopup : Component
{
    ProgressionUIContainer _progressionUIContainer = null!;
    Label _minFriendsLevelText = null!;
    VexoButton _nativeShareButton = null!;
    VexoButton _messengerButton = null!;

    public void InitInviteFriend()
    {
        var service = FriendsAndPerksService.Instance;
        _minFriendsLevelText.Text = service.GetMinLevelSendRewardText();
        _progressionUIContainer.InitProgressionUI();
        _nativeShareButton.AddListener(() => service.SendInvitation(ShareType.NativeShare), resetButton: true);
        _messengerButton.AddListener(() => service.SendInvitation(ShareType.Messenger), resetButton: true);
    }
}
