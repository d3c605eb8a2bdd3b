/*
 * Loads the challenges and keeps them current. App loading, a restored connection and new level
 * data lead to InitChaseTournament, which requests the data if the feature is open to the player.
 * Answers and socket pushes both end in OnUpdateChaseChallengesData, which fills the model, sets
 * the timer and informs the side button. A relogin clears the timer and the data.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.UI;

namespace Feature.ChaseChallenges;

/// <summary>Keeps the data of the challenges, and the timer whose remaining time the side button shows.</summary>
public sealed class ChaseChallengesService : SingletonObject<ChaseChallengesService>, IPrizeMessageSubscriber
{
    readonly ChaseChallengesDataModel _dataModel = new();
    /// <summary>
    /// Guid.Empty while no event timer runs.
    /// </summary>
    Guid _timerGuid;

    public static event Action? OnChaseChallengesEventTimerUpdateEvent;

    public static bool IsChaseChallengesAvailable() => GameManager.GetUserData()?.chaseChallengesData is { isActiveChaseChallenge: true };

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SocketProvider.Listen<ChaseChallengesData>(SocketDelegateEnum.UPDATE_CHASE_CHALLENGES_DATA, OnUpdateChaseChallengesData,
            "There was an error in OnUpdateChaseChallengesData, error: ");
        SocketProvider.Listen<ChaseChallengesTask>(
            SocketDelegateEnum.UPDATE_CHASE_CHALLENGES_TASK_PROGRESS, OnUpdateChaseChallengesTaskProgress,
            "There was an error in OnUpdateChaseChallengesTaskProgress, error: ");
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += InitChaseTournament;
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += InitChaseTournament;
        VexoEventSystem.AppEvents.ForceReloginEvent += ForceReloginEventHandler;
        VexoEventSystem.DataEvents.LevelDataUpdate += InitChaseTournament;
    }

    public ChaseChallengesDataModel GetDataModel() => _dataModel;

    public Guid GetTimerGuid() => _timerGuid;

    public void InitChaseTournament()
    {
        // Needs both the login flag and a sufficient level, which is why new level data triggers
        // this check again.
        if (IsChaseChallengesAvailable() && DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.ChaseChallenges))
            RequestChaseChallengesData(null);
    }

    public void RequestChaseChallengesData(Action<ChaseChallengesData>? callback, Action? onFailed = null) =>
        new GetChaseChallengesCommand { IsAwaited = callback != null }
            .WithResponseCallback(callback)
            .WithFailedResponseCallback(onFailed)
            .Execute();

    public void UpdateEventTimer(DateTime? targetDate)
    {
        // A missing or past date changes nothing, and a running timer keeps its target.
        if (targetDate is not { } end || end <= Clock.UtcNow)
            return;

        if (_timerGuid != Guid.Empty)
        {
            // Moves the existing timer, so its guid stays valid for the side button that follows
            // it.
            TimersManager.Instance.GetTimerByGuid(_timerGuid)?.UpdateTargetTime(end);
            return;
        }

        _timerGuid = TimersManager.Instance.StartTimer(end, "ChaseChallengesService: Event timer", () =>
        {
            // Cleared before the request, so that the next event's end date starts a new timer
            // instead of moving the ended one.
            _timerGuid = Guid.Empty;

            // Asks for the next event. Its data makes the side button appear again.
            InitChaseTournament();
        }).GetTimerGuid();
    }

    public void ForceReloginEventHandler()
    {
        TimersManager.Instance.RemoveTimerFromDictionary(_timerGuid);
        // The next data must start a timer of its own, so the guid of the removed one is
        // forgotten.
        _timerGuid = Guid.Empty;
        _dataModel.ResetData();
    }

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CHASE_CHALLENGES_TASK;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.CollectUnhandled([message]);

    internal void OnUpdateChaseChallengesData(ChaseChallengesData data)
    {
        // The order matters: the side buttons check the end date in the model, and listeners of
        // the event read the timer's guid, so both are set first.
        _dataModel.UpdateChaseChallengesData(data);
        UpdateEventTimer(data.endDate);
        SideButtonsManager.Instance.UpdateButtons();
        Guarded.Each(OnChaseChallengesEventTimerUpdateEvent);
    }

    void OnUpdateChaseChallengesTaskProgress(ChaseChallengesTask task) => _dataModel.UpdateTaskProgress(task);
}
