using System.Diagnostics.CodeAnalysis;

namespace Zentro.Extensions;

// If a key is repeated, the methods that fill a dictionary keep the last value.
public static partial class ExtensionsIEnumerator
{
    public static void Set<K, V>(this IDictionary<K, V> dictionary, K key, V value) => dictionary[key] = value;

    public static V? Get<K, V>(this IDictionary<K, V> dictionary, K key) => dictionary.TryGetValue(key, out var value) ? value : default;

    public static K? GetKey<K, V>(this IDictionary<K, V> source, V value) =>
        source.FirstOrDefault(pair => pair.Value is not null && pair.Value.Equals(value)).Key;

    public static void AddPairs<K, V>(this IDictionary<K, V> dictionary, IEnumerable<KeyValuePair<K, V>> source)
    {
        foreach (var (key, value) in source)
            dictionary[key] = value;
    }

    /// <summary>Returns a copy without the matching pairs.</summary>
    [return: NotNullIfNotNull(nameof(dictionary))]
    public static Dictionary<K, V>? RemoveAll<K, V>(this IDictionary<K, V>? dictionary, Func<KeyValuePair<K, V>, bool> condition)
        where K : notnull => dictionary == null ? null : ToDictionary(dictionary.Where(pair => !condition(pair)));

    /// <summary>
    /// Allows repeated keys, unlike LINQ's method of the same name. This method isn't an extension method, because the compiler couldn't
    /// choose between it and LINQ's method.
    /// </summary>
    public static Dictionary<K, V> ToDictionary<K, V>(IEnumerable<KeyValuePair<K, V>> collection) where K : notnull
    {
        var dictionary = new Dictionary<K, V>();
        dictionary.AddPairs(collection);
        return dictionary;
    }

    /// <summary>
    /// Allows repeated keys, which a stored text can contain. The compiler prefers this method to LINQ's, because the type of the parameter
    /// is more specific.
    /// </summary>
    public static Dictionary<string, V> ToDictionary<V>(this IEnumerable<KeyValuePair<string, V>> collection) =>
        ToDictionary<string, V>(collection);

    public static Dictionary<K, V> ToDictionaryKey<K, V>(this IEnumerable<V> collection, Func<V, K> getKey) where K : notnull =>
        ToDictionary(collection.Select(value => KeyValuePair.Create(getKey(value), value)));

    public static Dictionary<K, V> ToDictionaryValue<K, V>(this IEnumerable<K> collection, Func<K, V> getValue) where K : notnull =>
        ToDictionary(collection.Select(key => KeyValuePair.Create(key, getValue(key))));

    /// <summary>Replaces all elements. The new ones must not be read from the same dictionary, because it is cleared first.</summary>
    public static void Reuse<K, V>(this IDictionary<K, V> dictionary, IEnumerable<KeyValuePair<K, V>> elements)
    {
        dictionary.Clear();
        dictionary.AddPairs(elements);
    }

    /// <summary>Replaces all elements. The new ones must not be read from the same list, because it is cleared first.</summary>
    public static void Reuse<T>(this List<T> list, IEnumerable<T> elements)
    {
        list.Clear();
        list.AddRange(elements);
    }

    /// <summary>Collects the remaining elements, then resets the enumerator if it can be reset.</summary>
    public static List<T> ToList<T>(this IEnumerator<T> enumerator)
    {
        List<T> list = [];
        while (enumerator.MoveNext())
            list.Add(enumerator.Current);
        try
        {
            enumerator.Reset();
        }
        catch (NotSupportedException)
        {
            // Most enumerators can't be reset.
        }
        return list;
    }

    public static void RemoveRange<T>(this List<T> list, IEnumerable<T> elementsToRemove)
    {
        foreach (var element in elementsToRemove)
            list.Remove(element);
    }

    /// <summary>Removes the first element that matches, and returns it.</summary>
    public static T? Grab<T>(this ICollection<T> collection, Func<T, bool>? filter = null)
    {
        ArgumentNullException.ThrowIfNull(collection);
        if (collection.Count == 0)
            return default;
        foreach (var element in collection)
        {
            if (filter != null && !filter(element))
                continue;
            collection.Remove(element);
            return element;
        }
        return default;
    }

    public static void Swap<T>(this IList<T> list, int index1, int index2)
    {
        _ = list ?? throw new NullReferenceException(nameof(list));
        if (!index1.InRange(0, list.Count - 1))
            throw new IndexOutOfRangeException(nameof(index1));
        if (!index2.InRange(0, list.Count - 1))
            throw new IndexOutOfRangeException(nameof(index2));
        (list[index1], list[index2]) = (list[index2], list[index1]);
    }

    public static void Sort<T, C>(this List<T> list, Func<T, C> valuer) where C : IComparable<C> =>
        list.Sort((a, b) => valuer(a).CompareTo(valuer(b)));

    public static void SortDescending<T, C>(this List<T> list, Func<T, C> valuer) where C : IComparable<C> =>
        list.Sort((a, b) => valuer(b).CompareTo(valuer(a)));

    public static void ForEach<T>(this IEnumerable<T>? collection, Action<T> function)
    {
        foreach (var element in collection ?? [])
            function(element);
    }

    /// <summary>Calls the first action for all elements, then the second action for all elements, and so on.</summary>
    public static void ForEachConsistently<T>(this IEnumerable<T>? collection, params Action<T>[] functions)
    {
        foreach (var function in functions)
            collection.ForEach(function);
    }

    public static void ForEachPair<T>(this ICollection<T>? collection, Action<T, T> function)
    {
        for (var i = 0; i < collection?.Count - 1; i++)
        {
            for (var j = i + 1; j < collection!.Count; j++)
                function(collection.ElementAt(i), collection.ElementAt(j));
        }
    }
}
