/*
 * Converts colours between red, green, blue and hue, saturation, value, and does arithmetic,
 * blending and palettes in the second form. The constructor and the property setters bring their
 * input into range, and the operators build their results through that constructor. Blending first
 * raises one hue by a full turn where that shortens the way, writing the field directly, and the
 * constructor wraps the blended hue back. The enum and the extension methods at the end give 24
 * named hues on the same circle.
 */
using System.Globalization;

namespace Vexo.App;

/// <summary>
/// A colour as hue, saturation and value, each from 0 to 1. A hue outside of this range wraps round, the other two are clamped.
/// </summary>
public struct ColorHSV : IEquatable<ColorHSV>
{
    /// <summary>
    /// Below this a number counts as zero in the conversions, which protects the divisions in
    /// ToHSV.
    /// </summary>
    const float E = 1e-8f;
    /// <summary>
    /// Two components count as equal if they differ by less than about 0.002.
    /// </summary>
    const float COMPARISON_EPSILON = 1 / 512f;
    /// <summary>
    /// The circle of hues has six sectors, each running from one primary or secondary colour to the
    /// next.
    /// </summary>
    const int HUE_WIDTH = 6;

    float _hue;
    float _sat;
    float _val;

    public ColorHSV(float hue, float sat, float val) => (Hue, Sat, Val) = (hue, sat, val);

    public ColorHSV(Color color) => this = ToHSV(color);

    /// <summary>
    /// Wraps by whole turns: 1.25 becomes 0.25, -0.25 becomes 0.75, and 1 becomes 0.
    /// </summary>
    public float Hue { readonly get => _hue; set => _hue = mod1(value); }
    public float Sat { readonly get => _sat; set => _sat = clamp01(value); }
    public float Val { readonly get => _val; set => _val = clamp01(value); }

    /// <summary>
    /// The result is fully opaque, since this struct stores no alpha and ToRGBA uses 1 by default.
    /// </summary>
    public static implicit operator Color(ColorHSV color) => color.ToRGBA();
    public static explicit operator ColorHSV(Color color) => ToHSV(color);
    public static explicit operator Vector3(ColorHSV color) => new(color._hue, color._sat, color._val);
    public static explicit operator Vector2(ColorHSV color) => new(color._hue, color._sat);
    public static explicit operator ColorHSV(Vector3 vector) => new(vector.X, vector.Y, vector.Z);
    /// <summary>
    /// Two numbers carry only hue and saturation, so the value is set to full brightness.
    /// </summary>
    public static explicit operator ColorHSV(Vector2 vector) => new(vector.X, vector.Y, 1);
    /// <summary>
    /// The sum goes through the constructor: hues 0.75 and 0.5 give 0.25, while saturations 0.75
    /// and 0.5 give 1.
    /// </summary>
    public static ColorHSV operator +(ColorHSV a, ColorHSV b) => new(a._hue + b._hue, a._sat + b._sat, a._val + b._val);
    public static ColorHSV operator -(ColorHSV a, ColorHSV b) => new(a._hue - b._hue, a._sat - b._sat, a._val - b._val);
    public static bool operator ==(ColorHSV a, ColorHSV b) => a.Equals(b);
    public static bool operator !=(ColorHSV a, ColorHSV b) => !a.Equals(b);

    public static ColorHSV ToHSV(Color color)
    {
        var (r, g, b, _) = color;
        var max = MathF.Max(r, MathF.Max(g, b));
        var delta = max - MathF.Min(r, MathF.Min(g, b));
        // Black and greys have no hue, so 0 is used. Black is tested first, because delta / max
        // would divide by zero.
        if (isZero(max, E) || isZero(delta / max, E))
            return new ColorHSV(0, 0, max);

        // Counts sectors from red at 0, with green at 2 and blue at 4. For (0, 0.5, 1) blue is
        // largest, so the sector is 4 - 0.5 = 3.5 and the hue about 0.583. For (1, 0, 0.5) it is
        // -0.5, and the constructor wraps the hue to about 0.917.
        var sector = isZero(b - max, E) ? 4 + (r - g) / delta : isZero(g - max, E) ? 2 + (b - r) / delta : (g - b) / delta;
        return new ColorHSV(sector / HUE_WIDTH, delta / max, max);
    }

    public static Color ToRGBA(float hue, float sat, float val, float alpha = 1)
    {
        if (isZero(sat, E))
            return new Color(val, val, val, alpha);

        var turn = mod1(hue) * HUE_WIDTH;
        var within = turn - MathF.Floor(turn);
        // In each sector one channel is at val, one at low, and the third falls or rises. Hue 0.25
        // at full saturation and value gives turn 1.5, within 0.5 and falling 0.5, so sector 1
        // returns (0.5, 1, 0).
        var (low, falling, rising) = ((1 - sat) * val, (1 - within * sat) * val, (1 - (1 - within) * sat) * val);
        return (int)turn switch
        {
            0 => new Color(val, rising, low, alpha),
            1 => new Color(falling, val, low, alpha),
            2 => new Color(low, val, rising, alpha),
            3 => new Color(low, falling, val, alpha),
            4 => new Color(rising, low, val, alpha),
            _ => new Color(val, low, falling, alpha),
        };
    }

    /// <summary>Blends two colours by the shorter way round the circle of hues. <paramref name="t"/> isn't clamped.</summary>
    public static ColorHSV Lerp(ColorHSV a, ColorHSV b, float t)
    {
        unwindHuesBeforeLerp(ref a, ref b);
        return hsv_lerp(a, b, t);
    }

    /// <summary>The two given colours and the shades between them.</summary>
    /// <param name="linearBlend">
    /// At 0 the shades follow the circle of hues. At 1 they are mixed from the red, green and blue values of the two colours.
    /// </param>
    /// <param name="preserveSaturation">
    /// Mixing red, green and blue values makes the shades greyer. This is the share of the lost saturation that is given back, from 0 to 1.
    /// </param>
    public static ColorHSV[] ColorRamp(ColorHSV start, ColorHSV end, int shades, float linearBlend = 0, float preserveSaturation = 0)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(shades);
        (linearBlend, preserveSaturation) = (clamp01(linearBlend), clamp01(preserveSaturation));
        unwindHuesBeforeLerp(ref start, ref end);
        // The steps are even and leave out both ends, which are added by themselves: three shades
        // lie at 0.25, 0.5 and 0.75. With zero shades only the two given colours remain.
        return [start, .. Enumerable.Range(1, shades).Select(i => Shade(i * (1f / (shades + 1)))), end];

        ColorHSV Shade(float t)
        {
            var round = hsv_lerp(start, end, t);
            if (linearBlend == 0)
                return round;

            // A hue that was raised above 1 still converts to the right colour, because ToRGBA
            // wraps it.
            var mixed = ToHSV(Color.Lerp(round, Color.Lerp(start, end, t), linearBlend));
            // Red and cyan mix to a grey with saturation 0 halfway. With preserveSaturation at 0.5
            // the shade gets back half of the expected 1, so 0.5.
            mixed._sat = float.Lerp(mixed._sat, float.Lerp(start._sat, end._sat, t), preserveSaturation);
            return mixed;
        }
    }

    public static ColorHSV[] OffsetBy(ColorHSV[] palette, float hue, float sat, float val)
    {
        // AsSpan turns a null array into an empty span, so without this check null would pass
        // unnoticed.
        ArgumentNullException.ThrowIfNull(palette);
        // The ref makes the loop change the array's own elements. The caller's palette is modified
        // and the same array returned.
        foreach (ref var color in palette.AsSpan())
            color.OffsetBy(hue, sat, val);
        return palette;
    }

    public void OffsetBy(float hue, float sat, float val) => this = new ColorHSV(_hue + hue, _sat + sat, _val + val);

    public void SetColor(Color color) => this = ToHSV(color);

    public readonly Color ToRGBA(float alpha = 1) => ToRGBA(_hue, _sat, _val, alpha);

    /// <summary>Equal within a tolerance. Two reds, with hues just above 0 and just below 1, still count as different.</summary>
    public readonly bool Equals(ColorHSV other) =>
        isZero(_hue - other._hue, COMPARISON_EPSILON)
        && isZero(_sat - other._sat, COMPARISON_EPSILON)
        && isZero(_val - other._val, COMPARISON_EPSILON);

    public override readonly bool Equals(object? obj) => obj is ColorHSV other && Equals(other);

    public override readonly int GetHashCode() =>
        unchecked(_val.GetHashCode() + 65599 * (_sat.GetHashCode() + 65599 * _hue.GetHashCode() + 29503598));

    public override readonly string ToString() => ToString("F3");

    public readonly string ToString(string format)
    {
        return $"(H: {Text(_hue)}, S: {Text(_sat)}, V: {Text(_val)})";

        string Text(float number) => number.ToString(format, CultureInfo.InvariantCulture);
    }

    // For a tiny negative v, v + 1 is rounded up to 1. The second % 1 turns that into 0.
    static float mod1(float v) => (v %= 1) < 0 ? (v + 1) % 1 : v;

    static float clamp01(float v) => v < 1 ? MathF.Max(v, 0) : 1;

    static bool isZero(float v, float epsilon) => MathF.Abs(v) < epsilon;

    static void unwindHuesBeforeLerp(ref ColorHSV a, ref ColorHSV b)
    {
        (a._hue, b._hue) = (a._hue % 1, b._hue % 1);
        // Hues 0.9 and 0.1 are 0.8 apart, so the smaller becomes 1.1. The blend then runs over
        // 1.0, which wraps to red, instead of back through cyan.
        if (MathF.Abs((b._hue - a._hue) % 1) > 0.5f)
            (a._hue < b._hue ? ref a : ref b)._hue++;
    }

    static ColorHSV hsv_lerp(ColorHSV a, ColorHSV b, float t) => (ColorHSV)Vector3.Lerp((Vector3)a, (Vector3)b, t);
}

public enum NamedHue
{
    /// <summary>
    /// The order is the data: ToHue divides a name's position by the count, so Green at 8 gives 1/3
    /// and Blue at 16 gives 2/3. Adding or moving a name shifts other hues.
    /// </summary>
    Red, Vermilion, Orange, Khaki, Yellow, Lime, Olive, Grass, Green, Forest, Teal, Turquoise,
    Cyan, Cerulean, Azure, Cobalt, Blue, Hyacinth, Violet, Purple, Magenta, Crimson, Ruby, Carmine,
}

public static class HSVColorExtensions
{
    /// <summary>
    /// Relies on Carmine being the last name. As a float it also keeps ToHue from dividing whole
    /// numbers, which would give 0 for every name.
    /// </summary>
    const float HueCount = (int)NamedHue.Carmine + 1;

    public static float ToHue(this NamedHue nh) => (int)nh / HueCount;

    public static ColorHSV ToHSV(this NamedHue nh, float sat = 1, float val = 1, float hueShift = 0) =>
        new(nh.ToHue() + hueShift, sat, val);

    public static Color ToRGBA(this NamedHue nh, float sat = 1, float val = 1, float hueShift = 0, float alpha = 1) =>
        nh.ToHSV(sat, val, hueShift).ToRGBA(alpha);

    public static ColorHSV ToHSV(this Color color) => ColorHSV.ToHSV(color);

    public static ColorHSV ToHSV(this Color32 color) => ColorHSV.ToHSV(color);
}
