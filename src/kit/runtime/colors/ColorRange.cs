/*
 * Holds two RGB colours that can also be read and set as HSB. Each HSB access converts, so a hue
 * set together with zero saturation or brightness is lost and reads back as 0.
 */
namespace Zentro;

public record struct ColorRange(Color start, Color end)
{
    public Color start = start;
    public Color end = end;

    public ColorRange(Color color) : this(color, color)
    {
    }

    public ColorRange(HSBColor start, HSBColor end) : this(start.ToColor(), end.ToColor())
    {
    }

    public HSBColor startHSB
    {
        readonly get => start.ToHSB();
        set => start = value.ToColor();
    }

    public HSBColor endHSB
    {
        readonly get => end.ToHSB();
        set => end = value.ToColor();
    }

    public readonly Gradient ToGradient() => new(new ColorKey(0, startHSB.ToColor()), new ColorKey(1, endHSB.ToColor()));
}
