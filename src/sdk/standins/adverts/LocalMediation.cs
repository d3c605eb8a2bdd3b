namespace Pelagon.StandIns;

/// <summary>Stands in for the network that sells adverts. It has one of each kind, built in, and sends nothing anywhere.</summary>
public static class LocalMediation
{
    // What the network says a watched advert is worth. The game's server decides the real prize.
    internal const string RewardName = "sample";
    internal const int RewardAmount = 1;

    static Action? _waitingLoads;

    /// <summary>Once for each advert that is shown.</summary>
    internal static event Action<MediatedAd>? ImpressionDataReady;

    public static MediatedFullscreen Interstitial { get; } = new("interstitial", seconds: 0);
    public static MediatedFullscreen Rewarded { get; } = new("rewarded", AdvertCard.RewardSeconds);
    public static MediatedBanner Banner { get; } = new();
    public static bool IsInitialized { get; private set; }

    /// <summary>Null until it has been told.</summary>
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
