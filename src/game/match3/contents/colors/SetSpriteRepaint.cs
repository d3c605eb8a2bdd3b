/*
 * Gives an object the sprite listed for a colour ID. The static Repaint passes the ID to each
 * swapper found under the target.
 */
namespace ZMatchThree.Core;

/// <summary>Shows one sprite for each colour.</summary>
public sealed class SetSpriteRepaint : Repaint
{
    public List<SpriteInfo> sprites = [];

    public static void Repaint(SceneObject target, int colorID)
    {
        foreach (var swapper in target.GetAllInChildren<SetSpriteRepaint>())
            swapper.SetColor(colorID);
    }

    public void SetColor(int colorID)
    {
        // A SpriteRenderer takes precedence; an Image is tried only without one.
        if (this.Get<SpriteRenderer>() is { } picture)
            picture.Sprite = GetSprite(colorID);
        else if (this.Get<Image>() is { } image)
            image.Sprite = GetSprite(colorID);
    }

    public Sprite? GetSprite(int colorID)
    {
        foreach (var info in sprites)
            if (info.colorID == colorID)
                return info.sprite;
        // An unlisted ID gives null, which SetColor assigns, so the former sprite does not stay.
        return null;
    }

    public sealed class SpriteInfo
    {
        public int colorID;
        public Sprite? sprite;
    }
}
