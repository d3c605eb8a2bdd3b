using Pelagon.StandIns;

namespace Vexo.Analytics;

// A desktop has none of the outside services. These take their calls, note them in the log if the player agrees, and send nothing
// anywhere.

public static class LocalAdjust
{
    /// <summary>Nobody advertised this install.</summary>
    public static AdjustAttribution Attribution { get; } = new() { network = "Organic", trackerName = "Organic" };

    public static void Start(string appToken, AdjustEnvironment environment) => Write($"start {appToken} {environment}");

    public static void SetEnabled(bool isEnabled) => Write($"enabled {isEnabled}");

    public static void TrackEvent(AdjustEvent tracked) => Write($"event {tracked.Token} {Json.Write(tracked.CallbackParameters)}");

    public static void AddSessionParameter(string key, string value, bool isForPartners) =>
        Write($"parameter {key}={value}{(isForPartners ? " for partners" : "")}");

    static void Write(string line) => Journal.Write($"Install attribution stand-in: {line}");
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
    public static void Start(string projectKey, int frameRate) => Write($"start {projectKey} {frameRate}");

    public static void TrackEvent(string name) => Write($"event {name}");

    public static void SetUser(string id) => Write($"user {id}");

    public static void Stop() => Write("stop");

    static void Write(string line) => Journal.Write($"Recorder stand-in: {line}");
}

public static class LocalPush
{
    static LocalPush() => ConsentGate.Refused += Tags.Clear;

    public static event Action<IReadOnlyDictionary<string, object?>>? Clicked;

    public static Dictionary<string, string> Tags { get; } = [];

    /// <summary>Null until the service has been started.</summary>
    public static string? SubscriptionId { get; private set; }

    public static void Start(string appId)
    {
        Write($"start {appId}");
        SubscriptionId = "this-desktop";
    }

    public static void Login(string externalId) => Write($"login {externalId}");

    public static void AddOutcome(string name) => Write($"outcome {name}");

    public static void AddTag(string key, string value) => ConsentGate.Pass(() => Tags[key] = value);

    /// <summary>As if the player had tapped a push that carries this data.</summary>
    public static void Click(IReadOnlyDictionary<string, object?> additionalData) => Clicked?.Invoke(additionalData);

    static void Write(string line) => Journal.Write($"Push stand-in: {line}");
}
