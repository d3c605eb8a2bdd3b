/*
 * Converts between RGB and HSB and blends in HSB. FromColor finds the hue as a position on a
 * circle of six sectors, and ToColor runs the same steps backwards. Lerp works on the HSB values
 * directly, and Share limits values to the range from 0 to 1 throughout.
 */
namespace Zentro;

/// <summary>A colour as hue, saturation, brightness and alpha, each from 0 to 1.</summary>
public struct HSBColor(float h, float s, float b, float a = 1)
{
    public HSBColor(Color color) : this(0, 0, 0) => this = FromColor(color);

    /// <summary>
    /// The initialisers fill the backing fields directly, so constructor arguments are stored as
    /// given, while later assignments are limited. Assigning a hue of 1.25 stores 0.25.
    /// </summary>
    public float Hue { readonly get; set => field = Share(value - MathF.Floor(value)); } = h;
    public float Saturation { readonly get; set => field = Share(value); } = s;
    public float Brightness { readonly get; set => field = Share(value); } = b;
    public float Alpha { readonly get; set => field = Share(value); } = a;

    public static HSBColor FromColor(Color color)
    {
        var (max, range) = (color.GetBrightness(), color.GetSaturate());
        // Black leaves here, because the saturation below divides by max.
        if (max <= 0)
            return new HSBColor(0, 0, 0, color.A);

        // Each channel owns a third of the circle, centred on 0, 2 or 4. For (1, 0, 0.5) red
        // leads, so sixths is -0.5, which wraps to 5.5 and gives a hue of about 0.917.
        var sixths = range == 0 ? 0
            : color.G == max ? 2 + (color.B - color.R) / range
            : color.B == max ? 4 + (color.R - color.G) / range
            : (color.G - color.B) / range;
        return new HSBColor((sixths < 0 ? sixths + 6 : sixths) / 6, range / max, max, color.A);
    }

    public static Color ToColor(HSBColor hsb, bool smooth = false) => hsb.ToColor(smooth);

    /// <summary>
    /// Blends two colours. Black has no hue or saturation, and grey has no hue, so the result takes the missing values from the other
    /// colour.
    /// </summary>
    public static HSBColor Lerp(HSBColor from, HSBColor to, float t)
    {
        t = Share(t);
        var (hue, saturation) = from.Brightness == 0 ? (to.Hue, to.Saturation)
            : to.Brightness == 0 ? (from.Hue, from.Saturation)
            : (BlendedHue(), float.Lerp(from.Saturation, to.Saturation, t));
        return new HSBColor(hue, saturation, float.Lerp(from.Brightness, to.Brightness, t), float.Lerp(from.Alpha, to.Alpha, t));

        float BlendedHue()
        {
            if (from.Saturation == 0 || to.Saturation == 0)
                return from.Saturation == 0 ? to.Hue : from.Hue;
            // The remainder lies between -0.5 and 0.5, so the blend takes the shorter way round.
            // From 0.9 to 0.2 at t = 0.5 the difference is 0.3, and 1.05 wraps to 0.05.
            var blended = from.Hue + MathF.IEEERemainder(to.Hue - from.Hue, 1) * t;
            return blended - MathF.Floor(blended);
        }
    }

    public readonly Color ToColor(bool smooth = false)
    {
        var (max, min) = (Brightness, Brightness - Brightness * Saturation);
        var sixths = Hue * 6;
        // A hue of exactly 1 gives 6, which must stay in sector 5 to come out as red.
        var sector = Math.Clamp((int)sixths, 0, 5);
        var ramp = float.Lerp(min, max, sector % 2 == 0 ? sixths - sector : sector + 1 - sixths);
        if (smooth)
            ramp = EasingFunctions.InOutQuad(ramp);

        var (r, g, b) = Saturation == 0 ? (max, max, max) : sixths > 6 ? (0, 0, 0) : sector switch
        {
            0 => (max, ramp, min),
            1 => (ramp, max, min),
            2 => (min, max, ramp),
            3 => (min, ramp, max),
            4 => (ramp, min, max),
            _ => (max, min, ramp),
        };
        return new Color(Share(r), Share(g), Share(b), Alpha);
    }

    public override readonly string ToString() => $"H:{Hue} S:{Saturation} B:{Brightness}";

    static float Share(float value) => value > 0 ? MathF.Min(value, 1) : 0;
}
