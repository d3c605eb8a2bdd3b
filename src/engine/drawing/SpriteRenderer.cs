namespace Gemtide.Engine;

public sealed class SpriteRenderer : Renderer
{
    const float Unit = 1 / Sprite.UnitsPerWorldUnit;

    public Sprite? Sprite { get; set; }

    /// <summary>The size in world units; zero for the sprite's own size. Stretching leaves the sprite's borders as they are.</summary>
    public Vector2 Size { get; set; }

    /// <summary>How much the picture is brightened towards white, from 0 to 1.</summary>
    public float Flash { get; set; }

    public Rect Bounds => Engine.Rect.Between(Transform.ToWorld(Area.Min.XYZ).XY, Transform.ToWorld(Area.Max.XYZ).XY);

    Rect Area => Sprite is null ? default : Size == Vector2.Zero ? Sprite.Area : Sprite.AreaOf(Size);

    internal override void Draw(Painter painter)
    {
        if (Sprite is not { IsDrawable: true } sprite)
            return;
        if (Size == Vector2.Zero)
            painter.Quad(sprite, Area);
        else
            painter.Sliced(sprite, Area, Unit);
        if (Flash > 0)
            painter.Silhouette(sprite, Area, Math.Min(Flash, 1));
    }
}
