/*
 * Listens to the attribution service and the advert controllers, and turns what they raise into
 * analytics events. The constructor first handles a conversion result that has already arrived,
 * then subscribes to later ones, and Dispose removes the subscriptions. The ad network found in
 * the conversion data is stored in the settings, where AdImpressionTracking reads it to filter its
 * reports.
 */
using Pelagon.Advertisements;
using Pelagon.Attribution;
using Pelagon.Firebase;
using Pelagon.StandIns;

namespace Pelagon.BusinessLogic;

/// <summary>Reports to analytics which ad network and campaign brought the player, and which adverts were shown or failed.</summary>
sealed class BasicAnalyticsTracking : IDisposable
{
    const string RewardedAdType = "rewarded";
    const string InterstitalAdType = "interstitial";
    const float TabletInches = 7;

    readonly IFirebaseService? _analytics = Core.GetService<IFirebaseService>();
    readonly IAttributionService? _attribution = Core.GetService<IAttributionService>();
    readonly IInterstitialController? _interstitial = Core.GetService<IAdvertisementsService>()?.GetInterstitialController();
    readonly IRewardedController? _rewarded = Core.GetService<IAdvertisementsService>()?.GetRewardedController();

    public BasicAnalyticsTracking()
    {
        // The diagonal in pixels divided by the pixel density gives inches: 1080 by 2400 at 400
        // dpi is about 6.6, which is below 7, so the event is sent.
        if (Screen.Size.Length() / Screen.Dpi < TabletInches)
            _analytics?.LogEventOnce("no_tablet");
        // A result that came before this object existed is read from the status, because the
        // subscriptions below are made only afterwards.
        if (_attribution is { ConversionDataStatus: ConversionStatus.Received, ConversionData: { } data })
            OnConversionData(data);
        if (_attribution is { ConversionDataStatus: ConversionStatus.Failed })
            OnConversionFailed("Error conversion status have status failed.");
        _attribution?.ConversionDataReceived += OnConversionData;
        _attribution?.ConversionDataFailed += OnConversionFailed;
        _interstitial?.Finished += OnFinished;
        _rewarded?.Ready += OnRewardedReady;
        _rewarded?.Finished += OnFinished;
    }

    public void Dispose()
    {
        _attribution?.ConversionDataReceived -= OnConversionData;
        _attribution?.ConversionDataFailed -= OnConversionFailed;
        _interstitial?.Finished -= OnFinished;
        _rewarded?.Ready -= OnRewardedReady;
        _rewarded?.Finished -= OnFinished;
    }

    static void OnConversionData(IReadOnlyDictionary<string, object?> data)
    {
        var origin = Origin.Of(data);
        origin.TellAnalytics();
        // Without a network in the data, the source stored earlier stays in place.
        if (origin.AdNetwork is { } source)
            ConsentGate.Pass(() => Settings.SetString(AdImpressionTracking.AdSourceKey, source));
    }

    static void OnConversionFailed(string error)
    {
        Log.Warning($"{nameof(BasicAnalyticsTracking)} :: ConversionDataFail :: Fail to received conversion data with error => {error}");
        new Origin("unknown", Campaign: null).TellAnalytics();
    }

    void OnRewardedReady() => Send("ad_fill", new() { ["ad_type"] = RewardedAdType });

    void OnFinished(IAdResult result)
    {
        // Both controllers share this handler, so the type of the result has to tell the formats
        // apart.
        var (type, placement) = (result is IRewardedAdResult ? RewardedAdType : InterstitalAdType, result.Placement ?? "");
        Send(result.WasSuccess ? "ad" : "ad_fail", new() { ["ad_type"] = type, ["ad_location"] = placement });
        // A rewarded advert that succeeds sends two events, ad and ad_video.
        if (result.WasSuccess && type == RewardedAdType)
            Send("ad_video", new() { ["ad_location"] = placement });
    }

    void Send(string name, Dictionary<string, object?> parameters) => _analytics?.LogEvent(name, parameters);
}
