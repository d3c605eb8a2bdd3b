using System.Collections;

namespace Zentro;

/// <summary>The folders that text files can be in. The game can use only StreamingAssets and Persistent.</summary>
public enum TextCatalog
{
    StreamingAssets,
    EditorDefaultResources,
    Persistent,
    ProjectFolder,
}

/// <summary>Reads and writes whole text files. The methods are synchronous, so that static initialisers can call them.</summary>
public static class TextData
{
    public const string DataFolder = "Data";

    public static bool HasReadAccess(TextCatalog catalog) =>
        catalog is not (TextCatalog.EditorDefaultResources or TextCatalog.ProjectFolder);

    public static bool HasWriteAccess(TextCatalog catalog) => catalog == TextCatalog.Persistent;

    public static string? GetPath(TextCatalog catalog)
    {
        if (catalog is TextCatalog.StreamingAssets or TextCatalog.Persistent)
            return catalog == TextCatalog.Persistent ? Folders.Data : Folders.Shipped;
        Log.Error("Unknown type of catalog");
        return null;
    }

    public static string? GetFullPath(string path, TextCatalog catalog)
    {
        if (!HasReadAccess(catalog))
            throw new InvalidOperationException($"No read access for the catalog: {catalog}");
        var root = GetPath(catalog);
        return root.IsNullOrEmpty() ? null : Path.Combine(root, path);
    }

    /// <summary>Returns null if the file doesn't exist.</summary>
    public static string? LoadText(string path, TextCatalog catalog = TextCatalog.StreamingAssets) =>
        LoadTextFromFile(GetFullPath(path, catalog));

    public static IEnumerator LoadTextProcess(string path, Action<string?> getResult, TextCatalog catalog = TextCatalog.StreamingAssets)
    {
        getResult(LoadText(path, catalog));
        yield break;
    }

    public static string? LoadTextFromFile(string? path) => File.Exists(path) ? File.ReadAllText(path) : null;

    /// <summary>
    /// Writes a new file and, when it is on the disk, replaces the old one with it. So a crash or a full disk leaves the old file intact.
    /// If <paramref name="previousPath"/> is given, the old file is kept under that path.
    /// </summary>
    public static void SaveText(string path, string text, TextCatalog catalog = TextCatalog.Persistent, string? previousPath = null)
    {
        if (GetWritablePath(path, catalog) is not { } target)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        var fresh = target + ".new";
        using (var file = File.OpenHandle(fresh, FileMode.Create, FileAccess.Write))
        {
            RandomAccess.Write(file, System.Text.Encoding.UTF8.GetBytes(text), 0);
            RandomAccess.FlushToDisk(file);
        }
        if (previousPath != null && File.Exists(target))
            File.Replace(fresh, target, GetWritablePath(previousPath, catalog));
        else
            File.Move(fresh, target, overwrite: true);
    }

    public static void RemoveText(string path, TextCatalog catalog = TextCatalog.Persistent)
    {
        if (GetWritablePath(path, catalog) is { } target && File.Exists(target))
            File.Delete(target);
    }

    /// <summary>Reads an object from its file in the data folder. If the file is missing, the object isn't changed.</summary>
    internal static void LoadInto(ISerializable target, string fileName, TextCatalog catalog, CryptKey? key)
    {
        var text = LoadText(Path.Combine(DataFolder, fileName), catalog);
        if (key != null && !text.IsNullOrEmpty() && (text = text.Decrypt(key)) == "")
            Log.Error($"{fileName} can't be decrypted: it is damaged or was packed with another key");
        Serializator.FromTextData(target, text);
    }

    internal static void SaveFrom(ISerializable source, string fileName, TextCatalog catalog, CryptKey? key)
    {
        var text = Serializator.ToTextData(source);
        SaveText(Path.Combine(DataFolder, fileName), key == null ? text : text.Encrypt(key), catalog);
    }

    static string? GetWritablePath(string path, TextCatalog catalog) => HasWriteAccess(catalog)
        ? GetFullPath(path, catalog)
        : throw new InvalidOperationException($"No write access for the catalog: {catalog}");
}
