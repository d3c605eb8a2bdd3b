namespace Zentro;

/// <summary>
/// Remembers the last entries that were visited, so that the player can go back through them. Going back removes the current entry.
/// </summary>
public sealed class History<T>(int size) where T : class
{
    readonly List<T> memory = [];

    public T? Current => memory.Count > 0 ? memory[^1] : null;

    public void Next(T entry)
    {
        if (Equals(Current, entry))
            return;
        memory.Add(entry);
        if (memory.Count > size)
            memory.RemoveAt(0);
    }

    public T? Back()
    {
        if (memory.Count < 2)
            return null;
        memory.RemoveAt(memory.Count - 1);
        return Current;
    }

    public void Clear() => memory.Clear();
}
