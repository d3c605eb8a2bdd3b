namespace Vexo.Assets;

public enum AssetStatus { None, InStorage, Downloading, Ready }

/// <summary>A bundle file that is stored or being downloaded.</summary>
public sealed class AssetData
{
    public string Name = "";
    public int Version;
    public string AssetLocation = "";

    /// <summary>The file's size in megabytes.</summary>
    public float FileSize;

    public AssetStatus Status;
}

/// <summary>The content of the file that lists the stored bundles.</summary>
public sealed class StorageData
{
    public List<AssetData> _assetsData = [];
    public string? _persistentDataPath;
}

/// <summary>
/// The folder of the downloaded bundles. Before a file is written or deleted, <see cref="Holds"/> checks that it lies in this folder.
/// </summary>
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
