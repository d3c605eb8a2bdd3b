namespace Gemtide.Engine;

public enum ImageFit
{
    /// <summary>Stretches the sprite to the rectangle, except for the sprite's borders.</summary>
    Stretch,

    /// <summary>Keeps the sprite's proportions, and makes it as large as fits into the rectangle.</summary>
    Contain,

    /// <summary>
    /// Keeps the sprite's proportions and covers the rectangle. The rectangle's pivot decides on which sides the sprite sticks out.
    /// </summary>
    Cover,
}

/// <summary>
/// A sprite in a rectangle. Before a sprite is set, the rectangle is a plain coloured area. After the sprite is removed, nothing is drawn.
/// </summary>
public sealed class Image : Graphic
{
    bool _hadSprite;

    public Sprite? Sprite
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            field = value;
            _hadSprite = true;
            Layout.Changed(Transform);
        }
    }

    public ImageFit Fit { get; set; }

    public bool PreserveAspect
    {
        get => Fit == ImageFit.Contain;
        set => Fit = value ? ImageFit.Contain : Fit == ImageFit.Contain ? ImageFit.Stretch : Fit;
    }

    /// <summary>The share of the image that is shown, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Whether <see cref="FillAmount"/> fills the image clockwise from the top, instead of from the left.</summary>
    public bool FillsRound { get; set; }

    public float BorderScale { get; set; } = 1;

    public void SetNativeSize()
    {
        if (Sprite)
            Rect.Size = Sprite.Size;
    }

    protected internal override float Preferred(int axis) => Sprite?.Size[axis] ?? 0;

    internal override void Draw(Painter painter)
    {
        var fill = Math.Min(FillAmount, 1);
        if ((_hadSprite ? Sprite : Sprite.Plain) is not { IsDrawable: true } sprite || !(fill > 0))
            return;

        var area = AreaFor(sprite);
        var sliced = Fit == ImageFit.Stretch && sprite.Borders != default;
        if (FillsRound && fill < 1)
            DrawSector(painter, sprite, area, fill);
        else if (sliced)
            painter.Sliced(sprite, area with { Width = area.Width * fill }, BorderScale);
        else if (fill == 1)
            painter.Quad(sprite, area);
        else
            painter.Fan(sprite, [At(area, 0, 0), At(area, 0, 1), At(area, fill, 1), At(area, fill, 0)]);
    }

    static Corner At(Rect area, float u, float v) => new(area.Min + area.Size * new Vector2(u, v), new Vector2(u, v), Color.White);

    static void DrawSector(Painter painter, Sprite sprite, Rect area, float fill)
    {
        Span<Corner> corners = stackalloc Corner[10];
        corners[0] = At(area, 0.5f, 0.5f);
        var count = 1;
        for (var eighth = 0; eighth < fill * 8 + 1; eighth++)
        {
            var ray = Vector2.FromDirection(90 - 360 * Math.Min(eighth / 8f, fill));
            ray /= 2 * Math.Max(Math.Abs(ray.X), Math.Abs(ray.Y));
            corners[count++] = At(area, 0.5f + ray.X, 0.5f + ray.Y);
        }
        painter.Fan(sprite, corners[..count]);
    }

    Rect AreaFor(Sprite sprite)
    {
        var area = Rect.Area;
        if (Fit == ImageFit.Stretch)
            return area;

        var ratio = area.Size / sprite.Size;
        if (Fit == ImageFit.Cover)
        {
            var covering = sprite.Size * Math.Max(ratio.X, ratio.Y);
            return new Rect(-covering * Rect.Pivot, covering);
        }
        var size = sprite.Size * Math.Min(ratio.X, ratio.Y);
        return new Rect(area.Center - size / 2, size);
    }
}
