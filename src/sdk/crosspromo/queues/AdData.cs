namespace Pelagon.CrossPromo;

/// <summary>One promoted game in a queue, and which of its creatives is next.</summary>
public sealed class AdData
{
    AdData(WaterfallEntry entry) => (Entry, contents) = (entry, entry.Creatives);

    public WaterfallEntry Entry { get; }
    public List<Content> contents { get; }
    public int ContentIndex { get; private set; }
    public Content CurrentContent => contents[ContentIndex];
    public bool IsSplit => CurrentContent.IsSplitAd;
    public bool HostAssetReady => CurrentContent.HtmlAsset is not { IsMissing: true };
    public bool ContentAssetReady => CurrentContent.VideoAsset is not { IsMissing: true };
    public string? localHostAssetUrl => CurrentContent.HtmlAsset?.LocalUri;
    public string? localContentAssetUrl => CurrentContent.VideoAsset?.LocalUri;

    /// <summary>Its page could not be shown once, so it isn't tried again.</summary>
    internal bool IsBroken { get; set; }

    /// <summary>Null for an entry without a creative.</summary>
    public static AdData? FromWaterfallEntry(WaterfallEntry entry) => entry.Creatives.Count == 0
        ? null
        : new AdData(string.IsNullOrEmpty(entry.vendorBundleId) ? entry with { vendorBundleId = PromotedApp.DefaultVendor } : entry);

    public void RotateContent() => ContentIndex = (ContentIndex + 1) % contents.Count;
}
