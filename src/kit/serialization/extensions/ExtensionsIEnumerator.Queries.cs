using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Zentro.Utilities;

namespace Zentro.Extensions;

/// <summary>
/// Helper methods for collections. If several elements have the greatest or least value, <c>GetMax</c> and <c>GetMin</c> return the first
/// of them.
/// </summary>
public static partial class ExtensionsIEnumerator
{
    public static bool IsEmpty([NotNullWhen(false)] this IEnumerable? array) =>
        array is ICollection counted ? counted.Count == 0 : array?.Cast<object>().Any() != true;

    /// <summary>Whether there is any element that isn't null.</summary>
    public static bool HasElements<T>([NotNullWhen(true)] this IEnumerable<T>? enumerable) =>
        enumerable != null && enumerable.Any(element => element is not null);

    public static int Count<T>(this ICollection<T>? collection, Func<T, bool> filter) =>
        collection is { Count: > 0 } ? Enumerable.Count(collection, filter) : 0;

    public static bool ContainsType(this IEnumerable values, Type type) => values.Cast<object>().Any(type.IsInstanceOfType);

    public static T? GetMax<T, C>(this IEnumerable<T>? collection, Func<T, C> filter) where C : IComparable<C> =>
        GetExtreme(collection, filter, direction: 1);

    public static T? GetMin<T, C>(this IEnumerable<T>? collection, Func<T, C> filter) where C : IComparable<C> =>
        GetExtreme(collection, filter, direction: -1);

    public static List<T> GetAllMax<T, C>(this IEnumerable<T> collection, Func<T, C> filter) where C : IComparable<C>
    {
        List<T> best = [];
        C max = default!;
        foreach (var element in collection)
        {
            var measure = filter(element);
            var order = best.Count == 0 ? 1 : measure.CompareTo(max);
            if (order > 0)
            {
                best.Clear();
                max = measure;
            }
            if (order >= 0)
                best.Add(element);
        }
        return best;
    }

    /// <summary>Returns the first element that matches the first filter. If there is none, tries the second filter, and so on.</summary>
    public static T? FirstOrDefaultFiltered<T>(this IEnumerable<T> enumerable, params Func<T, bool>[]? filters)
    {
        if (filters is null or [])
            return enumerable.FirstOrDefault();
        if (filters is [var only])
            return enumerable.FirstOrDefault(only);

        var elements = enumerable as T[] ?? enumerable.ToArray();
        foreach (var filter in filters)
        {
            var found = elements.FirstOrDefault(filter);
            if (!EqualityComparer<T?>.Default.Equals(found, default))
                return found;
        }
        return default;
    }

    /// <summary>
    /// With a predicate, returns the first element that matches it or, if none does, the first one marked as default. Without a predicate,
    /// returns the first one marked as default or, if none is marked, the first element.
    /// </summary>
    public static T? IDefaultOrFirst<T>(this IEnumerable<T> collection, Func<T, bool>? predicate = null)
    {
        ArgumentNullException.ThrowIfNull(collection);
        T? fallback = default;
        var marked = false;
        foreach (var (index, element) in collection.Index())
        {
            if (predicate != null && predicate(element))
                return element;
            if (!marked && element is IDefault { isDefault: true })
                (fallback, marked) = (element, true);
            else if (index == 0 && predicate == null)
                fallback = element;
        }
        return fallback;
    }

    public static T? CastOne<T>(this IEnumerable collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        return collection.OfType<T>().FirstOrDefault();
    }

    static T? GetExtreme<T, C>(IEnumerable<T>? collection, Func<T, C> filter, int direction) where C : IComparable<C>
    {
        T? best = default;
        C extreme = default!;
        var found = false;
        foreach (var element in collection ?? [])
        {
            var measure = filter(element);
            if (!found || Math.Sign(measure.CompareTo(extreme)) == direction)
                (best, extreme, found) = (element, measure, true);
        }
        return best;
    }
}
