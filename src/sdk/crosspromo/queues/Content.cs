namespace Pelagon.CrossPromo;

public sealed record AssetInfo(string? adUnitFormat, string? assetId, string? originalName, string? size, bool isSplitScreen);

/// <summary>One file of an advert: a web page, video or picture.</summary>
public sealed class Asset(string? remoteUri, AssetInfo? assetInfo = null)
{
    public string? RemoteUri => remoteUri;
    public AssetInfo? AssetInfo => assetInfo;

    /// <summary>The path of the downloaded file; null until it has been downloaded.</summary>
    public string? LocalUri { get; set; }

    internal bool IsRemote => !string.IsNullOrEmpty(remoteUri);
    internal bool IsMissing => IsRemote && string.IsNullOrEmpty(LocalUri);
    internal bool IsLost => LocalUri != null && !File.Exists(LocalUri);
}

/// <summary>
/// The files of an advert: a video or picture, and a web page around it if needed. A page that promotes several games (a split page) needs
/// no video or picture.
/// </summary>
public sealed class Content(Asset? htmlAsset, Asset? videoAsset)
{
    public const string HtmlAssetKey = "Html";
    public const string VideoAssetKey = "video";

    public Asset? HtmlAsset => htmlAsset;
    public Asset? VideoAsset => videoAsset;
    public bool IsSplitAd => htmlAsset is { AssetInfo.isSplitScreen: true };
    public bool IsValid => htmlAsset is not { IsRemote: false } && (IsSplitAd || videoAsset is { IsRemote: true });

    public Dictionary<string, string?> RemoteAssets =>
        new[] { (Key: HtmlAssetKey, Asset: htmlAsset), (Key: VideoAssetKey, Asset: videoAsset) }
            .Where(each => each.Asset != null).ToDictionary(each => each.Key, each => each.Asset!.RemoteUri);

    internal Asset[] Assets { get; } = [.. new[] { videoAsset, htmlAsset }.OfType<Asset>()];
    internal IEnumerable<Asset> MissingAssets => Assets.Where(asset => asset.IsMissing);
}
