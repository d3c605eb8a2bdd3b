/*
 * Shows and hides the village by switching its own object on and off, and passes requests on to
 * the island that the loader currently holds. Showing and hiding go through the location events:
 * the public methods raise them, and the handlers attached in Initialize do the switching, so that
 * other listeners hear of it as well. Island is null while nothing is loaded, and the forwarding
 * methods then do nothing or return false. Download checks run after the game has loaded and after
 * an island upgrade.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;

namespace Feature.Location;

/// <summary>
/// The village view: while its object is active, it shows the player's island in front of the board. It also downloads the islands.
/// </summary>
public sealed class LocationController : VexoMonoton<LocationController>
{
    const string _className = nameof(LocationController);

    // The name of the first island's template. A reference to the template itself would load the island at every start of the game.
    string _defaultLocation = "";
    Vexo.UI.ToggleUIView? _locationToggleUIView;
    LocationBuildView _locationBuildView = null!;
    LocationLoader _locationLoader = null!;
    Animator _leavingAnimator = null!;

    /// <summary>
    /// Zero while there is no bundle manager. IsMissing then reports no island as missing, so no
    /// download starts.
    /// </summary>
    public static int TotalLocationsCount => GameManager.GetManagerAssetBundles()?.totalLocationsCount ?? 0;

    static LocationEvents Events => VexoEventSystem.LocationEvents;

    public Location? Island => _locationLoader.GetLocation();

    /// <summary>Whether the buildings and prices of the shown island have arrived from the server.</summary>
    public bool IsBuildPanelFilled => Island?.GetLocationUIBuildButtons()[0].IsFilled == true;

    /// <summary>Whether a finished island is being celebrated. Meanwhile the counters are hidden.</summary>
    public bool IsCelebrating => _locationBuildView.GetLocationCompletedPopupObject().Object.ActiveInHierarchy;

    public static Location GetDefaultLocation() => Resources.Load<Location>(Instance._defaultLocation)!;

    protected override void Initialize()
    {
        Events.OnShowLocationViewEvent += () => ToggleLocationView(true);
        Events.OnHideLocationViewEvent += OnHidden;
        Events.OnToggleLocationViewEvent += Toggle;
        Events.OnLocationUpgradedEvent += CheckIfNextLocationDownloaded;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += CheckDownloads;
        VexoEventSystem.AppEvents.ForceReloginEvent += Reset;
        // The loader stores the island before it raises the loaded event, and raises the unloaded
        // event before it clears the island, so Island is not null in either handler.
        RegisterToOnLocationLoadedEvent(() => Island!._closeLocationButtonCallback += HideLocationView);
        _locationLoader.OnLocationUnloadedEvent += () => Island!._closeLocationButtonCallback -= HideLocationView;
        Reset();
    }

    public void ShowLocationView() => Events.OnShowLocationViewEvent.Invoke();

    public void HideLocationView()
    {
        // The picture has to move out before the island is destroyed, or it would be destroyed
        // with it. It stays under the animator for as long as the "Leave" clip lasts, and OnHidden
        // starts that clip through the event below.
        _locationLoader.LeavePicture(_leavingAnimator.Transform, _leavingAnimator.GetAnimationDuration("Leave"));
        _locationLoader.DestroyCurrentLocation();
        Events.OnHideLocationViewEvent.Invoke();
    }

    public void ToggleLocationView(bool state)
    {
        // Repeated requests end here, so they don't start the music again.
        if (state == IsShowingLocation())
            return;

        Object.SetActive(state);
        // Must follow SetActive, because the choice of theme reads the object's new state.
        PlayTheme();
    }

    /// <summary>Plays the music of the village or of the board, whichever is on show.</summary>
    public void PlayTheme() => SoundController.GetClip(
        IsShowingLocation() ? SoundController.VillageTheme : SoundController.BoardTheme,
        clip => SoundController.PlayMusic(clip, SoundController.PlaceFadeSeconds)).Run();

    public bool IsShowingLocation() => Object.ActiveSelf;

    public bool IsShowingCurrentLocation() => IsActiveAndEnabled;

    public bool IsLocationLoaded() => Island != null;

    public int GetCurrentLocationId() => LocationLoader.GetCurrentLocationId();

    public int GetNextLocationId() => GetCurrentLocationId() + 1;

    /// <summary>
    /// The loader would answer with the id of the player's current level if it had none stored, so
    /// the check for a loaded island comes first.
    /// </summary>
    public string GetLocationId() => IsLocationLoaded() ? _locationLoader.GetLocationId() : "";

    public static bool IsLocationDownloaded(int locationId) =>
        LocationLoader.IsLocationAssetDownloaded(LocationLoader.GetLocationAssetName(LocationLoader.GetLocationIdString(locationId)));

    /// <summary>
    /// Without user data the level number is -1, which IsMissing doesn't count as missing, so this
    /// returns true.
    /// </summary>
    public bool IsCurrentLocationDownloaded() => !IsMissing(GetCurrentLocationId());

    /// <summary>
    /// Also true when there is no next island: with 10 islands, a player on island 10 gets number
    /// 11, which is out of range and so not missing.
    /// </summary>
    public bool IsNextLocationDownloaded() => !IsMissing(GetNextLocationId());

    /// <summary>Downloads the island's bundle, but doesn't load it.</summary>
    public static void DownloadLocation(string locationId) => new GetLocationBundleCommand(locationId)
        .WithDownloadFailedCallback(_ => VexoLog.LogError($"{_className}: Error loading location ID -> {locationId}!"))
        .Execute();

    /// <summary>
    /// Can be called repeatedly, since an island already in storage is skipped. A failed download
    /// is just logged, and a later call requests it again.
    /// </summary>
    public void CheckDownloads()
    {
        if (!IsCurrentLocationDownloaded())
            DownloadLocation(LocationLoader.GetLocationIdString(GetCurrentLocationId()));
        CheckIfNextLocationDownloaded();
    }

    public void CheckIfNextLocationDownloaded()
    {
        if (!IsNextLocationDownloaded())
            DownloadLocation(LocationLoader.GetNextLocationId());
    }

    public void ToggleLocationUIViewInteraction(bool state) => _locationToggleUIView?.OnToggleUIInteraction(state);

    public void ToggleBuildPanelsInteraction(bool state) =>
        Array.ForEach(Island?.GetLocationUIBuildButtons() ?? [], button => button.ToggleButtonInteraction(state));

    /// <summary>
    /// Does nothing without an island, but with one the index must belong to an existing build
    /// button.
    /// </summary>
    public void ToggleBuildPanelInteractionByIndex(int index, bool state) =>
        Island?.GetLocationUIBuildButtons()[index].ToggleButtonInteraction(state);

    public void ToggleStructureButtonsInteraction(bool state) => Island?.ToggleStructureButtonsInteraction(state);

    public void ToggleStructureButtonInteractionByIndex(int index, bool state) =>
        Island?.GetStructureByIndex(index).ToggleButtonInteraction(state);

    public void ToggleLocationCloseButton(bool state) => Island?.ToggleLocationCloseButton(state);

    public void ToggleLocationCloseButtonActive(bool state) => Island?.ToggleLocationCloseButtonActive(state);

    public bool CanPurchaseAny() => Island?.GetLocationUIBuildButtons().Any(button => button.CanBePurchased()) == true;

    public void RegisterToOnLocationLoadedEvent(Action callback)
    {
        // Removing the callback first keeps a second registration of the same method from making
        // it run twice per load.
        UnRegisterFromOnLocationLoadedEvent(callback);
        _locationLoader.OnLocationLoadedEvent += callback;
    }

    public void UnRegisterFromOnLocationLoadedEvent(Action callback) => _locationLoader.OnLocationLoadedEvent -= callback;

    public void RegisterToOnClosedLocationCompletedEvent(Action callback) =>
        _locationBuildView.GetLocationCompletedPopupObject().RegisterToOnClosedLocationCompletedPopupEvent(callback);

    public void UnRegisterFromOnClosedLocationCompletedEvent(Action callback) =>
        _locationBuildView.GetLocationCompletedPopupObject().UnRegisterFromOnClosedLocationCompletedPopupEvent(callback);

    // The first island ships with the game, and there is none after the last.
    static bool IsMissing(int locationId) => locationId > 1 && locationId <= TotalLocationsCount && !IsLocationDownloaded(locationId);

    /// <summary>
    /// Takes the same route as the public methods, so the picture is left behind and the events are
    /// raised here too.
    /// </summary>
    void Toggle()
    {
        if (IsShowingLocation())
            HideLocationView();
        else
            ShowLocationView();
    }

    void OnHidden()
    {
        // Has to be tested before the view is switched off below. If the village is already
        // hidden, the clip isn't triggered.
        if (IsShowingLocation())
            _leavingAnimator.SetTrigger("Leave");
        ToggleLocationView(false);
    }

    void Reset()
    {
        ToggleLocationView(false);
        // The id is cleared after hiding, because the loader needs it to find the bundle when it
        // unloads an island. The next request for the id then derives it from the level of whoever
        // is logged in.
        _locationLoader.Reset();
    }
}
