/*
 * Passes game events on to analytics adapters. An adapter adds itself to the shared list in
 * Initialize, and both Event overloads go through Send, which calls the adapters that are active
 * and have trackAll set. After launch, each page that is shown is reported as an event as well.
 */
namespace Zentro.Analytics;

public readonly record struct Segment(string ID, object? value)
{
    public static Segment New(string ID, object? value) => new(ID, value);
}

/// <summary>Sends events to the analytics adapters. If one adapter fails, the others still get the event.</summary>
public static class Analytic
{
    public static readonly List<AnalyticIntegration> integrations = [];
    /// <summary>
    /// While this is false, Send drops events. They aren't kept for later.
    /// </summary>
    public static bool log = true;

    public static IEnumerable<AnalyticIntegration> AllActive() => integrations.Where(adapter => adapter.active);

    public static IEnumerable<AnalyticIntegration> AllFullTracked() => AllActive().Where(adapter => adapter.trackAll);

    public static void Event(string eventName) => Send(adapter => adapter.Event(eventName));

    public static void Event(string eventName, params Segment[] segments) => Send(adapter => adapter.Event(eventName, segments));

    static void Send(Action<AnalyticIntegration> send)
    {
        if (!log || integrations.Count == 0)
            return;

        foreach (var adapter in AllFullTracked())
            Guarded.Run(adapter, send);
    }

    /// <summary>
    /// A page with the ID Shop gives the event PageView_Shop.
    /// </summary>
    static void OnShowPage(Page page) => Event("PageView_" + page.ID);

    [OnLaunch]
    static void Initialize()
    {
        if (OnceAccess.GetAccess("Analytic"))
            Page.onShow += OnShowPage;
    }
}

public abstract class AnalyticIntegration : Integration
{
    public bool trackAll = true;

    /// <summary>
    /// Registers the adapter even if it is inactive. AllActive filters at each event, so active can
    /// be changed later.
    /// </summary>
    public override void Initialize() => Analytic.integrations.Add(this);

    public abstract void Event(string eventName);

    /// <summary>
    /// Drops the segments and sends the bare name, unless an adapter overrides it to pass them on.
    /// </summary>
    public virtual void Event(string eventName, params Segment[] segments) => Event(eventName);

    public override void Serialize(Writer writer)
    {
        writer.Write("trackAll", trackAll);
        base.Serialize(writer);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("trackAll", ref trackAll);
        base.Deserialize(reader);
    }

    /// <summary>If several segments have the same ID, the last one counts.</summary>
    protected static Dictionary<string, string> ToTexts(Segment[] segments)
    {
        // Assigning by key lets a repeated ID replace the earlier value, where Add would throw. A
        // null value becomes an empty text.
        Dictionary<string, string> texts = [];
        foreach (var (ID, value) in segments)
            texts[ID] = $"{value}";
        return texts;
    }
}

public sealed class AnalyticsLog : AnalyticIntegration
{
    public override string GetName() => "Analytics Log";

    public override void Event(string eventName) => Log.Info($"event: {eventName}");

    /// <summary>
    /// Puts each segment on its own line under the name: the event Buy with SKU = coins is logged
    /// as "event: Buy", then "SKU: coins".
    /// </summary>
    public override void Event(string eventName, params Segment[] segments) =>
        Event(eventName + string.Concat(segments.Select(segment => $"\n{segment.ID}: {segment.value}")));
}
