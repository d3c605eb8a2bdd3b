namespace Pelagon.CrossPromo;

/// <summary>A promoted game. It can have several contents, for example videos, which are shown in turn.</summary>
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

    /// <summary>True if the advert's files couldn't be shown. Such an advert isn't tried again.</summary>
    internal bool IsBroken { get; set; }

    /// <summary>Returns null if the entry has no content to show.</summary>
    public static AdData? FromWaterfallEntry(WaterfallEntry entry) => entry.Creatives.Count == 0
        ? null
        : new AdData(string.IsNullOrEmpty(entry.vendorBundleId) ? entry with { vendorBundleId = PromotedApp.DefaultVendor } : entry);

    public void RotateContent() => ContentIndex = (ContentIndex + 1) % contents.Count;
}
