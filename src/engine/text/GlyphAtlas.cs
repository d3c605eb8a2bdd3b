/*
 * Packs letter pictures from left to right into rows on a square texture. Add starts a new row
 * below the tallest picture of the current one, and a new page when the height runs out. Sprites
 * made earlier keep their old page.
 */
using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Collects the pictures of letters on large textures, in rows.</summary>
static class GlyphAtlas
{
    const int Side = 1024;

    static byte[] _bytes = [];
    static Texture _page = null!;
    /// <summary>
    /// _y starts at Side, so that the first picture creates a page.
    /// </summary>
    static int _x, _y = Side, _shelfHeight;

    public static Sprite Add(byte[] coverage, int width, int height)
    {
        if (_x + width > Side)
            (_x, _y, _shelfHeight) = (0, _y + _shelfHeight, 0);
        if (_y + height > Side)
            NewPage();

        var pixels = MemoryMarshal.Cast<byte, uint>(_bytes.AsSpan());
        // The factor repeats the coverage in all four channels: 0x80 becomes 0x80808080.
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                pixels[(_y + y) * Side + _x + x] = coverage[y * width + x] * 0x01010101u;

        var stale = _page.StaleRows;
        _page.StaleRows = (stale.To > stale.From ? stale.From : _y, Math.Max(stale.To, _y + height));

        var size = new Vector2(width, height);
        var sprite = new Sprite("", _page, new Rect(new Vector2(_x, _y) / Side, size / Side), size);
        _x += width;
        _shelfHeight = Math.Max(_shelfHeight, height);
        return sprite;
    }

    static void NewPage()
    {
        _bytes = new byte[Side * Side * 4];
        _page = new Texture(new Pixels(Side, Side, _bytes)) { Name = "Letters" };
        (_x, _y, _shelfHeight) = (0, 0, 0);
    }
}
