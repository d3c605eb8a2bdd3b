namespace Pelagon.TesterGUI;

/// <param name="SequenceNumber">Counted from 1; it only ever grows along a list.</param>
public sealed record ConsoleMessage(string Message, LogType Type, int SequenceNumber);

/// <summary>A list that drops its oldest elements, a chunk at a time, once it is a chunk beyond its capacity.</summary>
/// <param name="capacity">Below 1 for no limit.</param>
public class LimitedList<T>(int capacity, int removeOverlap)
{
    const string Cleared = "List cleared";

    public List<T> List { get; } = [];
    public int Count => List.Count;

    public void Add(T toAdd)
    {
        List.Add(toAdd);
        if (capacity < 1 || Count <= capacity + removeOverlap)
            return;
        List.RemoveRange(0, Math.Max(removeOverlap, 1));
        // The log doesn't announce what a listener writes itself. The line makes room for itself in silence, or that would never end.
        if (toAdd is not ConsoleMessage { Message: Cleared })
            MainThread.Post(() => EngineLog.Info(Cleared));
    }

    public void Clear() => List.Clear();
}

public sealed class MessageBuffer(int size) : Buffer<ConsoleMessage>(size);

public sealed class MessageList(int capacity, int removeOverlap) : LimitedList<ConsoleMessage>(capacity, removeOverlap)
{
    public MessageList(IEnumerable<string> lines) : this(0, 0) =>
        List.AddRange(lines.Select((line, index) => new ConsoleMessage(line, LogType.Log, index + 1)));
}
