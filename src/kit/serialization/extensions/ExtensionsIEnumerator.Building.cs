using System.Diagnostics.CodeAnalysis;

namespace Zentro.Extensions;

// On a repeated key the later value wins.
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

    /// <summary>A copy without the matching pairs; the dictionary itself stays as it is.</summary>
    [return: NotNullIfNotNull(nameof(dictionary))]
    public static Dictionary<K, V>? RemoveAll<K, V>(this IDictionary<K, V>? dictionary, Func<KeyValuePair<K, V>, bool> condition)
        where K : notnull => dictionary == null ? null : ToDictionary(dictionary.Where(pair => !condition(pair)));

    /// <summary>Not an extension: it would collide with LINQ's, which refuses a repeated key.</summary>
    public static Dictionary<K, V> ToDictionary<K, V>(IEnumerable<KeyValuePair<K, V>> collection) where K : notnull
    {
        var dictionary = new Dictionary<K, V>();
        dictionary.AddPairs(collection);
        return dictionary;
    }

    /// <summary>More specific than LINQ's and so chosen before it: a key repeated in a stored text does no harm.</summary>
    public static Dictionary<string, V> ToDictionary<V>(this IEnumerable<KeyValuePair<string, V>> collection) =>
        ToDictionary<string, V>(collection);

    public static Dictionary<K, V> ToDictionaryKey<K, V>(this IEnumerable<V> collection, Func<V, K> getKey) where K : notnull =>
        ToDictionary(collection.Select(value => KeyValuePair.Create(getKey(value), value)));

    public static Dictionary<K, V> ToDictionaryValue<K, V>(this IEnumerable<K> collection, Func<K, V> getValue) where K : notnull =>
        ToDictionary(collection.Select(key => KeyValuePair.Create(key, getValue(key))));

    /// <summary>Empties first and reads afterwards, so the elements must not come from the same dictionary.</summary>
    public static void Reuse<K, V>(this IDictionary<K, V> dictionary, IEnumerable<KeyValuePair<K, V>> elements)
    {
        dictionary.Clear();
        dictionary.AddPairs(elements);
    }

    /// <summary>Empties first and reads afterwards, so the elements must not come from the same list.</summary>
    public static void Reuse<T>(this List<T> list, IEnumerable<T> elements)
    {
        list.Clear();
        list.AddRange(elements);
    }

    /// <summary>The elements still to come. The walk is rewound afterwards if it can be.</summary>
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
            // Iterators can't be rewound.
        }
        return list;
    }

    public static void RemoveRange<T>(this List<T> list, IEnumerable<T> elementsToRemove)
    {
        foreach (var element in elementsToRemove)
            list.Remove(element);
    }

    /// <summary>Takes the first (matching) element out, which makes a list a queue.</summary>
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

    /// <summary>Every element sees the first action before any sees the second.</summary>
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
