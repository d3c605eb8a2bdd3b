using Feature.Location;
using Vexo.App;
using static Feature.FTUE.FTUEClientEvents;
using static Feature.Location.LocationConstants;

namespace Feature.FTUE;

/// <summary>A step of the tutorial in the player's village. It opens the village and decides which of its buttons work.</summary>
public abstract class VillageSlide : FTUESlide
{
    protected override bool IsDue => Village.IsBuildPanelFilled;

    protected static List<BuildingState> Buildings => DataLayer.Instance.CurrentLocationData!.buildings;

    protected virtual bool MayLeave => false;

    protected abstract bool MayBuild(int building);

    protected override void Prepare()
    {
        FTUEService.Instance.DisableOutOfCoinsPopup();
        if (!Village.IsShowingLocation())
            Village.ShowLocationView();
    }

    // The buttons are switched on or off in every frame, because each answer of the server creates them again.
    protected override void Guide()
    {
        Village.ToggleLocationCloseButtonActive(MayLeave);
        for (var building = 0; IsDue && building < Buildings.Count; building++)
        {
            Village.ToggleBuildPanelInteractionByIndex(building, MayBuild(building));
            Village.ToggleStructureButtonInteractionByIndex(building, MayBuild(building));
        }
    }
}

/// <summary>A step with a hand at each building that the player should tap.</summary>
public abstract class BuildSlide : VillageSlide
{
    SceneObject[] _pointersObjects = [];

    protected override bool MayBuild(int building) => true;

    protected abstract bool IsPointedAt(int building);

    protected override void Guide()
    {
        base.Guide();
        ToggleHandPointers();
    }

    void ToggleHandPointers()
    {
        for (var i = 0; i < _pointersObjects.Length; i++)
        {
            var isWorthIt = IsDue && Buildings[i].level < MAX_BUILDING_LEVEL && IsPointedAt(i);
            Point(_pointersObjects[i], isWorthIt ? Village.Island!.GetStructureByIndex(i).Marker?.Transform : null);
        }
    }
}

/// <summary>The player repairs the damaged building.</summary>
public sealed class FTUESlide_01 : BuildSlide
{
    protected override bool MayBuild(int building) => building == 0;

    protected override bool IsPointedAt(int building) => Buildings[building].isRebuildAvailable;

    protected override void OnEnabled() => LocationBuildView.OnAnyBuildButtonClickedEvent += OnBuildClicked;

    protected override void OnDisabled() => LocationBuildView.OnAnyBuildButtonClickedEvent -= OnBuildClicked;

    protected override void OnShown() => Impression(BUILD, 3);

    void OnBuildClicked()
    {
        if (!IsOver)
            Click(BUILD, BUILDING_IMPROVE, 3);
        Hide();
    }
}

/// <summary>The player builds until they can't pay for another building.</summary>
public sealed class FTUESlide_02 : BuildSlide
{
    protected override bool IsPointedAt(int building) =>
        !Buildings[building].isRebuildAvailable && Village.Island!.GetLocationUIBuildButtons()[building].CanBePurchased();

    protected override void Guide()
    {
        base.Guide();
        if (IsDue && !Village.CanPurchaseAny())
            Hide();
    }
}

/// <summary>The player leaves the village.</summary>
public sealed class FTUESlide_03 : VillageSlide
{
    SceneObject _pointerObject = null!;

    protected override bool MayLeave => true;

    protected override bool MayBuild(int building) => false;

    protected override void OnEnabled() => VexoEventSystem.LocationEvents.OnHideLocationViewEvent += Hide;

    protected override void OnDisabled() => VexoEventSystem.LocationEvents.OnHideLocationViewEvent -= Hide;

    protected override void Guide()
    {
        base.Guide();
        Point(_pointerObject, Village.Island?.CloseButton.Transform);
    }
}

/// <summary>The player finishes the island.</summary>
public sealed class FTUESlide_12 : BuildSlide
{
    readonly HashSet<int> _tapped = [];

    // Skipping would finish the island for free, and the player would also keep the coins that are meant to pay for it.
    public override bool CanBeSkipped => false;

    public override bool IsStepCompleted() => IsDue && Buildings.Count(building => building.level < MAX_BUILDING_LEVEL) == 1;

    // Each building has a pointing hand until the player taps the building for the first time. When all these hands have gone, a single
    // hand points at the first building that isn't finished.
    protected override bool IsPointedAt(int building) => _tapped.Count < Buildings.Count
        ? !_tapped.Contains(building)
        : building == Buildings.FindIndex(static each => each.level < MAX_BUILDING_LEVEL);

    protected override void OnEnabled()
    {
        Location.Location.OnLocationClickedEvent += OnBuildingTapped;
        VexoEventSystem.LocationEvents.OnLocationUpgradedEvent += Hide;
    }

    protected override void OnDisabled()
    {
        Location.Location.OnLocationClickedEvent -= OnBuildingTapped;
        VexoEventSystem.LocationEvents.OnLocationUpgradedEvent -= Hide;
    }

    protected override void OnShown()
    {
        Impression(BUILD, 13);
        _tapped.UnionWith(Buildings.Index().Where(at => at.Item.level == MAX_BUILDING_LEVEL).Select(at => at.Index));
    }

    protected override void OnStepCompleted()
    {
        base.OnStepCompleted();
        Impression(ISLAND_COMPLETED, 15);
        Village.RegisterToOnClosedLocationCompletedEvent(OnCelebrationClosed);
    }

    static void OnCelebrationClosed()
    {
        Village.UnRegisterFromOnClosedLocationCompletedEvent(OnCelebrationClosed);
        Click(ISLAND_COMPLETED, null, 15);
    }

    void OnBuildingTapped(StructureBase building)
    {
        Click(BUILD, BUILDING_IMPROVE, 13);
        _tapped.Add(building.StructureIndex);
    }
}
