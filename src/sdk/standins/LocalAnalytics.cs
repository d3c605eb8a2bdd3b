/*
 * Turns analytics calls into log lines that pass two checks: first the switch kept here, then the
 * consent gate behind Journal.Write, which can hold a line until the player answers. Callers that
 * ask for a status or an id get it through a callback posted to the main thread.
 */
namespace Pelagon.StandIns;

public enum DependencyStatus { Available, Unavailable }

/// <summary>A stand-in for the analytics service. It sends nothing, but writes events to the log if the player has consented.</summary>
public static class LocalAnalytics
{
    static bool _isEnabled = true;

    public static DependencyStatus Dependencies { get; set; }

    public static void LogEvent<T>(string name, IReadOnlyDictionary<string, T>? parameters) =>
        Write($"event {name}{Journal.Describe(parameters)}");

    public static void SetUserProperty(string name, string value) => Write($"property {name}={value}");

    public static void SetUserId(string id) => Write($"user {id}");

    public static void SetSessionTimeout(TimeSpan timeout) => Write($"sessions end after {timeout}");

    internal static void SetCollectionEnabled(bool isEnabled) => _isEnabled = isEnabled;

    internal static void CheckAndFixDependencies(Action<DependencyStatus> answer) => MainThread.Post(() => answer(Dependencies));

    internal static void GetInstanceId(Action<string> answer) => MainThread.Post(() => answer(Journal.IdFor(OutsideService.Analytics)));

    static void Write(string line)
    {
        // Tested at the time of the call, so a line dropped here doesn't return when collection is
        // enabled later.
        if (_isEnabled)
            Journal.Write($"Analytics stand-in: {line}");
    }
}
