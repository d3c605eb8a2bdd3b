/*
 * Swaps sprites by colour number. The static Repaint passes the number to the swappers it finds
 * under an object, and each looks it up in its own list and shows the result.
 */
namespace ZMatchThree.Core;

/// <summary>Shows a different sprite for each colour.</summary>
public sealed class SetSpriteRepaint : Repaint
{
    public List<SpriteInfo> sprites = [];

    /// <summary>Whether the object's <see cref="SpriteMask"/> gets the new sprite too.</summary>
    public bool setSpriteMask;

    public static void Repaint(SceneObject target, int colorID)
    {
        foreach (var swapper in target.GetAllInChildren<SetSpriteRepaint>())
            swapper.SetColor(colorID);
    }

    public void SetColor(int colorID) => SetSprite(GetSprite(colorID));

    public Sprite? GetSprite(int colorID)
    {
        // The first entry with the number wins; without one the result is null, and SetColor then
        // clears the picture.
        foreach (var info in sprites)
            if (info.colorID == colorID)
                return info.sprite;
        return null;
    }

    void SetSprite(Sprite? sprite)
    {
        // Without a SpriteRenderer the sprite goes to an Image instead, and setSpriteMask has no
        // effect.
        if (this.Get<SpriteRenderer>() is not { } picture)
        {
            this.Get<Image>()?.Sprite = sprite;
            return;
        }

        picture.Sprite = sprite;
        if (setSpriteMask)
            this.Get<SpriteMask>()?.Sprite = sprite;
    }

    public sealed class SpriteInfo
    {
        public int colorID;
        public Sprite? sprite;
    }
}
