namespace Pelagon.StandIns;

public enum LastFetchStatus { Success, Failure, Pending }

/// <summary>A stand-in for the remote configuration. Its values are shipped with the app.</summary>
public static class LocalRemoteConfig
{
    public const string Resource = "Core/remoteConfig";

    internal static event Action<IReadOnlyList<string>>? Updated;

    /// <summary>The result that every fetch reports.</summary>
    public static LastFetchStatus Status { get; set; }

    internal static Dictionary<string, string> AllValues =>
        field ??= Json.DeserializeFromString<Dictionary<string, string>>(Resources.Find<string>(Resource))!;

    /// <summary>Changes values while the app runs, as the real service could. Listeners are called in the next frame.</summary>
    public static void Publish(params (string Key, string Value)[] changes)
    {
        foreach (var (key, value) in changes)
            AllValues[key] = value;
        MainThread.Post(() => Updated?.Invoke([.. changes.Select(change => change.Key)]));
    }

    internal static void FetchAndActivate(Action<LastFetchStatus> answer) => MainThread.Post(() => answer(Status));
}
