/*
 * Collects the extent of numbers, points and rectangles, and describes margins between rectangles.
 * Both detectors are mutable structs that widen their limits with each Set, and GetBound can read
 * the result at any time. Clear starts a new collection. RectOffsetFloat is independent of them:
 * Delta measures margins and Add applies them.
 */
namespace Zentro;

/// <summary>Finds the smallest range that contains all given numbers.</summary>
public struct BoundDetector
{
    float min;
    float max;
    /// <summary>
    /// False in a default struct, whose limits are 0. The first Set then calls Clear, because
    /// otherwise 0 would count as a point: 5 and 8 would give 0 to 8 instead of 5 to 8.
    /// </summary>
    bool initialized;

    /// <summary>
    /// The limits start reversed, so the first point replaces both.
    /// </summary>
    public void Clear() => (min, max, initialized) = (float.MaxValue, float.MinValue, true);

    public void Set(float point)
    {
        if (!initialized)
            Clear();
        min = min.ClampMax(point);
        max = max.ClampMin(point);
    }

    public readonly FloatRange GetBound() => new(min, max);
}

/// <summary>Finds the smallest rectangle that contains all given points and rectangles.</summary>
public struct BoundDetector2D
{
    Vector2 min;
    Vector2 max;
    bool initialized;

    public void Clear() => (min, max, initialized) = (new(float.MaxValue), new(float.MinValue), true);

    public void Set(Vector2 point) => Include(point, point);

    public void Set(Rect rect) => Include(new(rect.X, rect.Y), new(rect.X + rect.Width, rect.Y + rect.Height));

    public readonly Rect GetBound() => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    void Include(Vector2 low, Vector2 high)
    {
        if (!initialized)
            Clear();
        min = Vector2.Min(min, low);
        max = Vector2.Max(max, high);
    }
}

/// <summary>Margins inside a rectangle.</summary>
public record struct RectOffsetFloat(float Left, float Right, float Top, float Bottom)
{
    public readonly float Horizontal => Left + Right;
    public readonly float Vertical => Top + Bottom;

    /// <summary>The margins that turn the first rectangle into the second.</summary>
    public static RectOffsetFloat Delta(Rect rectA, Rect rectB) => new(
        Left: rectB.X - rectA.X,
        Right: rectA.X + rectA.Width - (rectB.X + rectB.Width),
        Top: rectA.Y + rectA.Height - (rectB.Y + rectB.Height),
        Bottom: rectB.Y - rectA.Y);

    /// <summary>
    /// Undoes Delta: adding Delta(a, b) to a gives b, apart from rounding. Bottom moves the origin
    /// because y grows upward. Margins of 1, 2, 3 and 4 (in the order of the parameters) turn the
    /// rectangle (0, 0, 10, 10) into (1, 4, 7, 3).
    /// </summary>
    public readonly Rect Add(Rect rect) => new(rect.X + Left, rect.Y + Bottom, rect.Width - Left - Right, rect.Height - Top - Bottom);

    public override readonly string ToString() => "(Left:{0}, Right:{1}, Top:{2}, Bottom:{3})".FormatText(Left, Right, Top, Bottom);
}
