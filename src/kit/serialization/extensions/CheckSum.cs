using System.Collections;

namespace Zentro;

/// <summary>Combines several values into one number, which can tell whether they have changed.</summary>
public static class CheckSum
{
    internal const long Start = 12345;

    public static long Calc(params object?[] values) => Calc(values.GetEnumerator());

    public static long Calc(IEnumerator values)
    {
        var sum = Start;
        // GetHashCode isn't used for strings, because its result changes with each start of the app.
        while (values.MoveNext())
            sum = Step(sum, values.Current is string text ? text.CheckSum() : values.Current?.GetHashCode() ?? 0);
        return sum;
    }

    internal static long Step(long sum, long value) => unchecked(sum * (value == 0 ? -1 : value) * 1103515245 / 65536 + Start) % 32768;
}
