/*
 * Holds a pair of bounds for range checks, interpolation and random picks, and converts it to and
 * from text such as (1;5). Set puts the bounds in order, but the fields are public and can be
 * reversed later. Min, Max and what is built on them allow for that, while Lerp, Clamp, GetTime
 * and ToString use the fields as they are. Ranges are mutable objects, so code that shares one
 * sees its changes, and GetClone gives a separate one.
 */
using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>Whole numbers from one bound to the other, both included.</summary>
public sealed partial class IntRange : IEnumerable<int>
{
    public int min;
    public int max;

    public IntRange()
    {
    }

    public IntRange(int value) => Set(value, value);

    public IntRange(int a, int b) => Set(a, b);

    public int Min => Math.Min(min, max);
    public int Max => Math.Max(min, max);
    public int Interval => Max - Min;
    /// <summary>
    /// Both bounds count: (2;5) has an interval of 3 but 4 numbers.
    /// </summary>
    public int Count => Interval + 1;

    public static implicit operator IntRange(int value) => new(value);

    /// <summary>
    /// Reads the first match anywhere in the text, with a comma, a semicolon or an x as separator.
    /// Without a match the groups are empty and TryParse fails, as it does for digits too large for
    /// an int, so both cases end in the exception.
    /// </summary>
    public static IntRange Parse(string text)
    {
        var found = Form().Match(text).Groups;
        if (int.TryParse(found["min"].ValueSpan, NumberFormatInfo.InvariantInfo, out var min) &&
            int.TryParse(found["max"].ValueSpan, NumberFormatInfo.InvariantInfo, out var max))
            return new(min, max);
        throw new FormatException($"Can't to parse \"{text}\" to IntRange format. It must have next format: (int;int)");
    }

    public void Set(int a, int b) => (min, max) = a > b ? (b, a) : (a, b);

    public bool IsInRange(int value) => value.InRange(Min, Max);

    /// <summary>Only checks whether the other range begins inside this one.</summary>
    public bool Overlaps(IntRange other) => IsInRange(other.min);

    /// <summary>
    /// Limits t to 0 to 1 and rounds to a whole number: (0;10) at 0.33 gives 3.
    /// </summary>
    public int Lerp(float t) => ZMath.Lerp(min, max, t.Clamp01()).RoundToInt();

    /// <summary>
    /// Sets the fields directly, without Set, so reversed bounds stay reversed in the copy.
    /// </summary>
    public IntRange GetClone() => new() { min = min, max = max };

    /// <summary>
    /// Counts upward even if the fields are reversed. The bounds are read when enumeration starts,
    /// so later changes don't affect it.
    /// </summary>
    public IEnumerator<int> GetEnumerator() => Enumerable.Range(Min, Count).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => "({0};{1})".FormatText(min, max);

    [GeneratedRegex(@"\((?<min>-?\d+)[\,\;x](?<max>-?\d+)\)")]
    private static partial Regex Form();
}

public sealed partial class FloatRange
{
    /// <summary>
    /// Accepts forms such as 5, 1.5, .5, 1E+10, NaN and -Infinity, but not 5. with nothing after
    /// the point. The alternatives need the named groups in Form around them, or they would split
    /// the whole pattern.
    /// </summary>
    const string Bound = @"-?(?>\d+\.\d+|\.?\d+)(?:[eE][+-]?\d+)?|NaN|-?Infinity";

    public float min;
    public float max;

    public FloatRange()
    {
    }

    public FloatRange(float value) => Set(value, value);

    public FloatRange(float a, float b) => Set(a, b);

    public float Min => MathF.Min(min, max);
    public float Max => MathF.Max(min, max);
    public float Interval => Max - Min;

    public static implicit operator FloatRange(float value) => new(value);

    public static FloatRange Parse(string text)
    {
        var found = Form().Match(text).Groups;
        return found[0].Success
            ? new(FloatPacker.Parse(found["min"].ValueSpan), FloatPacker.Parse(found["max"].ValueSpan))
            : throw new FormatException($"Can't to parse \"{text}\" to FloatRange format. It must have next format: (float;float)");
    }

    public void Set(float a, float b) => (min, max) = a > b ? (b, a) : (a, b);

    public bool IsInRange(float value) => value.InRange(Min, Max);

    /// <summary>Only checks whether the other range begins inside this one.</summary>
    public bool Overlaps(FloatRange other) => IsInRange(other.min);

    /// <summary>
    /// A NaN time counts as 0 and gives min.
    /// </summary>
    public float Lerp(float t) => ZMath.Lerp(min, max, float.IsNaN(t) ? 0 : t.Clamp01());

    /// <summary>The reverse of <see cref="Lerp"/>. For a value outside the range, the result is below 0 or above 1.</summary>
    public float GetTime(float value) => min == max ? 0 : (value - min) / (max - min);

    /// <summary>
    /// Compares with the fields directly, so it relies on min not being above max.
    /// </summary>
    public float Clamp(float value) => value < min ? min : value.ClampMax(max);

    public FloatRange GetClone() => new() { min = min, max = max };

    /// <summary>
    /// Keeps seven significant digits, so a parsed range can differ slightly from the one written:
    /// 0.123456789 becomes 0.1234568.
    /// </summary>
    public override string ToString() => "({0:G7};{1:G7})".FormatText(min, max);

    [GeneratedRegex($@"\((?<min>{Bound})[\,\;x](?<max>{Bound})\)")]
    private static partial Regex Form();
}

public static class ZRandomExtensionsForEngine
{
    /// <summary>
    /// Passes the fields in their stored order. Whether the upper bound can be drawn is decided by
    /// ZRandom.Range.
    /// </summary>
    public static float Range(this ZRandom random, FloatRange range, string? key = null) => random.Range(range.min, range.max, key);

    public static int Range(this ZRandom random, IntRange range, string? key = null) => random.Range(range.min, range.max, key);
}
