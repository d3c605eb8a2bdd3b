/*
 * Adds up advert revenue across app starts and sends events when the sum passes fixed or remotely
 * configured thresholds. An impression enters through TrackAdImpression, which reports it and
 * hands its revenue to Count. Count raises the stored sum, then asks three ladders and the dynamic
 * threshold what has newly been passed. Apply takes over remote options and can run repeatedly,
 * while Forget puts the sum and the ladders back to the start.
 */
using System.Globalization;
using Pelagon.Advertisements;
using Pelagon.Attribution;
using Pelagon.Facebook;
using Pelagon.Firebase;
using Pelagon.StandIns;

namespace Pelagon.BusinessLogic;

/// <summary>
/// Reports each advert that is shown, and when the total advert revenue reaches a threshold. Some names below call such a threshold a
/// floor.
/// </summary>
sealed class AdImpressionTracking
{
    public const string AdSourceKey = "NVSDK_ad_source";
    const string Tag = nameof(AdImpressionTracking);
    const double DefaultDynamicThreshold = 0.05;
    const double HighestPurchaseFloor = 1;

    readonly LifetimeRevenue _lifetimeRevenue = new("NV_LIFETIME_REVENUE");
    readonly Ladder _revenueFirebaseFloors;
    readonly Ladder _revenueMmpFloors;
    readonly Ladder _fbImpressionFloors;
    SourceLists _mmpLists = new([], []);
    SourceLists _facebookLists = new([], []);
    double _dynamicAdRevenueThreshold = DefaultDynamicThreshold;
    bool _dynamicAdRevenueReached;

    // The remote configuration can only turn these options on, never off.
    bool _dynamicAdRevenueFacebook;
    bool _dynamicAdRevenueMmp;
    bool _fbTrackingAdImpressionOn;
    bool _fbTrackingImpressionAsPurchaseOn;
    bool _mmpTrackingImpressionOn;

    public AdImpressionTracking()
    {
        // The sum comes from the settings, so thresholds that an earlier session reached start as
        // passed and aren't reported again.
        _dynamicAdRevenueReached = _lifetimeRevenue.Sum >= _dynamicAdRevenueThreshold;
        _revenueFirebaseFloors = new Ladder(_lifetimeRevenue.Sum, 0, 0.1, 0.2, 0.3, 0.4, 0.5, 1, 2);
        _revenueMmpFloors = new Ladder(_lifetimeRevenue.Sum, 0, 0.3, 0.4, 0.5, 0.7, 1, 2);
        _fbImpressionFloors = new Ladder(
            _lifetimeRevenue.Sum, 0, 0.1, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8, 0.9, 1, 1.5, 2, 2.5, 3, 3.5, 4, 4.5, 5, 10, 20, 50);
    }

    static IFirebaseService? Analytics => Core.GetService<IFirebaseService>();
    static IAttributionService? Attribution => Core.GetService<IAttributionService>();
    static IFacebookService? Social => Core.GetService<IFacebookService>();

    public void Apply(RemoteValues remote)
    {
        _facebookLists = new SourceLists(remote.List("FB_REVENUE_WHITELIST"), remote.List("FB_REVENUE_BLACKLIST"));
        _mmpLists = new SourceLists(remote.List("AF_REVENUE_WHITELIST"), remote.List("AF_REVENUE_BLACKLIST"));
        _dynamicAdRevenueFacebook |= remote.IsOn("AD_REVENUE_DYNAMIC_FB");
        _dynamicAdRevenueMmp |= remote.IsOn("AD_REVENUE_DYNAMIC_MMP");
        _fbTrackingAdImpressionOn |= remote.IsOn("FB_TRACKING_AD_IMPRESSION");
        _fbTrackingImpressionAsPurchaseOn |= remote.IsOn("FB_TRACKING_IMPRESSION");
        _mmpTrackingImpressionOn |= remote.IsOn("AF_TRACKING_IMPRESSION");
        if (!_dynamicAdRevenueFacebook && !_dynamicAdRevenueMmp)
            return;
        // A missing value keeps the current threshold, while text that isn't a number gives 0.05.
        if (remote["AD_REVENUE_DYNAMIC_THRESHOLD"] is { } threshold)
            _dynamicAdRevenueThreshold = RemoteValues.Number(threshold) ?? DefaultDynamicThreshold;
        // A sum that is already at the new threshold counts as reported: with a sum of 0.30, a
        // threshold of 0.20 sends nothing, while 0.50 is still to come.
        _dynamicAdRevenueReached = _lifetimeRevenue.Sum >= _dynamicAdRevenueThreshold;
    }

    /// <summary>Can be called from any thread.</summary>
    public void TrackAdImpression(IAdImpressionInfo info)
    {
        // Count changes the sum, the ladders and a flag without a lock, so it goes to the main
        // thread. The two reports below are made on the calling thread.
        ThreadUtility.ExecuteOnMainThread(() => ConsentGate.Pass(() => Count(info.Revenue)));
        Analytics?.LogEvent("ad_impression", new Dictionary<string, object?>
        {
            ["ad_platform"] = info.Mediation == "LevelPlay" ? "ironSource" : "appLovinMAX",
            ["ad_source"] = info.AdNetwork ?? "",
            ["ad_format"] = info.AdFormat ?? "",
            ["ad_unit_name"] = info.Placement ?? "",
            ["currency"] = "USD",
            ["value"] = info.Revenue,
        });
        var mediation = info.Mediation switch
        {
            "LevelPlay" => AdRevenueMediation.EngineLevelPlay,
            "AlMAX" => AdRevenueMediation.AppLovinMax,
            _ => AdRevenueMediation.Custom,
        };
        Attribution?.LogAdRevenue(
            info.AdNetwork ?? "", mediation, info.Revenue, "USD", new Dictionary<string, string> { ["ad_unit"] = info.AdFormat ?? "" });
    }

    public void Forget()
    {
        _lifetimeRevenue.Forget();
        _revenueFirebaseFloors.Descend();
        _revenueMmpFloors.Descend();
        _fbImpressionFloors.Descend();
        _dynamicAdRevenueReached = false;
        Settings.Delete(AdSourceKey);
    }

    /// <summary>
    /// Turns the decimal point into an underscore for event names: 0.1 gives 0_1, or 0_10 with F2.
    /// The invariant culture makes sure that there is a point to replace.
    /// </summary>
    static string Text(double floor, string format = "R") => floor.ToString(format, CultureInfo.InvariantCulture).Replace('.', '_');

    void Count(double revenue)
    {
        // An impression that comes before the SDK is ready is left out here, whereas LogEvent
        // alone would queue it.
        if (_fbTrackingAdImpressionOn && Social is { IsSdkInitialized: true } social)
        {
            Log.Info($"{Tag} :: SentAdImpressionEventToFacebook :: AdImpression with revenue = {revenue}");
            social.LogEvent("AdImpression", (float)revenue, new Dictionary<string, object?> { ["fb_currency"] = "USD" });
        }
        _lifetimeRevenue.Add(revenue);
        // The comparison is strict here and for the attribution floors, but not for Facebook: a
        // sum of exactly 0.5 passes the 0.5 floor only there. A rise from 0.05 to 0.25 returns 0.1
        // and 0.2 together.
        foreach (var floor in _revenueFirebaseFloors.Climb(step => _lifetimeRevenue.Sum > step))
            Analytics?.LogEventOnce($"ad_revenue_over_{Text(floor)}");
        foreach (var floor in _revenueMmpFloors.Climb(step => _lifetimeRevenue.Sum > step))
        {
            // Climb has already moved past this floor, so a report that is held back here isn't
            // made up for when the option is turned on later.
            if (_mmpTrackingImpressionOn && _mmpLists.Pass("IsMmpWhitelisted"))
                Attribution?.SendEvent($"ad_revenue_over_{Text(floor)}");
        }
        SendDynamicEvents();
        _fbImpressionFloors.Climb(step => _lifetimeRevenue.Sum >= step).ForEach(SendFloorToFacebook);
    }

    void SendDynamicEvents()
    {
        if (_dynamicAdRevenueReached || _lifetimeRevenue.Sum < _dynamicAdRevenueThreshold)
            return;
        // Becomes true only if an option is on. It then blocks both events until Apply or Forget
        // sets it anew.
        _dynamicAdRevenueReached = _dynamicAdRevenueFacebook || _dynamicAdRevenueMmp;
        if (_dynamicAdRevenueFacebook)
            Social?.LogEvent("ad_revenue_dynamic_fb");
        if (_dynamicAdRevenueMmp)
            Attribution?.SendEvent("ad_revenue_dynamic_mmp");
    }

    void SendFloorToFacebook(double floor)
    {
        if (!_facebookLists.Pass("IsFbWhitelisted") || Social is not { } social)
            return;
        social.LogEvent($"ad_revenue_{Text(floor, "F2")}_usd");
        // The ten floors from 0.1 to 1 each log a purchase of 0.1, which adds up to 1 dollar at
        // the last of them. LogPurchase doesn't queue as LogEvent does, so it needs an initialized
        // SDK.
        if (floor > HighestPurchaseFloor || !_fbTrackingImpressionAsPurchaseOn || !social.IsSdkInitialized)
            return;
        social.LogPurchase(0.1f, "USD");
        Log.Info($"{Tag} :: SentImpressionToFacebook :: Log Purchase 0.1$");
    }

    /// <summary>Limits reports to players who came from certain ad networks.</summary>
    sealed record SourceLists(string[] Whitelist, string[] Blacklist)
    {
        /// <summary>
        /// The blacklist wins over the whitelist, and an empty whitelist lets all other sources
        /// through. A player without a stored source is checked as "unknown", which a filled
        /// whitelist must contain to let that player pass. Upper and lower case matter.
        /// </summary>
        public bool Pass(string check)
        {
            var source = Settings.GetString(AdSourceKey, "unknown");
            var passes = !Blacklist.Contains(source) && (Whitelist.Length == 0 || Whitelist.Contains(source));
            Log.Info($"{Tag} :: {check} :: source=>{source} :: isWhitelisted=>{passes}");
            return passes;
        }
    }
}
