/*
 * Keeps a local copy of the remote config values and reports changes to it. FetchRemoteConfig
 * replaces the whole copy after a successful fetch, whereas OnUpdated, which runs when the source
 * announces changed keys, overwrites just those. FetchRemoteConfigAsync wraps the callback version
 * in a task. Initialize listens for updates but starts no fetch, so the copy stays empty until a
 * caller fetches or an update arrives.
 */
using Pelagon.StandIns;
using Values = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Pelagon.Firebase;

/// <summary>Raises all events and calls all callbacks on the main thread.</summary>
[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IFirebaseRemoteConfigService : ICoreService
{
    event Action? FirebaseRemoteConfigInitializedSuccessful;
    event Action<Values>? RemoteConfigLoadingSucceeded;
    event Action? RemoteConfigLoadingFailed;

    /// <summary>Raised with all values, and with the keys of those that have changed.</summary>
    event Action<Values, IReadOnlyList<string>>? RemoteConfigUpdated;

    bool IsRemoteConfigInitialized { get; }
    bool IsRemoteConfigLoaded { get; }
    bool IsFetching { get; }

    /// <summary>Always the same dictionary, which is updated in place when values change.</summary>
    Values RemoteConfig { get; }

    void FetchRemoteConfig(Action<Values>? success = null, Action? failure = null);

    /// <summary>Returns the fetched values, or the previous ones if the fetch fails.</summary>
    Task<Values> FetchRemoteConfigAsync();
}

[RequiredServices(typeof(IFirebaseService))]
public sealed class FirebaseRemoteConfigService : CoreService, IFirebaseRemoteConfigService
{
    readonly Dictionary<string, string> _remoteConfig = [];
    /// <summary>
    /// A count and not a flag, so that with two overlapping fetches IsFetching stays true until
    /// both have ended.
    /// </summary>
    int _runningFetches;

    public event Action? FirebaseRemoteConfigInitializedSuccessful;
    public event Action<Values>? RemoteConfigLoadingSucceeded;
    public event Action? RemoteConfigLoadingFailed;
    public event Action<Values, IReadOnlyList<string>>? RemoteConfigUpdated;

    public bool IsRemoteConfigInitialized { get; private set; }
    /// <summary>
    /// Stays true when a later fetch fails, because the earlier values are kept. An update through
    /// OnUpdated doesn't set it.
    /// </summary>
    public bool IsRemoteConfigLoaded { get; private set; }
    public bool IsFetching => _runningFetches > 0;
    public Values RemoteConfig => _remoteConfig;

    public void FetchRemoteConfig(Action<Values>? success = null, Action? failure = null)
    {
        _runningFetches++;
        LocalRemoteConfig.FetchAndActivate(status =>
        {
            // Lowered before the callbacks run, so that IsFetching no longer counts this fetch
            // when they read it.
            _runningFetches--;
            if (status != LastFetchStatus.Success)
            {
                Guarded.Each(RemoteConfigLoadingFailed + failure);
                return;
            }
            // Emptying the copy first removes keys that the new config no longer has.
            _remoteConfig.Clear();
            Copy(LocalRemoteConfig.AllValues.Keys);
            IsRemoteConfigLoaded = true;
            Guarded.Each(RemoteConfigLoadingSucceeded + success, RemoteConfig);
        });
    }

    public Task<Values> FetchRemoteConfigAsync()
    {
        var fetched = new TaskCompletionSource<Values>();
        // Both outcomes set a result, so awaiting the task doesn't reveal that a fetch failed.
        FetchRemoteConfig(fetched.SetResult, () => fetched.SetResult(RemoteConfig));
        return fetched.Task;
    }

    protected override void Initialize()
    {
        LocalRemoteConfig.Updated += OnUpdated;
        // Set before the event, so that its handlers already see true.
        IsRemoteConfigInitialized = true;
        Guarded.Each(FirebaseRemoteConfigInitializedSuccessful);
    }

    protected override void Deinitialize()
    {
        LocalRemoteConfig.Updated -= OnUpdated;
        IsRemoteConfigInitialized = false;
    }

    void OnUpdated(IReadOnlyList<string> keys)
    {
        Copy(keys);
        RemoteConfigUpdated?.Invoke(RemoteConfig, keys);
    }

    void Copy(IEnumerable<string> keys)
    {
        foreach (var key in keys)
            _remoteConfig[key] = LocalRemoteConfig.AllValues[key];
    }
}
