/*
 * Holds colours as floats for calculation and as bytes for exact text, with implicit conversions
 * both ways. Parse relies on TryParse and throws where that returns false. Color.ToString goes
 * through Color32, so it limits and rounds the parts, and writes eight digits that TryParse can
 * read again.
 */
using System.Globalization;

namespace Gemtide.Engine;

/// <summary>R, G and B are not premultiplied with A. Values above 1 are kept, but drawn as 1.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    /// <summary>
    /// Scales alpha as well, which Lerp needs for its weighted sum.
    /// </summary>
    public static Color operator *(Color a, float k) => new(a.R * k, a.G * k, a.B * k, a.A * k);
    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Color Lerp(Color from, Color to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return from * (1 - t) + to * t;
    }

    /// <summary>Reads #RGB, #RGBA, #RRGGBB or #RRGGBBAA.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // The caller gets White whenever the result is false, even if some digits were readable.
        color = White;
        if (text is not ['#', .. var digits] || digits.Length is not (3 or 4 or 6 or 8))
            return false;

        var width = digits.Length <= 4 ? 1 : 2;
        // Alpha stays 1 if the text has only three parts.
        Span<float> parts = [1, 1, 1, 1];
        for (var i = 0; i < digits.Length / width; i++)
        {
            // This number style refuses spaces and signs, which the default style would accept.
            if (!byte.TryParse(digits.Slice(i * width, width), NumberStyles.AllowHexSpecifier, null, out var part))
                return false;
            // One digit is divided by 15, so #F80 equals #FF8800: 8 / 15 is the same as 136 / 255.
            parts[i] = part / (width == 1 ? 15f : 255f);
        }
        color = new Color(parts[0], parts[1], parts[2], parts[3]);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour; write #RRGGBB or #RRGGBBAA.");

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    public override readonly string ToString() => ((Color32)this).ToString();
}

public record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static implicit operator Color32(Color c) => new(ToByte(c.R), ToByte(c.G), ToByte(c.B), ToByte(c.A));
    public static implicit operator Color(Color32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);

    public override readonly string ToString() => $"#{R:X2}{G:X2}{B:X2}{A:X2}";

    /// <summary>
    /// Limiting comes first, because a cast of a larger number wouldn't fit a byte: 2 becomes 255,
    /// and 0.5 becomes 128.
    /// </summary>
    static byte ToByte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
