namespace Zentro;

/// <summary>
/// A generator of random numbers from a seed (Park-Miller). A number that is drawn with a key depends only on the seed and the key, and
/// doesn't affect later numbers. Never change how the numbers are calculated, not even overflows and rounding: stored levels depend on
/// them.
/// </summary>
public sealed class ZRandom(long seed, long last)
{
    const long m = int.MaxValue;
    const long a = 16807;
    const float Unit = 1f / 2147483648f;

    public static readonly ZRandom main = new();
    public static readonly ZRandom staticMain = new(12);

    public readonly long seed = seed == 0 ? 1 : seed;

    public ZRandom(long seed) : this(seed, seed)
    {
    }

    public ZRandom() : this(Clock.UtcNow.Ticks)
    {
    }

    public long last { get; private set; } = last;

    public long Seed(string? key = null) => Next(key);

    public ZRandom NewRandom(string? key = null) => new(Next(key));

    /// <summary>Returns a number from 0 to 1, both included.</summary>
    public float Value(string? key = null) => MathF.Abs(Next(key) * Unit);

    public int Sign(string? key = null) => Value(key) > 0.5f ? 1 : -1;

    /// <summary>Returns a number from <paramref name="min"/> to <paramref name="max"/>, both included.</summary>
    public float Range(float min, float max, string? key = null)
    {
        if (min > max)
            (min, max) = (max, min);
        return min + (max - min) * Value(key);
    }

    /// <summary>Returns a number from <paramref name="min"/> to <paramref name="max"/>, both included.</summary>
    public int Range(int min, int max, string? key = null)
    {
        if (min > max)
            (min, max) = (max, min);
        // Without Clamp, the result could be max + 1.
        return Math.Clamp(Range(min, max + 1f, key).FloorToInt(), min, max);
    }

    public T? ValueRange<T>(params T[] values) => values.Length == 0 ? default : values[Range(0, values.Length - 1)];

    long Next(string? key) => key == null ? last = GetNext(last) : GetNext(unchecked(seed * key.CheckSum()));

    static long GetNext(long state) => unchecked(state * a) % m;
}

public static class ZRandomExtensions
{
    const string KeySigns = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ1234567890";

    public static T? GetRandom<T>(this IEnumerable<T>? collection, ZRandom? random = null, string? key = null)
    {
        var items = collection as IReadOnlyList<T> ?? collection?.ToArray();
        return items is { Count: > 0 } ? items[(random ?? ZRandom.main).Range(0, items.Count - 1, key)] : default;
    }

    public static T? GrabRandom<T>(this ICollection<T> collection, ZRandom? random = null, string? key = null)
    {
        ArgumentNullException.ThrowIfNull(collection);
        var item = collection.GetRandom(random, key);
        collection.Remove(item!);
        return item;
    }

    public static string GenerateKey(this ZRandom random, int length) => string.Create(Math.Max(length, 0), random, static (key, random) =>
    {
        foreach (ref var sign in key)
            sign = KeySigns[random.Range(0, KeySigns.Length - 1)];
    });
}
