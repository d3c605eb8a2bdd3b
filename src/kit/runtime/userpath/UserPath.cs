using System.Collections;

namespace Zentro.UserPaths;

/// <summary>
/// A script that starts at an event of the application, such as its launch. Each of its states runs for some time and then starts the next
/// one.
/// </summary>
public sealed class UserPath : NodeSystem, ISerializableID
{
    public sealed class AppEvent : UserPathSource
    {
        [Flags]
        public enum Event { FirstLaunch = 1, Launch = 2, Focus = 4, Unfocus = 8 }

        public Event events = Event.Launch;

        public override void Initialize()
        {
            if (events.HasFlag(Event.FirstLaunch))
                App.onFirstLaunch += Start;
            if (events.HasFlag(Event.Launch))
                App.onLaunch += Start;
            if (events.HasFlag(Event.Focus))
                App.onFocus += Start;
            if (events.HasFlag(Event.Unfocus))
                App.onUnfocus += Start;
        }

        public override IEnumerator Logic()
        {
            Push(outputPort);
            yield break;
        }

        public override void Serialize(Writer writer)
        {
            base.Serialize(writer);
            writer.Write("events", events);
        }

        public override void Deserialize(Reader reader)
        {
            base.Deserialize(reader);
            reader.Read("events", ref events);
        }
    }

    public static Storage<UserPath> storage => field ??= new("UserPath", TextCatalog.StreamingAssets);

    public string ID { get; set; } = "";

    public override IEnumerable<Type> GetSupportedNodeTypes() => [typeof(BasicNode), typeof(UserPathState)];

    public void Launch() => nodes.OfType<UserPathState>().ForEach(state => state.Initialize());

    public override void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        base.Serialize(writer);
    }

    public override void Deserialize(Reader reader)
    {
        ID = reader.Read<string>("ID") ?? "";
        base.Deserialize(reader);
    }

    // The paths must listen before the last step of the launch, because that step raises App.onLaunch.
    [OnLaunch(1)]
    static void Initialize()
    {
        foreach (var path in storage.items)
            path.Launch();
    }
}

/// <summary>Stores for each path the ID of the node from which it goes on after a restart of the app.</summary>
public sealed class UserPathData : GameData.Module
{
    public const int Nowhere = -1;

    readonly Dictionary<string, int> states = [];

    public int GetState(string ID) => states.GetValueOrDefault(ID, Nowhere);

    public void SetState(string ID, int value)
    {
        if (Math.Max(value, Nowhere) == GetState(ID))
            return;

        if (value < 0)
            states.Remove(ID);
        else
            states[ID] = value;
        SetDirty();
    }

    public override void Serialize(Writer writer) => writer.Write("states", states);

    public override void Deserialize(Reader reader) => states.Reuse(reader.ReadDictionary<int>("states"));
}
