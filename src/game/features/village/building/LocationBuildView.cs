using Feature.FrenzoFeatures;
using Vexo;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Feature.Location;

/// <summary>Turns taps on the player's island into builds, one at a time, and plays back what the server answers.</summary>
public sealed partial class LocationBuildView : Component, IPrizeMessageSubscriber
{
    const string _className = nameof(LocationBuildView);
    const string BUILD_TRIGGER = "Build";
    const float StarDelay = 1;
    const float RetrySeconds = 5;

    // The last building that the coins paid for is seen first, with its star.
    const float OffersDelay = 2.5f;

    LocationLoader _locationLoader = null!;
    LocationProgressBar _locationProgressBar = null!;
    SceneObject _buildAnimationObject = null!;
    JobHandle? _offersJob;
    bool _arePricesStale;
    Phase _phase;

    // The view is only ever hidden, so its jobs and requests outlive a visit; by this number they know.
    int _visit;

    public static event Action? OnLocationDataReceivedEvent;

    /// <summary>A tap was too dear while the tutorial forbids the offers.</summary>
    public static event Action? OnOutOfCoinsEvent;
    public static event Action? OnAnyBuildButtonClickedEvent;

    /// <summary>Taps count only when ready. Completing lasts until the next island is loaded, arriving until it has its data.</summary>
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

        // A stored island is loaded before the bar is enabled and hears the event.
        _locationProgressBar.ToggleOn();
        Island!.ToggleCloseButton(true);
        RequestLocationData(isAwaited: true);
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent.Invoke();
    }

    // In the middle of a build the answer could show the island before it or after it.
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

        // What is asked again has been told already.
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

            // Without its buildings the island looks razed.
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
        // A raid's island reports its taps on the same event.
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
            // An answer can still come after the request was reported as failed.
            if (visit == _visit)
                SetPhase(Phase.Building);
            Vexo.Utils.GetMethodWithDelay(visit == _visit ? ShowBuildAnimation(index) / 2 : 0, this,
                session.Guard(() => Apply(answer, isWatched: visit == _visit)));
        }

        // Whatever went wrong, the island on show may not be the server's any more.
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

    /// <param name="isWatched">False if the village was left since the tap; then the answer only counts.</param>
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

    // What the player has opened meanwhile comes first, and may bring coins.
    void OfferCoins()
    {
        if (PopupManager.IsAnyPopupInQueue() || MatchManager.Instance.IsMenuShown || GainsUnderWay.Any())
            OfferCoinsSoon();
        else if (!Island!.GetLocationUIBuildButtons().Any(button => button.CanBePurchased()))
            ShowOutOfCoinsPopupsFlow();
    }

    void FlyStar(StarsData stars, StructureBase? building)
    {
        var session = LoginSession.Current;
        Jobs.After(StarDelay, () =>
        {
            // The player has left, and the island may still be fading out.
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

        // The tutorial has its own plans for the close button.
        if (!TutorialService.IsFtueRunning)
            Island?.ToggleLocationCloseButton(phase == Phase.Ready);
        if (phase == Phase.Ready && _arePricesStale)
            RequestLocationData();
    }
}
