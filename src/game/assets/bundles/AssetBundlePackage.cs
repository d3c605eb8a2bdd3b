/*
 * Opens a bundle file when an asset is first requested and keeps it open for later requests.
 * Synchronous loads open it through Open, the asynchronous load through a shared operation in
 * _opening, and both pass the result to Keep. Keep stores the bundle or, if there is none, has
 * AssetBundlesManager discard the file. Failures are logged and reach the caller as null or an
 * empty result.
 */
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.Assets;

namespace Providers.AssetsProviders;

/// <summary>One downloaded bundle file. Assets that are loaded from it stay usable until <see cref="UnloadPackage"/>.</summary>
public interface IAssetPackage
{
    T? LoadAssetFromPackage<T>(string assetName) where T : class;
    T? LoadSingleAssetFromPackage<T>() where T : EngineObject;

    /// <summary>
    /// Always calls <paramref name="onAssetLoaded"/>, but only after this method has returned. The asset is null if the file or the asset
    /// is missing.
    /// </summary>
    void LoadAssetAsyncFromPackage<T>(string assetName, Action<T?> onAssetLoaded) where T : class;

    Dictionary<string, EngineObject>? LoadSubAssetFromPackage(string assetName);
    void UnloadPackage(Action? callback = null);
    bool IsPackageLoaded();
}

public sealed class AssetBundlePackage(string packagePath) : IAssetPackage
{
    const string ORANGE_COLOR = "#ff6b00";

    static readonly string LoadWord = "Load".Color(BundleLog.Green);

    /// <summary>
    /// Null before the first successful opening and again after UnloadPackage; the next load then
    /// opens the file anew.
    /// </summary>
    Bundle? bundle;
    Operation<Bundle>? _opening;

    string BundleName => (bundle?.Name ?? packagePath).ColorHex(ORANGE_COLOR);

    public bool IsPackageLoaded() => bundle != null;

    public T? LoadAssetFromPackage<T>(string assetName) where T : class
    {
        // The exact name is tried first. Only if that gives nothing does a search by part of the
        // file name follow, so "coin" can find "GoldCoin.png".
        var asset = Open()?.Load<T>(assetName) ?? LoadByPartOfName<T>(assetName);
        var description = $"asset {assetName.ColorHex(ORANGE_COLOR)} from bundle '{BundleName}'";
        if (asset == null)
            BundleLog.Error($"could not find {description}".Color(BundleLog.Red));
        else
            BundleLog.Debug($"{LoadWord.Bold()} {description}");
        return asset;
    }

    public T? LoadSingleAssetFromPackage<T>() where T : EngineObject
    {
        if (Open() is not { } open)
            return null;

        // If the bundle holds several assets of this type, the first one that LoadAll returns is
        // taken.
        var asset = open.LoadAll<T>().FirstOrDefault();
        if (asset is null)
            BundleLog.Error($"could not find any assets in bundle '{BundleName}'".Color(BundleLog.Red));
        else
            BundleLog.Debug($"{LoadWord} asset named '{asset.Name.ColorHex(ORANGE_COLOR)}' from bundle '{BundleName}'");
        return asset;
    }

    public void LoadAssetAsyncFromPackage<T>(string assetName, Action<T?> onAssetLoaded) where T : class
    {
        if (bundle != null)
        {
            // Posted rather than called directly, to keep the promise that the callback comes
            // after the return. Open runs inside the posted action, so a bundle unloaded in the
            // meantime is opened again.
            MainThread.Post(() => onAssetLoaded(Take(Open())));
            return;
        }

        // Requests that arrive during an opening share it: three requests cause one opening and
        // three callbacks. A finished operation isn't reused, because its bundle may have failed
        // or been unloaded.
        if (_opening is not { IsDone: false })
        {
            var opening = _opening = Bundle.OpenAsync(packagePath);
            // Registered ahead of the callers' callbacks, because they read the bundle field that
            // Keep fills.
            opening.OnDone(() => Keep(opening.Result));
        }
        _opening.OnDone(() => onAssetLoaded(Take(bundle)));

        T? Take(Bundle? open)
        {
            BundleLog.Debug($"{LoadWord} asset from bundle '{assetName.ColorHex(ORANGE_COLOR)}' from bundle '{BundleName}'");
            var asset = open?.Load<T>(assetName);
            if (asset == null)
                BundleLog.Error($"could not find asset '{assetName}' from bundle '{BundleName}'".Color(BundleLog.Red));
            return asset;
        }
    }

    /// <summary>Returns the asset with this name, and all assets in the folder with this name.</summary>
    public Dictionary<string, EngineObject>? LoadSubAssetFromPackage(string assetName)
    {
        // The added slashes make only whole path segments match: "icons" matches "ui/icons/a.png"
        // but not "ui/icons_old/a.png". Distinct drops an asset that was found twice. Different
        // assets must not share a name, since ToDictionary throws on a duplicate key.
        var parts = Open()?.AssetPaths
            .Where(path => $"/{path}/".Contains($"/{assetName}/", StringComparison.OrdinalIgnoreCase))
            .Select(bundle!.Load<EngineObject>).OfType<EngineObject>().Distinct().ToDictionary(part => part.Name);
        if (parts is not { Count: > 0 })
            BundleLog.Error($"could not find asset {assetName} from bundle {BundleName}");
        return parts;
    }

    public void UnloadPackage(Action? callback = null)
    {
        // The callback is skipped if no bundle is open, so callers can't use it as a sign that the
        // call has ended.
        if (bundle == null)
            return;
        BundleLog.Debug($"{"Unload".Color(BundleLog.Green).Bold()} asset bundle '{BundleName}'");
        bundle.Close();
        bundle = null;
        callback?.Invoke();
    }

    Bundle? Open() => bundle ?? Keep(Bundle.Open(packagePath));

    Bundle? Keep(Bundle? opened)
    {
        // The first bundle stays. If a synchronous load opened the file during an asynchronous
        // opening, the later result doesn't replace it, and a later null isn't treated as damage.
        bundle ??= opened;
        if (bundle != null)
            return bundle;

        BundleLog.Error($"could not open the bundle file {packagePath}; it will be fetched again");
        AssetBundlesManager.Instance.DiscardDamaged(packagePath);
        return null;
    }

    /// <summary>
    /// Reads the field instead of calling Open, so a file that has just failed to open isn't tried
    /// and reported a second time.
    /// </summary>
    T? LoadByPartOfName<T>(string part) where T : class =>
        bundle?.AssetPaths.Select(Path.GetFileName)
            .FirstOrDefault(name => name!.Contains(part, StringComparison.OrdinalIgnoreCase)) is { } found
            ? bundle.Load<T>(found)
            : null;
}
