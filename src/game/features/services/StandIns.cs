using Pelagon.StandIns;

namespace Vexo.Analytics;

// A desktop has none of the outside services. These take their calls, note the latest in the log if the player agrees, and send
// nothing anywhere.

public sealed class Journal
{
    const int Length = 200;

    readonly Queue<string> _lines = [];
    readonly string _service;

    /// <param name="service">Whose calls these are, for who reads the log.</param>
    public Journal(string service)
    {
        _service = service;
        ConsentGate.Refused += _lines.Clear;
    }

    public IReadOnlyCollection<string> Lines => _lines;

    public void Add(string line) => ConsentGate.Pass(() =>
    {
        if (_lines.Count == Length)
            _lines.Dequeue();
        _lines.Enqueue(line);
        Log.Info($"{_service}: {line}");
    });
}

public static class LocalAdjust
{
    public static Journal Journal { get; } = new("attribution");

    /// <summary>Nobody advertised this install.</summary>
    public static AdjustAttribution Attribution { get; } = new() { network = "Organic", trackerName = "Organic" };

    public static void Start(string appToken, AdjustEnvironment environment) => Journal.Add($"start {appToken} {environment}");

    public static void SetEnabled(bool isEnabled) => Journal.Add($"enabled {isEnabled}");

    public static void TrackEvent(AdjustEvent tracked) => Journal.Add($"event {tracked.Token} {Json.Write(tracked.CallbackParameters)}");

    public static void AddSessionParameter(string key, string value, bool isForPartners) =>
        Journal.Add($"parameter {key}={value}{(isForPartners ? " for partners" : "")}");
}

public static class LocalLinks
{
    public static event Action<Uri>? LinkReceived;

    /// <summary>As if the player had followed this link into the game.</summary>
    public static void Open(Uri link) => LinkReceived?.Invoke(link);
}

/// <summary>It takes no pictures.</summary>
public static class LocalRecorder
{
    public static Journal Journal { get; } = new("recorder");

    public static void Start(string projectKey, int frameRate) => Journal.Add($"start {projectKey} {frameRate}");

    public static void TrackEvent(string name) => Journal.Add($"event {name}");

    public static void SetUser(string id) => Journal.Add($"user {id}");

    public static void Stop() => Journal.Add("stop");
}

public static class LocalPush
{
    static LocalPush() => ConsentGate.Refused += Tags.Clear;

    public static event Action<IReadOnlyDictionary<string, object?>>? Clicked;

    public static Journal Journal { get; } = new("push");
    public static Dictionary<string, string> Tags { get; } = [];

    /// <summary>Null until the service has been started.</summary>
    public static string? SubscriptionId { get; private set; }

    public static void Start(string appId)
    {
        Journal.Add($"start {appId}");
        SubscriptionId = "this-desktop";
    }

    public static void Login(string externalId) => Journal.Add($"login {externalId}");

    public static void AddOutcome(string name) => Journal.Add($"outcome {name}");

    public static void AddTag(string key, string value) => ConsentGate.Pass(() => Tags[key] = value);

    /// <summary>As if the player had tapped a push that carries this data.</summary>
    public static void Click(IReadOnlyDictionary<string, object?> additionalData) => Clicked?.Invoke(additionalData);
}
