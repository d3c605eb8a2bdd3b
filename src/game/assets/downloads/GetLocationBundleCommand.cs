using Providers.AssetsProviders;
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;

namespace Vexo.Assets;

/// <summary>Gets the bundle of a village. If that takes too long, uses a random village that is already stored instead.</summary>
public sealed class GetLocationBundleCommand(string locationId) : BundleCommand<GetLocationBundleCommand>
{
    public static readonly string BundleName = AssetBundlesManager.LOCATIONS_BUNDLES_PREFIX;

    Action<IAssetPackage, string>? _completeLocationCallback;
    JobHandle? _timeoutJob;
    bool _isReported;

    protected override bool OutlivesFailure => true;

    public GetLocationBundleCommand WithCompleteLocationCallback(Action<IAssetPackage, string>? callback) =>
        this.With(() => _completeLocationCallback += callback);

    protected override void InternalExecute()
    {
        if (string.IsNullOrEmpty(locationId))
        {
            VexoLog.LogError($"{CommandName}: Must provide {locationId} inorder to download location!");
            return;
        }

        var design = GameManager.GetLocationsDesign() ?? throw new InvalidOperationException("The design has no LocationsDesign.");
        _timeoutJob = Utils.GetMethodWithDelay(design.downloadLocationTimeout, obj: null, LoadStoredLocation);
        RunBundleJob($"{BundleName}/{locationId}", force: true, package =>
        {
            _timeoutJob?.Kill();
            Report(package, locationId);
        });
    }

    void LoadStoredLocation()
    {
        var stored = Enumerable.Range(1, GameManager.GetManagerAssetBundles()?.totalLocationsCount ?? 0)
            .Select(AssetBundlesManager.LocationId)
            .Where(id => AssetBundlesManager.Instance.IsBundleInStorage($"{BundleName}/{id}"))
            .ToList();
        if (stored.Count == 0)
            return;

        var id = stored[Chance.Below(stored.Count)];
        AssetBundlesManager.Instance.GetBundleByName($"{BundleName}/{id}", package =>
        {
            if (!_isReported)
                VexoLog.Log($"{CommandName}: Loading random location with locationId -> {id} instead of locationId -> {locationId}");
            GuardSuccess($"{BundleName}/{id}", () => Report(package, id));
        });
    }

    // The requested village may still arrive after a stored one has been used instead. Only the first of the two counts, or the village
    // would be built twice.
    void Report(IAssetPackage package, string id)
    {
        if (_isReported)
            return;
        _isReported = true;
        _completeLocationCallback?.Invoke(package, id);
    }
}
