using Feature.FrenzoFeatures;
using Vexo;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Feature.Location;

/// <summary>
/// Asks the server for a build when the player taps a building of their island, one build at a time, and shows the result.
/// </summary>
public sealed partial class LocationBuildView : Component, IPrizeMessageSubscriber
{
    const string _className = nameof(LocationBuildView);
    const string BUILD_TRIGGER = "Build";
    const float StarDelay = 1;
    const float RetrySeconds = 5;

    // Seconds between a build and the offers of more coins, so that the player first sees the new building and its star.
    const float OffersDelay = 2.5f;

    LocationLoader _locationLoader = null!;
    LocationProgressBar _locationProgressBar = null!;
    SceneObject _buildAnimationObject = null!;
    JobHandle? _offersJob;
    bool _arePricesStale;
    Phase _phase;

    // Counts the player's visits to the village. The view is hidden and not destroyed after a visit, so its jobs and requests live on, and
    // see by this number that their visit is over.
    int _visit;

    public static event Action? OnLocationDataReceivedEvent;

    /// <summary>Raised when the player has tapped a building that they can't pay for, and the tutorial forbids offers.</summary>
    public static event Action? OnOutOfCoinsEvent;
    public static event Action? OnAnyBuildButtonClickedEvent;

    /// <summary>
    /// A tap builds only in the phase Ready. Completing lasts until the next island is loaded, and Arriving until the server has sent that
    /// island's buildings.
    /// </summary>
    enum Phase { Ready, Building, Completing, Arriving }

    public sealed record StructureUpgradeData(
        int structureIndex, BuildingCosts buildingCost, BuildingState building, bool isVillageUpgrade);

    static DataLayer Data => DataLayer.Instance;

    Location? Island => _locationLoader.GetLocation();

    public LocationUIBuildButton? GetBuildPanelButtonByIndex(int index) => Island?.GetLocationUIBuildButtons()[index];

    protected override void OnEnabled()
    {
        Data.OnUpgradedStructureEvent += SetBuildButtonByIndex;
        VexoEventSystem.LocationEvents.OnLocationUpgradedEvent += OnLocationUpgraded;
        _locationLoader.OnLocationLoadedEvent += OnLocationLoaded;
        BuildFrenzoHandler.OnBuildFrenzoActivatedEvent += RefreshPrices;
        BuildFrenzoHandler.OnBuildFrenzoDeactivatedEvent += RefreshPrices;
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += RefreshPrices;
        ShowCoinStorePopupCommand.OnLeftCoinStoreEvent += DropOffers;
        PrizeMessageService.Instance.SubscribeForMessages(this);
        _locationCompletedPopup.Object.SetActive(false);
        ToggleLocationLoaderImage(false);
        _locationLoader.CreateCurrentLocation();
    }

    protected override void OnDisabled()
    {
        Data.OnUpgradedStructureEvent -= SetBuildButtonByIndex;
        VexoEventSystem.LocationEvents.OnLocationUpgradedEvent -= OnLocationUpgraded;
        _locationLoader.OnLocationLoadedEvent -= OnLocationLoaded;
        BuildFrenzoHandler.OnBuildFrenzoActivatedEvent -= RefreshPrices;
        BuildFrenzoHandler.OnBuildFrenzoDeactivatedEvent -= RefreshPrices;
        VexoEventSystem.AppEvents.ServerReachedAgainEvent -= RefreshPrices;
        ShowCoinStorePopupCommand.OnLeftCoinStoreEvent -= DropOffers;
        PrizeMessageService.Instance.Unsubscribe(this);
        _visit++;
        _phase = Phase.Ready;
        _arePricesStale = false;
        DropOffers();
        SkipCompletion();
    }

    void OnLocationLoaded()
    {
        if (_phase == Phase.Completing)
            SetPhase(Phase.Arriving);
        _lookout.SetActive(false);
        _locationProgressBar.ResetProgressBar();

        // If the island is already downloaded, it is loaded before the progress bar is enabled. The bar then misses
        // OnToggleLocationViewUIOnEvent, so it is switched on here.
        _locationProgressBar.ToggleOn();
        Island!.ToggleCloseButton(true);
        RequestLocationData(isAwaited: true);
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent.Invoke();
    }

    // A request during a build could be answered with the island before the build or after it, so the request waits for the build's end.
    void RefreshPrices()
    {
        if (_phase == Phase.Ready)
            RequestLocationData();
        else
            _arePricesStale = true;
    }

    void RequestLocationData(bool isAwaited = false)
    {
        var visit = _visit;
        _arePricesStale = false;
        var request = HttpProvider.PostData<LocationData>(HttpAPICommands.GET_VILLAGE_DATA, null, canBeSendTwice: true)
            .OnResultReceived((data, error) =>
            {
                if (visit == _visit)
                    OnReceivedLocationData(data, error);
            });

        // Only the first request after the island has loaded tells the player about a bad connection.
        if (!isAwaited)
            request.DisableNetworkPopup();
        request.Send();
    }

    void OnReceivedLocationData(LocationData? data, HttpAPIError? error)
    {
        if (_phase is Phase.Building or Phase.Completing)
        {
            _arePricesStale = true;
            return;
        }

        SetPhase(Phase.Ready);
        if (data is not { error: null or "" })
        {
            VexoLog.LogError(data == null && error == null
                ? $"{_className}: Response in NULL in '{nameof(OnReceivedLocationData)}'!"
                : $"{_className}: Error '{nameof(OnReceivedLocationData)}', ex -> {data?.error ?? error?.ToString()}");

            // Repeats the request, because a new island shows no buildings until its data has arrived.
            Jobs.After(RetrySeconds, InThisVisit(() => RequestLocationData()), this);
            TutorialService.OnRequestFailed();
            return;
        }

        if (data.NeedsLogin)
        {
            MatchManager.Instance.WhenPlayerIsFree(GameManager.Instance.InvokeRelogin);
            return;
        }

        Data.UpdateTotals(data);
        Data.SetLocationData(data);
        UpdateLocation();
        Guarded.Each(OnLocationDataReceivedEvent);
    }

    void UpdateLocation()
    {
        if (Island is not { } island || Data.CurrentLocationData is not { } data)
            return;

        island.SetLocationMode(LocationMode.Build).UpdateLocationData(data).RegisterToLocationClickedEvent(OnBuildingClicked);
        SetBuildButtons(island.GetLocationUIBuildButtons(), data);
        island.ToggleBuildPanel(true, immediate: false);
    }

    void SetBuildButtons(LocationUIBuildButton[] buttons, LocationData data)
    {
        foreach (var (index, (button, building, costs)) in buttons.Zip(data.buildings, data.buildingCost).Index())
            button.SetButton(ButtonData(index, building, costs));
    }

    void SetBuildButtonByIndex(StructureUpgradeData upgrade)
    {
        Island?.UpdateStructureData(upgrade);
        var (index, costs, building, _) = upgrade;
        GetBuildPanelButtonByIndex(index)?.SetButton(ButtonData(index, building, costs));
    }

    LocationUIBuildButton.BuildButtonData ButtonData(int index, BuildingState building, BuildingCosts costs) =>
        new(building.level, building.isRebuildAvailable, costs.costByLevel, index, OnBuildButtonClickedCallbackHandler,
            Island!.GetStructureByIndex(index).Marker.Get<PriceFace>());

    void OnBuildButtonClickedCallbackHandler(int buildingIndex)
    {
        if (Island?.GetStructureByIndex(buildingIndex).InvokeClick() == false)
            GetBuildPanelButtonByIndex(buildingIndex)!.ToggleButtonInteraction(true);
    }

    void OnBuildingClicked(StructureBase building)
    {
        // This method is also called for the buildings of an island that the player raids.
        if (!building.Transform.IsBelow(Transform))
            return;

        var button = GetBuildPanelButtonByIndex(building.StructureIndex)!;
        button.ToggleButtonInteraction(true);
        if (_phase == Phase.Ready && !HttpProvider.IsRequestInQueue(HttpAPICommands.BUILD))
        {
            if (button.CanBePurchased())
                Build(building.StructureIndex, button);
            else if (!TutorialService.IsOutOfCoinsPopupAllowed())
                Guarded.Each(OnOutOfCoinsEvent);
            else if (!GainsUnderWay.Any())
                ShowOutOfCoinsPopupsFlow();
        }

        Guarded.Each(OnAnyBuildButtonClickedEvent);
    }

    void Build(int index, LocationUIBuildButton button)
    {
        var (session, visit) = (LoginSession.Current, _visit);
        DropOffers();
        button.PlayUpdateAnimation();
        SoundManager.PlaySound("BuildEffect");
        SetPhase(Phase.Building);
        new BuildStructureCommand().WithStructureIndex(index).WithResponseCallback(OnBuilt).WithFailedResponseCallback(OnFailed).Execute();

        void OnBuilt(LocationBuildResponseData answer)
        {
            // The answer may arrive after the request was reported as failed, which has set the phase back to Ready.
            if (visit == _visit)
                SetPhase(Phase.Building);
            Vexo.Utils.GetMethodWithDelay(visit == _visit ? ShowBuildAnimation(index) / 2 : 0, this,
                session.Guard(() => Apply(answer, isWatched: visit == _visit)));
        }

        // The server may have built the building although the request failed, so the island's data is fetched again.
        void OnFailed()
        {
            if (visit != _visit)
                return;

            button.StopUpdateAnimation();
            _arePricesStale = true;
            SetPhase(Phase.Ready);
            TutorialService.OnRequestFailed();
        }
    }

    float ShowBuildAnimation(int buildingIndex)
    {
        var effect = _buildAnimationObject.Instantiate(Island!.GetStructureByIndex(buildingIndex).Transform);
        if (effect.Get<Animator>() is not { } animator)
            return 0;

        animator.SetTrigger(BUILD_TRIGGER);
        var seconds = animator.GetAnimationDuration(LocationConstants.BUILD_ANIMATION);
        Jobs.After(seconds, effect.Destroy, effect);
        return seconds;
    }

    /// <param name="isWatched">
    /// False if the player has left the village since they tapped the building. The answer then changes the totals, but shows nothing.
    /// </param>
    void Apply(LocationBuildResponseData answer, bool isWatched)
    {
        var index = answer.structureIndex;
        if (isWatched)
            SetPhase(answer.isVillageUpgrade ? Phase.Completing : Phase.Ready);
        KeepChest(answer);

        Data.UpdateWinnings(new() { vexoCoins = answer.vexoCoins, vexoCoinsUpdateCount = answer.vexoCoinsUpdateCount });
        Data.UpdateUserLevel(answer.level);
        Data.UserData!.isLastIslandFinished |= answer.isLastIslandFinished;
        Data.UpdateMaxShields(answer.maxShields);
        Data.UpdateAvailableBuilding(answer.numberOfAvailableBuildingToBuild);
        if (answer.isMaxMovesChanged)
            Data.UpdateMaxMoves(answer.maxMoves);
        Data.UpdateStructureData(new(index, answer.buildingCost[index], answer.buildings[index], answer.isVillageUpgrade));
        Data.UpdateStealType(answer.stealType);
        if (answer.starsData is { isChanged: true } stars)
            FlyStar(stars, Island?.GetStructureByIndex(index));

        if (answer.IsIslandFinished && !isWatched)
        {
            SkipCompletion();
            if (IsActiveAndEnabled)
                _locationLoader.CreateCurrentLocation();
        }
        else if (answer.isLastIslandFinished)
        {
            Celebrate(LocationLoader.GetCurrentLocationId());
        }
        else if (answer is { isOutOfCoins: true, isVillageUpgrade: false } && isWatched && !TutorialService.IsFtueRunning)
        {
            OfferCoinsSoon();
        }
    }

    void OfferCoinsSoon() => _offersJob = Jobs.After(OffersDelay, OfferCoins, this);

    void DropOffers()
    {
        _offersJob?.Kill();
        PopupsFlowCommand.Stop(SaleTriggerType.OutOfCoinsPopups);
    }

    // Waits while a popup, the menu or an unanswered request may still bring coins.
    void OfferCoins()
    {
        if (PopupManager.IsAnyPopupInQueue() || MatchManager.Instance.IsMenuShown || GainsUnderWay.MayCome())
            OfferCoinsSoon();
        else if (!Island!.GetLocationUIBuildButtons().Any(button => button.CanBePurchased()))
            ShowOutOfCoinsPopupsFlow();
    }

    void FlyStar(StarsData stars, StructureBase? building)
    {
        var session = LoginSession.Current;
        Jobs.After(StarDelay, () =>
        {
            // If the player has left the village, no star flies, even while the island is still fading out.
            if (building == null || !IsActiveAndEnabled)
            {
                Count();
                return;
            }

            new UpdateStarsCommand()
                .WithSourceTransform(building.StarSource)
                .WithTargetTransform(_locationCompletedPopup.Object.ActiveSelf ? _locationCompletedPopup.Crest : null)
                .WithTotalStarsAmount(stars.stars)
                .WithDeltaStarsAmount(stars.starsDelta)
                .WithReachedTargetCallback(Count)
                .Execute();
        }, this);

        void Count()
        {
            if (!session.IsOver)
                Data.UpdateStarsAmount(stars);
        }
    }

    void ShowOutOfCoinsPopupsFlow()
    {
        _offersJob?.Kill();
        new OutOfCoinsPopupsFlowCommand().Execute();
    }

    void SetPhase(Phase phase)
    {
        _phase = phase;

        // During the first tutorial, only the tutorial switches the close button on and off.
        if (!TutorialService.IsFtueRunning)
            Island?.ToggleLocationCloseButton(phase == Phase.Ready);
        if (phase == Phase.Ready && _arePricesStale)
            RequestLocationData();
    }
}
