/*
 * Resolves a relative path against one of the app's folders and reads, writes, moves or deletes
 * there. GetGlobalPathToFile joins the path to the root that RootOf picks. Changes first pass
 * MayModify, and writes go through PrepareToWrite, which also creates the parent folder; a refused
 * change is logged and skipped, not thrown. Reads go through Read, which turns expected failures
 * into null, while a write or delete that fails on disk throws.
 */
using System.Text;
using System.Text.RegularExpressions;
using Pelagon.Engine;

namespace Pelagon;

/// <summary>
/// RootOf needs a case for each member, or it throws ArgumentOutOfRangeException.
/// </summary>
public enum TargetDirectory
{
    /// <summary>The path is used as it is, without a folder before it.</summary>
    Global,
    DataPath,
    PersistentDataPath,
    Cache,

    /// <summary>The files shipped with the app, which are read-only.</summary>
    StreamingAssets,
}

/// <summary>Reads and changes files in the app's folders. Can be used on any thread.</summary>
public static class FileUtility
{
    public const string FileProtocol = "file://";
    public const string DirectorySeparatorString = "/";
    /// <summary>
    /// The high bits that HRESULTs of Windows system errors share. The cast needs unchecked because
    /// the value exceeds int.MaxValue.
    /// </summary>
    const int SystemErrorBase = unchecked((int)0x80070000);

    /// <summary>
    /// Path.Combine drops the root if the given path is itself absolute.
    /// </summary>
    public static string GetGlobalPathToFile(string relativeFilePath, TargetDirectory targetDirectory) =>
        Path.Combine(RootOf(targetDirectory), relativeFilePath);

    public static bool FileExists(string relativePath, TargetDirectory targetDirectory) =>
        File.Exists(GetGlobalPathToFile(relativePath, targetDirectory));

    public static bool DirectoryExists(string relativeDirectory, TargetDirectory targetDirectory) =>
        Directory.Exists(GetGlobalPathToFile(relativeDirectory, targetDirectory));

    /// <summary>Returns null if the file is missing, in use or not accessible.</summary>
    public static string? ReadTextFile(string relativePath, TargetDirectory targetDirectory) =>
        Read(GetGlobalPathToFile(relativePath, targetDirectory), File.ReadAllText);

    /// <inheritdoc cref="ReadTextFile"/>
    public static byte[]? ReadBinaryFile(string relativePath, TargetDirectory targetDirectory) =>
        Read(GetGlobalPathToFile(relativePath, targetDirectory), File.ReadAllBytes);

    public static void WriteTextFile(string relativePath, string data, TargetDirectory targetDirectory) =>
        WriteBinaryFile(relativePath, Encoding.UTF8.GetBytes(data), targetDirectory);

    public static void WriteBinaryFile(string relativePath, byte[] data, TargetDirectory targetDirectory)
    {
        if (PrepareToWrite(relativePath, targetDirectory) is { } path)
            File.WriteAllBytes(path, data);
    }

    public static void WriteTextFileAsync(string relativePath, string data, TargetDirectory targetDirectory, Action? callback) =>
        WriteBinaryFileAsync(relativePath, Encoding.UTF8.GetBytes(data), targetDirectory, callback);

    /// <summary>Writes in the background. The callback runs on the background thread.</summary>
    public static void WriteBinaryFileAsync(string relativePath, byte[] data, TargetDirectory targetDirectory, Action? callback)
    {
        // The check and the folder creation run on the caller's thread, so their exceptions reach
        // the caller. If the path is refused, the callback doesn't run.
        if (PrepareToWrite(relativePath, targetDirectory) is not { } path)
            return;
        // The array isn't copied here, so the caller mustn't change it before the callback. If the
        // write throws, the callback is skipped. Two writes to one path can run in either order.
        Background.Track(Task.Run(() =>
        {
            File.WriteAllBytes(path, data);
            callback?.Invoke();
        })).Forget();
    }

    public static void CreateDirectory(string relativePath, TargetDirectory targetDirectory)
    {
        if (MayModify(targetDirectory))
            Directory.CreateDirectory(GetGlobalPathToFile(relativePath, targetDirectory));
    }

    public static void DeleteDirectory(string relativePath, TargetDirectory targetDirectory)
    {
        // MayModify comes first, so a refused target is logged even if the folder is missing. In
        // the other targets a missing folder is no error.
        if (MayModify(targetDirectory) && DirectoryExists(relativePath, targetDirectory))
            Directory.Delete(GetGlobalPathToFile(relativePath, targetDirectory), recursive: true);
    }

    public static void DeleteFile(string relativePath, TargetDirectory targetDirectory)
    {
        if (MayModify(targetDirectory) && FileExists(relativePath, targetDirectory))
            File.Delete(GetGlobalPathToFile(relativePath, targetDirectory));
    }

    public static void MoveFile(string oldRelativePath, string newRelativePath, TargetDirectory targetDirectory)
    {
        // A missing source is ignored silently, while an occupied destination is logged and left
        // untouched.
        if (!MayModify(targetDirectory) || !FileExists(oldRelativePath, targetDirectory))
            return;
        if (FileExists(newRelativePath, targetDirectory))
            Log.Error("Cannot move file to the occupied path.");
        else if (PrepareToWrite(newRelativePath, targetDirectory) is { } path)
            File.Move(GetGlobalPathToFile(oldRelativePath, targetDirectory), path);
    }

    /// <summary>
    /// Adds a slash after each part that lacks one, except the last: "a", "b/", "c" give "a/b/c". A
    /// null or empty part adds nothing, so "a", null, "b" give "a/b". Unlike in Path.Combine, an
    /// absolute later part doesn't discard the earlier ones.
    /// </summary>
    public static string CombinePath(params string?[] paths) => string.Concat(paths.Select((part, index) =>
        string.IsNullOrEmpty(part) || part.EndsWith('/') || index == paths.Length - 1 ? part : part + DirectorySeparatorString));

    public static string FixPathFileProtocol(string filePath) => filePath.Contains("://") ? filePath : FileProtocol + filePath;

    /// <summary>
    /// Replaces the name of the .apk file: "/app/split_1.apk!/a.txt" becomes
    /// "/app/base.apk!/a.txt". A path without a match is returned unchanged.
    /// </summary>
    public static string GetFilePathInBaseApk(string streamingAssetsFilePath) =>
        Regex.Replace(streamingAssetsFilePath, @"(?<=/)[\w.]+(?=\.apk)", "base");

    public static int GetHResultFromErrorCode(int code) => code | SystemErrorBase;

    /// <summary>
    /// XOR removes the shared high bits: 0x80070070 gives 112. A value without them doesn't come
    /// out as its small code, which is why IsDiskFull compares 28 with the HResult directly.
    /// </summary>
    public static int GetErrorCodeFromHresult(int hResult) => hResult ^ SystemErrorBase;

    // The error codes for a full disk are 39 and 112 on Windows, and 28 on other systems.
    internal static bool IsDiskFull(IOException failure) => GetErrorCodeFromHresult(failure.HResult) is 39 or 112 || failure.HResult == 28;

    static string RootOf(TargetDirectory targetDirectory) => targetDirectory switch
    {
        TargetDirectory.Global => "",
        TargetDirectory.DataPath => Application.DataPath,
        TargetDirectory.PersistentDataPath => Application.PersistentDataPath,
        TargetDirectory.Cache => Application.TemporaryCachePath,
        TargetDirectory.StreamingAssets => Application.StreamingAssetsPath,
        _ => throw new ArgumentOutOfRangeException(nameof(targetDirectory)),
    };

    static T? Read<T>(string path, Func<string, T> read) where T : class
    {
        try
        {
            // The file can vanish between this check and the read, so the filter below also covers
            // the not-found exceptions. I/O errors with codes that it doesn't list reach the
            // caller.
            return File.Exists(path) ? read(path) : null;
        }
        catch (Exception failure) when (failure is UnauthorizedAccessException or FileNotFoundException or DirectoryNotFoundException
            || (failure is IOException && GetErrorCodeFromHresult(failure.HResult) is 0 or 5 or 14 or 32 or 39 or 112))
        {
            return null;
        }
    }

    static bool MayModify(TargetDirectory targetDirectory, string refusal = "You can't modify Streaming Assets in runtime!")
    {
        if (targetDirectory == TargetDirectory.StreamingAssets)
            Log.Error(refusal);
        return targetDirectory != TargetDirectory.StreamingAssets;
    }

    /// <summary>Returns the absolute path and creates its folder, or returns null if the path can't be written to.</summary>
    static string? PrepareToWrite(string relativePath, TargetDirectory targetDirectory)
    {
        if (!MayModify(targetDirectory, "You can't write to Streaming assets in runtime!"))
            return null;
        var path = GetGlobalPathToFile(relativePath, targetDirectory);
        // GetParent returns null for a root such as "/", which can't be a file.
        if (Directory.GetParent(path) is not { } parent)
        {
            Log.Error($"Can't get parent directory of target path {path}");
            return null;
        }
        // Does nothing if the folder exists. Without it, writing into a new folder would throw.
        parent.Create();
        return path;
    }
}
