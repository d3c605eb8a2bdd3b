namespace Gemtide.Engine;

/// <summary>Lends lists to code on the main thread that must not allocate. Nested calls get separate lists.</summary>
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
