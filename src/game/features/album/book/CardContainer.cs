/*
 * Switches a slot between the card, an empty place and a lock. The amount decides first, so a card
 * with amount 1 is shown even if isLocked is true. Initialize passes on or calls the callback in
 * all three cases, and CollectionView relies on that to count the slots that have finished.
 */
using Vexo.App;
using Vexo.Assets;

namespace Feature.CollectionsAlbum;

/// <summary>
/// The place of one card on a page of the album. It shows the card, an empty slot if the player doesn't have it, or a lock.
/// </summary>
public sealed class CardContainer : Component
{
    CollectionCard _collectionCard = null!;
    SceneObject _lockedStateObject = null!;
    Label _unlockedAtLevelText = null!;
    SceneObject _unCollectedStateObject = null!;
    StarsContainer _unCollectedStarsContainer = null!;
    Image _unCollectedImage = null!;
    Label _cardNameText = null!;
    SceneObject _assetBundleLoader = null!;

    public void Initialize(CardData card, Action onCardAssetLoadedCallback)
    {
        _collectionCard.Object.SetActive(card.amount > 0);
        _unCollectedStateObject.SetActive(card is { amount: <= 0, isLocked: false });
        _lockedStateObject.SetActive(card is { amount: <= 0, isLocked: true });
        if (card.amount > 0)
        {
            _collectionCard.Initialize(card, onCardAssetLoadedCallback);
        }
        else if (card.isLocked)
        {
            _unlockedAtLevelText.Text = $"Unlocks at\nIsland {card.unlockFromLevel}";
            // A lock has no picture to load, so the slot reports at once. Otherwise the page's
            // count would never reach 0, and OnCollectionAssetsLoadedEvent wouldn't be raised.
            onCardAssetLoadedCallback();
        }
        else
        {
            _cardNameText.Text = card.name.ToTitleCase();
            _unCollectedStarsContainer.SetCardRarity(new(card.stampType, card.amount));
            var shadow = new GetCollectionCardSpriteCommand().GetUnCollectedLogo();
            CollectionsAlbumService.ShowPicture(
                this, shadow, card.collectionId, _unCollectedImage, _assetBundleLoader, onCardAssetLoadedCallback);
        }
    }
}
