using Vexo.App;
using Vexo.UI;
using static Feature.Location.LocationConstants;

namespace Feature.Location;

/// <summary>
/// One building on an island: an empty plot or one of five stages, whole or in ruins. Its marker depends on the island's mode.
/// </summary>
public sealed class StructureBase : Component
{
    const string _className = nameof(StructureBase);
    const string ATTACKED_TRIGGER = "Attacked";
    const string FIXING_TRIGGER = "Fixing";

    Transform _buttonsContainer = null!;
    SceneObject _plot = null!;
    Transform[] _structureLevels = [];
    SceneObject _buildButtonPrefab = null!;
    SceneObject _fixButtonPrefab = null!;
    SceneObject _targetButtonPrefab = null!;
    Label _debugText = null!;
    BuildingState? _structureData;
    Transform? _currentVisual;
    LocationMode _locationMode;
    VexoButton? _buttonObject;

    public event Action<StructureBase>? OnStructureBaseClickedEvent;

    public int StructureIndex { get; private set; } = -1;
    public int StructureLevel => _structureData?.level ?? 0;

    /// <summary>Where the building's star starts to fly: the building's middle. The building's own position is on the ground.</summary>
    public Transform StarSource => _buttonsContainer;

    public VexoButton? Marker => _buttonObject;

    bool IsDamaged => _structureData is { isRebuildAvailable: true };

    public void SetIndex(int index) => StructureIndex = index;

    public void SetStructureMode(LocationMode mode) => _locationMode = mode;

    public void SetStructureData(BuildingState state)
    {
        // The marker that offers a repair differs from the one that offers the next stage. So the old marker is removed.
        if (IsDamaged != state.isRebuildAvailable)
            DestroyButton();

        // Replaces the ruin by the repaired building. SetLevel doesn't do that, because a building shows the same stage before and after a
        // repair.
        if (IsDamaged && !state.isRebuildAvailable)
            SetAsFixed();
        _structureData = state;
    }

    public void SetLevel(int levelIndex)
    {
        _structureData!.level = Math.Clamp(levelIndex, 0, MAX_BUILDING_LEVEL);

        // An attack takes one level. The building still shows the stage that it has lost, as a ruin.
        var position = IsDamaged ? levelIndex + 1 : levelIndex;
        if (position is < 0 or > MAX_BUILDING_LEVEL)
            VexoLog.LogError($"{_className}: Can't set structure level to {position}, total possible levels are {MAX_BUILDING_LEVEL}!");
        else
            ShowStructureLevelByIndex(position);

        if (_locationMode == LocationMode.Build && StructureLevel == MAX_BUILDING_LEVEL)
            DestroyButton();
        ToggleButtonInteraction(true);
        ShowDebugText();
    }

    /// <summary>Shows one stage of the building. The stages count from 1; 0 is the empty plot.</summary>
    public void ShowStructureLevelByIndex(int index)
    {
        _currentVisual = _structureLevels.ElementAtOrDefault(index - 1);
        _plot.SetActive(_currentVisual is null);
        foreach (var visual in _structureLevels)
            visual.Object.SetActive(visual == _currentVisual);
    }

    public void SetAsAttacked()
    {
        _structureData!.isRebuildAvailable = true;
        SetLevel(StructureLevel);
        _currentVisual.Get<Animator>()?.SetTrigger(ATTACKED_TRIGGER);
    }

    /// <summary>Lets the building rise from the ground, after a build as well as after a repair.</summary>
    public void SetAsFixed()
    {
        if (_currentVisual.Get<Animator>() is { } animator)
            animator.SetTrigger(FIXING_TRIGGER);
        else
            VexoLog.LogError($"{_className}: Can't set structure state's of index {StructureIndex} to {LocationMode.Fix} "
                + "without setting structure object first!");
    }

    public void AttackBuilding()
    {
        _structureData!.level--;
        SetAsAttacked();
    }

    public void CreateButtonByMode()
    {
        if (_structureData == null)
        {
            VexoLog.LogError($"{_className}: Can't create button by mode because _structureData is NULL!");
            return;
        }

        if (_buttonObject != null || MarkerTemplate() is not { } template)
            return;

        var marker = template.Instantiate(_buttonsContainer);
        marker.Get<LocationFixButton>()?.Init(_structureData.attackingUserData);
        _buttonObject = marker.GetInChildren<VexoButton>()!;
        _buttonObject.AddListener(() => OnStructureBaseClickedEvent?.Invoke(this));
    }

    public void DestroyButton()
    {
        _buttonObject?.RemoveAllListeners();
        _buttonObject = null;
        Vexo.Utils.DestroyChildren(_buttonsContainer);
    }

    public void ToggleButtonInteraction(bool state) => _buttonObject?.Interactable = state;

    /// <summary>Presses the marker as a tap would. Returns false if there is no marker, or if it is switched off.</summary>
    public bool InvokeClick()
    {
        if (_buttonObject is null)
            VexoLog.LogError($"{_className}: Can't invoke button click since button is null!");
        if (_buttonObject is not { Interactable: true })
            return false;

        _buttonObject.Clicked.Invoke();
        return true;
    }

    internal void Show(BuildingState state)
    {
        SetStructureData(state);
        if (state.isRebuildAvailable)
            SetAsAttacked();
        else
            SetLevel(state.level);
        CreateButtonByMode();
    }

    internal void Dress(Sprite[] stages, Sprite ruin, Sprite plot)
    {
        _plot.Get<Image>()!.Sprite = plot;
        foreach (var (visual, sprite) in _structureLevels.Zip(stages))
        {
            visual.Find("Structure").Get<Image>()!.Sprite = sprite;
            visual.Find("Ruin").Get<Image>()!.Sprite = ruin;
        }
    }

    SceneObject? MarkerTemplate() => _locationMode switch
    {
        LocationMode.Attack when StructureLevel > 0 => _targetButtonPrefab,
        LocationMode.Build when !IsDamaged => StructureLevel < MAX_BUILDING_LEVEL ? _buildButtonPrefab : null,
        LocationMode.Build or LocationMode.Fix => _fixButtonPrefab,
        _ => null,
    };

    void ShowDebugText()
    {
        _debugText.Object.SetActive(GameManager.IsDev() && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_LOCATION_BUILDING_TEXT_PREF));
        _debugText.Text = $"Level: {StructureLevel}\nDamaged: {(IsDamaged ? "Yes" : "No")}";
    }
}
