using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Zentro.Utilities;

namespace Zentro.Extensions;

/// <summary>The kit's collection helpers. Among equal candidates the first wins.</summary>
public static partial class ExtensionsIEnumerator
{
    public static bool IsEmpty([NotNullWhen(false)] this IEnumerable? array) =>
        array is ICollection counted ? counted.Count == 0 : array?.Cast<object>().Any() != true;

    /// <summary>Nulls don't count as elements.</summary>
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

    /// <summary>The filters are priorities: the first element that passes the earliest filter that any passes.</summary>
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

    /// <summary>The first match, else the element marked as default, else (only without a predicate) the first element.</summary>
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
