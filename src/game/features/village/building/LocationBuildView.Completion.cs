using Feature.FTUE;
using Feature.Location.Progression;
using Vexo.Analytics;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Analytics.AnalyticEvent;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Location;

// What follows an island's last build: the celebration, the chest, the map, the next island. If one of them fails, the player still gets
// the chest's prizes, and only once.
public sealed partial class LocationBuildView
{
    const float CoverSeconds = 2;

    readonly List<Message> _rewardMessages = [];
    LocationCompletedPopup _locationCompletedPopup = null!;
    SceneObject _locationLoaderImage = null!;

    /// <summary>Tells the player that the next island is still downloading.</summary>
    SceneObject _lookout = null!;
    CardDeckType _chestRarityType;
    bool _isLeaving;
    Action? _endCelebration;

    /// <summary>
    /// The login session in which an island was finished. Null again when the player has got the prizes of that island's chest.
    /// </summary>
    LoginSession? _owedSession;

    public LocationCompletedPopup GetLocationCompletedPopupObject() => _locationCompletedPopup;

    public bool CanHandlePrize(Message message)
    {
        var sources = GameManager.GetLocationBuildViewDesign()?.couponSources ?? [];
        if (sources.Length == 0)
            VexoLog.LogError($"{_className}: couponSources is empty!");
        return sources.Contains(message.couponSource);
    }

    // Doesn't mark the prize as handled. So if the chest's popup fails to give the prize to the player, CollectUnhandled still does.
    public void HandlePrize(Message message)
    {
        if (message.isHandled || _rewardMessages.Exists(kept => kept == message || (kept._id is { Length: > 0 } id && id == message._id)))
            return;

        message.AwaitLanding();
        message.useIdlePopup = false;
        _rewardMessages.Add(message);
    }

    void KeepChest(LocationBuildResponseData answer)
    {
        answer.readMessages?.ForEach(HandlePrize);
        if (answer.IsIslandFinished)
            (_chestRarityType, _owedSession) = (answer.chestRarity, LoginSession.Current);
    }

    void OnLocationUpgraded()
    {
        ReportLevelUp(LocationLoader.GetCurrentLocationId() - 1);
        if (_phase == Phase.Completing)
            Celebrate(LocationLoader.GetCurrentLocationId() - 1);
    }

    void Celebrate(int locationId)
    {
        // Without this, a popup that comes by itself could cover the celebration, and the chest's card decks could open before the chest.
        _endCelebration = MatchManager.Instance.HoldBoard();
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOffEvent.Invoke();
        Island!.DisableStructuresButtons();
        Island.ToggleBuildPanel(false, immediate: false);
        Island.ToggleCloseButton(false);
        _locationCompletedPopup.RegisterToOnClosedLocationCompletedPopupEvent(OnCompletedPopupClosed);
        _locationCompletedPopup.ShowPopup(locationId);
    }

    static void ReportLevelUp(int completed)
    {
        var levelUp = new AnalyticEvent(ClientEventManager.LevelUp).With(ClientEventManager.LevelUp, completed);
        ClientEventManager.SendEvent(levelUp, AnalyticType.FirebaseAnalytics);
        var milestone = completed switch
        {
            1 => ClientEventManager.LevelCompleted_1,
            3 => ClientEventManager.LevelCompleted_3,
            10 => ClientEventManager.LevelCompleted_10,
            30 => ClientEventManager.LevelCompleted_30,
            50 => ClientEventManager.LevelCompleted_50,
            75 => ClientEventManager.LevelCompleted_75,
            _ => null,
        };
        if (milestone != null)
            ClientEventManager.SendEvent(milestone, AnalyticType.Adjust | AnalyticType.FirebaseAnalytics | AnalyticType.OneSignalEvents);
    }

    void OnCompletedPopupClosed()
    {
        _isLeaving = _phase == Phase.Completing;
        Jobs.After(_locationCompletedPopup.GetIntroAnimationLength() / 2, InThisVisit(ShowChest), this);
    }

    void ShowChest()
    {
        if (_rewardMessages.Count == 0)
        {
            VexoLog.LogError($"{_className}: _rewardMessages is empty! Skipping ChestOpeningExperiencePopup!");
            GoOn();
            return;
        }

        // From here on the chest's popup gives the player the prizes, even if they leave the village before it ends.
        var (session, prizes) = (LoginSession.Current, _rewardMessages.ToArray());
        _rewardMessages.Clear();
        new ShowChestOpeningExperiencePopupCommand()
            .WithPopupData(new ChestObject.ChestData(_chestRarityType, prizes))
            .WithPopupCreatedCallback(() => SoundManager.PlaySound("LocationCompletedChestEffect"))
            .WithAutoShowPopup()
            .WithEndedCallback(session.Guard(() => PrizeMessageService.Instance.CollectUnhandled(prizes)))
            .WithEndedCallback(InThisVisit(GoOn))
            .Execute();
    }

    void GoOn()
    {
        if (_phase == Phase.Completing)
            ShowMap();
        else
            Stay();
    }

    // No island follows the last one, so the player stays on it.
    void Stay()
    {
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent.Invoke();
        Island!.ToggleCloseButton(true);
        UpdateLocation();
        Settle();
    }

    void ShowMap()
    {
        var arrive = InThisVisit(Arrive);
        new ShowLocationsProgressionPopupCommand()
            .WithAutoClosePopup()
            .WithShowCurrentLocation(LocationLoader.GetCurrentLocationId())
            .WithAutoShowPopup()
            .WithPopupCreatedCallback(arrive)
            .WithEndedCallback(arrive)
            .Execute();
    }

    // Called when the map has opened, closed or failed to open. Only the first call counts.
    void Arrive()
    {
        if (!_isLeaving)
            return;

        _isLeaving = false;
        Settle();
        FTUEClientEvents.Impression(FTUEClientEvents.ISLANDS_MAP, 14);

        // The chest has lifted the coin counter above the popups, where it would cover the map's title.
        TopUIService.Instance.ReturnToOriginalParent(AvailablePrizes.Coins);

        // A picture of the finished island hides the next island until the map has covered the screen.
        ToggleLocationLoaderImage(true);
        _locationLoader.LeavePicture(_locationLoaderImage.Transform, CoverSeconds);
        _locationLoader.CreateCurrentLocation();
        Jobs.After(CoverSeconds, () =>
        {
            ToggleLocationLoaderImage(false);
            _lookout.SetActive(Island == null);
        }, this);
    }

    void SkipCompletion()
    {
        _locationCompletedPopup.UnRegisterFromOnClosedLocationCompletedPopupEvent(OnCompletedPopupClosed);
        if (!Device.IsRunning)
            return;

        if (_owedSession == LoginSession.Current || _isLeaving || _locationCompletedPopup.Object.ActiveSelf)
            VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent.Invoke();
        _isLeaving = false;
        Settle();
    }

    // After a new login nothing is collected here, because the login's totals include the chest's prizes.
    void Settle()
    {
        _endCelebration?.Invoke();
        var (isOwed, prizes) = (_owedSession == LoginSession.Current, _rewardMessages.ToArray());
        _owedSession = null;
        _rewardMessages.Clear();
        if (!isOwed)
            return;

        PrizeMessageService.Instance.CollectUnhandled(prizes);
        VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent.Invoke();
    }

    void ToggleLocationLoaderImage(bool state) => _locationLoaderImage.SetActive(state);

    Action InThisVisit(Action step)
    {
        var visit = _visit;
        return LoginSession.Current.Guard(() =>
        {
            if (visit == _visit)
                step();
        });
    }
}
