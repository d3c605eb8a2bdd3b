namespace Pelagon.CrossPromo;

public sealed record AssetInfo(string? adUnitFormat, string? assetId, string? originalName, string? size, bool isSplitScreen);

/// <summary>One file of a creative.</summary>
public sealed class Asset(string? remoteUri, AssetInfo? assetInfo = null)
{
    public string? RemoteUri => remoteUri;
    public AssetInfo? AssetInfo => assetInfo;

    /// <summary>The file's path, once it has been downloaded.</summary>
    public string? LocalUri { get; set; }

    internal bool IsRemote => !string.IsNullOrEmpty(remoteUri);
    internal bool IsMissing => IsRemote && string.IsNullOrEmpty(LocalUri);
    internal bool IsLost => LocalUri != null && !File.Exists(LocalUri);
}

/// <summary>One creative: a page, and the film or picture that it shows. A split page promotes several games and needs no film.</summary>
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
