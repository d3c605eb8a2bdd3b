namespace Pelagon.Assets;

/// <summary>The contents of the metadata file that lies beside each cached file.</summary>
public sealed class AssetMetadata
{
    public uint fileVersion;
    public string? mimeType;
    public string? fileExtension;
}

/// <summary>
/// Manages the downloaded files. The base path of a file is its path without the extension. A metadata file at the base path plus ".meta"
/// holds the extension and the version. A file without readable metadata doesn't count as cached.
/// </summary>
public static class Cache
{
    public const string MetaExtension = ".meta";
    public const TargetDirectory CacheTargetDirectory = TargetDirectory.PersistentDataPath;

    public static bool ContainsFile(string relativePath) => FileUtility.FileExists(relativePath, CacheTargetDirectory);

    public static bool IsCachedVersionUpToDate(string relativePath, uint requiredVersion)
    {
        var metadata = LoadFileMeta(relativePath + MetaExtension);
        if (!ContainsFile(relativePath + metadata?.fileExtension))
            return false;
        if (metadata is null)
            Log.Warning($"Checking version of file {relativePath}, but it does not exist!");
        return metadata != null && IsCurrent(metadata, requiredVersion, $"'{relativePath}'");
    }

    public static string? GetCachedFilePathForUrl(string remoteUrl, uint version, out bool isUpToDate)
    {
        var path = AssetsUtility.GetTemporaryCachePathForUrl(remoteUrl, out var metadata);
        var isCached = metadata != null && ContainsFile(path);
        isUpToDate = isCached && IsCurrent(metadata!, version, $"for URL '{remoteUrl}'");
        if (isUpToDate)
            MarkAsUsed(path);
        return isCached ? path : null;
    }

    public static void CreateFileMeta(string relativePath, uint version, string? mimeType, string fileExtension)
    {
        if (!ContainsFile(relativePath))
            throw new InvalidOperationException($"Meta file cannot be created for non existing file: \"{relativePath}\".");
        var metadata = new AssetMetadata { fileVersion = version, mimeType = mimeType, fileExtension = fileExtension };
        FileUtility.WriteTextFile(relativePath + MetaExtension, Json.SerializeToString(metadata), CacheTargetDirectory);
    }

    /// <summary>Returns null if the metadata file is missing or damaged. A damaged one is deleted if it lies in the cache.</summary>
    public static AssetMetadata? LoadFileMeta(string fileMetaPath, TargetDirectory targetDirectory = CacheTargetDirectory)
    {
        try
        {
            if (FileUtility.ReadTextFile(fileMetaPath, targetDirectory) is not { } text)
                return null;
            if (Json.DeserializeFromString<AssetMetadata>(text) is { fileExtension: not null } metadata)
                return metadata;
        }
        catch (Exception failure) when (failure is InvalidJsonFormatException or IOException)
        {
            Log.Warning($"Could not read meta file {fileMetaPath}: {failure.Message}");
        }
        if (targetDirectory == CacheTargetDirectory)
            DeleteExistedFile(fileMetaPath);
        return null;
    }

    /// <summary>Deletes a file and its metadata file. The path can be given with or without the file's extension.</summary>
    public static void DeleteFile(string relativePath, bool deleteEmptyParentDirectories)
    {
        var basePath = ContainsFile(relativePath + MetaExtension) ? relativePath : Path.ChangeExtension(relativePath, null);
        var file = Locate(basePath);
        if (basePath == relativePath || file == relativePath)
        {
            DeleteExistedFile(file);
            DeleteExistedFile(basePath + MetaExtension);
        }
        DeleteExistedFile(relativePath);
        if (deleteEmptyParentDirectories)
            RemoveEmptyParentDirectories(relativePath);
    }

    public static void DeleteExistedFile(string relativePath) =>
        TryToDelete(relativePath, () => FileUtility.DeleteFile(relativePath, CacheTargetDirectory));

    public static void RemoveEmptyParentDirectories(string relativePath) => TryToDelete(relativePath, () =>
    {
        for (var folder = relativePath; !string.IsNullOrEmpty(folder); folder = Path.GetDirectoryName(folder))
        {
            if (Directory.Exists(Whole(folder)) && !Directory.EnumerateFileSystemEntries(Whole(folder)).Any())
                Directory.Delete(Whole(folder));
        }
    });

    /// <summary>Moves a file and its metadata file from one base path to another. Does nothing if either file is missing.</summary>
    public static void MoveFile(string oldRelativePath, string newRelativePath, TargetDirectory targetDirectory = CacheTargetDirectory)
    {
        if (LoadFileMeta(oldRelativePath + MetaExtension, targetDirectory) is not { fileExtension: var extension }
            || !FileUtility.FileExists(oldRelativePath + extension, targetDirectory))
        {
            return;
        }
        FileUtility.MoveFile(oldRelativePath + extension, newRelativePath + extension, targetDirectory);
        FileUtility.MoveFile(oldRelativePath + MetaExtension, newRelativePath + MetaExtension, targetDirectory);
    }

    public static DateTime GetLastAccessTimeToFile(string relativePath, TargetDirectory targetDirectory = CacheTargetDirectory) =>
        File.GetLastAccessTimeUtc(FileUtility.GetGlobalPathToFile(relativePath, targetDirectory));

    /// <summary>
    /// Looks for metadata files in this folder and its subfolders, and returns the paths of the files that they belong to.
    /// </summary>
    public static List<string> GetFilesInDirectory(string relativePathToSearch) =>
    [
        .. from sidecar in List(relativePathToSearch)
           where sidecar.EndsWith(MetaExtension, StringComparison.Ordinal)
           let metadata = LoadFileMeta(sidecar)
           where metadata != null
           select sidecar[..^MetaExtension.Length] + metadata.fileExtension,
    ];

    internal static string Locate(string basePath) => basePath + LoadFileMeta(basePath + MetaExtension)?.fileExtension;

    internal static string Whole(string relativePath) => FileUtility.GetGlobalPathToFile(relativePath, CacheTargetDirectory);

    /// <summary>
    /// Takes a downloaded file into the cache. The file lies at its base path, and gets its extension and its metadata file here. An older
    /// version is deleted.
    /// </summary>
    internal static string Adopt(string basePath, uint version, string? mimeType, string extension)
    {
        // Another download of the same address may already have added the file.
        if (!ContainsFile(basePath) && IsCachedVersionUpToDate(basePath, version))
            return Locate(basePath);
        if (Locate(basePath) is var older && older != basePath)
            DeleteExistedFile(older);
        CreateFileMeta(basePath, version, mimeType, extension);
        if (extension != "")
            File.Move(Whole(basePath), Whole(basePath + extension), overwrite: true);
        MarkAsUsed(basePath + extension);
        return basePath + extension;
    }

    /// <summary>Deletes the cached files for which <paramref name="isUnwanted"/> is true, and all files without metadata.</summary>
    internal static void Clean(string folder, Predicate<string> isUnwanted, string logFormat, bool deleteEmptyDirectories)
    {
        var items = GetFilesInDirectory(folder);
        var strays = List(folder).Except(items).Where(file => !file.EndsWith(MetaExtension, StringComparison.Ordinal));
        foreach (var file in strays.Concat(items.FindAll(isUnwanted)))
        {
            Log.InfoFormat(logFormat, file);
            DeleteFile(file, deleteEmptyDirectories);
        }
    }

    static bool IsCurrent(AssetMetadata metadata, uint required, string what)
    {
        if (metadata.fileVersion > required)
            Log.Warning($"Cached resource {what} version is higher than required. It can cause unexpected error in future updates.");
        return required <= metadata.fileVersion;
    }

    // Sets the access time, because many file systems don't. Temporary files that haven't been accessed for some days are deleted.
    static void MarkAsUsed(string relativePath)
    {
        try
        {
            File.SetLastAccessTimeUtc(Whole(relativePath), Clock.UtcNow);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Could not mark '{relativePath}' as used: {failure.Message}");
        }
    }

    static List<string> List(string folder)
    {
        try
        {
            var files = Directory.Exists(Whole(folder)) ? Directory.GetFiles(Whole(folder), "*", SearchOption.AllDirectories) : [];
            return [.. files.Select(file => Path.GetRelativePath(Whole(""), file).Replace('\\', '/'))];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Could not read meta file due to unknown IO exception: {failure.HResult} {failure.Message}. "
                + "Please report if this issue persists.");
            return [];
        }
    }

    static void TryToDelete(string relativePath, Action delete)
    {
        try
        {
            delete();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Error while deleting file '{relativePath}', because of IO Exception: {failure.HResult} {failure.Message} "
                + "Please report if this issue persists.");
        }
    }
}
