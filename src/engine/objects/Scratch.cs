namespace Gemtide.Engine;

/// <summary>Lists lent out on the main thread, for walks that may nest and must not allocate.</summary>
static class Scratch<T>
{
    static readonly Stack<List<T>> Free = [];

    public static List<T> Take() => Free.TryPop(out var list) ? list : [];

    public static void Return(List<T> list)
    {
        list.Clear();
        Free.Push(list);
    }
}
