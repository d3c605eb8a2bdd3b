/*
 * Matches sprites to images by name: the rarity selects a set of sprites, and each sprite goes to
 * all images in the array that its name selects.
 */
using Vexo.Assets;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.UI;

/// <summary>Gives each part of a chest the picture that belongs to the chest's rarity.</summary>
public sealed class EditorChestComposition : Component
{
    const string LID_OPEN = "Lid_Open";
    const string LID_CLOSED = "Lid_Closed";
    const string CHEST_BODY = "Chest_Body";
    const string HANDLE_SHADOW = "HandleShadow";
    const string CHEST_HANDLE = "Chest_Handle";

    Image[] _lidOpenImages = [];
    Image[] _lidClosedImages = [];
    Image[] _chestBodyImages = [];
    Image[] _handleShadowImages = [];
    Image[] _chestHandleImages = [];

    public void SetChestByRarity(CardDeckType rarity) => SetImages(IconsManager.GetChestSpriteArray(rarity));

    /// <summary>
    /// A part without a sprite in the set keeps the picture it had. If two sprites share a name,
    /// the later one wins.
    /// </summary>
    public void SetImages(IEnumerable<Sprite> sprites)
    {
        foreach (var sprite in sprites)
        {
            foreach (var image in ImagesFor(sprite.Name))
                image.Sprite = sprite;
        }
    }

    /// <summary>
    /// The name must match exactly, including case. Other names give an empty array, so their
    /// sprites are skipped without an error.
    /// </summary>
    Image[] ImagesFor(string part) => part switch
    {
        LID_OPEN => _lidOpenImages,
        LID_CLOSED => _lidClosedImages,
        CHEST_BODY => _chestBodyImages,
        HANDLE_SHADOW => _handleShadowImages,
        CHEST_HANDLE => _chestHandleImages,
        _ => [],
    };
}
