using Providers.AssetsProviders;
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.Assets;

namespace Feature.Location;

/// <summary>Loads one island at a time, as a child of this object. If an island can't be loaded, the first one takes its place.</summary>
public sealed class LocationLoader : Component
{
    const string _className = nameof(LocationLoader);
    const string BuiltInId = "001";

    // The islands on show, whose bundles must stay loaded. An island is listed once for each place that shows it, such as the village or a
    // raid.
    static readonly List<string> ShownIds = [];

    string _locationId = "";
    Location? _location;

    // Rises whenever an island is loaded or removed. If it has risen since a bundle was requested, that bundle is not wanted any more.
    int _load;

    public event Action? OnLocationLoadedEvent;

    /// <summary>Raised just before the island is destroyed.</summary>
    public event Action? OnLocationUnloadedEvent;

    public static int GetCurrentLocationId() => DataLayer.Instance.UserData?.level.levelNumber ?? -1;

    public static string GetLocationIdString(int levelNumber) => AssetBundlesManager.LocationId(levelNumber);

    public static string GetNextLocationId() => GetLocationIdString(GetCurrentLocationId() + 1);

    public static string GetLocationAssetName(string locationId) => $"{GetLocationBundleCommand.BundleName}/{locationId}";

    public static bool IsLocationAssetDownloaded(string assetName) => AssetBundlesManager.Instance.IsBundleInStorage(assetName);

    public static bool IsLocationAssetLoaded(string assetName) => AssetBundlesManager.Instance.IsAssetBundleLoaded(assetName);

    public string GetLocationId() => _locationId.Length > 0 ? _locationId : _locationId = GetLocationIdString(GetCurrentLocationId());

    public Location? GetLocation() => _location;

    public void CreateCurrentLocation()
    {
        UnloadCurrentLocation();
        if (DataLayer.Instance.UserData != null)
            LoadLocation(GetCurrentLocationId());
    }

    /// <summary>Loads the island. This happens at once if the island ships with the game or is downloaded already.</summary>
    public void LoadLocation(int levelNumber)
    {
        var id = GetLocationIdString(levelNumber);
        if (_location != null && _locationId == id)
            return;

        UnloadCurrentLocation();
        _locationId = id;
        if (id == BuiltInId)
        {
            LoadDefaultLocation();
            return;
        }

        var load = _load;
        new GetLocationBundleCommand(id)
            .WithCompleteLocationCallback((package, loadedId) =>
            {
                if (load == _load)
                    CreateFrom(package, loadedId);
            })
            .WithDownloadFailedCallback(_ =>
            {
                if (load == _load)
                    FallBack($"Error loading location ID -> {id}!");
            })
            .Execute();
    }

    public void LoadDefaultLocation() => Create(LocationController.GetDefaultLocation());

    public void DestroyCurrentLocation()
    {
        _load++;
        if (_location is null)
            return;

        Guarded.Each(OnLocationUnloadedEvent);
        _location.Object.Destroy();
        _location = null;
        ShownIds.Remove(_locationId);
    }

    /// <summary>
    /// Makes the island's picture a child of <paramref name="parent"/> and keeps it for some seconds, so that the picture can fade out
    /// after the island is destroyed.
    /// </summary>
    public void LeavePicture(Transform parent, float seconds)
    {
        if (_location is null)
            return;

        var (id, picture) = (_locationId, _location.Picture);
        picture.SetParent(parent, keepWorld: true);
        ShownIds.Add(id);
        Jobs.After(seconds, () =>
        {
            picture.Object.Destroy();
            ShownIds.Remove(id);
            UnloadLocationBundle(id);
        });
    }

    public void UnloadLocationBundle() => UnloadLocationBundle(_locationId);

    public void UnloadCurrentLocation()
    {
        DestroyCurrentLocation();
        UnloadLocationBundle();
    }

    public void Reset() => _locationId = "";

    protected override void OnDisabled() => UnloadCurrentLocation();

    static void UnloadLocationBundle(string id)
    {
        if (id is not ("" or BuiltInId) && !ShownIds.Contains(id) && IsLocationAssetLoaded(GetLocationAssetName(id)))
            AssetBundlesManager.Instance.UnloadBundle(GetLocationAssetName(id));
    }

    void CreateFrom(IAssetPackage package, string id)
    {
        _locationId = id;
        if (package.LoadAssetFromPackage<SceneObject>($"Location{id}") is not { } asset)
            FallBack($"Couldn't load location id -> {id}!");
        else if (asset.Get<Location>() is not { } template)
            FallBack($"Missing Location script on location ID -> {id}!");
        else
            Create(template);
    }

    void FallBack(string reason)
    {
        VexoLog.LogError($"{_className}: {reason}");
        LoadDefaultLocation();
    }

    void Create(Location template)
    {
        DestroyCurrentLocation();
        _location = template.Instantiate(Transform);
        ShownIds.Add(_locationId);
        _location.ToggleLocationCloseButton(true);
        Guarded.Each(OnLocationLoadedEvent);
    }
}
