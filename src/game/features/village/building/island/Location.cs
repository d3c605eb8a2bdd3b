using Vexo;
using Vexo.UI;

namespace Feature.Location;

/// <summary>
/// One island on the screen, with its buildings, its build panel and its close button. It is the player's own or the target of a raid.
/// </summary>
public sealed class Location : Component
{
    const string SHILEDED_ANIMATION = "Blocked";
    const string ATTACKED_ANIMATION = "Attacked";
    const float FadeSeconds = 0.5f;
    const float BlockedZoomSeconds = 0.6f;
    const float BlockedHoldSeconds = 0.55f;

    /// <summary>Seconds between the moment when the building falls and the end of the hit effect.</summary>
    const float AfterBlowSeconds = 2.5f;

    readonly List<Action<StructureBase>> _onLocationClickedCallbacks = [];
    StructureBase[] _structure = [];
    LocationUIBuildButton[] _buildButtons = [];
    CanvasGroup _buildPanelCanvasGroup = null!;
    VexoButton _closeLocationButton = null!;
    Image _locationBackgroundImage = null!;
    Animator _anticipationAnimator = null!;
    Transform _locationContainer = null!;
    StructureBase? _interactedStructure;

    /// <summary>Raised when the player presses a building's marker on any island.</summary>
    public static event Action<StructureBase>? OnLocationClickedEvent;

    public event Action? _closeLocationButtonCallback;

    public VexoButton CloseButton => _closeLocationButton;

    /// <summary>The island's picture without the build panel.</summary>
    public Transform Picture => _locationContainer;

    public StructureBase GetStructureByIndex(int index) => _structure[index];

    public StructureBase[] GetStructureButtons() => _structure;

    public LocationUIBuildButton[] GetLocationUIBuildButtons() => _buildButtons;

    public Image GetBackgroundImage() => _locationBackgroundImage;

    public Location SetLocationMode(LocationMode mode)
    {
        foreach (var building in _structure)
            building.SetStructureMode(mode);
        if (mode != LocationMode.Build)
        {
            ToggleBuildPanel(false, immediate: true);
            ToggleCloseButton(false);
        }

        return this;
    }

    /// <summary>
    /// Shows each building as the data describes it. A building that is missing in the data stays an empty plot without a marker.
    /// </summary>
    public Location UpdateLocationData(LocationData data)
    {
        foreach (var (building, state) in _structure.Zip(data.buildings))
            building.Show(state);
        return this;
    }

    public Location UpdateStructureData(LocationBuildView.StructureUpgradeData upgrade)
    {
        var building = _structure[upgrade.structureIndex];
        building.Show(upgrade.building);
        building.SetAsFixed();
        return this;
    }

    public Location RegisterToLocationClickedEvent(Action<StructureBase> callback)
    {
        UnRegisterFromLocationClickedEvent(callback);
        _onLocationClickedCallbacks.Add(callback);
        OnLocationClickedEvent += callback;
        return this;
    }

    public void UnRegisterFromLocationClickedEvent(Action<StructureBase> callback)
    {
        _onLocationClickedCallbacks.Remove(callback);
        OnLocationClickedEvent -= callback;
    }

    public void DisableStructuresButtons() => Array.ForEach(_structure, building => building.DestroyButton());

    public void ToggleStructureButtonsInteraction(bool state) =>
        Array.ForEach(_structure, building => building.ToggleButtonInteraction(state));

    public void ToggleBuildPanel(bool state, bool immediate) =>
        Array.ForEach(_buildButtons, button => ToggleCanvasGroup(button.GetBuildButtonCanvasGroup(), state, immediate));

    /// <summary>Fades the whole build panel, which holds the close button.</summary>
    public void ToggleCloseButton(bool state) => ToggleCanvasGroup(_buildPanelCanvasGroup, state, immediate: false);

    public void ToggleLocationCloseButton(bool state) => _closeLocationButton.Interactable = state;

    public void ToggleLocationCloseButtonActive(bool state) => _closeLocationButton.Object.SetActive(state);

    /// <summary>Zooms in on the building that was pressed last. If a shield protects it, the picture then zooms out again.</summary>
    public void PlayAnticipationAnimation(bool isShielded)
    {
        _anticipationAnimator.SetTrigger(isShielded ? SHILEDED_ANIMATION : ATTACKED_ANIMATION);
        var seconds = _anticipationAnimator.GetAnimationDuration(isShielded ? "IslandZoomIn_Blocked" : "IslandZoomIn_Attacked");
        var (home, centred) = (_locationContainer.LocalPosition, -_interactedStructure!.Transform.LocalPosition.XY.XYZ);
        var zoom = new Sequence(this).Then(_locationContainer.TweenLocalPosition(centred, isShielded ? BlockedZoomSeconds : seconds));
        if (isShielded)
            zoom.Pause(BlockedHoldSeconds).Then(_locationContainer.TweenLocalPosition(home, seconds - BlockedZoomSeconds));
    }

    /// <summary>
    /// Plays the hit effect on the building that was pressed last, and damages the building during the effect. Returns the effect's length
    /// in seconds, or a negative number if the effect has no animator.
    /// </summary>
    public float SetStructureAttacked(SceneObject hitEffect)
    {
        var building = _interactedStructure!;
        var effect = hitEffect.Instantiate(building.Transform.Parent);
        effect.Transform.LocalPosition = building.Transform.LocalPosition;
        if (effect.Get<Animator>() is not { } animator)
            return -1.5f;

        var seconds = animator.GetAnimationDuration(LocationConstants.LOCATION_BUILDING_ATTACKED);
        Vexo.Utils.GetMethodWithDelay(seconds - AfterBlowSeconds, building, building.AttackBuilding);
        return seconds;
    }

    protected override void OnCreated()
    {
        _closeLocationButton.AddListener(() => _closeLocationButtonCallback?.Invoke());
        foreach (var (index, building) in _structure.Index())
        {
            building.SetIndex(index);
            building.OnStructureBaseClickedEvent += OnStructureClicked;
        }
    }

    protected override void OnDestroyed() => _onLocationClickedCallbacks.ForEach(callback => OnLocationClickedEvent -= callback);

    // Sets BlocksTaps and not Interactable, which would turn the buttons grey during every fade.
    static void ToggleCanvasGroup(CanvasGroup group, bool state, bool immediate)
    {
        Tween.KillAll(group);
        group.BlocksTaps = state;
        group.TweenAlpha(state ? 1 : 0, immediate ? 0 : FadeSeconds);
    }

    void OnStructureClicked(StructureBase building)
    {
        _interactedStructure = building;
        OnLocationClickedEvent?.Invoke(building);
    }
}
