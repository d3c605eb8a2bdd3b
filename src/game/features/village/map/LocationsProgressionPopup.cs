/*
 * Builds the list of islands in the order of their numbers, up to just past the current one, and
 * opens at the island before it. If an island is to be unlocked, a chain of delayed steps follows:
 * the unlock animation, a scroll to that island and, if asked for, the closing of the popup. Apart
 * from that chain, a detector at the end of the list starts a routine that appends islands until
 * the end is out of view or all of them exist.
 */
using System.Collections;
using Vexo.App;
using Vexo.UI;
using static Feature.Location.Progression.LocationProgressionContainer;
using static Feature.Location.Progression.ShowLocationsProgressionPopupCommand;

namespace Feature.Location.Progression;

/// <summary>
/// The map of the islands. More of them are added while the player scrolls. When an island was finished, the map unlocks the next one and
/// closes by itself.
/// </summary>
public sealed class LocationsProgressionPopup : PopupBase
{
    const string _className = nameof(LocationsProgressionPopup);
    const int INITIAL_LOCATIONS_VIEW_COUNT = 5;
    const float UnlockDelay = 1;
    const float ScrollSeconds = 1;

    /// <summary>
    /// Island n is at index n - 1. ViewOf relies on this, so islands may only be appended in order.
    /// </summary>
    readonly List<LocationProgressionContainer> _locationViewObjectsList = [];
    Transform _locationsContainer = null!;
    LocationProgressionContainer _rightSideLocationProgressionContainer = null!;
    LocationProgressionContainer _leftSideLocationProgressionContainer = null!;
    ScrollViewReachedEndDetector _scrollViewReachedEndDetector = null!;
    UiRect _contentView = null!;
    ScrollView _scrollRect = null!;
    List<FeatureData> _featuresDataList = [];
    int _currentLocationId;
    /// <summary>
    /// An island's number, counted from 1 like _currentLocationId; less than 1 means that none is
    /// unlocked.
    /// </summary>
    int _unlockedLocationIndex;
    bool _autoClosePopup;

    bool HasAllLocations => _locationViewObjectsList.Count >= LocationController.TotalLocationsCount;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (popupData is LocationsProgressionPopupData data)
            (_unlockedLocationIndex, _autoClosePopup) = (data.LocationId, data.AutoClosePopup);
        _closeButton!.Object.SetActive(!_autoClosePopup);
        // Has to be set before the islands are created, because their states depend on it.
        _currentLocationId = LocationLoader.GetCurrentLocationId();

        // Creates at least one island after the current one, so that the current one can be scrolled to the middle of the window.
        while (!HasAllLocations && _locationViewObjectsList.Count < Math.Max(INITIAL_LOCATIONS_VIEW_COUNT, _currentLocationId + 1))
            CreateLocationView(_locationViewObjectsList.Count + 1);
        _scrollViewReachedEndDetector.Register(OnScrollViewReachedEndEventHandler);
        SnapToCurrentLocationObject();
    }

    public override void ClosePopup() => ClosePopup("LocationProgressionPopup_Outro");

    void SnapToCurrentLocationObject()
    {
        // On island 1 there is no previous one, so the list stays where it is.
        if (ViewOf(_currentLocationId - 1) is { } previous)
            _contentView.AnchoredPosition = PositionThatShows(previous);
        // Automatic closing needs the timer even if no island is unlocked, because PostSnapLogic
        // leads to the closing.
        if (_unlockedLocationIndex > 0 || _autoClosePopup)
            Jobs.After(UnlockDelay, PostSnapLogic, this);
    }

    LocationProgressionContainer? ViewOf(int locationId) => _locationViewObjectsList.ElementAtOrDefault(locationId - 1);

    void CreateLocationView(int locationIndex)
    {
        // The island to unlock starts as locked, even if it is the current one, so that its
        // animation can open it. With 7 as both current and unlocked island, 1 to 6 are completed,
        // and 7 and later ones are locked.
        var state = locationIndex == _unlockedLocationIndex || locationIndex > _currentLocationId ? State.Locked
            : locationIndex < _currentLocationId || GameManager.GetUserData()!.isLastIslandFinished ? State.Completed
            : State.InProgress;
        var template = locationIndex % 2 == 1 ? _leftSideLocationProgressionContainer : _rightSideLocationProgressionContainer;
        var data = new LocationProgressionContainerData(state, locationIndex, GameManager.GetLocationNameById(locationIndex));
        var view = template.Instantiate(_locationsContainer);
        view.Initialize(data);
        // Comes before the features are added, because they look the view up in this list.
        _locationViewObjectsList.Add(view);
        AddFeaturesToLocationById(locationIndex);
        // Keeps the detector behind the newest island.
        _scrollViewReachedEndDetector.Transform.MoveToFront();
        VexoLog.Log($"{_className}: Created location view object with {data}");
    }

    /// <summary>
    /// A feature without a matching entry in _featuresDataList gets no icon.
    /// </summary>
    void AddFeaturesToLocationById(int locationId) => ViewOf(locationId)!.SetFeatureObjects(
        from entry in GameManager.GetUserData()!.availableFeatures
        where entry.unlockFromLevel == locationId
        join icon in _featuresDataList on entry.feature equals icon.featureType
        select icon.featureObject);

    void OnScrollViewReachedEndEventHandler() => StartRoutine(Grow());

    // The detector reports only the moment in which it comes into view. If it is still visible after an island was added, more islands are
    // added here.
    IEnumerator Grow()
    {
        while (!HasAllLocations && _scrollViewReachedEndDetector.IsVisible)
        {
            CreateLocationView(_locationViewObjectsList.Count + 1);
            // Lets a frame pass, so that the visibility is checked with the new island in place.
            // Without the wait, the loop could add all the islands at once.
            yield return Routine.EndOfFrame;
            yield return null;
        }

        if (HasAllLocations)
            VexoLog.Log($"{_className}: Reached maximum amount of possible locations! ({LocationController.TotalLocationsCount})");
    }

    void PostSnapLogic()
    {
        // The scroll starts only when the unlock animation has run its length.
        if (ViewOf(_unlockedLocationIndex) is { } view)
            Jobs.After(view.SetAsUnlock(), () => SnapToTransform(view), this);
        else
            OnArrived();
    }

    void SnapToTransform(LocationProgressionContainer view)
    {
        SoundManager.PlaySound("LocationsProgressionScrollEffect");
        _contentView.TweenAnchoredPosition(PositionThatShows(view), ScrollSeconds).OnEnd(OnArrived);
    }

    void OnArrived()
    {
        if (_autoClosePopup)
            ClosePopup();
    }

    /// <summary>Returns the list's position that shows this island as near to the middle as possible.</summary>
    Vector2 PositionThatShows(LocationProgressionContainer view)
    {
        // Islands may have just been added, so their positions have to be worked out first.
        Layout.Now(_contentView);
        // Y grows upwards, so an island further down has a negative Y; the minus sign makes it a
        // depth.
        var (window, depth) = (_scrollRect.Rect.Size.Y, -_contentView.ToLocal(view.Transform.Position).Y);
        // With a window of 1000 and a list of 3000, an island at depth 1800 gives 1300, one at 200
        // gives 0 and one at 2900 gives 2000. For a list shorter than the window the inner Max
        // keeps the upper limit at 0; Clamp would throw on a negative one.
        return new Vector2(0, Math.Clamp(depth - window / 2, 0, Math.Max(0, _contentView.Size.Y - window)));
    }

    public sealed class FeatureData
    {
        public FeatureType featureType;
        public SceneObject featureObject = null!;
    }
}
