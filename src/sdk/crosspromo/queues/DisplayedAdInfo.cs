/*
 * Carries the data for counting an advert's impressions and clicks once it has left its queue.
 * FromAdData copies the entry's link fields, but shares its URL lists and keeps a reference to the
 * AdData itself. Clicks and Impressions pass the URLs through the tracking events again on every
 * read, so their result isn't stored.
 */
using Pelagon.CrossPromo.Android;

namespace Pelagon.CrossPromo;

/// <summary>The data that is needed to handle the impressions of an advert and the clicks on it.</summary>
public sealed record DisplayedAdInfo : PromotedApp
{
    public string placementIdentifier = "";
    public string? promotedAppId;
    public string? promotedAppName;
    public string? promotedMediaType;
    public List<string>? clickTrackingUrls;
    public List<string>? impressionTrackingUrls;
    public bool alreadyClicked;
    public bool alreadyImpressed;
    public HashSet<string> alreadyClickedSplit = [];
    public bool isInstalled;
    public bool isSplitAd;

    internal TrackingEvents? trackingEvents;
    internal AdData? adData;

    public DisplayedAdInfo() { }

    DisplayedAdInfo(PromotedApp app) : base(app) { }

    public List<string> Clicks => Process(clickTrackingUrls);
    public List<string> Impressions => Process(impressionTrackingUrls);

    /// <summary>
    /// The split flag is taken from the content that is current now. It stays as it is when the
    /// advert later rotates to another content.
    /// </summary>
    public static DisplayedAdInfo FromAdData(AdData adData, string placement) => new(adData.Entry)
    {
        placementIdentifier = placement,
        promotedAppId = adData.Entry.internalId,
        promotedAppName = adData.Entry.displayName,
        promotedMediaType = adData.Entry.mediaType,
        clickTrackingUrls = adData.Entry.clickUrls,
        impressionTrackingUrls = adData.Entry.impressionUrls,
        isSplitAd = adData.IsSplit,
        trackingEvents = new TrackingEventsAndroid(adData),
        adData = adData,
    };

    /// <summary>
    /// Reflection finds just the public fields, so the internal ones and the properties are left
    /// out. Two click URLs a and b give "clickTrackingUrls [ a, b], ".
    /// </summary>
    public override string ToString() => string.Concat(GetType().GetFields().Where(field => !field.IsStatic).Select(field =>
        field.GetValue(this) is IEnumerable<string> texts
            ? $"{field.Name} [ {string.Join(", ", texts)}], "
            : $"{field.Name}: {field.GetValue(this) ?? "(null)"}, "));

    /// <summary>Completes the links with the advert's tracking parameters, if it has any.</summary>
    internal List<string> Process(List<string>? urls) => trackingEvents?.ProcessUrls(urls) ?? urls ?? [];
}
