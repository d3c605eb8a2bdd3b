namespace Gemtide.Engine;

/// <summary>
/// Fills both sides of a wide window, because its parent's picture only covers the middle. Each side shows a sprite. Between the sprite and
/// the window's edge, the sprite's outermost column of pixels is repeated.
/// </summary>
public sealed class Panorama : Graphic
{
    public Sprite? West { get; set; }

    /// <summary>The sprite on the right. If it isn't set, the right side shows the left sprite, mirrored.</summary>
    public Sprite? East { get; set; }

    internal override void Draw(Painter painter)
    {
        var middle = Transform.Parent!.Object.Rect.Area.Width / 2;
        if (Rect.Area.Width / 2 <= middle)
            return;
        DrawSide(painter, West, middle, -1, turned: false);
        DrawSide(painter, East ? East : West, middle, 1, turned: !East);
    }

    void DrawSide(Painter painter, Sprite? sprite, float from, int side, bool turned)
    {
        var (area, east) = (Rect.Area, side > 0 != turned);
        var picture = Transform.Parent!.Get<Image>();
        if (sprite is { IsDrawable: true })
        {
            var to = from + sprite.Size.X * area.Height / sprite.Size.Y;
            Strip(sprite, from, to, east ? 0 : 1, east ? 1 : 0);
            from = to;
        }
        else if (picture?.Sprite is { IsDrawable: true } middle)
        {
            (sprite, east) = (middle, side > 0);
        }

        var last = 0.5f / (sprite?.Size.X ?? 1);
        if (sprite is { IsDrawable: true } && from < area.Width / 2)
            Strip(sprite, from, area.Width / 2, east ? 1 - last : last, east ? 1 - last : last);

        void Strip(Sprite drawing, float near, float far, float nearU, float farU)
        {
            if (painter.Shows(new(area.Center.X + (side > 0 ? near : -far), area.Y, far - near, area.Height)))
                painter.Fan(drawing, [At(near, nearU, 0), At(near, nearU, 1), At(far, farU, 1), At(far, farU, 0)]);
        }

        // The sides get the alpha of the parent's picture, so that they fade in together with it.
        Corner At(float distance, float u, float v) => new(
            new Vector2(area.Center.X + side * distance, area.Y + v * area.Height), new Vector2(u, v),
            Color.White.WithAlpha(picture?.Alpha ?? 1));
    }
}
