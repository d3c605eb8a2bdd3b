/*
 * Turns one item of the queue into an entry that can be shown, or into null with a log message
 * that gives the reason. Convert first checks the item and its assets, then lets ContentsOf choose
 * the files for the ad unit, and finally has ChooseStore fill in the store details. ContentsOf
 * relies on Best, which prefers one format over another, and full-screen units go through
 * Fullscreen, which pairs pages with videos.
 */
namespace Pelagon.CrossPromo.WaterfallSource;

/// <summary>
/// Converts the items of a server's answer to waterfall entries, and selects the files that
/// fit the ad unit and the screen. Invalid items are skipped.
/// </summary>
sealed class QueueItemConverter(string queueName, string? campaignId, string bannerHtmlContainer, string platform)
{
    const string Prefix = CrossPromoWaterfallSource.Prefix;
    const string DefaultUtmSource = "tarvok_crosspromo";

    public WaterfallEntry? Convert(QueueItem? item, AdUnit unit)
    {
        if (item is null)
            return Skip("Malformed ad during processing. Queue returned missing element.");
        var (malformed, product) = ($"Malformed ad during processing id: {item.productId}.",
            $"ProductName: {item.productName}. ProductId: {item.productId}");
        if (item.assets is not { Count: > 0 })
            return Skip($"{malformed} The ad does not contain assets, therefore it cannot be displayed and will be skipped.");
        // Null elements are dropped first. An item whose assets all have formats unsuited to this
        // unit ends here too.
        if (ContentsOf([.. item.assets.OfType<QueueAsset>()], unit) is not { Count: > 0 } contents)
            return Skip($"The entry does not have video content! The entry will be skipped. {product} ");
        // One invalid content is enough to reject the whole item, even if others could be shown.
        if (!contents.TrueForAll(content => content.IsValid))
            return Skip($"The entry has malformed data. The entry will be skipped. {product}");
        if (item.clickTargets is null)
        {
            Log.Error($"{Prefix} There is missing a click target. The entry will be skipped! {product}");
            return null;
        }

        // The store fields are still missing here; ChooseStore sets them below.
        var entry = new WaterfallEntry
        {
            targetPlacement = queueName,
            contents = contents,
            displayName = item.productName,
            creationId = unit == AdUnit.Banner ? bannerHtmlContainer : null,
            mediaType = "app",
            appStoreProductPageId = item.clickTargets.appStore?.productPageId,
            webUrl = item.clickTargets.web?.url,
            impressionUrls = item.analytics?.onImpression.Uris(),
            clickUrls = item.analytics?.onClick.Uris(),
            adUnit = unit,
            campaignId = campaignId,
            creativeId = item.creativeId,
            creativeName = item.creativeName,
        };
        // Must come before the next assignment, which copies the bundleId that ChooseStore sets
        // and replaces an empty utmSource with the default.
        if (!entry.ChooseStore(item.clickTargets, platform, Prefix))
            return Skip($"{malformed} The entry will be skipped. The ad could not produce proper clickTarget for platform.");
        (entry.internalId, entry.utmSource) = (entry.bundleId, entry.utmSource is { Length: > 0 } source ? source : DefaultUtmSource);
        Log.Info(() => $"{Prefix} converted waterfall entry {Json.SerializeToString(entry, true)}.");
        return entry;
    }

    static WaterfallEntry? Skip(string reason)
    {
        Log.Warning($"{Prefix} {reason}");
        return null;
    }

    /// <summary>
    /// Returns the assets with the first of the given formats. If there are none, returns those with the next format, and so on.
    /// </summary>
    static List<Asset> Best(List<QueueAsset> assets, params string[] formats) => formats
        .Select(format => assets.FindAll(asset => asset.adUnitFormat == format))
        .FirstOrDefault(found => found.Count > 0)?.ConvertAll(CrossPromoWaterfallSourceUtils.CreateFromQueueModel) ?? [];

    static List<Content> Fullscreen(List<QueueAsset> assets, AdUnit unit)
    {
        // A square screen counts as upright. The format names are then the same twice, which only
        // repeats a search that found nothing.
        var turned = Screen.Width > Screen.Height ? "Landscape" : "";
        // On a 1920 by 1080 screen, an interstitial looks for "htmlInterstitialFormatLandscape"
        // and then for "htmlInterstitialFormat". The unit's enum name is part of the format name,
        // so renaming the enum member would break the match.
        var pages = Best(assets, $"html{unit}Format{turned}", $"html{unit}Format");
        // Chosen independently of the pages, so a landscape page can be paired with an upright
        // video.
        var videos = Best(assets, $"video{unit}Format{turned}", $"video{unit}Format");
        // Zip pairs by position and stops at the shorter list; split ads are then added again
        // without a video. Pages A and B with one video V, where only B is a split ad, give A with
        // V and B alone. Without videos, only split ads remain.
        return
        [
            .. pages.Zip(videos, (page, video) => new Content(page, video)),
            .. pages.Select(page => new Content(page, null)).Where(content => content.IsSplitAd),
        ];
    }

    List<Content> ContentsOf(List<QueueAsset> assets, AdUnit unit) => unit switch
    {
        AdUnit.EmbeddedSquare => Best(assets, "hdEmbeddedFormat").ConvertAll(video => new Content(null, video)),
        AdUnit.Banner => Best(assets, "hdBannerFormat", "sdBannerFormat").ConvertAll(InContainer),
        AdUnit.InteractiveIcon => Best(assets, "bigInteractiveIconsFormat", "smallInteractiveIconsFormat").ConvertAll(InContainer),
        _ => Fullscreen(assets, unit),
    };

    /// <summary>
    /// The container is the page, and the picture takes the place that a video has in other units.
    /// </summary>
    Content InContainer(Asset picture) => new(new Asset(bannerHtmlContainer), picture);
}
