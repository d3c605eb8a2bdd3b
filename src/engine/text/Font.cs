using System.Runtime.Intrinsics;
using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Gemtide.Engine;

public enum FontFace
{
    /// <summary>For titles, buttons and numbers. By default, a label draws an outline around these letters.</summary>
    Show,

    /// <summary>For sentences. By default, the letters have no outline.</summary>
    Text,
}

/// <summary>The widths of a font's letters, as shares of the font size, and pictures of the letters.</summary>
sealed class Font
{
    public const float CapHeight = 0.7f;

    const float Em = 1000;
    const int Lanes = 8;

    /// <summary>
    /// The sizes in pixels for which letter pictures are made. The pictures are scaled to all other sizes, so that few are needed.
    /// </summary>
    static readonly int[] Sizes = [14, 19, 25, 33, 44, 58, 76, 100, 132, 176];

    static readonly Font?[] Loaded = new Font?[2];

    readonly IFontSource _source;
    readonly Dictionary<int, (int Id, float Advance)> _glyphs = [];
    readonly Dictionary<(int Left, int Right), float> _kerning = [];
    readonly Dictionary<(int Id, int Size, float Outline), GlyphPicture> _pictures = [];

    Font(FontFace face)
    {
        var file = File.ReadAllBytes(Path.Combine(Folders.Shipped, "fonts", $"Gemtide-{face}.ttf"));
        _source = new StbTrueTypeSharpLoader(new StbTrueTypeSharpSettings()).Load(file);
    }

    public static Font Of(FontFace face) => Loaded[(int)face] ??= new Font(face);

    public static int SizeFor(float pixels)
    {
        foreach (var size in Sizes)
            if (size >= pixels)
                return size;
        return Sizes[^1];
    }

    public bool Has(int codePoint) => _source.GetGlyphId(codePoint) != null;

    public (int Id, float Advance) Glyph(int codePoint)
    {
        if (_glyphs.TryGetValue(codePoint, out var glyph))
            return glyph;

        var id = _source.GetGlyphId(codePoint) ?? _source.GetGlyphId('?') ?? 0;
        _source.GetGlyphMetrics(id, Em, out var advance, out _, out _, out _, out _);
        return _glyphs[codePoint] = (id, advance / Em);
    }

    public float Kerning(int left, int right) => _kerning.TryGetValue((left, right), out var kerning)
        ? kerning
        : _kerning[(left, right)] = _source.GetGlyphKernAdvance(left, right, Em) / Em;

    /// <param name="outline">How far the letter is widened on every side, as a share of the font size.</param>
    public GlyphPicture Picture(int id, int size, float outline) => _pictures.TryGetValue((id, size, outline), out var picture)
        ? picture
        : _pictures[(id, size, outline)] = Draw(id, size, outline * size);

    GlyphPicture Draw(int id, int size, float outline)
    {
        _source.GetGlyphMetrics(id, size, out _, out var left, out var top, out var right, out var bottom);
        if (right <= left || bottom <= top)
            return default;

        var margin = (int)MathF.Ceiling(outline) + 1;
        var (width, height) = (right - left + 2 * margin, bottom - top + 2 * margin);
        var coverage = new byte[width * height];
        _source.RasterizeGlyphBitmap(id, size, coverage, margin * width + margin, right - left, bottom - top, width);
        if (outline > 0)
            coverage = Widen(coverage, width, outline);

        var area = new Rect(new Vector2(left - margin, -bottom - margin) / size, new Vector2(width, height) / size);
        return new GlyphPicture(GlyphAtlas.Add(coverage, width, height), area);
    }

    /// <summary>Makes a letter thicker, with round corners, by drawing a soft disc on every pixel of its edge.</summary>
    static byte[] Widen(byte[] coverage, int width, float radius)
    {
        var reach = (int)MathF.Ceiling(radius);
        var stride = (2 * reach / Lanes + 1) * Lanes;
        var disc = new short[(2 * reach + 1) * stride];
        for (var i = 0; i < disc.Length; i++)
        {
            var (x, y) = (i % stride - reach, i / stride - reach);
            disc[i] = (short)(Math.Clamp(radius - MathF.Sqrt(x * x + y * y), -1, 1) * 255);
        }

        var stamped = new short[coverage.Length + stride];
        for (var at = 0; at < coverage.Length; at++)
        {
            if (coverage[at] == 0 || (coverage[at - 1] & coverage[at + 1] & coverage[at - width] & coverage[at + width]) == 255)
                continue;
            var cover = Vector128.Create((short)coverage[at]);
            for (var y = -reach; y <= reach; y++)
                for (var x = 0; x < stride; x += Lanes)
                {
                    var target = stamped.AsSpan(at + y * width + x - reach, Lanes);
                    var stamp = Vector128.Create(disc, (y + reach) * stride + x) + cover;
                    Vector128.Max(Vector128.Create<short>(target), stamp).CopyTo(target);
                }
        }

        var widened = new byte[coverage.Length];
        for (var at = 0; at < coverage.Length; at++)
            widened[at] = (byte)Math.Clamp(stamped[at], coverage[at], (short)255);
        return widened;
    }
}

/// <param name="Area">
/// Where the picture lies, as shares of the font size. The point (0, 0) is on the base line, where the letter starts.
/// </param>
readonly record struct GlyphPicture(Sprite? Sprite, Rect Area);
