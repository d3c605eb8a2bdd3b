/*
 * Fills the view of one island from its data and then requests the picture, which arrives through
 * a callback. Until then a loading object is shown and the image is switched off. The state isn't
 * stored here but handed to the animator as a trigger. Once the picture has arrived, the view
 * keeps its asset name, so that the bundle can be unloaded when the view is destroyed.
 */
using Providers.AssetsProviders.VexoProviders;
using Vexo;
using Vexo.Assets;

namespace Feature.Location.Progression;

/// <summary>
/// Shows one island on the map: its picture, its name, its state and the features that are unlocked when the player reaches it.
/// </summary>
public sealed class LocationProgressionContainer : Component
{
    const string _className = nameof(LocationProgressionContainer);

    Transform _unlockedFeaturesContainer = null!;
    Animator _animator = null!;
    Image _locationImage = null!;
    Label _locationIdText = null!;
    Label _locationNameText = null!;
    SceneObject _assetBundleLoader = null!;
    SceneObject _routeToNext = null!;
    string? _loadedAssetName;

    /// <summary>The state of the island. The animator has triggers with these names.</summary>
    public enum State { NONE, Locked, InProgress, Completed, Unlock }

    public sealed record LocationProgressionContainerData(State state, int locationId, string locationName)
    {
        public override string ToString() => $"Location details: Id = {locationId} | Name = {locationName} | State = {state}";
    }

    public void Initialize(LocationProgressionContainerData data)
    {
        SetState(data.state);
        _locationIdText.Text = $"{data.locationId}.";
        _locationNameText.Text = data.locationName;
        // The last island has no route onwards.
        _routeToNext.SetActive(data.locationId < LocationController.TotalLocationsCount);
        // Comes before the request, so that a picture that is delivered at once isn't hidden
        // again.
        ToggleAssetBundleLoader(true);
        new GetLocationProgressionSpriteCommand()
            .WithLocationID(data.locationId)
            .WithForceDownload(true)
            .WithCompleteCallback(ShowPicture)
            .Execute();
    }

    /// <summary>
    /// The range check depends on the order of the enum: a new state has to stand between Locked
    /// and Unlock. NONE and undefined values throw.
    /// </summary>
    public void SetState(State locationState) => _animator.SetTrigger(locationState is >= State.Locked and <= State.Unlock
        ? locationState.ToString()
        : throw new ArgumentOutOfRangeException(
            nameof(locationState), locationState, $"{_className}: There is no definition for state of -> {locationState}!"));

    /// <summary>Plays the animation that unlocks the island, and returns its length in seconds.</summary>
    public float SetAsUnlock()
    {
        SetState(State.Unlock);
        return _animator.GetAnimationDuration("LocationProgression_Unlock");
    }

    public void SetFeatureObjects(IEnumerable<SceneObject> featureObjectList)
    {
        // Only adds icons; a second call would show them twice.
        foreach (var icon in featureObjectList)
            icon.Instantiate(_unlockedFeaturesContainer);
    }

    protected override void OnDestroyed()
    {
        if (_loadedAssetName != null)
            AssetBundlesManager.Instance.UnloadBundle(_loadedAssetName);
    }

    void ToggleAssetBundleLoader(bool state)
    {
        _assetBundleLoader.SetActive(state);
        _locationImage.Enabled = !state;
    }

    void ShowPicture(LocationProgressionSpriteData picture)
    {
        // The view may have been destroyed while the picture was loading.
        if (IsDestroyed)
            return;

        (_loadedAssetName, _locationImage.Sprite) = (picture.assetName, picture.sprite);
        ToggleAssetBundleLoader(false);
    }
}
