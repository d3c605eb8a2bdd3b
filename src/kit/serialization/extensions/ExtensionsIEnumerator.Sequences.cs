using System.Collections;

namespace Zentro.Extensions;

// Nothing here happens until the sequence is walked, and every walk starts afresh.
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

    /// <summary>Unlike a set difference it keeps repeats.</summary>
    public static IEnumerable<T> Exclude<T>(this IEnumerable<T> enumerable, ICollection<T> values) =>
        enumerable.Where(element => !values.Contains(element));

    /// <summary>The elements of one type, with nested sequences flattened.</summary>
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

    /// <summary>The values of one type that a routine yields, with nested routines flattened.</summary>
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
    /// An order in which no element keeps its place (Sattolo). The generator must be named, if only as null: without arguments
    /// the call is LINQ's, which knows no seed.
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

    /// <summary>Runs a routine and all nested ones without their waits; it pauses only when the gate opens.</summary>
    public static IEnumerator Complete(this IEnumerator enumerator, DelayedAccess? delayedAccess = null)
    {
        using var owned = enumerator as IDisposable;
        while (enumerator.MoveNext())
        {
            // Time stands still inside a step, so a wait would never end.
            if (enumerator.Current is IEnumerator nested and not WaitObject)
            {
                var run = nested.Complete(delayedAccess);
                using var running = (IDisposable)run;
                while (run.MoveNext())
                    yield return null;
            }
            if (delayedAccess?.GetAccess() != true)
                continue;

            // The pause itself doesn't count, or frames longer than the gate's interval would each get one step done.
            yield return null;
            delayedAccess.ResetTimer();
        }
    }
}
