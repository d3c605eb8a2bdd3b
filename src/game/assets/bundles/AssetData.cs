namespace Vexo.Assets;

public enum AssetStatus { None, InStorage, Downloading, Ready }

/// <summary>One stored or arriving bundle file. Store, provider and manager share the same object.</summary>
public sealed class AssetData
{
    public string Name = "";
    public int Version;
    public string AssetLocation = "";

    /// <summary>In megabytes.</summary>
    public float FileSize;

    public AssetStatus Status;
}

/// <summary>The index file.</summary>
public sealed class StorageData
{
    public List<AssetData> _assetsData = [];
    public string? _persistentDataPath;
}

/// <summary>Where downloaded bundles lie. Nothing outside it is ever written or deleted.</summary>
static class BundleFolder
{
    public static string PathOf(string? bundleName) => $"{Folders.Data}/Assets/{bundleName}";

    public static bool Holds(string? path)
    {
        if (string.IsNullOrEmpty(path) || path.Contains('\0'))
            return false;
        var full = Path.GetFullPath(path);
        return full.StartsWith(Path.GetFullPath(PathOf("")), StringComparison.Ordinal) && !Path.EndsInDirectorySeparator(full);
    }
}
