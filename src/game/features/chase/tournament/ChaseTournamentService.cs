using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>
/// Receives the tournament's pushes. They may come while a move is still being played, so new points and results are shown only when the
/// board is free.
/// </summary>
public sealed class ChaseTournamentService : SingletonObject<ChaseTournamentService>, IPrizeMessageSubscriber
{
    readonly ChaseTournamentDataModel _dataModel = new();

    // The ids of the results that have been shown. A result that comes both with the login and by push is shown only once.
    readonly HashSet<string?> _openedResults = [];
    bool _isTournamentActive;
    int _collections;

    public static event Action? OnUpdateTaskDataEvent;
    public static event Action? OnFinishedDownloadingDynamicImagesEvent;

    internal static ChaseTournamentDataModel Data => Instance._dataModel;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SocketProvider.Listen<FinishTournamentData>(SocketDelegateEnum.SEND_CHASE_TOURNAMENTS_RANK, OnFinishTournamentSocket,
            "There was an error in OnFinishTournamentSocket, error: ");
        SocketProvider.Listen<FinishStageData>(SocketDelegateEnum.UPDATE_COMPLETE_TASK_CHASE_TOURNAMENTS, OnUpdateTournamentTaskSocket,
            "There was an error in OnUpdateTournamentTaskSocket, error: ");
        SocketProvider.Listen<ChaseTournamentResponse>(SocketDelegateEnum.GET_CHASE_TOURNAMENTS_DATA, OnGetChaseTournamentSocket,
            "There was an error in OnGetChaseTournamentSocket, error: ");
        PopupsFlowCommand.SetStep(PopupsFlowCommand.PopupType.ChaseTournamentSummary, (_, next) => OpenWaitingSummary(next));
        TutorialService.WhenFeatureOpens(FeatureType.ChaseTournament, OnLevelDataUpdateHandler);
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += InitChaseTournament;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnRelogin;
        ChaseTournamentDataModel.OnChaseTournamentDataUpdateEvent += DownloadDynamicImages;
    }

    public ChaseTournamentDataModel GetDataModel() => _dataModel;

    public bool IsTournamentActive() => _isTournamentActive;

    public void ToggleTournamentActive(bool state) => _isTournamentActive = state;

    public bool IsChaseTournamentAvailable() => GameManager.GetUserData()?.enableBySwitch is { chaseTournaments: true };

    public ChaseTournamentSideButton? GetChaseSideButton() =>
        SideButtonsManager.Instance.GetButton(FeatureType.ChaseTournament, SideButtonsManager.ButtonsViewGroup.GameplayView)
            as ChaseTournamentSideButton;

    public void OpenSummaryPopup(FinishTournamentData finishData, Action? callback)
    {
        if (!_openedResults.Add(finishData.uniqID))
        {
            callback?.Invoke();
            return;
        }

        _dataModel.SetFinishedChaseTournamentData(finishData);
        new ShowChaseTournamentSummaryCommand().WithEndedCallback(callback).ShowAndHoldBoard();
    }

    public bool CanHandlePrize(Message message) =>
        message.couponSource is PrizeMessageService.CHASE_RANK or PrizeMessageService.CHASE_COMPLETE_STAGE;

    /// <summary>
    /// Collects the prizes of the final rank. It ignores a round's gift, because the popup that shows the gift collects it.
    /// </summary>
    public void HandlePrize(Message message)
    {
        if (message.couponSource == PrizeMessageService.CHASE_RANK)
            PrizeMessageService.Instance.CollectUnhandled([message]);
    }

    internal bool IsOpen() => IsChaseTournamentAvailable() && DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.ChaseTournament);

    internal void OnGiftsCollected() => _collections++;

    internal void OnGetChaseTournamentSocket(ChaseTournamentResponse tournament)
    {
        _isTournamentActive = tournament.endDate > Clock.UtcNow;
        _dataModel.SetChaseTournamentData(tournament);
    }

    void InitChaseTournament()
    {
        if (!IsOpen() || _dataModel.GetChaseLoginData() is not { } login)
            return;

        _dataModel.SetEvenDesignData(login.eventDesignId, login.chaseTournamentsEndDate);
        DownloadDynamicImages();
    }

    void OnLevelDataUpdateHandler()
    {
        if (!IsChaseTournamentAvailable())
            return;

        new GetChaseTournamentDataCommand().Execute();
        TutorialService.AddTutorial(TutorialService.CHASE_TOURNAMENT_TUTORIAL);
    }

    // A relogin loses no prize: the next login lists uncollected results again, and uncollected gifts are offered when the player next wins
    // points.
    void OnRelogin()
    {
        _isTournamentActive = false;
        _openedResults.Clear();
    }

    void DownloadDynamicImages()
    {
        if (_dataModel.IsNewEvent() && _dataModel.GetEventDesignData() is { } design)
            _dataModel.Art.Download(design, () => Guarded.Each(OnFinishedDownloadingDynamicImagesEvent));
    }

    void OpenWaitingSummary(Action next)
    {
        if (_dataModel.GetChaseLoginData()?.chaseTournamentsRankingRewards is [var result, ..])
            OpenSummaryPopup(result, next);
        else
            next();
    }

    void OnFinishTournamentSocket(FinishTournamentData result) =>
        MatchManager.Instance.WhenBoardIsFree(() => OpenSummaryPopup(result, null));

    void OnUpdateTournamentTaskSocket(FinishStageData progress)
    {
        var collections = _collections;
        if (_isTournamentActive)
            Wait();
        else
            new GetChaseTournamentDataCommand().WithResponseCallback(Wait).Execute();

        void Wait()
        {
            var end = _dataModel.GetEndDate();
            MatchManager.Instance.WhenBoardIsFree(() =>
            {
                // If the next tournament has begun meanwhile, this progress is ignored. The player still gets the old tournament's
                // uncollected gifts, because its result contains them.
                if (end != _dataModel.GetEndDate())
                    return;

                // If gifts were collected while this progress waited, the ChaseTournamentWidget must not open for them again.
                if (collections != _collections)
                    progress.chaseTournamentsRoundsListClientData = [];
                _dataModel.SetFinishStageData(progress);
                Guarded.Each(OnUpdateTaskDataEvent);
            });
        }
    }
}
