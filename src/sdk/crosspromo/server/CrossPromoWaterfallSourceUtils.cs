/*
 * Translates the game's settings into the words the server uses, and parts of its answers into
 * store details. The result of GetPlatformID runs through the code: it goes into a query as osType
 * and into the click targets, and MoreGamesWaterfallSource later hands it to ChooseStore, which
 * picks the matching store page. The vendor chosen there decides which form of link AndroidStore
 * builds.
 */
using Pelagon.ApplicationMetadata;
using Pelagon.CrossPromo.Android;

namespace Pelagon.CrossPromo.WaterfallSource;

public static class CrossPromoWaterfallSourceUtils
{
    /// <summary>
    /// These strings are sent to the server and are also compared in ChooseStore and VendorOf, so
    /// they must stay in step with what the server expects.
    /// </summary>
    const string Android = "android", Amazon = "amazon", Samsung = "samsung";

    public static string GetAdUnitTypeString(AdUnit adUnit) => adUnit switch
    {
        AdUnit.EmbeddedSquare => "embedded",
        AdUnit.Banner => "banner",
        AdUnit.Interstitial => "interstitial",
        AdUnit.Rewarded => "rewarded",
        AdUnit.InteractiveIcon => "interactiveIcons",
        _ => "unknown",
    };

    /// <summary>
    /// The emulated store counts only if the build is a debug build and the switch is on; otherwise
    /// the result is "android", whatever emulatedTargetStore holds.
    /// </summary>
    public static string GetPlatformID(this CrossPromoWaterfallSourceConfigNode config) =>
        (Device.IsDebugBuild && config.emulateTargetStore ? config.emulatedTargetStore : EmulatedStore.GooglePlay) switch
        {
            EmulatedStore.GooglePlay => Android,
            EmulatedStore.AmazonApps => Amazon,
            EmulatedStore.SamsungGalaxy => Samsung,
            var other => throw new ArgumentException($"Could not match store {other}."),
        };

    /// <summary>
    /// "android" is included for each platform, because ChooseStore falls back to that store.
    /// Distinct removes the repetition: Google Play gives android and web, Amazon gives android,
    /// amazon and web.
    /// </summary>
    public static List<string> GetSupportedClickTargets(this CrossPromoWaterfallSourceConfigNode config) =>
        [.. new[] { Android, config.GetPlatformID(), "web" }.Distinct()];

    public static string GetVendorBundleId(this CrossPromoWaterfallSourceConfigNode config) => VendorOf(config.GetPlatformID());

    /// <summary>
    /// The first match wins, and letter case is ignored. Returns null if no asset has the format.
    /// </summary>
    public static QueueAsset? GetFromAssets(IEnumerable<QueueAsset> assets, string format) =>
        assets.FirstOrDefault(asset => string.Equals(asset.adUnitFormat, format, StringComparison.CurrentCultureIgnoreCase));

    public static Asset CreateFromQueueModel(QueueAsset asset) =>
        new(asset.url, new AssetInfo(asset.adUnitFormat, asset.assetId, asset.originalName, asset.size, asset.isSplitScreen));

    /// <summary>Creates the data about the game and the device that every request to the server contains.</summary>
    internal static CrossPromoWaterfallQuery CreateQuery(
        this CrossPromoWaterfallSourceConfigNode config, string appId, string idfa) => new()
        {
            productId = appId,
            idfa = idfa,
            userCountry = SystemLocaleProvider.Region,
            userRegion = SystemLocaleProvider.Region,
            resolution = new() { width = Screen.Width, height = Screen.Height },
            osType = config.GetPlatformID(),
            supportedClickTargets = config.GetSupportedClickTargets(),
            deviceModel = Device.Model,
        };

    /// <summary>
    /// Sets the store page of a promoted game: the one in the platform's own store, or else the one
    /// in the default store. Returns false if there is neither.
    /// </summary>
    internal static bool ChooseStore(this PromotedApp app, CrossPromoClickTarget? targets, string platform, string logPrefix)
    {
        // Stays null on Android too, where the Google Play target below is the regular choice and
        // not a fallback.
        var own = platform switch { Amazon => targets?.amazonStore, Samsung => targets?.samsungStore, _ => null };
        // The vendor follows the store that was found, not the platform. On Amazon without an
        // amazonStore target, the result is the Google Play target with the default vendor, so
        // page and vendor still belong together.
        var (target, vendor) = (own ?? targets?.googlePlay, VendorOf(own is null ? Android : platform));
        // Leaves before anything is assigned, so the app keeps its old values.
        if (target is null)
            return false;
        if (platform != Android && vendor == PromotedApp.DefaultVendor)
        {
            Log.Info($"{logPrefix} Source platform is {platform}, but click targets for this platform were not included. "
                + "Defaulting to Google Play Store.");
        }
        (app.bundleId, app.vendorBundleId, app.storeUrl) = (target.bundleId, vendor, target.url);
        (app.useDefaultPage, app.utmSource) = (target.useDefaultPage, target.utmSource);
        return true;
    }

    /// <summary>
    /// A null list stays null, so that callers can choose their own default; null items and items
    /// without a uri are dropped.
    /// </summary>
    internal static List<string>? Uris(this List<CrossPromoAnalyticsItem?>? items) =>
        items?.Select(item => item?.uri).OfType<string>().ToList();

    static string VendorOf(string platform) =>
        platform switch { Amazon => AndroidStore.AmazonVendor, Samsung => AndroidStore.SamsungVendor, _ => PromotedApp.DefaultVendor };
}
