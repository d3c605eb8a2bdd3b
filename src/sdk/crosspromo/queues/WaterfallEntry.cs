namespace Pelagon.CrossPromo;

/// <summary>The pages and apps that a click on a promoted game can open.</summary>
public abstract record PromotedApp
{
    public const string DefaultVendor = "com.android.vending";

    public string? creationId;
    public string? appStoreProductPageId;
    public string? alternativeClickUrl;
    public string? bundleId;

    /// <summary>The package name of the app store that offers the game.</summary>
    public string? vendorBundleId;
    public string? appStoreId;
    public bool useDefaultPage;
    public string? storeUrl;
    public string? webUrl;
    public string? utmSource;
}

/// <summary>A promoted game in the list from the server.</summary>
public sealed record WaterfallEntry : PromotedApp
{
    public string? internalId;
    public string targetPlacement = "default";
    public List<Content>? contents;

    // These two fields are an older format for a single advert. They are used if there are no contents.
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
