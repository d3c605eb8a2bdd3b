using Vexo.Assets;

namespace Feature.CollectionsAlbum;

/// <summary>A card's rarity as a row of stars, golden once the card is held.</summary>
public sealed class StarsContainer : Component
{
    public void SetCardRarity(CardData card)
    {
        foreach (var (index, star) in this.GetAllInChildren<Image>().Index())
        {
            star.Object.SetActive(index < card.stampType);
            star.Sprite = card.amount > 0 ? IconsManager.GetCollectedStarSprite() : IconsManager.GetUnCollectedStarSprite();
        }
    }
}
