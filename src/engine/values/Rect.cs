/*
 * Describes areas by a corner and a size, and borders by four widths. The tests and Intersect
 * derive the far edges from the size, so they expect a width and height that aren't negative;
 * Between makes such a rectangle from any two corners.
 */
namespace Gemtide.Engine;

/// <summary>A rectangle. X and Y are its lower left corner, because y points up.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 min, Vector2 size) : this(min.X, min.Y, size.X, size.Y) { }

    public readonly float XMax => X + Width;
    public readonly float YMax => Y + Height;
    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(XMax, YMax);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => Min + Size / 2;

    public static Rect Between(Vector2 a, Vector2 b) => new(Vector2.Min(a, b), Vector2.Abs(b - a));

    /// <summary>
    /// The right and upper edges are outside, so a point on the border of two adjacent rectangles
    /// belongs to one of them.
    /// </summary>
    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < XMax && point.Y >= Y && point.Y < YMax;

    public readonly bool Overlaps(Rect other) => other.XMax > X && other.X < XMax && other.YMax > Y && other.Y < YMax;

    public readonly Rect Intersect(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        // Without an overlap the size is cut to 0, not negative: (0, 0, 10 x 10) and (20, 0, 5 x
        // 5) give (20, 0, 0 x 5).
        return new Rect(min, Vector2.Max(Vector2.Zero, Vector2.Min(Max, other.Max) - min));
    }

    /// <summary>
    /// Nothing is limited here, so borders wider than the rectangle give a negative size.
    /// </summary>
    public readonly Rect Inset(Edges by) =>
        new(X + by.Left, Y + by.Bottom, Width - by.Left - by.Right, Height - by.Top - by.Bottom);

    public override readonly string ToString() => $"({X}, {Y}, {Width} x {Height})";
}

/// <summary>A width for each side: padding, or the borders of a nine-slice sprite.</summary>
public record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public readonly Vector2 Total => new(Left + Right, Top + Bottom);
}
