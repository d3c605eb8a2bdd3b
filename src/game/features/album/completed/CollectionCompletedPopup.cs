/*
 * Shows the logo and prizes of one completed collection and pays the prizes out once. InitPopup
 * fills the containers and schedules HandleRewards for the end of the intro, while a tap reaches
 * the same method earlier through ClosePopup. Whichever comes first empties _rewardMessages, and
 * that field then tells ClosePopup to close for real.
 */
using Vexo;
using Vexo.Analytics;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;
using static Feature.CollectionsAlbum.CompletedCollectionsHandler;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

public sealed class ShowCollectionCompletedPopupCommand(CollectionCompletedPopupData paid)
    : GetPopupCommand(PopupsNames.COLLECTION_COMPLETED_POPUP, AssetBundleType.Collections_Album)
{
    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithData(paid);
}

/// <summary>
/// Celebrates a completed collection. Its prizes fly to their counters at the first tap, or when the popup's intro animation ends. The next
/// tap closes the popup.
/// </summary>
public sealed class CollectionCompletedPopup : PopupBase
{
    const string SKIP = "Skip";

    Image _collectionLogoImage = null!;
    Transform _rewardsContainer = null!;
    Label _buttonText = null!;
    List<RewardContainer> _rewardsContainersList = [];
    /// <summary>
    /// Null once the prizes have been sent to their counters, so it doubles as the flag for the
    /// popup's second stage.
    /// </summary>
    List<Message>? _rewardMessages;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        var paid = (CollectionCompletedPopupData)popupData!;
        _rewardMessages = paid.rewardMessages;
        _rewardsContainersList = RewardContainer.ShowAll(_rewardMessages, _rewardsContainer);
        var logo = new GetCollectionCardSpriteCommand().GetCollectionLogo();
        CollectionsAlbumService.ShowPicture(this, logo, paid.collectionId, _collectionLogoImage, loader: null);
        ClientEventManager.SendEvent(ClientEventManager.AlbumCollectionCompleted);
        SoundManager.PlaySound("CollectionsAlbumCollectionCompletedPopup");
        Jobs.After(_popupAnimator.GetAnimationDuration("CollectionCompletedPopup_Intro"), HandleRewards, this);
    }

    public override void ClosePopup()
    {
        if (_rewardMessages == null)
        {
            ClosePopup("CollectionCompletedPopup_Outro");
            return;
        }

        // The prizes are still due, so this call skips the intro and pays them out, and the popup
        // stays open.
        _popupAnimator!.SetTrigger(SKIP);
        HandleRewards();
    }

    public override void DestroyPopup()
    {
        base.DestroyPopup();
        CollectionsAlbumService.UnloadAssets();
    }

    void HandleRewards()
    {
        // After a tap during the intro, the scheduled call still arrives. It finds null here and
        // leaves, so the prizes aren't collected twice.
        if (_rewardMessages is not { } prizes)
            return;

        _rewardMessages = null;
        _buttonText.Text = "CONTINUE";
        RewardContainer.CollectAll(prizes, _rewardsContainersList);
        CloseByItselfInAutomaticPlay();
    }
}
