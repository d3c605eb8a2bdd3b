namespace Pelagon.TesterGUI;

/// <param name="SequenceNumber">The message's number, counted from 1. It increases along a list, but a filtered list has gaps.</param>
public sealed record ConsoleMessage(string Message, LogType Type, int SequenceNumber);

/// <summary>
/// A list of limited length. When it exceeds its capacity by more than removeOverlap elements, that many of the oldest ones are removed.
/// </summary>
/// <param name="capacity">The length to keep; below 1 means no limit.</param>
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
        // This message is logged later, because the log doesn't pass on what its listeners write. If the message itself makes the list too
        // long again, it isn't repeated, because that would never end.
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
