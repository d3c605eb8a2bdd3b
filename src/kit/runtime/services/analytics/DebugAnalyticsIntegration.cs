/*
 * Keeps events in memory as a list of names, each with a dictionary of texts. Both Event overloads
 * append to the events list, which can be enumerated, saved and loaded. Initialize registers the
 * adapter but makes it inactive, and Analytic.Send skips inactive adapters, so events arrive
 * through it only if active is set again.
 */
using System.Collections;

namespace Zentro.Analytics;

/// <summary>
/// Records events so that an editor can show them. The running game has no editor, so Initialize switches the recording off.
/// </summary>
public sealed class DebugAnalyticsIntegration : AnalyticIntegration
{
    /// <summary>
    /// One event with its segments as texts. The event works on the dictionary it is given, without
    /// copying it, until Deserialize replaces it.
    /// </summary>
    [SerializeShort]
    public sealed class AOEvent(string name, Dictionary<string, string> dict) : ISerializable, IEnumerable<KeyValuePair<string, string>>
    {
        public string name = name;

        public AOEvent(string name) : this(name, []) { }

        public AOEvent() : this("") { }

        public string? this[string key]
        {
            // A missing key reads as null, but a key that was set to null reads as an empty text.
            get => dict.GetValueOrDefault(key);
            set => dict[key] = value ?? "";
        }

        public bool TryGet(string key, out string? value) => dict.TryGetValue(key, out value);

        public void Serialize(Writer writer)
        {
            writer.Write("name", name);
            // This is the time of saving, not the time at which the event was added.
            writer.Write("time", "{0}".FormatText(Time.Real));
            writer.Write("dict", dict);
        }

        public void Deserialize(Reader reader)
        {
            name = reader.Read<string>("name") ?? "";
            dict = reader.ReadDictionary<string>("dict").ToDictionary(pair => pair.Key, pair => pair.Value ?? "");
            // Must come after dict is replaced, or the entry would be lost with the old
            // dictionary. It overwrites any "time" entry that dict already had, and a missing time
            // becomes an empty text.
            this["time"] = reader.Read<string>("time");
        }

        public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => dict.GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    public sealed class AOEvents : ISerializable, IEnumerable<AOEvent>
    {
        readonly List<AOEvent> events = [];

        /// <summary>
        /// Becomes true with the first Add or Clear. Loading doesn't change it.
        /// </summary>
        public bool isDirty { get; private set; }

        public void Add(AOEvent e)
        {
            events.Add(e);
            isDirty = true;
        }

        public void Clear()
        {
            events.Clear();
            isDirty = true;
        }

        public void Serialize(Writer writer) => writer.Write("events", events);

        /// <summary>
        /// The list is readonly, so it is refilled in place, without the null entries.
        /// </summary>
        public void Deserialize(Reader reader) => events.Reuse(reader.ReadCollection<AOEvent>("events").NotNull());

        public IEnumerator<AOEvent> GetEnumerator() => events.GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    public readonly AOEvents events = new();

    public override string GetName() => "Debug Analytics";

    public override void Initialize()
    {
        base.Initialize();
        active = false;
    }

    public override void Event(string eventName) => events.Add(new AOEvent(eventName));

    public override void Event(string eventName, params Segment[] segments) => events.Add(new AOEvent(eventName, ToTexts(segments)));
}
