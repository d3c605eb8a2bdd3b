/*
 * Colour arithmetic without state: each method returns a new value and leaves its argument as it
 * was. OverlayNatural builds on Overlay, MultiplySaturation and GetBrightness, so a change to one
 * of these changes its result too.
 */
namespace Zentro;

public static class ColorExtensions
{
    public static Color Multiply(this Color a, Color b) => a * b;

    public static Color32 Multiply(this Color32 a, Color32 b) => (Color)a * (Color)b;

    public static Color Transparent(this Color color, float alpha) => color with { A = alpha };

    public static Color32 Transparent(this Color32 color, byte alpha) => color with { A = alpha };

    public static Color TransparentMultiply(this Color color, float alpha) => color with { A = color.A * alpha };

    public static float GetBrightness(this Color color) => MathF.Max(color.R, MathF.Max(color.G, color.B));

    /// <summary>
    /// The difference isn't divided by the brightness, so a pure but dark red of 0.2 gives 0.2, not
    /// 1.
    /// </summary>
    public static float GetSaturate(this Color color) => color.GetBrightness() - MathF.Min(color.R, MathF.Min(color.G, color.B));

    /// <summary>Scales the colour so that the mean of red, green and blue becomes <paramref name="value"/>.</summary>
    public static Color Brightness(this Color color, float value)
    {
        var mean = (color.R + color.G + color.B) / 3;
        value = Math.Clamp(value, 0, 1);
        // Black has no proportions to scale and would divide by zero, so it becomes a grey.
        // Otherwise (0.2, 0.4, 0.6) with value 0.6 is multiplied by 1.5 and gives (0.3, 0.6, 0.9).
        return (mean == 0 ? Color.White * value : color * (value / mean)) with { A = color.A };
    }

    public static Color MultiplySaturation(this Color color, float factor)
    {
        var top = color.GetBrightness();
        // The largest channel stays and the others move towards or away from it. Factor 0.5 turns
        // (0.8, 0.4, 0) into (0.8, 0.6, 0.4), and factor 0 gives grey.
        return new Color(top - (top - color.R) * factor, top - (top - color.G) * factor, top - (top - color.B) * factor, color.A);
    }

    /// <summary>
    /// Both branches give a at b = 0.5, so there is no jump. For a = 0.4, b = 0.75 gives 0.7 and b
    /// = 0.25 gives 0.2.
    /// </summary>
    public static float Overlay(float a, float b) => b >= 0.5f ? 1 - 2 * (1 - a) * (1 - b) : 2 * a * b;

    public static Color Overlay(this Color a, Color b) => new(Overlay(a.R, b.R), Overlay(a.G, b.G), Overlay(a.B, b.B), Overlay(a.A, b.A));

    /// <summary>Like <c>Overlay</c>, but the further the second colour's brightness is from one half, the greyer is the result.</summary>
    public static Color OverlayNatural(this Color a, Color b) =>
        a.Overlay(b).MultiplySaturation(1 - 2 * MathF.Abs(b.GetBrightness() - 0.5f));

    public static string ToHex(this Color color) => color.ToString()[1..];

    /// <summary>
    /// Needs at least eight digits without a leading #. Shorter text throws, and anything after the
    /// eighth is ignored.
    /// </summary>
    public static Color FromHex(string text) => Color.Parse($"#{text[..8]}");

    public static HSBColor ToHSB(this Color color) => HSBColor.FromColor(color);
}
