/*
 * Keeps the index of bundle files in memory and writes all of it back after each added or deleted
 * asset. The constructor first compares the stored app version with the current one, which may
 * delete the old bundles, and then loads the index, so that the statuses reflect what is left on
 * the disk. Later calls work on that list in memory and reach the disk through
 * IFileSystemProvider.
 */
using Vexo.App;

namespace Vexo.Assets;

public interface ILocalStorageManager
{
    void ResetStorage();
    void AddAsset(AssetData assetData);
    void DeleteAsset(AssetData assetData);
    AssetData? GetAsset(string assetName);
}

/// <summary>The list of the bundle files on the disk. It is kept in AssetsData.json, to which every change is written at once.</summary>
public sealed class LocalStorageManager : ILocalStorageManager
{
    const string _className = "LocalStorageManager";

    static readonly string LOGGER_PREFIX_TEXT = $"{_className.ColorHex("#610025")}:";

    readonly IFileSystemProvider _fileSystem;
    readonly string _assetDataFilePath = $"{Folders.Data}/AssetsData.json";
    StorageData _localData = new();

    public LocalStorageManager(IFileSystemProvider fileSystem)
    {
        CheckVersionUpdate();
        VexoLog.Log($"{LOGGER_PREFIX_TEXT} Json file location - {_assetDataFilePath}");
        _fileSystem = fileSystem;
        ResetStorage();
    }

    /// <summary>
    /// Replaces the list in memory with the one on the disk and derives each status from the file's
    /// presence, not from the stored value. An entry whose file is missing stays listed with status
    /// None, and nothing is written back.
    /// </summary>
    public void ResetStorage()
    {
        _localData = ReadIndex();
        // JSON can contain null entries or lack a name in spite of the C# types. The loop below
        // would throw on a null entry.
        _localData._assetsData.RemoveAll(asset => asset?.Name == null);
        foreach (var asset in _localData._assetsData)
        {
            var isPresent = BundleFolder.Holds(asset.AssetLocation) && _fileSystem.CheckIfFileExists(asset.AssetLocation);
            asset.Status = isPresent ? AssetStatus.InStorage : AssetStatus.None;
        }
    }

    public void AddAsset(AssetData assetData)
    {
        _localData._assetsData.Add(assetData);
        assetData.Status = AssetStatus.InStorage;
        UpdateDataFile(assetData);
    }

    /// <summary>Deletes the asset's file, and the entries of all assets that use this file.</summary>
    public void DeleteAsset(AssetData assetData)
    {
        var path = assetData.AssetLocation;
        // FindAll returns a new list, so the loop may remove from the original. Append covers a
        // caller's object that isn't in the index itself but must still get the status None.
        foreach (var asset in _localData._assetsData.FindAll(other => other.AssetLocation == path).Append(assetData))
        {
            _localData._assetsData.Remove(asset);
            asset.Status = AssetStatus.None;
        }
        // A failed deletion is logged, and the entry still leaves the index.
        if (BundleFolder.Holds(path) && _fileSystem.CheckIfFileExists(path))
            BundleLog.Guard(() => _fileSystem.DeleteFile(path), $" Could not delete {path}, ex -> ", LOGGER_PREFIX_TEXT);
        UpdateDataFile(assetData);
    }

    /// <summary>
    /// Returns the first match whatever its status, so callers must check Status before they rely
    /// on the file. The result is null if no entry has the name.
    /// </summary>
    public AssetData? GetAsset(string assetName) => _localData._assetsData.Find(asset => asset.Name == assetName);

    static void CheckVersionUpdate()
    {
        var (previous, current) = (ConstStoredPrefs.GetString(ConstStoredPrefs.APP_VERSION), GameManager.GetVersion());
        if (Utils.VersionCompare(previous, current))
        {
            VexoLog.Log($"{_className}: PreviousVersion -> {previous} | CurrentVersion -> {current} | "
                + "Update is available, deleting previous bundles.");
            Utils.DeleteCachedAssetBundlesFolder();
        }
        // Stored after the deletion. If that throws, the next start compares with the old version
        // again.
        ConstStoredPrefs.SetString(ConstStoredPrefs.APP_VERSION, current);
    }

    StorageData ReadIndex()
    {
        if (!_fileSystem.CheckIfFileExists(_assetDataFilePath))
            return new StorageData();
        try
        {
            return _fileSystem.ReadJsonFromFile<StorageData>(_assetDataFilePath);
        }
        catch (Exception exception)
        {
            VexoLog.LogWarning($"{LOGGER_PREFIX_TEXT} The index is damaged and starts anew: {exception.Message}");
            return new StorageData();
        }
    }

    /// <summary>
    /// Writes the whole list; the changed asset only supplies the name for the error message. After
    /// a failed write, memory is ahead of the file until a later write succeeds.
    /// </summary>
    void UpdateDataFile(AssetData changed) => BundleLog.Guard(
        () => _fileSystem.WriteJsonToFile(_localData, _assetDataFilePath),
        $" {_className}: Error serializing asset of type -> {changed.Name}, ex -> ", LOGGER_PREFIX_TEXT);
}
