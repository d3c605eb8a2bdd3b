using Pelagon.Web;

namespace Pelagon.CrossPromo.WaterfallSource;

public enum EmulatedStore { GooglePlay, AmazonApps, SamsungGalaxy }

public sealed class CrossPromoWaterfallSourceConfigNode : ConfigNode
{
    public const string QueueApiRoute = "/api/runtime/queue";
    public const string MoreGamesApiRoute = "/api/runtime/MoreGamesQueue";
    public const string SkAdNSignatureApiRoute = "api/get-skad-signature";
    public const string WhitelistsApiRoute = "api/Whitelists/{productId}";

    /// <summary>The game's own server. The URL is relative, because the server's port is different in each run.</summary>
    public const string ProductionServerUrl = "/";

    public bool useProductionServer = true;
    public string customServerUrl = "";
    public bool queryForBanners = true;
    public bool queryForEmbeddedSquare = true;
    public bool queryForInterstitials = true;
    public bool queryForRewarded = true;
    public bool queryForMoreGames;
    public bool queryForInteractiveIcons = true;

    /// <summary>The web page that surrounds banners and icons, as an absolute URL or as a path on the server.</summary>
    public string bannerHtmlContainer = "/templates/banner-container.html";

    /// <summary>Whether the app pretends to come from the store in emulatedTargetStore. Works only in debug builds.</summary>
    public bool emulateTargetStore;
    public EmulatedStore emulatedTargetStore;

    public override string Key => nameof(CrossPromoWaterfallSourceConfigNode);

    internal IEnumerable<AdUnit> QueriedUnits =>
        from each in new (AdUnit Unit, bool IsQueried)[]
        {
            (AdUnit.Banner, queryForBanners), (AdUnit.EmbeddedSquare, queryForEmbeddedSquare), (AdUnit.Rewarded, queryForRewarded),
            (AdUnit.Interstitial, queryForInterstitials), (AdUnit.InteractiveIcon, queryForInteractiveIcons),
        }
        where each.IsQueried
        select each.Unit;

    public List<string> GetSupportedAdUnits() => [.. QueriedUnits.Select(CrossPromoWaterfallSourceUtils.GetAdUnitTypeString)];

    /// <summary>
    /// Returns the URL of the server that supplies the adverts. If that is the game's own server, waits until it is running.
    /// </summary>
    public Task<string> ServiceUrl()
    {
        if (!useProductionServer && string.IsNullOrEmpty(customServerUrl))
            Log.Warning("Custom server url is empty. Will use production server url instead.");
        return ContentHost.Resolve(useProductionServer ? ProductionServerUrl : customServerUrl);
    }
}
