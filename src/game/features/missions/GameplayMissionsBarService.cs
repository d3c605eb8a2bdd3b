/*
 * Connects server messages, board events and the missions bar. Initialize subscribes after a
 * login, and CatchUp then requests the current task, whose reply reaches StartEvent. That creates
 * the bar, refreshes its prizes or announces a new task. Pushed progress and announcements wait
 * until the board is free, and _shownTaskId records which task the bar is showing meanwhile.
 * OnRelogin clears this state so that Initialize can start over.
 */
using Feature.Location;
using Vexo.Analytics;
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using ZMatchThree.Core;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;

namespace Feature.GameplayMissionsBar;

/// <summary>Keeps the missions bar up to date. Only the server counts the progress.</summary>
public sealed partial class GameplayMissionsBarService : VexoSingleton<GameplayMissionsBarService>, IPrizeMessageSubscriber
{
    const string _className = nameof(GameplayMissionsBarService);

    readonly GameplayMissionsBarDataModel _dataModel = new();
    bool _isInitialized;
    /// <summary>
    /// Null while no event is shown. StartEvent creates the bar when it finds null here.
    /// </summary>
    GameplayMissionsBar? _gameplayMissionsBar;
    /// <summary>
    /// The latest pushed progress that hasn't been shown yet, or null.
    /// </summary>
    GameplayEventTask? _taskProgress;

    // The id of the task that the bar shows. A finished task stays on the bar until the player has seen its prizes.
    string? _shownTaskId;

    public static event Action<GameplayEventTask>? OnReceivedTaskProgressEvent;
    public static event Action<GameplayEventTask>? OnReceivedTaskCompletedEvent;
    public static event Action? OnReceivedInitDataEvent;
    public static event Action? OnClosedMainPoupEvent;
    public static event Action? OnFinishedDownloadingDynamicImagesEvent;

    /// <summary>
    /// Decides by the coupon source whether a prize belongs to this feature. A missing design or an
    /// empty source list gives false, and the empty list is also logged.
    /// </summary>
    public static bool CanHandleByGameplayMissionsBar(string? couponSource)
    {
        var sources = GameManager.GetGameplayMissionsBarDesign()?.couponSources;
        if (sources is [])
            VexoLog.LogError($"{_className}: couponSources is empty!");
        return sources?.Contains(couponSource) == true;
    }

    public bool IsInitialized() => _isInitialized;

    public bool IsEnabled() => GameManager.GetUserData()?.barChallengesData is { isActiveBarChallenge: true };

    /// <summary>
    /// Called after each login. During the first tutorial, called only when the tutorial reaches the missions bar or is skipped.
    /// </summary>
    public void Initialize()
    {
        // Game events stay attached when the feature is off. CatchUp and OnCompletedTaskEvent
        // check _isInitialized, so they do nothing then.
        if (!IsEnabled())
        {
            _isInitialized = false;
            PrizeMessageService.Instance.Unsubscribe(this);
            RemoveBar();
        }
        else if (!_isInitialized)
        {
            _isInitialized = true;
            Subscribe();
        }
    }

    public GameplayMissionsBarEventData? GetEventData() => _dataModel.GetEventData();

    public bool IsEventCompleted() => _dataModel.IsEventCompleted();

    public List<GameplayEventTask>? GetTasksList() => _dataModel.GetTasksList();

    public GameplayEventTask? GetCurrentTask() => _dataModel.GetCurrentTask();

    public void SetCurrentTask(GameplayEventTask? task) => _dataModel.SetCurrentTask(task);

    public GameplayEventTask? GetCurrentProgressedTask() => _dataModel.GetCurrentProgressedTask();

    public DateTime? GetCurrentRoundEndDate() => _dataModel.GetCurrentRoundEndDate();

    public Sprite? GetBarBackgroundSprite() => _dataModel.GetBarBackgroundSprite();

    public Sprite? GetPopupBackgroundSprite() => _dataModel.GetPopupBackgroundSprite();

    public bool CanHandlePrize(Message message) => CanHandleByGameplayMissionsBar(message.couponSource);

    public void HandlePrize(Message message)
    {
        // Called first, so that the message is already marked when PrizeMessageService receives
        // it.
        message.AwaitLanding();
        PrizeMessageService.Instance.HandlePrize(message);
    }

    public void StartEvent(GameplayMissionsBarEventData eventData)
    {
        ClientEventManager.Instance.AddTag("New LiveOps bar", eventData.endDate);
        // Must come before the steps below, which read the completion state and end date from the
        // model.
        _dataModel.SetEventData(eventData);
        if (eventData.tasksList is [var task, ..])
        {
            // The completion request is sent here if the first task is finished but its reward is
            // outstanding.
            CheckForCompletedTask(task);

            // When all tasks are completed, the server still lists the last one. But there is nothing left to win, so no task is current.
            SetCurrentTask(eventData.completedAll ? null : task);
        }

        if (eventData.completedAll)
            InitTimerForExpectedEvent(eventData.endDate);

        // Without a bar, one is created for the current task. If the task is already on the bar,
        // only its prizes are redrawn. Any other task, or none, is announced, so that the bar
        // changes when the board is free.
        if (_gameplayMissionsBar == null)
            CreateBar();
        else if (GetCurrentTask() is { } current && current.activityLogID == _shownTaskId)
            _gameplayMissionsBar.RefreshPrizes(current);
        else
            AnnounceNewTask();
    }

    public void DownloadDynamicImages()
    {
        // The flag is true only if the last stored event data changed the design id, so repeated
        // replies for one event don't load the images again.
        if (!_dataModel.IsNewEvent())
            return;

        (string? Url, Action<Sprite?> Store)[] images =
        [
            (_dataModel.GetBarBackgroundUrl(), _dataModel.SetBarBackgroundSprite),
            (_dataModel.GetPopupBackgroundUrl(), _dataModel.SetPopupBackgroundSprite),
        ];
        // The event tells the bar and an open popup to read the stored images again.
        EventArt.Download(images, () => Guarded.Each(OnFinishedDownloadingDynamicImagesEvent));
    }

    void Subscribe()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        Listen<GameplayEventTask>(SocketDelegateEnum.GAMEPLAY_MISSIONS_BAR_PROGRESSED_TASK, OnUpdateCurrentTaskProgressEvent);
        Listen<GameplayMissionsBarEventData>(SocketDelegateEnum.GAMEPLAY_MISSIONS_BAR_COMPLETED_TASK, OnCompletedTaskEvent);
        // Subscribe runs again after each relogin. Removing the handler first keeps it attached
        // once, and removing one that isn't attached has no effect.
        GameplayMissionsBar.OnGameplayMissionsBarClickedEvent -= OnBarClicked;
        GameplayMissionsBar.OnGameplayMissionsBarClickedEvent += OnBarClicked;
        GameplayMissionsBar.OnGameplayMissionsBarTimerEndedEvent -= RequestCurrentTaskData;
        GameplayMissionsBar.OnGameplayMissionsBarTimerEndedEvent += RequestCurrentTaskData;
        MatchManager.OnSlotContentDestroyedEvent -= OnSlotContentDestroyed;
        MatchManager.OnSlotContentDestroyedEvent += OnSlotContentDestroyed;
        MatchManager.OnGameplayIsIdleEvent -= OnGameplayIsIdle;
        MatchManager.OnGameplayIsIdleEvent += OnGameplayIsIdle;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(CatchUp);
        VexoEventSystem.AppEvents.ServerReachedAgainEvent.AddSingle(CatchUp);

        // The missions' prizes are larger on later islands, so they are fetched again when an island is finished.
        VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent.AddSingle(CatchUp);
        VexoEventSystem.LocationEvents.OnHideLocationViewEvent.AddSingle(CatchUpWithRepairs);
        VexoEventSystem.DataEvents.NewsFeedMessagesUpdate.AddSingle(CatchUpWithRepairs);
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnRelogin);
    }

    static void Listen<T>(SocketDelegateEnum slot, Action<T> handler) where T : ConvertableObject =>
        SocketProvider.Listen(slot, handler, $"Error handling '{slot}' - ");

    void CatchUp()
    {
        // These events may also arrive while the feature is off or after a relogin has reset the
        // service.
        if (_isInitialized)
            RequestCurrentTaskData();
    }

    // On the last island, the prizes contain coins only while there is something to build or repair. So they are fetched again after the
    // player may have built something, or may have been attacked.
    void CatchUpWithRepairs()
    {
        if (LocationController.Instance.GetCurrentLocationId() == LocationController.TotalLocationsCount)
            CatchUp();
    }

    void CreateBar()
    {
        var path = $"{PopupsPaths.PREFABS}/{PopupsPaths.GAMEPLAY_MISSIONS_BAR_PREFAB}";
        // If the prefab isn't found, the bar stays null and the next StartEvent tries again.
        if (Resources.Find<GameplayMissionsBar>(path) is not { } template)
        {
            VexoLog.LogError($"{_className}: Couldn't find 'GameplayMissionsBarPrefab' in path -> {path}");
            return;
        }

        // Recorded before the bar appears, so that progress for this task is recognized as
        // belonging to it.
        _shownTaskId = GetCurrentTask()?.activityLogID;
        _gameplayMissionsBar = template.Instantiate(Referencer.Instance._gameplayMissionsBarContainer);
        _gameplayMissionsBar.Initialize();
    }

    void RemoveBar()
    {
        // Destroying the bar makes it detach its own handlers. Progress still waiting is dropped
        // along with it.
        if (_gameplayMissionsBar != null)
            _gameplayMissionsBar.Object.Destroy();
        (_gameplayMissionsBar, _taskProgress) = (null, null);
        SetCurrentTask(null);
    }

    void OnRelogin()
    {
        // Clears what belongs to the old session. An announcement still waiting for the board then
        // finds neither a task nor a completed event and does nothing.
        RemoveBar();
        CancelTimer();
        _dataModel.Reset();
        (_isInitialized, _completingTaskId, _mustAskAgain) = (false, null, false);
        PrizeMessageService.Instance.Unsubscribe(this);
    }

    void OnSlotContentDestroyed(SlotContent content, Slot[] slots)
    {
        // Only symbols of the shown mission fly to the bar. A content without a body has no
        // position to start from. This is display only and doesn't change the progress.
        if (_gameplayMissionsBar == null || _gameplayMissionsBar.ShownSymbol != content.SymbolType || content.body == null)
            return;

        new UpdateGameplayMissionsBarCommand()
            .WithSymbolType(content.SymbolType)
            .WithSourcePosition(content.body.Transform.Position)
            .WithCollectAnimationTargetTransform(_gameplayMissionsBar.GetCollectAnimationTargetTransform())
            .Execute();
    }

    void OnUpdateCurrentTaskProgressEvent(GameplayEventTask task)
    {
        // Keeps only the newest message. If numLeft arrives as 9, 7 and 4 while the board is busy,
        // the first ShowProgress shows 4 and the other two find nothing to do.
        _taskProgress = task;
        MatchManager.Instance.WhenBoardIsFree(ShowProgress);
    }

    void OnCompletedTaskEvent(GameplayMissionsBarEventData eventData)
    {
        if (!_isInitialized)
            return;

        _dataModel.SetEventData(eventData);
        // Stops if no task was just completed, or if this task has already been reported, for
        // example by CheckForCompletedTask.
        if (eventData.tasksList?.Find(task => task.completedNow) is not { } task || task.activityLogID == _completingTaskId)
            return;

        _dataModel.SetTaskProgress(task);
        // Must come before the current task is cleared, because the bar works out the gain from
        // it.
        OnReceivedTaskCompletedEvent?.Invoke(task);
        SetCurrentTask(null);
        // Drops older progress that is still waiting. Shown later, it would make the finished task
        // current again.
        _taskProgress = null;
        SendCompletedTask(task.activityLogID);
        ClientEventManager.SendEvent(ClientEventManager.ChallengeCompletion);
    }

    void OnGameplayIsIdle()
    {
        // Repeats a failed exchange when the board comes to rest. RequestCurrentTaskData lowers
        // the flag, so one failure causes one new request.
        if (_mustAskAgain)
            RequestCurrentTaskData();
    }

    void ShowProgress()
    {
        if (_taskProgress is not { } progress)
            return;

        _taskProgress = null;
        // Progress for a task that isn't on the bar can't be drawn there, so the current task is
        // fetched instead.
        if (progress.activityLogID != _shownTaskId)
        {
            CatchUp();
            return;
        }

        // Only the progressed task changes here. The current task keeps its old numbers until the
        // bar has shown the difference.
        _dataModel.SetTaskProgress(progress);
        OnReceivedTaskProgressEvent?.Invoke(progress);
    }

    // Tells the bar to show the next task or, after the last one, that all tasks are completed.
    void AnnounceNewTask() => MatchManager.Instance.WhenBoardIsFree(() =>
    {
        // Read when the board is free, not when the announcement was made, so the newest task
        // counts.
        var taskId = GetCurrentTask()?.activityLogID;
        // Returns if the bar already shows this task, which also ends repeated announcements. No
        // task without a completed event means that the next one hasn't arrived, so the finished
        // task stays. After the last task, the id is null and the event is completed, so the
        // announcement goes out once.
        if (taskId == _shownTaskId || (taskId == null && !IsEventCompleted()))
            return;

        _shownTaskId = taskId;
        GameplayMissionsBarDataModel.AnnounceNewCurrentTask();
    });

    /// <summary>
    /// Fetches fresh event data before opening the popup. Each outcome ends in FreeBar: the end of
    /// the popup command, a failed request, no running event or a completed one. Otherwise the
    /// bar's button, disabled by the click, would stay disabled.
    /// </summary>
    void OnBarClicked() => RequestEventData(isActive =>
    {
        if (isActive && !IsEventCompleted())
            new ShowGameplayMissionsBarPopupCommand().WithCommandFinishedCallback(FreeBar).WithWaitingPlayer().Execute();
        else
            FreeBar();

        static void FreeBar() => Guarded.Each(OnClosedMainPoupEvent);
    });
}
