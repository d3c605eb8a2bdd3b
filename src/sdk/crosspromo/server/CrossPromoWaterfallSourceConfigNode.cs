using Pelagon.Web;

namespace Pelagon.CrossPromo.WaterfallSource;

public enum EmulatedStore { GooglePlay, AmazonApps, SamsungGalaxy }

public sealed class CrossPromoWaterfallSourceConfigNode : ConfigNode
{
    public const string QueueApiRoute = "/api/runtime/queue";
    public const string MoreGamesApiRoute = "/api/runtime/MoreGamesQueue";
    public const string SkAdNSignatureApiRoute = "api/get-skad-signature";
    public const string WhitelistsApiRoute = "api/Whitelists/{productId}";

    /// <summary>The game's own server, whose port changes from start to start.</summary>
    public const string ProductionServerUrl = "/";

    public bool useProductionServer = true;
    public string customServerUrl = "";
    public bool queryForBanners = true;
    public bool queryForEmbeddedSquare = true;
    public bool queryForInterstitials = true;
    public bool queryForRewarded = true;
    public bool queryForMoreGames;
    public bool queryForInteractiveIcons = true;

    /// <summary>The page around banners and icons: a whole address, or a path on the service.</summary>
    public string bannerHtmlContainer = "/templates/banner-container.html";

    /// <summary>Only in a debug build.</summary>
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

    /// <summary>Ends once the game's server listens, if that is the one.</summary>
    public Task<string> ServiceUrl()
    {
        if (!useProductionServer && string.IsNullOrEmpty(customServerUrl))
            Log.Warning("Custom server url is empty. Will use production server url instead.");
        return ContentHost.Resolve(useProductionServer ? ProductionServerUrl : customServerUrl);
    }
}
