/*
 * Builds the list of bundles that the rest of the class searches when a bundle is requested.
 * SetBundlesList replaces the whole list, so it must run before the methods that append numbered
 * bundles, or their entries are lost. CheckOverriddenBundleList then swaps entries by name and
 * affects only what has been added by that time. The list is shared with the request and download
 * methods, and a forced relogin empties it.
 */
using Vexo.App;
using Vexo.Assets;
using VexoCore;

namespace Providers.AssetsProviders.VexoProviders;

public sealed partial class AssetBundlesManager
{
    public const string LOCATIONS_BUNDLES_PREFIX = "locations/locations_bundles";
    public const int LOCATIONS_ZEROS_AMOUNT_PREFIX = 3;
    public const string LOCATIONS_PROGRESSION_SPRITES_BUNDLES_PREFIX = "locations/locations_progression_sprites";
    public const string COLLECTIONS_BUNDLES_PREFIX = "collections/collections_bundles";
    public const string AVATARS_BUNDLES_PREFIX = "edit_profile/avatars";
    public const int MAX_CARD_COUNT = 9;

    List<AssetBundleData> _bundles = [];

    public static string LocationId(int number) => Vexo.Utils.FillWithZeros(number, LOCATIONS_ZEROS_AMOUNT_PREFIX);

    public static string CollectionId(int number) => Vexo.Utils.FillWithZeros(number, 4);

    public void SetBundlesList(string url, List<AssetBundleData> bundles)
    {
        // The caller's list is kept, not copied. Entries are later removed from and added to that
        // same object, so the caller must not go on using it as its own.
        _bundles = bundles;
        _bundles.RemoveAll(IsUnusable);
        foreach (var bundle in _bundles)
        {
            // The address for the current platform wins over bundleUrl. If neither is set, the
            // address is built from the base address and the package path in lower case.
            if ((GameManager.IsAndroid() ? bundle.androidUrl : bundle.iosUrl) is { Length: > 0 } own)
                bundle.bundleUrl = own;
            if (string.IsNullOrEmpty(bundle.bundleUrl))
                bundle.bundleUrl = $"{url}/{bundle.packagePath?.ToLowerInvariant()}";
        }
    }

    // The numbers begin at 2, because the first location is built into the game.
    public void SetLocationsBundleList(string url, int locationsTotalCount, int mandatoryLocationBundlesCount)
    {
        for (var number = 2; number <= locationsTotalCount; number++)
        {
            // The mandatory count includes location 1, which has no entry here. With 5 locations
            // and a count of 3, numbers 2 and 3 are mandatory, while 4 and 5 load on demand.
            var isMandatory = number <= mandatoryLocationBundlesCount;
            _bundles.Add(
                CreateAssetBundleData(url, $"{LOCATIONS_BUNDLES_PREFIX}/{LocationId(number)}", isMandatory, onDemand: !isMandatory));
        }
    }

    public void SetLocationsProgressionSpriteBundleList(string url, int locationsTotalCount, int mandatoryLocationsSpriteBundlesCount)
    {
        for (var number = 1; number <= locationsTotalCount; number++)
        {
            var name = $"{LOCATIONS_PROGRESSION_SPRITES_BUNDLES_PREFIX}/{LocationId(number)}";
            // Mandatory sprites keep the default onDemand: true, so the check after loading, which
            // takes only bundles not loaded on demand, passes them by.
            _bundles.Add(CreateAssetBundleData(url, name, isMandatory: number <= mandatoryLocationsSpriteBundlesCount));
        }
    }

    public void SetCollectionsBundleList(string url, int collectionsTotalCount)
    {
        // Each collection has 11 bundles: the logo, the uncollected picture and cards 1 to 9. Two
        // collections therefore add 22 entries.
        string[] parts = ["logo", "uncollected", .. Enumerable.Range(1, MAX_CARD_COUNT).Select(card => $"{card}")];
        for (var number = 1; number <= collectionsTotalCount; number++)
            foreach (var part in parts)
                _bundles.Add(CreateAssetBundleData(url, $"{COLLECTIONS_BUNDLES_PREFIX}/{CollectionId(number)}/{part}"));
    }

    public void SetAvatarsBundleList(string url, int totalAvatarsCount)
    {
        for (var number = 1; number <= totalAvatarsCount; number++)
            _bundles.Add(CreateAssetBundleData(url, GetAvatarSpriteCommand.GetBundleName(number)));
    }

    public void CheckOverriddenBundleList(List<AssetBundleData>? overrideAssetBundleDataList)
    {
        // A null list changes nothing. An override must bring its own bundleUrl, because none is
        // filled in here.
        var overrides = overrideAssetBundleDataList?.FindAll(bundle => !IsUnusable(bundle)) ?? [];
        // Names must match in case. An override whose name isn't in the list yet is simply added.
        _bundles.RemoveAll(bundle => overrides.Exists(other => other.bundleName == bundle.bundleName));
        _bundles.AddRange(overrides);
    }

    public List<string> GetAssetBundlesNames() => _bundles.ConvertAll(bundle => bundle.bundleName);

    /// <summary>
    /// Null means that there is no list yet; an empty result means that no bundle in it is
    /// mandatory.
    /// </summary>
    public IEnumerable<string>? GetMandatoryBundleNamesList() =>
        IsAnyBundlesExist() ? GetMandatoryBundlesList().ConvertAll(bundle => bundle.bundleName) : null;

    List<AssetBundleData> GetMandatoryBundlesList() => _bundles.FindAll(bundle => bundle.isMandatoryBundle);

    bool IsAnyBundlesExist() => _bundles.Count > 0;

    static AssetBundleData CreateAssetBundleData(string url, string bundleName, bool isMandatory = false, bool onDemand = true) =>
        new() { bundleName = bundleName, bundleUrl = $"{url}/{bundleName}", isMandatoryBundle = isMandatory, isLoadOnDemand = onDemand };

    // The server sends the bundle's name, which becomes a path on the player's disk. So it must not lead out of the bundle folder.
    static bool IsUnusable(AssetBundleData? bundle)
    {
        // A null entry or an empty name gives the folder's own path, which ends in a separator and
        // is refused. A name such as "../x" is resolved first and then lies outside the folder.
        if (BundleFolder.Holds(BundleFolder.PathOf(bundle?.bundleName)))
            return false;
        BundleLog.Error($"The bundle name '{bundle?.bundleName}' is no file name inside the bundle folder; it is left out.");
        return true;
    }
}
