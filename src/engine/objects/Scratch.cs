namespace Gemtide.Engine;

/// <summary>Lends lists, so that code that runs often needn't allocate them. Only for the main thread.</summary>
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
