/*
 * Fills a card's view from its data and sends a star flying from it. Initialize sets the frame,
 * stars, texts and badges at once, while CollectionsAlbumService.ShowPicture loads the picture and
 * calls the given callback when loading has ended. FlyStar starts at the card's row of stars and
 * passes on the callback for the landing.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;

namespace Feature.CollectionsAlbum;

/// <summary>Shows a card that the player has, in the album or in a deck.</summary>
public sealed class CollectionCard : Component
{
    Image _collectionCardGraphics = null!;
    Image _frame = null!;
    Sprite[] _framesByStars = [];
    StarsContainer _starsContainer = null!;
    Label _cardNameText = null!;
    SceneObject _newCardBadgeObject = null!;
    SceneObject _duplicateCardsBadgeObject = null!;
    Label _duplicateCardsBadgeText = null!;
    SceneObject _assetBundleLoader = null!;
    Label _debugText = null!;

    public void Initialize(CardData card, Action? onCardAssetLoadedCallback = null)
    {
        // Rarities count from 1 and the array from 0. Values out of range use the nearest frame:
        // with 5 frames, rarity 0 gives index 0 and rarity 7 gives index 4. At least one frame is
        // needed, because Math.Clamp throws if its maximum is below its minimum.
        _frame.Sprite = _framesByStars[Math.Clamp(card.stampType, 1, _framesByStars.Length) - 1];
        _starsContainer.SetCardRarity(new(card.stampType, card.amount));
        _cardNameText.Text = card.name.ToTitleCase();
        _cardNameText.Color = string.IsNullOrEmpty(card.reColorHex) ? Color.White : Vexo.Utils.GetColorByHex(card.reColorHex);
        _newCardBadgeObject.SetActive(card.IsNew);
        _duplicateCardsBadgeObject.SetActive(card.amount > 1);
        _duplicateCardsBadgeText.Text = $"+<voffset=-0.05em>{card.amount}";
        _debugText.Text = GameManager.IsDev() ? $"StampId: {card.stampId}\n" : "";
        var picture = new GetCollectionCardSpriteCommand().WithAssetID(card.stampIdUI);
        CollectionsAlbumService.ShowPicture(
            this, picture, card.collectionId, _collectionCardGraphics, _assetBundleLoader, onCardAssetLoadedCallback);
    }

    public void FlyStar(Action onLanded) => new UpdateStarsCommand()
        .WithFlyEffectCommand(new PlayFlyEffectCommand()
            .WithMoveDuration(0.5f).WithMagnetActivationDelay(0.4f).WithReduceInvokeTime(0.6f).AbovePopups())
        .WithSourceTransform(_starsContainer.Transform)
        .WithReachedTargetCallback(onLanded)
        .Execute();
}
