namespace Zentro;

/// <summary>
/// Mixes a given colour into its object's colour. The field <c>type</c> chooses either the channels that are replaced or a kind of overlay.
/// </summary>
public abstract class RepaintColor : Repaint, IRepaintSetColor
{
    [Flags]
    public enum Type
    {
        Alpha = 1,
        Red = 2,
        Green = 4,
        Blue = 8,
        RGB = Red | Green | Blue,
        RGBA = RGB | Alpha,
        Hue = 16,
        Saturate = 32,
        Brightness = 64,
        Overlay = 128,
        OverlayInverse = 256,
        OverlayNatural = 512,
    }

    public const Type HSB = Type.Hue | Type.Saturate | Type.Brightness;
    public const Type HSBA = HSB | Type.Alpha;
    public const Type Blending = Type.Overlay | Type.OverlayInverse | Type.OverlayNatural;

    public Type type = Type.RGB;

    Color? rememberedColor;

    /// <summary>
    /// True for overlays. Each new colour is blended with the object's original colour, because blending with the last result would add up.
    /// </summary>
    public bool rememberOriginalColor => Any(Blending);

    public abstract void SetColor(Color color);

    public abstract Color GetColor();

    public Color GetOriginalColor() => rememberOriginalColor ? rememberedColor ??= GetColor() : GetColor();

    public Color TransformColor(Color color) => TransformColor(GetOriginalColor(), color);

    public Color TransformColor(Color original, Color color)
    {
        if (Any(Type.Overlay))
            return color.Overlay(original);
        if (Any(Type.OverlayInverse))
            return original.Overlay(color);
        if (Any(Type.OverlayNatural))
            return color.OverlayNatural(original);

        var alpha = Pick(Type.Alpha, color.A, original.A);
        if ((type & HSB) == HSB)
            return color with { A = alpha };
        if (Any(Type.RGB))
        {
            return new Color(
                Pick(Type.Red, color.R, original.R), Pick(Type.Green, color.G, original.G), Pick(Type.Blue, color.B, original.B), alpha);
        }
        if (!Any(HSB))
            return original with { A = alpha };

        var (given, own) = (color.ToHSB(), original.ToHSB());
        return new HSBColor(
            Pick(Type.Hue, given.Hue, own.Hue),
            Pick(Type.Saturate, given.Saturation, own.Saturation),
            Pick(Type.Brightness, given.Brightness, own.Brightness),
            alpha).ToColor();
    }

    bool Any(Type flags) => (type & flags) != 0;

    float Pick(Type flag, float given, float own) => Any(flag) ? given : own;
}
