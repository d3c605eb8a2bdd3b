namespace Pelagon.Assets;

public class AssetsConfigNode : ConfigNode
{
    public const string ConfigKey = "CoreAssets";

    /// <summary>Milliseconds without progress after which a download fails.</summary>
    public int timeout = 60000;

    /// <summary>Days that an unused temporary file is kept.</summary>
    public int temporaryResourcesRetention = 7;
    public AssetsServerConfig serverConfig = new();
    public List<AssetsResource> resources = [];

    public override string Key => ConfigKey;

    /// <summary>A time span holds 29,000 years, and whoever wants a file for ever may write more.</summary>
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
    /// <summary>"/" is the app's own server.</summary>
    public string url = "";
}

public sealed class AssetsResource
{
    public string identifier = "";

    /// <summary>Used while the list is empty.</summary>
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

    /// <summary>The bundle's own name, by which an open one is found.</summary>
    public string resourceName = "";
    public uint requiredVersion;
    public string serverRelativePath = "";
    public AssetsServerConfig? customServerConfig;

    /// <summary>Empty if no copy came with the app.</summary>
    public string streamingAssetsPath = "";
    public uint versionInStreamingAssets;

    public AssetRequest? DownloadRequest { get; internal set; }
    public bool IsDownloading => DownloadRequest != null;

    internal bool IsStreamingAssetsResourceUpToDate => !string.IsNullOrEmpty(streamingAssetsPath)
        && requiredVersion <= versionInStreamingAssets && FileUtility.FileExists(streamingAssetsPath, TargetDirectory.StreamingAssets);
}
