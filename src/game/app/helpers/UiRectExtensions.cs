/*
 * Turns named presets into the anchor and pivot points of a UI rectangle. SetAnchor maps each
 * preset to two corner points, and Point computes a point's coordinates from its position in
 * PivotPresets, so the order of both enums matters.
 */
namespace Vexo.App;

public enum AnchorPresets
{
    /// <summary>
    /// These first nine names must keep the same order as PivotPresets, because SetAnchor casts
    /// them directly. The stretching presets have arms of their own.
    /// </summary>
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight, BottomStretch,
    VertStretchLeft, VertStretchRight, VertStretchCenter,
    HorStretchTop, HorStretchMiddle, HorStretchBottom,
    StretchAll,
}

public enum PivotPresets
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}

public static class UiRectExtensions
{
    public static void SetAnchor(this UiRect rect, AnchorPresets allign, int offsetX = 0, int offsetY = 0)
    {
        var (from, to) = allign switch
        {
            AnchorPresets.VertStretchLeft => (PivotPresets.BottomLeft, PivotPresets.TopLeft),
            AnchorPresets.VertStretchCenter => (PivotPresets.BottomCenter, PivotPresets.TopCenter),
            AnchorPresets.VertStretchRight => (PivotPresets.BottomRight, PivotPresets.TopRight),
            AnchorPresets.HorStretchTop => (PivotPresets.TopLeft, PivotPresets.TopRight),
            AnchorPresets.HorStretchMiddle => (PivotPresets.MiddleLeft, PivotPresets.MiddleRight),
            AnchorPresets.HorStretchBottom or AnchorPresets.BottomStretch => (PivotPresets.BottomLeft, PivotPresets.BottomRight),
            AnchorPresets.StretchAll => (PivotPresets.BottomLeft, PivotPresets.TopRight),
            _ => ((PivotPresets)allign, (PivotPresets)allign),
        };
        // Passes the current SizeDelta back in, so only the anchors and the offset change.
        rect.Set(Point(from), Point(to), new Vector2(offsetX, offsetY), rect.SizeDelta);
    }

    public static void SetPivot(this UiRect rect, PivotPresets preset) => rect.Pivot = Point(preset);

    /// <summary>
    /// Three names make a row, from the top down. BottomRight is 8: column 2 gives x = 1, and row 2
    /// gives y = 0, as y is 1 at the top.
    /// </summary>
    static Vector2 Point(PivotPresets preset) => new((int)preset % 3 / 2f, 1 - (int)preset / 3 / 2f);
}
