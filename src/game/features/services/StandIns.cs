using Pelagon.StandIns;

namespace Vexo.Analytics;

// These classes stand in for outside services that don't exist on a desktop. They send nothing.

public static class LocalAdjust
{
    /// <summary>Where the install comes from: "Organic" means that no advert has led to it.</summary>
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

    /// <summary>Acts as if the player had followed this link into the game.</summary>
    public static void Open(Uri link) => LinkReceived?.Invoke(link);
}

/// <summary>Stands in for a screen recorder.</summary>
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

    /// <summary>The id of this device at the push service. Null until <see cref="Start"/> is called.</summary>
    public static string? SubscriptionId { get; private set; }

    public static void Start(string appId)
    {
        Write($"start {appId}");
        SubscriptionId = "this-desktop";
    }

    public static void Login(string externalId) => Write($"login {externalId}");

    public static void AddOutcome(string name) => Write($"outcome {name}");

    public static void AddTag(string key, string value) => ConsentGate.Pass(() => Tags[key] = value);

    /// <summary>Acts as if the player had tapped a push message with this data.</summary>
    public static void Click(IReadOnlyDictionary<string, object?> additionalData) => Clicked?.Invoke(additionalData);

    static void Write(string line) => Journal.Write($"Push stand-in: {line}");
}
