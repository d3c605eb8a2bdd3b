namespace Pelagon.TesterGUI;

/// <param name="SequenceNumber">The message's number, counted from 1. It increases along a list, but a filtered list has gaps.</param>
public sealed record ConsoleMessage(string Message, LogType Type, int SequenceNumber);

/// <summary>
/// A list of limited length. When it becomes longer than <c>capacity + removeOverlap</c>, its oldest elements are removed.
/// </summary>
/// <param name="capacity">A value below 1 means no limit.</param>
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
        // Add may be called by a listener of the log, and lines that a listener writes don't reach the listeners. So "List cleared" is
        // logged in the next frame. If this line itself makes the list too long, it isn't logged again, because that would never end.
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
