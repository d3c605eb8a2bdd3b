using System.Collections;

namespace Zentro.Extensions;

// These methods do nothing until the caller loops over the result.
public static partial class ExtensionsIEnumerator
{
    public static IEnumerable<T> CastIfPossible<T>(this IEnumerable collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        foreach (var element in collection)
        {
            if (element is T wanted)
                yield return wanted;
        }
    }

    public static IEnumerable<T> NotNull<T>(this IEnumerable<T?> collection)
    {
        foreach (var element in collection)
        {
            if (element is not null)
                yield return element;
        }
    }

    public static IEnumerable<T> Initialize<T>(this IEnumerable<T> collection, Action<T> initializer)
    {
        ArgumentNullException.ThrowIfNull(collection);
        foreach (var element in collection)
        {
            initializer(element);
            yield return element;
        }
    }

    /// <summary>Unlike LINQ's Except, it doesn't remove duplicates.</summary>
    public static IEnumerable<T> Exclude<T>(this IEnumerable<T> enumerable, ICollection<T> values) =>
        enumerable.Where(element => !values.Contains(element));

    /// <summary>Returns all elements of one type, including those of nested collections.</summary>
    public static IEnumerable<T> Collect<T>(this IEnumerable enumerable)
    {
        foreach (var element in enumerable)
        {
            if (element is T wanted)
            {
                yield return wanted;
            }
            else if (element is IEnumerable nested)
            {
                foreach (var inner in nested.Collect<T>())
                    yield return inner;
            }
        }
    }

    /// <summary>Returns all values of one type that a routine yields, including those of nested routines.</summary>
    public static IEnumerator<T> Collect<T>(this IEnumerator enumerator)
    {
        while (enumerator.MoveNext())
        {
            if (enumerator.Current is T wanted)
            {
                yield return wanted;
            }
            else if (enumerator.Current is IEnumerator nested)
            {
                for (var inner = nested.Collect<T>(); inner.MoveNext();)
                    yield return inner.Current;
            }
        }
    }

    /// <summary>
    /// Returns the elements in a random order. If there are several, none keeps its place. Always pass <paramref name="random"/>, even if
    /// it is null: without arguments, LINQ's method of this name is called.
    /// </summary>
    public static IEnumerable<T> Shuffle<T>(this IEnumerable<T>? source, ZRandom? random, string? key = null)
    {
        if (source == null)
            yield break;
        var elements = source as IList<T> ?? source.ToArray();
        var order = Enumerable.Range(0, elements.Count).ToArray();
        var generator = random ?? ZRandom.main;
        if (!key.IsNullOrEmpty())
            generator = generator.NewRandom(key);
        for (var i = order.Length - 1; i > 0; i--)
            order.Swap(i, generator.Range(0, i - 1));
        foreach (var index in order)
            yield return elements[index];
    }

    /// <summary>
    /// Runs a routine and all nested routines, but skips the waits in them. It pauses for a frame only when GetAccess of
    /// <paramref name="delayedAccess"/> returns true.
    /// </summary>
    public static IEnumerator Complete(this IEnumerator enumerator, DelayedAccess? delayedAccess = null)
    {
        using var owned = enumerator as IDisposable;
        while (enumerator.MoveNext())
        {
            // A wait is skipped. It might never end, because all steps may run in one frame, during which the game's time stands still.
            if (enumerator.Current is IEnumerator nested and not WaitObject)
            {
                var run = nested.Complete(delayedAccess);
                using var running = (IDisposable)run;
                while (run.MoveNext())
                    yield return null;
            }
            if (delayedAccess?.GetAccess() != true)
                continue;

            // The time spent in the pause doesn't count towards the next interval. Otherwise, after a long frame, GetAccess would return
            // true again after the first step, and only one step would run in each frame.
            yield return null;
            delayedAccess.ResetTimer();
        }
    }
}
