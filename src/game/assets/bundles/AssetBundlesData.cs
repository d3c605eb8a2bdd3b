namespace VexoCore;

/// <summary>
/// The settings from the server that describe the bundles. Some bundles are listed one by one. The names of the others follow from counts
/// such as <see cref="totalLocationsCount"/>.
/// </summary>
public sealed class AssetBundlesData
{
    public int totalLocationsCount { get; set; }
    public int mandatoryLocationBundlesCount { get; set; } = 5;
    public int mandatoryLocationsSpriteBundlesCount { get; set; } = 5;
    public int totalCollectionsCount { get; set; }
    public int totalAvatarsCount { get; set; }
    public List<AssetBundleData>? assetBundleDataList { get; set; }
    public List<AssetBundleData>? overrideAssetBundleDataList { get; set; }
}

public class AssetBundleBase
{
    public bool isLoadOnDemand { get; set; }

    /// <summary>True for a bundle that was withdrawn. Its stored copy is deleted, and requests for the bundle fail.</summary>
    public bool canBeRemovedFromCache { get; set; }

    public bool disableCaching { get; set; }
    public bool isMandatoryBundle { get; set; }
    public string? androidUrl { get; set; }
    public string? iosUrl { get; set; }
    public string? bundleUrl { get; set; }
    public int androidVersion { get; set; }
    public int iosVersion { get; set; }
}

public sealed class AssetBundleData : AssetBundleBase
{
    public string bundleName { get; set; } = "";
    public string? packagePath { get; set; }
}

/// <summary>Describes what a bundle is built from, and reports mistakes in this description.</summary>
public abstract class AssetBundleContent : DataAsset
{
    public string ContentPath = "";
    public bool IsLoadOnDemand;
    public bool EnableCache;

    public abstract string BundleId { get; }

    public List<string> GetValidations()
    {
        var problems = new List<string>();
        var id = BundleId ?? "";
        if (id.Length == 0)
            problems.Add("The bundle id is missing.");
        if (id.EndsWith(Bundle.Extension, StringComparison.OrdinalIgnoreCase))
            problems.Add($"The bundle id ends with {Bundle.Extension}.");
        if (id.Any(char.IsUpper))
            problems.Add("The bundle id is not lower case.");
        GetContentErrors(problems);
        return problems;
    }

    protected virtual void GetContentErrors(List<string> errors) { }
}
