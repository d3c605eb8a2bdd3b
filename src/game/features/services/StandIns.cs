namespace Vexo.Analytics;

// A desktop has none of the outside services. These take their calls, remember the latest, and send nothing anywhere.

public sealed class Journal
{
    const int Length = 200;

    readonly Queue<string> _lines = [];

    public IReadOnlyCollection<string> Lines => _lines;

    public void Add(string line)
    {
        if (_lines.Count == Length)
            _lines.Dequeue();
        _lines.Enqueue(line);
    }
}

public sealed record AdjustEvent(string Token)
{
    public Dictionary<string, string> CallbackParameters { get; } = [];
    public Dictionary<string, string> PartnerParameters { get; } = [];
}

public static class LocalAdjust
{
    public static Journal Journal { get; } = new();

    public static void TrackEvent(AdjustEvent tracked) => Journal.Add($"event {tracked.Token} {Json.Write(tracked.CallbackParameters)}");

    public static void AddSessionParameter(string key, string value, bool isForPartners) =>
        Journal.Add($"parameter {key}={value}{(isForPartners ? " for partners" : "")}");
}

public static class LocalFirebase
{
    public static Journal Journal { get; } = new();

    public static void LogEvent(string name, Dictionary<string, string> parameters) => Journal.Add($"event {name} {Json.Write(parameters)}");

    public static void SetCustomKey(string key, string value) => Journal.Add($"key {key}={value}");
}

public static class LocalPush
{
    public static Journal Journal { get; } = new();
    public static Dictionary<string, string> Tags { get; } = [];

    public static void Login(string externalId) => Journal.Add($"login {externalId}");

    public static void AddOutcome(string name) => Journal.Add($"outcome {name}");

    public static void AddTag(string key, string value) => Tags[key] = value;
}
