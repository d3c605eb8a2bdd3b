using System.Diagnostics.CodeAnalysis;

namespace Vexo.App;

public static class CollectionUtils
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? sequence) => sequence?.Any() != true;

    public static bool HasContent<T>([NotNullWhen(true)] this IEnumerable<T>? sequence) => sequence?.Any() == true;

    // These aren't extension methods, because src/kit already has extension methods with this name.
    public static T? GetRandom<T>(IReadOnlyList<T>? list) => list is { Count: > 0 } ? list[Chance.Below(list.Count)] : default;

    public static T? GetRandom<T>(IEnumerable<T> sequence) => GetRandom<T>(list: [.. sequence]);
}

public static class ListExtension
{
    public static void Move<T>(this List<T> list, T? item, int newIndex)
    {
        if (item != null && list.IndexOf(item) is >= 0 and var oldIndex)
            list.Move(oldIndex, newIndex);
    }

    /// <summary>
    /// Moves an element in front of the one at <paramref name="newIndex"/>, or to the end if newIndex is the list's length.
    /// </summary>
    public static void Move<T>(this List<T> list, int oldIndex, int newIndex)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)newIndex, (uint)list.Count, nameof(newIndex));
        var item = list[oldIndex];
        list.RemoveAt(oldIndex);
        list.Insert(oldIndex < newIndex ? newIndex - 1 : newIndex, item);
    }
}
