namespace Zentro;

public static class ZMath
{
    // Radians per degree. Slightly less than the float nearest to pi / 180, because stored animations were made with this value.
    const float Degree = 0.01745329f;

    public static float Abs(this float value) => MathF.Abs(value);

    public static int Abs(this int value) => value < 0 ? unchecked(-value) : value;

    public static int Sign(this float value) => value < 0 ? -1 : value > 0 ? 1 : 0;

    public static float Sqrt(this float value) => MathF.Sqrt(value);

    public static float Floor(this float value) => MathF.Floor(value);

    public static float Ceil(this float value) => MathF.Ceiling(value);

    public static int FloorToInt(this float value) => (int)MathF.Floor(value);

    public static int CeilToInt(this float value) => (int)MathF.Ceiling(value);

    /// <summary>Rounds to the nearest whole number. Halfway between two, it chooses the even one: 2.5 becomes 2.</summary>
    public static int RoundToInt(this float value) => (int)Math.Round((double)value);

    /// <summary>Rounds to the nearest multiple of <paramref name="f"/>.</summary>
    public static int RoundToInt(this float value, int f) => f == 0 ? 0 : RoundToInt(value / f) * f;

    public static float Clamp01(this float value) => value < 0 ? 0 : value > 1 ? 1 : value;

    /// <summary>The two bounds may be given in either order.</summary>
    public static float Clamp(this float value, float min, float max) =>
        max < min ? value.ClampMin(max).ClampMax(min) : value.ClampMin(min).ClampMax(max);

    /// <summary>The two bounds may be given in either order.</summary>
    public static int Clamp(this int value, int min, int max) => max < min ? Math.Clamp(value, max, min) : Math.Clamp(value, min, max);

    public static float ClampMin(this float value, float min) => value < min ? min : value;

    public static int ClampMin(this int value, int min) => value < min ? min : value;

    public static float ClampMax(this float value, float max) => value > max ? max : value;

    public static int ClampMax(this int value, int max) => value > max ? max : value;

    /// <summary>
    /// If <paramref name="time"/> is less than 0 or more than 1, the result lies beyond <paramref name="a"/> or <paramref name="b"/>.
    /// </summary>
    public static float Lerp(float a, float b, float time) => a + (b - a) * time;

    public static float MoveTowards(this float current, float target, float maxStep) =>
        maxStep >= Abs(target - current) ? target : current + Sign(target - current) * maxStep;

    /// <summary>Adds or subtracts <paramref name="length"/> until the value is between 0 and <paramref name="length"/>.</summary>
    public static float Repeat(this float value, float length) => Clamp(value - Floor(value / length) * length, 0f, length);

    /// <summary>Adds or subtracts <paramref name="length"/> until the value is between 0 and <paramref name="length"/>.</summary>
    public static int Repeat(this int value, int length) => Clamp(value - FloorToInt((float)value / length) * length, 0, length);

    public static float DegToRad(this float angle) => angle * Degree;

    public static float SinRad(float angle) => (float)Math.Sin(angle);

    public static float CosRad(float angle) => (float)Math.Cos(angle);

    public static float SinDeg(float angle) => SinRad(angle * Degree);

    public static float CosDeg(float angle) => CosRad(angle * Degree);

    /// <summary>The sine of an angle that is given in half turns.</summary>
    public static float SinNatural(float halfTurns) => SinRad(halfTurns * MathF.PI);

    public static C Max<C>(C a, C b) where C : IComparable<C> => a.CompareTo(b) > 0 ? a : b;

    // If all values are equal, Max and Min with two arguments return the last one, and those with more arguments return the first one. That
    // is why the longer versions pass their last argument first.
    public static C Max<C>(C a, C b, C c) where C : IComparable<C> => Max(c, Max(b, a));

    public static C Max<C>(C a, C b, C c, C d) where C : IComparable<C> => Max(d, Max(a, b, c));

    public static C Min<C>(C a, C b) where C : IComparable<C> => a.CompareTo(b) < 0 ? a : b;

    public static C Min<C>(C a, C b, C c) where C : IComparable<C> => Min(c, Min(b, a));
}
