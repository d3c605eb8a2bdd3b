/*
 * Keeps a registry of entries, each identified by its name and group, that other code fills
 * through Log. Log finds or creates the entry and offers the value to its current message; if that
 * message can't take it, EmitMessage makes a new one from the first suitable kind. Events then
 * tell a view what changed, so this class needs no reference to the view. Views register as
 * listeners, which makes IsActive true.
 */
using Zentro.Utilities;

namespace Zentro;

/// <summary>
/// Named values and actions for developers. To save time, values that change in every frame should be logged only while
/// <see cref="IsActive"/> is true.
/// </summary>
public static class DebugPanel
{
    public sealed class Entry(string name, string group)
    {
        public readonly string name = name;
        public readonly string group = group;

        /// <summary>
        /// Null until the first Log, because GetEntry can create an entry without a value.
        /// </summary>
        public IMessage? message { get; internal set; }

        /// <summary>
        /// The line of source code that wrote this entry to the log. Null if the entry isn't from the log or has no stack trace.
        /// </summary>
        public LogPoint? logPoint { get; internal set; }

        internal MessageUIBuilder? Builder => message is null ? null : MessageUIBuilder.Get(message.GetType());
    }

    const string Untitled = "Untitled";

    /// <summary>
    /// Name and group together form the key, so the same name may appear in two groups. Enumeration
    /// follows the order of insertion.
    /// </summary>
    static readonly OrderedDictionary<(string Name, string Group), Entry> entries = [];
    /// <summary>
    /// A set, so a listener that is added twice still needs to be removed just once.
    /// </summary>
    static readonly HashSet<object> listeners = [];

    public static event Action? onLog;
    public static event Action<Entry>? onNewEntry;
    /// <summary>
    /// Raised when an entry gets a new message object, not when the current message takes the
    /// value. onLog follows in both cases.
    /// </summary>
    public static event Action<Entry>? onNewMessage;
    public static event Action? onRemove;

    public static bool IsActive => listeners.Count > 0;

    /// <summary>
    /// One instance of each kind of message, used as a prototype. A lower CastPriority is asked
    /// first.
    /// </summary>
    static IMessage[] baseMessages => field ??= [.. Utils.EmitInheritors<IMessage>().OrderBy(kind => kind.CastPriority)];

    public static void AddListener(object listener) => listeners.Add(listener);

    public static void RemoveListener(object listener) => listeners.Remove(listener);

    public static void Log(string name, object? value) => Log(name, Untitled, value);

    public static void Log(string name, Action action) => Log(name, Untitled, action);

    /// <summary>
    /// Without the cast to object, this overload would call itself forever.
    /// </summary>
    public static void Log(string name, string? group, Action action) => Log(name, group, (object)action);

    public static void Log(string name, string? group, object? value)
    {
        var entry = GetEntry(name, group);
        // With no message yet, the result is null, which also counts as not updated.
        if (entry.message?.Update(value) != true)
        {
            entry.message = EmitMessage(value);
            onNewMessage?.Invoke(entry);
        }

        onLog?.Invoke();
    }

    public static Entry GetEntry(string name, string? group)
    {
        if (string.IsNullOrEmpty(name))
            throw new NullReferenceException(nameof(name));

        // Null and empty groups share the default group, so they reach the same entry as a Log
        // call without a group.
        group = string.IsNullOrEmpty(group) ? Untitled : group;
        if (entries.TryGetValue((name, group), out var entry))
            return entry;

        entries[(name, group)] = entry = new Entry(name, group);
        onNewEntry?.Invoke(entry);
        return entry;
    }

    public static IEnumerable<Entry> GetEntries() => entries.Values;

    public static IEnumerable<Entry> GetEntries(string group) => entries.Values.Where(entry => entry.group == group);

    public static void RemoveEntry(string name, string group) => Remove(entry => entry.name == name && entry.group == group);

    public static void RemoveGroup(string group) => Remove(entry => entry.group == group);

    public static void Clear() => Remove(_ => true);

    public static void Remove(Func<Entry, bool> filter)
    {
        // Copied to an array first, because the dictionary can't be changed by key while its
        // values are being enumerated lazily.
        foreach (var entry in entries.Values.Where(filter).ToArray())
            entries.Remove((entry.name, entry.group));
        // Raised once per call, even if nothing matched the filter.
        onRemove?.Invoke();
    }

    /// <summary>
    /// Throws if no kind accepts the value.
    /// </summary>
    public static IMessage EmitMessage(object? value) => baseMessages.Select(kind => kind.TryToEmitFor(value)).NotNull().First();

    public static Color GroupToColor(string group) => group switch
    {
        "Error" or "Exception" => new(1, 0.5f, 0.5f),
        "System" => new(0.5f, 1, 0.5f),
        "Warning" => new(1, 1, 0.3f),
        "Log" => new(0.5f, 1, 1),
        Untitled => new(0.8f, 0.8f, 0.8f),
        _ => Color.White,
    };
}
