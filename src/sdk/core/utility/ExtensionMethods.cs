namespace Pelagon;

public static class ExtensionMethods
{
    public static IEnumerable<T> Yield<T>(this T item) => [item];

    /// <summary>
    /// Returns the component of type T of each child. If a child has none, its own children are searched in the same way.
    /// </summary>
    public static IEnumerable<T> GetFirstComponents<T>(this IInScene source) where T : class => source.Object.Transform.Children
        .SelectMany(child => child.Get<T>() is { } own ? [own] : child.GetFirstComponents<T>());

    public static T? Last<T>(IList<T>? list) => list is [.., var last] ? last : default;

    public static T? PickRandom<T>(this IList<T> list, Random? randomizer = null) =>
        list.Count == 0 ? default : list[(randomizer ?? Random.Shared).Next(list.Count)];

    public static void Shuffle<T>(this IList<T> list, Random? random = null)
    {
        for (var left = list.Count; left > 1; left--)
            list.Swap((random ?? Random.Shared).Next(left), left - 1);
    }

    public static void Swap<T>(this IList<T> list, int indexA, int indexB)
    {
        if ((uint)indexA < list.Count && (uint)indexB < list.Count)
            (list[indexA], list[indexB]) = (list[indexB], list[indexA]);
    }

    /// <summary>Sorts the items so that each comes after the items that it depends on. Apart from that, their order is kept.</summary>
    public static List<T> TopologicalSort<T>(this IEnumerable<T> source, Func<T, IEnumerable<T>> dependencies, bool throwOnCycle = false)
    {
        var (sorted, visited) = (new List<T>(), new HashSet<T>());
        foreach (var item in source)
            Visit(item);
        return sorted;

        void Visit(T item)
        {
            if (visited.Add(item))
            {
                foreach (var dependency in dependencies(item))
                    Visit(dependency);
                sorted.Add(item);
            }
            else if (throwOnCycle && !sorted.Contains(item))
            {
                throw new InvalidOperationException($"Cyclic dependency found on item '{item}'");
            }
        }
    }
}
