namespace Pelagon.StandIns;

public enum LastFetchStatus { Success, Failure, Pending }

/// <summary>Stands in for the remote configuration: its values came with the app.</summary>
public static class LocalRemoteConfig
{
    public const string Resource = "Core/remoteConfig";

    internal static event Action<IReadOnlyList<string>>? Updated;

    /// <summary>How fetches end.</summary>
    public static LastFetchStatus Status { get; set; }

    internal static Dictionary<string, string> AllValues =>
        field ??= Json.DeserializeFromString<Dictionary<string, string>>(Resources.Find<string>(Resource))!;

    /// <summary>Changes values as the service's console would. A running app hears of it in the next frame.</summary>
    public static void Publish(params (string Key, string Value)[] changes)
    {
        foreach (var (key, value) in changes)
            AllValues[key] = value;
        MainThread.Post(() => Updated?.Invoke([.. changes.Select(change => change.Key)]));
    }

    internal static void FetchAndActivate(Action<LastFetchStatus> answer) => MainThread.Post(() => answer(Status));
}
