/*
 * Packs drawings into textures and renders each texture in full and half size. LayOut sorts the
 * drawings into groups and offers each one to the group's pages through TryAdd, which records a
 * spot, while drawings that can't share get a page of their own. Draw then renders all spots, and
 * Paste copies them in with their margins. Layout works in units of two pixels, which keeps the
 * positions on shared pages even.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Gemtide.Pack;

/// <summary>
/// A texture that holds one or more drawings. Their positions are even numbers, so that a page of half the size has the same layout.
/// </summary>
sealed class AtlasPage
{
    const int Side = 2048;
    const int Margin = 2;

    /// <summary>Drawings with more pixels than this don't share a page with smaller ones.</summary>
    const int LargeArea = 300_000;

    /// <summary>
    /// For each column of two pixels, the height in pixels that is already taken, counted from row
    /// 0. The values stay even.
    /// </summary>
    readonly int[] _skyline = new int[Side / 2];
    /// <summary>
    /// Stays 0 on a page with a single drawing, so the picture reaches the page's edges.
    /// </summary>
    readonly int _margin;

    public readonly record struct Spot(Drawing Drawing, int X, int Y);

    AtlasPage() => _margin = Margin;

    AtlasPage(Drawing alone)
    {
        Spots.Add(new Spot(alone, 0, 0));
        (Width, Height) = (alone.Width, alone.Height);
    }

    public List<Spot> Spots { get; } = [];
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The page's name in the cache. Two pages with the same key look the same.</summary>
    public string Key => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(
        $"{Width} {Height} {_margin} {string.Join(' ', Spots.Select(spot => (spot.Drawing.Hash, spot.X, spot.Y)))}")))[..32];

    public static List<AtlasPage> LayOut(IReadOnlyList<Drawing> drawings)
    {
        var alone = drawings.ToLookup(d => d.Repeats || Math.Max(d.Width, d.Height) > Side / 2 || drawings.Count == 1);
        var pages = new List<AtlasPage>();
        foreach (var group in alone[false].GroupBy(d => (d.Sheet, d.Width * d.Height > LargeArea)))
        {
            // Pages before this index belong to other groups and must not receive this group's
            // drawings.
            var first = pages.Count;
            foreach (var drawing in group.OrderByDescending(d => d.Height).ThenByDescending(d => d.Width))
            {
                // Any stops at the first page that accepts the drawing. This matters because
                // TryAdd also places it.
                if (pages.Skip(first).Any(page => page.TryAdd(drawing)))
                    continue;
                pages.Add(new AtlasPage());
                // This can't fail: sides are at most 1024 here, which needs at most 514 of 1024
                // columns and 1028 of 2048 rows.
                pages[^1].TryAdd(drawing);
            }
        }
        return [.. pages, .. alone[true].Select(drawing => new AtlasPage(drawing))];
    }

    public (byte[] Full, byte[] Half) Draw()
    {
        var full = new byte[Width * Height * 4];
        var half = new byte[Half(Width) * Half(Height) * 4];
        // The spots can be drawn in parallel because their rectangles, margins included, don't
        // overlap.
        Parallel.ForEach(Spots, spot =>
        {
            var (drawing, x, y) = spot;
            using var svg = drawing.Load();
            Paste(Drawing.Render(svg.Picture!, drawing.Width, drawing.Height), drawing.Width, full, Width, x, y, _margin);
            // The half size is rendered anew from the vector picture, not shrunk from the full
            // one.
            var (width, height) = (Half(drawing.Width), Half(drawing.Height));
            Paste(Drawing.Render(svg.Picture!, width, height), width, half, Half(Width), x / 2, y / 2, _margin / 2);
        });
        return (full, half);
    }

    bool TryAdd(Drawing drawing)
    {
        // The margin counts for both sides: a width of 101 takes 51 + 2 = 53 columns, or 106
        // pixels.
        var (columns, height) = (Half(drawing.Width) + Margin, 2 * (Half(drawing.Height) + Margin));
        var (bestColumn, bestY) = (0, int.MaxValue);
        for (var column = 0; column + columns <= _skyline.Length; column++)
        {
            // Starting one column further right at the same height can't give a lower place, so
            // the search skips it.
            if (column > 0 && _skyline[column] == _skyline[column - 1])
                continue;
            var y = new ArraySegment<int>(_skyline, column, columns).Max();
            if (y < bestY)
                (bestColumn, bestY) = (column, y);
        }
        // Also true if no column was wide enough, as bestY is then still the maximum. Nothing has
        // been changed up to here.
        if (bestY > Side - height)
            return false;

        // Gaps below the drawing count as taken from now on.
        _skyline.AsSpan(bestColumn, columns).Fill(bestY + height);
        Spots.Add(new Spot(drawing, 2 * bestColumn + Margin, bestY + Margin));
        (Width, Height) = (Math.Max(Width, 2 * (bestColumn + columns)), Math.Max(Height, bestY + height));
        return true;
    }

    // Also fills the margin around the drawing with the drawing's edge pixels. Otherwise, neighbouring drawings would show at its edges
    // when it is scaled.
    static void Paste(byte[] picture, int width, byte[] page, int pageWidth, int x, int y, int margin)
    {
        var from = MemoryMarshal.Cast<byte, uint>(picture.AsSpan());
        var to = MemoryMarshal.Cast<byte, uint>(page.AsSpan());
        var height = from.Length / width;
        for (var row = -margin; row < height + margin; row++)
        {
            // Rows outside the picture repeat its first or last row: with height 10 and margin 2,
            // rows -2 and -1 read row 0, and rows 10 and 11 read row 9.
            var source = from.Slice(Math.Clamp(row, 0, height - 1) * width, width);
            var target = to.Slice((y + row) * pageWidth + x - margin, width + 2 * margin);
            target[..margin].Fill(source[0]);
            source.CopyTo(target[margin..]);
            target[^margin..].Fill(source[^1]);
        }
    }

    static int Half(int size) => (size + 1) / 2;
}
