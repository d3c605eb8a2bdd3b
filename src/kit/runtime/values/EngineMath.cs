namespace Zentro;

public static class EngineMath
{
    public static Vector2 Abs(this Vector2 v) => Vector2.Abs(v);

    /// <summary>
    /// Moves toward the waypoint, by at most <paramref name="lengthReserve"/>, and reduces the reserve by the length of the move.
    /// </summary>
    public static Vector2 MoveByPath(this Vector2 current, Vector2 waypoint, ref float lengthReserve)
    {
        var distance = Vector2.Distance(current, waypoint);
        if (distance <= lengthReserve)
        {
            lengthReserve -= distance;
            return waypoint;
        }
        var reached = current + (waypoint - current).WithMagnitude(lengthReserve);
        lengthReserve = 0;
        return reached;
    }

    public static Vector2 MoveTowards(this Vector2 current, Vector2 target, float maxStep) =>
        (target - current).MagnitudeIsGreaterThan(maxStep) ? current + (target - current).WithMagnitude(maxStep) : target;
}

public static partial class EngineUtils
{
    public static bool MagnitudeIsLessThan(this Vector2 v, float d) => v.X.Abs() <= d && v.Y.Abs() <= d && v.LengthSquared() <= d * d;

    public static bool MagnitudeIsGreaterThan(this Vector2 v, float d) => d <= 0 || !v.MagnitudeIsLessThan(d);

    /// <summary>Whether <paramref name="a"/> is at most as long as <paramref name="b"/>, both in total and along each axis.</summary>
    public static bool MagnitudeIsLessThan(this Vector2 a, Vector2 b) =>
        a.X.Abs() <= b.X.Abs() && a.Y.Abs() <= b.Y.Abs() && a.LengthSquared() <= b.LengthSquared();

    public static bool MagnitudeIsGreaterThan(this Vector2 a, Vector2 b) => !a.MagnitudeIsLessThan(b);

    public static Rect Lerp(this Rect rectA, Rect rectB, float t)
    {
        t = t.Clamp01();
        return new(
            ZMath.Lerp(rectA.X, rectB.X, t),
            ZMath.Lerp(rectA.Y, rectB.Y, t),
            ZMath.Lerp(rectA.Width, rectB.Width, t),
            ZMath.Lerp(rectA.Height, rectB.Height, t));
    }

    /// <summary>
    /// Moves the first rectangle toward the second: its position by at most <paramref name="delta"/>, and its size in the same proportion.
    /// If both have the same position, the size changes at once.
    /// </summary>
    public static Rect MoveTowards(this Rect rectA, Rect rectB, float delta)
    {
        var distance = new Vector2(rectB.X - rectA.X, rectB.Y - rectA.Y).Length();
        return distance == 0 || distance <= delta ? rectB : rectA.Lerp(rectB, delta / distance);
    }
}
