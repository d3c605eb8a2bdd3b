/*
 * Builds the configuration from the text shipped with the app and manages one stored patch on top
 * of it. LoadConfig parses the text and then applies the stored patch, or discards it if it no
 * longer fits. ApplyPatch changes the running configuration and, if asked, stores the patch with
 * the values needed to undo it. The patch and its counter-patch are files, while the patch's
 * checksum and the hash of the configuration it was made for are settings; all four belong
 * together and are written by Store.
 */
using System.IO.Compression;
using Pelagon.Data.Config;

namespace Pelagon;

/// <summary>
/// Loads the configuration that is shipped with the app, and applies the stored patch to it. A counter-patch is stored with the patch, and
/// undoes it when a new patch comes.
/// </summary>
public static class ConfigTools
{
    public const string ConfigResource = "Core/config";
    public const string RelativeConfigPath = ConfigResource + ".json";
    public const string RelativeCompressedConfigPath = CompressedConfigResource + ".bytes";
    public const string LastPatchFilename = "lastPatch.json";
    public const string LastCounterPatchFilename = "lastCounterPatch.json";
    public const string LastPatchIdKey = "Core_LastPatchId";
    public const string PatchedConfigHashKey = "Core_PatchedConfigHash";
    public const TargetDirectory ConfigTargetDirectory = TargetDirectory.PersistentDataPath;
    const string CompressedConfigResource = "Core/compressed_config";

    static Config? _config;

    public static bool IsHashValid { get; set; }
    public static bool IsConfigFileUnchanged { get => IsHashValid; set => IsHashValid = value; }

    static bool HasStoredPatch => FileUtility.FileExists(LastPatchFilename, ConfigTargetDirectory);
    /// <summary>
    /// A patch counts only for the built-in configuration it was stored with. After an app update
    /// with another configuration the hashes differ, and the patch is no longer in force.
    /// </summary>
    static bool IsPatchInForce => HasStoredPatch && Settings.GetString(PatchedConfigHashKey) == GetConfigHash();

    /// <summary>
    /// Callers share the cached object. A forced reload replaces it, but whoever holds the former
    /// object keeps that one.
    /// </summary>
    public static Config LoadConfig(bool forceReload = false) => _config is null || forceReload ? _config = LoadConfigFromFile() : _config;

    public static Config LoadConfigFromFile() => LoadConfig(LoadConfigText());

    public static void ResetConfigCache() => _config = null;

    public static Config LoadConfig(string? configText)
    {
        // Missing or unreadable text gives an empty configuration, and the stored patch is then
        // neither applied nor discarded.
        if (Parse(configText, "The configuration") is not { } tree)
            return new Config();
        var config = new Config(tree);
        // The second branch is taken both for a patch made for another configuration and for one
        // whose text can't be parsed.
        if (IsPatchInForce && Read(LastPatchFilename) is { } patch)
            config.Update(patch);
        else if (HasStoredPatch)
            Guarded.Each(DiscardStoredPatch);
        return config;
    }

    public static string? LoadConfigText(bool checkStreamingAssets = false)
    {
        if (checkStreamingAssets && FileUtility.ReadTextFile(RelativeConfigPath, TargetDirectory.StreamingAssets) is { } loose)
            return loose;
        var text = Resources.Find<string>(ConfigResource);
        if (string.IsNullOrEmpty(text))
        {
            Log.Warning("Could not load local Config");
            text = Decompress(Resources.Find<byte[]>(CompressedConfigResource));
        }
        // The hash is taken from the decompressed text, so both resource forms are checked against
        // the same value. Text from the streaming assets has returned earlier and leaves
        // IsHashValid as it was.
        if (text != null)
            IsHashValid = ValidateHash(text);
        return text;
    }

    /// <param name="permanent">If true, the patch is stored and applied in later runs too.</param>
    public static void ApplyPatch(string patchText, bool permanent)
    {
        // Compares with the stored patch only. A patch applied with permanent set to false leaves
        // no checksum behind.
        if (HasStoredPatch && Settings.GetString(LastPatchIdKey) == GetChecksum(patchText))
        {
            Log.Info("New patch is identical to currently applied one");
            return;
        }
        if (Parse(patchText, "The patch") is not { } patch)
            return;
        // A patch in force is already part of the configuration and must be undone, which is
        // impossible without its counter-patch. If none is in force, an empty tree means there is
        // nothing to undo.
        if ((IsPatchInForce ? Read(LastCounterPatchFilename) : new PropertyTree()) is not { } changes)
        {
            Log.Error("Can't load last patch's counter-patch. To prevent data corruption, merge won't happen!");
            return;
        }
        var config = Core.Config ?? LoadConfig();
        // The merge must run before the updates below, while both trees still hold old values.
        // Example: the app ships a=1 and b=5, and the old patch set a=2, so changes is a=1. For a
        // new patch b=6 the stored counter-patch is b=5, and changes becomes a=1, b=6, which
        // resets a and sets b.
        if (permanent)
            Store(patchText, ThreeWayMerge(patch, changes, config));
        // So far, these changes only undo the old patch, if there is one. With the new patch added, a single update undoes the old patch
        // and applies the new one.
        changes.Update(patch);
        config.Update(changes);
    }

    /// <summary>
    /// Returns a tree with the same keys as <paramref name="source"/>. Each value comes from <paramref name="firstCheck"/>, or else from
    /// <paramref name="secondCheck"/>. A value that both lack is null.
    /// </summary>
    public static PropertyTree ThreeWayMerge(PropertyTree source, PropertyTree? firstCheck, PropertyTree? secondCheck)
    {
        var merged = new PropertyTree { HasSequentialLayout = source.HasSequentialLayout };
        foreach (var (key, tree) in source.PropertyTrees)
        {
            var (first, second) = (firstCheck?.PropertyTrees.GetValueOrDefault(key), secondCheck?.PropertyTrees.GetValueOrDefault(key));
            if (first is null && second is null)
                merged.AddProperty(key, JsonProperty.CopyOf(null));
            else
                merged.AddPropertyTree(key, ThreeWayMerge(tree, first, second));
        }
        foreach (var key in source.Properties.Keys)
        {
            // The old counter-patch goes first because it holds the shipped value. If a was
            // shipped as 1 and is now patched to 2, the new counter-patch must record 1, not the 2
            // found in the configuration.
            var old = firstCheck?.Properties.GetValueOrDefault(key) ?? secondCheck?.Properties.GetValueOrDefault(key);
            merged.AddProperty(key, JsonProperty.CopyOf(old));
        }
        return merged;
    }

    public static string GetConfigHash() => ConfigHash.HashValue;

    public static bool ValidateHash(string configText) => GetChecksum(configText) == GetConfigHash();

    /// <summary>
    /// Used both for the patch ID and for checking the configuration text, so another algorithm
    /// would no longer match IDs already stored or the hash made by the build.
    /// </summary>
    public static string GetChecksum(string data) => CryptographyUtility.MD5(data);

    internal static string? Decompress(byte[]? bytes)
    {
        if (bytes is not { Length: > 0 })
        {
            Log.Warning(bytes is null ? "Local config not found" : "Local config is empty");
            return null;
        }
        using var reader = new StreamReader(new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress));
        Log.Info("Loaded local config from compressed file.");
        return reader.ReadToEnd();
    }

    static PropertyTree? Read(string file) => Parse(FileUtility.ReadTextFile(file, ConfigTargetDirectory), file);

    /// <summary>
    /// Empty text and invalid JSON both give null, which callers treat as nothing to apply; only
    /// invalid JSON is logged as an error.
    /// </summary>
    static PropertyTree? Parse(string? text, string what)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : Json.GetPropertyTreeFromJson(text);
        }
        catch (InvalidJsonFormatException failure)
        {
            Log.Error($"{what} can't be read and is ignored: {failure.Message}");
            return null;
        }
    }

    static void Store(string patchText, PropertyTree counterPatch)
    {
        // The counter-patch is written before the patch, whose file is what HasStoredPatch looks
        // for.
        FileUtility.WriteTextFile(LastCounterPatchFilename, Json.GetJsonFromPropertyTree(counterPatch), ConfigTargetDirectory);
        FileUtility.WriteTextFile(LastPatchFilename, patchText, ConfigTargetDirectory);
        Settings.SetString(LastPatchIdKey, GetChecksum(patchText));
        Settings.SetString(PatchedConfigHashKey, GetConfigHash());
    }

    /// <summary>
    /// Removes both files, since a counter-patch is useful only together with its patch.
    /// </summary>
    static void DiscardStoredPatch()
    {
        Settings.SetString(PatchedConfigHashKey, "");
        Settings.SetString(LastPatchIdKey, "");
        FileUtility.DeleteFile(LastPatchFilename, ConfigTargetDirectory);
        FileUtility.DeleteFile(LastCounterPatchFilename, ConfigTargetDirectory);
    }
}
