/*
 * Describes where a click on a promoted game can lead, for each store or the web, and which
 * tracking calls belong to clicks and impressions. The queue items of the waterfall response
 * contain these types and are filled from JSON, so the field names are part of the format agreed
 * with the server.
 */
namespace Pelagon.CrossPromo;

public sealed class CrossPromoClickTarget
{
    public CrossPromoAppStoreClickTarget? appStore;
    public CrossPromoWebTarget? web;
    public CrossPromoAndroidTarget? googlePlay;
    public CrossPromoAndroidTarget? amazonStore;
    public CrossPromoAndroidTarget? samsungStore;
}

public class CrossPromoWebTarget
{
    public string? url;
}

public sealed class CrossPromoAppStoreClickTarget : CrossPromoWebTarget
{
    public bool useDefaultPage;
    public string? appleId;
    public string? productPageId;
}

public sealed class CrossPromoAndroidTarget : CrossPromoWebTarget
{
    public bool useDefaultPage;
    public string? bundleId;
    public string? utmSource;
}

public sealed class CrossPromoAnalytics
{
    public List<CrossPromoAnalyticsItem?>? onClick;
    public List<CrossPromoAnalyticsItem?>? onImpression;
}

public sealed class CrossPromoAnalyticsItem
{
    public string? uri;
    public string? method;
}

public sealed class MoreGamesResponse
{
    public string? htmlUrl;
    /// <summary>
    /// A key can be present with a null value, so check the value as well.
    /// </summary>
    public Dictionary<string, CrossPromoClickTarget?>? clickTargets;
    public Dictionary<string, CrossPromoAnalytics?>? analytics;
}
