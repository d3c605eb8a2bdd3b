namespace Pelagon.Assets;

/// <summary>Computes the paths of cached files, relative to the persistent data folder.</summary>
public static class AssetsUtility
{
    public const string ResourcesRelativePath = "AssetBundles";
    public const string TemporaryFilesRelativePath = "Temp";
    const int LongestName = 64;

    public static string GetFilePathInCache(string relativePath) => $"{ResourcesRelativePath}/{relativePath.TrimStart('/', '\\')}";

    public static string GetVariantCachePath(AssetsResource resource, AssetsResourceVariant variant) =>
        GetFilePathInCache(string.IsNullOrEmpty(variant.identifier) ? resource.identifier : $"{resource.identifier}/{variant.identifier}");

    public static string CombineUri(string? baseUri, string relativeUri) => string.IsNullOrEmpty(baseUri)
        ? throw new ArgumentException("Server url cannot be empty.")
        : $"{baseUri.TrimEnd('/')}/{relativeUri.TrimStart('/')}";

    /// <summary>Returns the path of the cached file. Its extension comes from the metadata file, if there is one.</summary>
    public static string GetTemporaryCachePathForUrl(string url, out AssetMetadata? metadata)
    {
        var basePath = GetTemporaryBasePath(url);
        metadata = Cache.LoadFileMeta(basePath + Cache.MetaExtension);
        return basePath + metadata?.fileExtension;
    }

    /// <summary>
    /// Returns the cache path without an extension. The port of a local address is ignored, because
    /// the server on this machine has another port in each run.
    /// </summary>
    internal static string GetTemporaryBasePath(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address is { IsLoopback: true, IsFile: false })
            url = address.GetComponents(UriComponents.AbsoluteUri & ~UriComponents.Port, UriFormat.UriEscaped);
        var name = Path.GetFileNameWithoutExtension(url.Split('?', '#')[0])
            .Take(LongestName).Select(sign => char.IsAsciiLetterOrDigit(sign) || sign == '-' ? sign : '_');
        var hash = Convert.ToUInt32(CryptographyUtility.MD5(url)[..8], 16) >> 1;
        return $"{TemporaryFilesRelativePath}/{string.Concat(name)}_{hash}";
    }
}
