using System.Collections;

namespace Pelagon;

/// <summary>A queue from which any item can be removed, not only the first.</summary>
public sealed class ManagedQueue<T> : IReadOnlyCollection<T>
{
    public LinkedList<T> List { get; } = [];
    public int Count => List.Count;

    public void Enqueue(T item) => List.AddLast(item);

    public T Peek() => List.First is { } first ? first.Value : throw new InvalidOperationException("The queue is empty.");

    public T Dequeue()
    {
        var first = Peek();
        List.RemoveFirst();
        return first;
    }

    public bool Remove(T item) => List.Remove(item);

    public void RemoveAllMatching(Predicate<T> predicate)
    {
        for (var node = List.First; node != null;)
        {
            (var current, node) = (node, node.Next);
            if (predicate(current.Value))
                List.Remove(current);
        }
    }

    public bool Contains(T item) => List.Contains(item);

    public void Clear() => List.Clear();

    public IEnumerator<T> GetEnumerator() => List.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
