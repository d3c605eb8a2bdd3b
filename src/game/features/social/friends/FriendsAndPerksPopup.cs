/*
 * Connects the parts of the friends popup and picks the view it opens with. InitPopup fills both
 * the tabs and the invitation view from data that ShowFriendsAndPerksPopupCommand has already
 * loaded into FriendsAndPerksService. The views then change through triggers of one animator.
 */
using Vexo.Assets;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>The friends popup. It has two views: the lists with their three tabs, and the invitation.</summary>
public sealed class FriendsAndPerksPopup : PopupBase
{
    Animator _viewsAnimator = null!;
    VexoButton _inviteFriendsButton = null!;
    SceneObject _inviteFriendNotification = null!;
    TabsContainer _tabsContainer = null!;
    InviteFriendsPopup _inviteFriendsPopup = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        // Both views are filled whichever is shown first, because the later "Switch" trigger fills
        // nothing.
        _tabsContainer.InitTabContainer();
        _inviteFriendsPopup.InitInviteFriend();
        _inviteFriendsButton.AddListener(OpenInviteFriendsPopup);
        _inviteFriendNotification.SetActive(FriendsAndPerksService.Instance.InviteFriendCanCollectPrize());
        // Data of another type, and null, open the lists just as FriendsAndPerks does.
        _viewsAnimator.SetTrigger(popupData is PopupDataObject { friendsPopupType: FriendsPopupType.InviteFriend } ? "Invite" : "Perks");
    }

    public void OpenInviteFriendsPopup() => _viewsAnimator.SetTrigger("Switch");

    public override void ClosePopup() => ClosePopup("FriendsAndPerksPopup_Outro");

    protected internal override string DescribeInitFailure(Exception exception) =>
        "FriendsAndPerksPopup - There is an exception while init the friends and perks popup";

    protected override void OnDestroyed()
    {
        ProfileSpritesService.UnloadAssets();
        base.OnDestroyed();
    }
}
