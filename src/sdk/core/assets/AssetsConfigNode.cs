namespace Pelagon.Assets;

public class AssetsConfigNode : ConfigNode
{
    public const string ConfigKey = "CoreAssets";

    /// <summary>Milliseconds without progress after which a download fails.</summary>
    public int timeout = 60000;

    /// <summary>Days after which an unused temporary file is deleted.</summary>
    public int temporaryResourcesRetention = 7;
    public AssetsServerConfig serverConfig = new();
    public List<AssetsResource> resources = [];

    public override string Key => ConfigKey;

    /// <summary>Limited to the longest possible TimeSpan, because a huge number of days may be configured to keep files forever.</summary>
    public TimeSpan TemporaryResourcesRetentionTimeSpan => TimeSpan.FromDays(Math.Min(temporaryResourcesRetention, TimeSpan.MaxValue.Days));

    public AssetsResource FindResource(string resourceName) => resources.Find(resource => resource.identifier == resourceName)
        ?? throw new ArgumentException($"Could not find resource named \"{resourceName}\" in Assets config.");

    public AssetsServerConfig GetServerConfig(AssetsResourceVariant variant) =>
        string.IsNullOrEmpty(variant.customServerConfig?.url) ? serverConfig : variant.customServerConfig;
}

[Obsolete($"Now called {nameof(AssetsConfigNode)}.")]
public sealed class AssetsConfig : AssetsConfigNode;

public sealed class AssetsServerConfig
{
    /// <summary>The address of the server; "/" means the app's own server.</summary>
    public string url = "";
}

public sealed class AssetsResource
{
    public string identifier = "";

    /// <summary>Used if there are no variants.</summary>
    public AssetsResourceVariant defaultVariant = new();
    public List<AssetsResourceVariant> variants = [];

    public bool HasVariants => variants is [_, ..];

    public IEnumerable<AssetsResourceVariant> GetVariants() => HasVariants ? variants : [defaultVariant];

    public AssetsResourceVariant GetVariant(IEnumerable<string> defaultVariants) => !HasVariants
        ? defaultVariant
        : variants.Find(variant => defaultVariants.Contains(variant.identifier)) ?? throw new ArgumentException(
            $"Resource with identifier \"{identifier}\" contains at least one variant. None from default variants were found. "
            + "Use GetVariant with variantName instead.");

    public AssetsResourceVariant GetVariant(string variantIdentifier) => variants.Find(variant => variant.identifier == variantIdentifier)
        ?? throw new ArgumentException($"Variant with identifier \"{variantIdentifier}\" does not exist in \"{identifier}\" resource.");
}

public sealed class AssetsResourceVariant
{
    public string identifier = "";

    /// <summary>The name of the asset bundle. If a bundle of this name is already open, it isn't loaded again.</summary>
    public string resourceName = "";
    public uint requiredVersion;
    public string serverRelativePath = "";
    public AssetsServerConfig? customServerConfig;

    /// <summary>The path of the copy that is shipped with the app; empty if there is none.</summary>
    public string streamingAssetsPath = "";
    public uint versionInStreamingAssets;

    public AssetRequest? DownloadRequest { get; internal set; }
    public bool IsDownloading => DownloadRequest != null;

    internal bool IsStreamingAssetsResourceUpToDate => !string.IsNullOrEmpty(streamingAssetsPath)
        && requiredVersion <= versionInStreamingAssets && FileUtility.FileExists(streamingAssetsPath, TargetDirectory.StreamingAssets);
}
