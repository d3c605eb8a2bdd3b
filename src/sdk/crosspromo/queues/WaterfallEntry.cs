namespace Pelagon.CrossPromo;

/// <summary>Where a click on a promoted game can lead.</summary>
public abstract record PromotedApp
{
    public const string DefaultVendor = "com.android.vending";

    public string? creationId;
    public string? appStoreProductPageId;
    public string? alternativeClickUrl;
    public string? bundleId;

    /// <summary>The store's own package.</summary>
    public string? vendorBundleId;
    public string? appStoreId;
    public bool useDefaultPage;
    public string? storeUrl;
    public string? webUrl;
    public string? utmSource;
}

/// <summary>One promoted game as the source hands it over.</summary>
public sealed record WaterfallEntry : PromotedApp
{
    public string? internalId;
    public string targetPlacement = "default";
    public List<Content>? contents;

    // The older way to name a single creative.
    public string? hostAssetUrl;
    public Dictionary<string, string>? contentAssetsUrl;

    public string? displayName;
    public string? mediaType;
    public List<string>? impressionUrls;
    public List<string>? clickUrls;
    public AdUnit adUnit;
    public string? campaignId;
    public string? creativeId;
    public string? creativeName;

    internal List<Content> Creatives => contents is not { Count: > 0 } && contentAssetsUrl != null
        ? [new Content(new Asset(hostAssetUrl), new Asset(contentAssetsUrl.GetValueOrDefault(Content.VideoAssetKey)))]
        : contents ?? [];
}
