/*
 * Extends vectors and rectangles with conversions between 2D and 3D, changes of length and
 * direction, and resizing around the centre. The methods return new values and leave their
 * arguments as they are. Those that set a length go through WithMagnitude and so through
 * FastNormalized, which is why a zero vector stays zero whatever length is asked for. Angles are
 * in degrees, counter-clockwise from the x axis with y pointing up.
 */
namespace Zentro;

public static partial class ExtensionsEngineEngine
{
    /// <summary>
    /// The plane names the two axes that are kept, and inverse swaps them afterwards: (1, 2, 3) in
    /// XZ gives (1, 3), or (3, 1) if inverse. An undefined plane gives zero.
    /// </summary>
    public static Vector2 To2D(this Vector3 vector, Asix3D plane = Asix3D.XY, bool inverse = false)
    {
        Vector2 flat = plane switch
        {
            Asix3D.XY => new(vector.X, vector.Y),
            Asix3D.XZ => new(vector.X, vector.Z),
            Asix3D.YZ => new(vector.Y, vector.Z),
            _ => default,
        };
        return inverse ? new(flat.Y, flat.X) : flat;
    }

    /// <summary>
    /// The parameter z is the coordinate on the axis outside the plane, so for XZ it becomes Y. The
    /// swap comes before the placement, so this undoes To2D if it gets the same plane and inverse,
    /// and the dropped coordinate as z.
    /// </summary>
    public static Vector3 To3D(this Vector2 vector, float z = 0, Asix3D plane = Asix3D.XY, bool inverse = false)
    {
        var (x, y) = inverse ? (vector.Y, vector.X) : (vector.X, vector.Y);
        return plane switch
        {
            Asix3D.XY => new(x, y, z),
            Asix3D.XZ => new(x, z, y),
            Asix3D.YZ => new(z, x, y),
            _ => default,
        };
    }

    public static Vector2 Scale(this Vector2 v, float x = 1, float y = 1) => v * new Vector2(x, y);

    public static Vector3 Scale(this Vector3 v, float x = 1, float y = 1, float z = 1) => v * new Vector3(x, y, z);

    public static float FastMagnitude(this Vector2 v) => v.Length();

    public static float FastMagnitude(this Vector3 v) => v.Length();

    /// <summary>Scales the vector to length 1. A zero vector stays zero.</summary>
    public static Vector2 FastNormalized(this Vector2 v) => v.Length() is > 0 and var length ? v / length : default;

    /// <summary>Scales the vector to length 1. A zero vector stays zero.</summary>
    public static Vector3 FastNormalized(this Vector3 v) => v.Length() is > 0 and var length ? v / length : default;

    /// <summary>
    /// A negative magnitude reverses the direction.
    /// </summary>
    public static Vector2 WithMagnitude(this Vector2 v, float magnitude) => v.FastNormalized() * magnitude;

    public static Vector2 ChangeMagnitude(this Vector2 v, Func<float, float> change) => v.WithMagnitude(change(v.Length()));

    /// <summary>
    /// Keeps the direction and brings the length between the bounds, which may come in either
    /// order: (3, 4) with 1 and 2 becomes (1.2, 1.6).
    /// </summary>
    public static Vector2 ClampMagnitude(this Vector2 v, float min, float max)
    {
        if (max < min)
            (min, max) = (max, min);
        // A minimum of 0 or less can't be undercut, so the check is skipped. A zero vector has no
        // direction to extend and stays zero even below the minimum.
        if (min > 0 && v.MagnitudeIsLessThan(min))
            return v.WithMagnitude(min);
        // A maximum of float.MaxValue stands for no upper limit. A maximum of 0 gives the zero
        // vector.
        return max < float.MaxValue && v.MagnitudeIsGreaterThan(max) ? v.WithMagnitude(max) : v;
    }

    /// <summary>
    /// Rescales even a vector whose length is already in the range, so its components may change
    /// slightly by rounding.
    /// </summary>
    public static Vector2 ClampMagnitude(this Vector2 v, FloatRange range) => v.WithMagnitude(range.Clamp(v.Length()));

    /// <summary>Rotates the vector counter-clockwise.</summary>
    public static Vector2 Rotate(this Vector2 v, float degrees)
    {
        var (sin, cos) = (ZMath.SinDeg(degrees), ZMath.CosDeg(degrees));
        // By 90 degrees, (1, 0) becomes (0, 1).
        return new(v.X * cos - v.Y * sin, v.Y * cos + v.X * sin);
    }

    /// <summary>
    /// Returns the angle from the x axis in degrees: counter-clockwise from 0 to 360 or, if <paramref name="negative"/> is false, in the
    /// shorter direction from 0 to 180.
    /// </summary>
    public static float Angle(this Vector2 v, bool negative = true)
    {
        var length = v.Length();
        // Rounding can push the quotient just past 1, where Acos gives NaN, hence the clamp. A
        // vector with almost no length counts as angle 0, which avoids dividing by zero.
        var angle = length < 1e-15f ? 0 : float.RadiansToDegrees(MathF.Acos((v.X / length).Clamp(-1, 1)));
        // Acos covers only 0 to 180 and can't tell up from down. For (0, -1) it gives 90, which
        // becomes 270 here.
        return negative && v.Y < 0 ? 360 - angle : angle;
    }

    /// <summary>
    /// For (1, 0) this gives (0, 1), or (0, -1) if clockwise. The length is kept.
    /// </summary>
    public static Vector2 Perpendicular(this Vector2 v, bool cw = false) => cw ? new(v.Y, -v.X) : new(-v.Y, v.X);

    /// <summary>Of the two perpendicular vectors, returns the one on the side of <paramref name="up"/>.</summary>
    public static Vector2 Perpendicular(this Vector2 v, Vector2 up) => v.Perpendicular(cw: v.Y * up.X - v.X * up.Y >= 0);

    public static float Dot(this Vector2 a, Vector2 b) => Vector2.Dot(a, b);

    public static Vector2 Multiply(this Vector2 v, Vector2 s) => v * s;

    /// <summary>
    /// A zero component in the divisor gives infinity or NaN, not an exception.
    /// </summary>
    public static Vector2 Divide(this Vector2 v, Vector2 s) => v / s;

    /// <summary>
    /// Compares exactly, so a tiny remainder from rounding isn't empty.
    /// </summary>
    public static bool IsEmpty(this Vector2 v) => v == Vector2.Zero;

    public static bool IsEmpty(this Vector3 v) => v == Vector3.Zero;

    public static Vector2 ChangeX(this Vector2 v, float x) => v with { X = x };

    public static Vector2 ChangeY(this Vector2 v, float y) => v with { Y = y };

    public static Vector3 ChangeX(this Vector3 v, float x) => v with { X = x };

    public static Vector3 ChangeY(this Vector3 v, float y) => v with { Y = y };

    public static Vector3 ChangeZ(this Vector3 v, float z) => v with { Z = z };

    /// <summary>Changes the size, but not the centre.</summary>
    public static Rect Resize(this Rect rect, float width, float height) =>
        new(rect.X + (rect.Width - width) / 2, rect.Y + (rect.Height - height) / 2, width, height);

    public static Rect Resize(this Rect rect, Vector2 size) => rect.Resize(size.X, size.Y);

    public static Rect Resize(this Rect rect, float size) => rect.Resize(size, size);

    /// <summary>Changes the size, but not the centre.</summary>
    public static Rect GrowSize(this Rect rect, float dw, float dh) =>
        new(rect.X - dw / 2, rect.Y - dh / 2, rect.Width + dw, rect.Height + dh);

    public static Rect GrowSize(this Rect rect, Vector2 size) => rect.GrowSize(size.X, size.Y);

    /// <summary>
    /// The offset is added to the whole width and height, so each edge moves by half of it: 2 moves
    /// every edge out by 1.
    /// </summary>
    public static Rect GrowSize(this Rect rect, float offset) => rect.GrowSize(offset, offset);
}
