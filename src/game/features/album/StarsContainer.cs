using Vexo.Assets;

namespace Feature.CollectionsAlbum;

/// <summary>Shows a card's rarity as a row of stars. They are golden if the player has the card.</summary>
public sealed class StarsContainer : Component
{
    public sealed record StarsContainerData(int cardRarity, int amount);

    public static Sprite? GetStarSprite(int amount) =>
        amount > 0 ? IconsManager.GetCollectedStarSprite() : IconsManager.GetUnCollectedStarSprite();

    public void SetCardRarity(StarsContainerData data)
    {
        foreach (var (index, star) in this.GetAllInChildren<Image>().Index())
        {
            star.Object.SetActive(index < data.cardRarity);
            star.Sprite = GetStarSprite(data.amount);
        }
    }
}
