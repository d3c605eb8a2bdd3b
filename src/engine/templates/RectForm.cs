/*
 * Turns a text such as "top-left 10 -20 100 40" into the anchors, pivot, position and size of a
 * UiRect. Apply splits the form's name from its numbers, Read finds the group to which the form
 * belongs and makes one Extent per axis, and Apply copies both into the rectangle. Along each
 * axis, the rectangle is either fixed to one anchor or stretched between two margins.
 */
namespace Gemtide.Engine;

/// <summary>Reads the <c>rect</c> attribute of an object in a template.</summary>
static class RectForm
{
    static readonly Dictionary<string, (float X, float Y)> Anchors = new()
    {
        ["top-left"] = (0, 1),
        ["top"] = (0.5f, 1),
        ["top-right"] = (1, 1),
        ["left"] = (0, 0.5f),
        ["center"] = (0.5f, 0.5f),
        ["right"] = (1, 0.5f),
        ["bottom-left"] = (0, 0),
        ["bottom"] = (0.5f, 0),
        ["bottom-right"] = (1, 0),
    };

    /// <summary>
    /// Across is true if the strip stretches along x and is fixed along y. Edge is the anchor on
    /// the fixed axis.
    /// </summary>
    static readonly Dictionary<string, (bool Across, float Edge)> Strips = new()
    {
        ["fill-top"] = (true, 1),
        ["fill-middle"] = (true, 0.5f),
        ["fill-bottom"] = (true, 0),
        ["fill-left"] = (false, 0),
        ["fill-center"] = (false, 0.5f),
        ["fill-right"] = (false, 1),
    };

    /// <summary>The values of a rectangle along one axis.</summary>
    readonly record struct Extent(float AnchorMin, float AnchorMax, float Pivot, float Position, float Size)
    {
        public static Extent Fixed(float anchor, float? pivot, float position, float size) =>
            new(anchor, anchor, pivot ?? anchor, position, size);

        /// <summary>
        /// Turns the margins at the low and the high end into position and size. Margins 10 and 30
        /// with pivot 0.5 give position 10 - 40 * 0.5 = -10 and size -40.
        /// </summary>
        public static Extent Stretched(float? pivot, float low, float high) =>
            new(0, 1, pivot ?? 0.5f, low - (low + high) * (pivot ?? 0.5f), -low - high);
    }

    public static void Apply(UiRect rect, string text, Vector2? pivot)
    {
        var words = text.Split(' ', 2, StringSplitOptions.TrimEntries);
        // Read throws on a wrong form before the first assignment, so the rectangle then stays as
        // it was.
        var (x, y) = Read(words[0], Literal.Numbers(words.Length > 1 ? words[1] : ""), pivot?.X, pivot?.Y);
        rect.AnchorMin = new Vector2(x.AnchorMin, y.AnchorMin);
        rect.AnchorMax = new Vector2(x.AnchorMax, y.AnchorMax);
        rect.Pivot = new Vector2(x.Pivot, y.Pivot);
        rect.AnchoredPosition = new Vector2(x.Position, y.Position);
        rect.SizeDelta = new Vector2(x.Size, y.Size);
    }

    static (Extent X, Extent Y) Read(string form, float[] numbers, float? pivotX, float? pivotY)
    {
        if (Anchors.TryGetValue(form, out var anchor))
            return numbers is [var x, var y, var width, var height]
                ? (Extent.Fixed(anchor.X, pivotX, x, width), Extent.Fixed(anchor.Y, pivotY, y, height))
                : throw new ContentException($"write \"{form} x y width height\"");

        if (Strips.TryGetValue(form, out var strip))
        {
            // Two numbers are refused, because a margin needs its counterpart.
            if (numbers.Length is not (1 or 3 or 4))
                throw new ContentException($"write \"{form} {(strip.Across ? "height [left right [y]]" : "width [top bottom [x]]")}\"");
            // Left-out numbers become 0: "fill-top 80" is read as 80, 0, 0, 0.
            Array.Resize(ref numbers, 4);
            return strip.Across
                ? (Extent.Stretched(pivotX, numbers[1], numbers[2]), Extent.Fixed(strip.Edge, pivotY, numbers[3], numbers[0]))
                : (Extent.Fixed(strip.Edge, pivotX, numbers[3], numbers[0]), Extent.Stretched(pivotY, numbers[2], numbers[1]));
        }

        if (form != "fill")
            throw ContentException.Unknown("rect form", form, [.. Anchors.Keys, .. Strips.Keys, "fill"]);
        var (left, top, right, bottom) = numbers switch
        {
            [] => (0, 0, 0, 0),
            [var all] => (all, all, all, all),
            [var l, var t, var r, var b] => (l, t, r, b),
            _ => throw new ContentException("write \"fill\", \"fill margin\" or \"fill left top right bottom\""),
        };
        // Y grows upwards, so bottom is the low margin.
        return (Extent.Stretched(pivotX, left, right), Extent.Stretched(pivotY, bottom, top));
    }
}
