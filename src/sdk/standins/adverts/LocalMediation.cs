namespace Pelagon.StandIns;

/// <summary>A stand-in for the advert network. It has one built-in advert of each kind, and sends nothing.</summary>
public static class LocalMediation
{
    // The reward that the network reports for a watched advert. It is only logged: the game's server decides what the player really gets.
    internal const string RewardName = "sample";
    internal const int RewardAmount = 1;

    static Action? _waitingLoads;

    /// <summary>Raised once for each advert that is shown.</summary>
    internal static event Action<MediatedAd>? ImpressionDataReady;

    public static MediatedFullscreen Interstitial { get; } = new("interstitial", seconds: 0);
    public static MediatedFullscreen Rewarded { get; } = new("rewarded", AdvertCard.RewardSeconds);
    public static MediatedBanner Banner { get; } = new();
    public static bool IsInitialized { get; private set; }

    /// <summary>Whether the player has consented; null until the network has been told.</summary>
    public static bool? HasConsent { get; internal set; }

    internal static void Initialize(string appKey, Action completed) => MainThread.Post(() =>
    {
        Write($"started with the key {appKey}");
        IsInitialized = true;
        Guarded.Each(completed + Interlocked.Exchange(ref _waitingLoads, null));
    });

    internal static void Configure(string segmentName, bool adaptersDebug, bool tracksNetworkState) =>
        Write($"segment {segmentName}, adapters' debugging {adaptersDebug}, tracking of the network's state {tracksNetworkState}");

    internal static void SetMetaData(string key, string value) => Write($"{key}={value}");

    internal static void SetUserId(string id) => Write($"user {id}");

    internal static void ValidateIntegration() => Write("there are no adapters to validate");

    internal static void LaunchTestSuite() => EngineLog.Info("Mediation stand-in: there is no test suite.");

    internal static void WhenInitialized(Action load)
    {
        if (IsInitialized)
            load();
        else
            _waitingLoads += load;
    }

    internal static void CountImpression(MediatedAd ad) => MainThread.Post(() => ImpressionDataReady?.Invoke(ad));

    static void Write(string line) => Journal.Write($"Mediation stand-in: {line}");
}
