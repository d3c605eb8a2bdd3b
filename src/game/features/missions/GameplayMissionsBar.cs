/*
 * Shows the current mission above the board and animates its progress. Initialize fills the bar
 * once and attaches handlers to static events of GameplayMissionsBarService and
 * GameplayMissionsBarDataModel, and OnDestroyed detaches them. The bar reads the current task, end
 * date and background from the service. Pushed progress runs through
 * OnReceivedTaskProgressEventHandler into UpdateTask, which also writes an unfinished task back to
 * the service. Clicks and the end of the timer leave as static events, so the bar sends no
 * requests itself.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using Timer = Vexo.UI.Timer;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;

namespace Feature.GameplayMissionsBar;

/// <summary>The bar above the board. It shows the current mission: what to collect, the progress, the prize and the time left.</summary>
public sealed class GameplayMissionsBar : Component
{
    const string _className = nameof(GameplayMissionsBar);
    const float FillSeconds = 1;

    Transform _taskDynamicIconContainer = null!;
    GameplayMissionsBarPrizeContainer _rewardContainer = null!;
    VexoButton _eventDetailsPopupButton = null!;
    Animator _animator = null!;
    Image _missionBackgroundImage = null!;
    Animator _missionBarAnimator = null!;
    Image _barFill = null!;
    Label _barText = null!;
    Timer _timerContainer = null!;
    Animator _taskProgressAnimator = null!;
    Label _taskProgressDynamicText = null!;
    Animator _incomingParticlesFlashAnimator = null!;
    Transform _collectAnimationTargetTransform = null!;
    /// <summary>
    /// Lets SetPrizes redraw the prizes once. It is raised for a new mission or by RefreshPrizes,
    /// and cleared only when a non-empty list has been shown, so ordinary progress leaves the prize
    /// icon alone.
    /// </summary>
    bool _refreshRewards = true;
    Tween? _fillAmountSequence;
    /// <summary>
    /// The pending switch to the next task, kept so that a newer announcement can cancel it.
    /// </summary>
    JobHandle? _taskChange;
    bool _isInitialized;

    public static event Action? OnGameplayMissionsBarClickedEvent;
    public static event Action? OnGameplayMissionsBarTimerEndedEvent;

    /// <summary>The symbol that the mission on the bar asks for. Symbols of this kind fly from the board to the bar.</summary>
    internal SymbolsType? ShownSymbol { get; private set; }

    static GameplayMissionsBarService Service => GameplayMissionsBarService.Instance;

    public void Initialize()
    {
        if (_isInitialized)
            return;

        _isInitialized = true;
        // Everything above the event subscriptions reads state that the service already holds, so
        // the service must set the current task before it calls this method.
        _eventDetailsPopupButton.AddListener(OnClicked, resetButton: true);
        _timerContainer.WithTimerName($"{_className} Timer").WithOnTimerEndedCallback(RequestUpdateRoundTimer);
        CheckIsEventCompleted();
        GetDynamicBackgroundImage();
        GameplayMissionsBarService.OnFinishedDownloadingDynamicImagesEvent += GetDynamicBackgroundImage;
        GameplayMissionsBarService.OnClosedMainPoupEvent += OnClosedMainPopupEventHandler;
        GameplayMissionsBarService.OnReceivedTaskProgressEvent += OnReceivedTaskProgressEventHandler;
        // A completed task is shown by the same handler as ordinary progress. UpdateTask tells the
        // two apart by isComplete.
        GameplayMissionsBarService.OnReceivedTaskCompletedEvent += OnReceivedTaskProgressEventHandler;
        GameplayMissionsBarDataModel.OnReceivedNewCurrentTaskEvent += OnReceivedNewCurrentTaskEventHandler;
    }

    public Transform GetCollectAnimationTargetTransform() => _collectAnimationTargetTransform;

    /// <summary>
    /// Chooses between the completed look and the current task, and returns true for the completed
    /// look. It runs on initialization, when the bar is enabled again and after the new mission
    /// animation.
    /// </summary>
    public bool CheckIsEventCompleted()
    {
        if (Service.IsEventCompleted())
        {
            EventCompleted();
            return true;
        }

        SetCurrentTask();
        _animator.SetTrigger("InProgress");
        return false;
    }

    public void SetCurrentTask()
    {
        // After a task is completed, there is no current task until the server sends the next one.
        if (Service.GetCurrentTask() is not { } task)
        {
            VexoLog.Log($"{_className}: Tasks data in null!");
            return;
        }

        UpdateTask(task);
        UpdateMissionIconObject(task);
    }

    public void UpdateTask(GameplayEventTask task)
    {
        // A finished task is drawn but not stored as current, because the service clears the
        // current task itself after raising the completion event.
        SetBarFillAmount(task.numLeft, task.num);
        if (!task.isComplete)
            Service.SetCurrentTask(task);
        SetPrizes(task.availablePrizesData);
        SetTaskTimer(Service.GetCurrentRoundEndDate());
    }

    public void UpdateMissionIconObject(GameplayEventTask task)
    {
        ShownSymbol = task.colorId;
        // The old icon must go first, or icons would pile up in the container. If there is no icon
        // for the symbol, the container stays empty.
        Utils.DestroyChildren(_taskDynamicIconContainer);
        IconsManager.GetMissionIconObject(task.colorId)?.Instantiate(_taskDynamicIconContainer);
    }

    public void SetBarFillAmount(float numLeft, float num)
    {
        // Stops a fill that is still running, so that two tweens don't pull the bar to different
        // values. With num 20 and numLeft 5, the fill goes to 0.75 and the text reads "15 / 20". A
        // num of 0 gives an empty bar instead of a division by zero.
        _fillAmountSequence?.Kill();
        _fillAmountSequence = _barFill.TweenFill(num > 0 ? (num - numLeft) / num : 0, FillSeconds);
        _barText.Text = $"{num - numLeft:N0} / {num:N0}";
    }

    /// <summary>
    /// Redraws the prizes of the task that is already shown. The service calls it when a fresh
    /// reply contains the same task, whose prizes may have changed.
    /// </summary>
    public void RefreshPrizes(GameplayEventTask task)
    {
        _refreshRewards = true;
        SetPrizes(task.availablePrizesData);
    }

    public void SetPrizes(List<Message>? rewards)
    {
        // An empty or missing list returns before the flag is cleared, so the next call with
        // prizes still draws them.
        if (!_refreshRewards || rewards is not { Count: > 0 })
            return;

        _refreshRewards = false;
        _rewardContainer.Object.SetActive(true);
        _rewardContainer.SetPrizeIcon(rewards);
        _rewardContainer.SetAnimationDirection(ChestRewardTooltip.AnimationDirection.Left);
    }

    public void SetTaskTimer(DateTime? date)
    {
        // Null hides the timer. A date that has already passed changes nothing, so the timer keeps
        // its present state.
        if (date == null)
            _timerContainer.Object.SetActive(false);
        else if (date > Clock.UtcNow)
            _timerContainer.SetTimer(date.Value).Object.SetActive(true);
    }

    public void EventCompleted()
    {
        // With no symbol set, the service finds no match for destroyed symbols and sends none
        // flying to the bar.
        ShownSymbol = null;
        _timerContainer.Object.SetActive(false);
        _rewardContainer.Object.SetActive(false);
        _animator.SetTrigger("Completed");
    }

    public void ShowTaskProgressionAnimation(GameplayEventTask task)
    {
        if (Service.GetCurrentTask() is not { } current)
            return;

        // The difference is taken against the task that the service still holds as current. If 8
        // were collected before and 13 are now, the text is "+5".
        _taskProgressDynamicText.Text = $"+{task.Done - current.Done}";
        _taskProgressAnimator.SetTrigger("Start");
        _incomingParticlesFlashAnimator.SetTrigger("Start");
    }

    public void GetDynamicBackgroundImage() => _missionBackgroundImage.Reveal(Service.GetBarBackgroundSprite());

    public void RequestUpdateRoundTimer() => Guarded.Each(OnGameplayMissionsBarTimerEndedEvent);

    protected override void OnEnabled()
    {
        // Before Initialize has run there is nothing to refresh, and Initialize makes this check
        // itself.
        if (_isInitialized)
            CheckIsEventCompleted();
    }

    protected override void OnDestroyed()
    {
        GameplayMissionsBarService.OnFinishedDownloadingDynamicImagesEvent -= GetDynamicBackgroundImage;
        GameplayMissionsBarService.OnClosedMainPoupEvent -= OnClosedMainPopupEventHandler;
        GameplayMissionsBarService.OnReceivedTaskProgressEvent -= OnReceivedTaskProgressEventHandler;
        GameplayMissionsBarService.OnReceivedTaskCompletedEvent -= OnReceivedTaskProgressEventHandler;
        GameplayMissionsBarDataModel.OnReceivedNewCurrentTaskEvent -= OnReceivedNewCurrentTaskEventHandler;
    }

    void OnClicked()
    {
        if (TutorialService.IsFtueRunning)
            return;

        // Blocks further clicks until OnClosedMainPoupEvent arrives. The service raises it when
        // the popup command ends, and also when no popup is opened.
        _eventDetailsPopupButton.Interactable = false;
        Guarded.Each(OnGameplayMissionsBarClickedEvent);
    }

    void OnClosedMainPopupEventHandler() => _eventDetailsPopupButton.Interactable = true;

    void OnReceivedTaskProgressEventHandler(GameplayEventTask task)
    {
        // Must run before UpdateTask, which replaces the current task. In the other order, the
        // shown gain would be 0 for an unfinished task.
        ShowTaskProgressionAnimation(task);
        UpdateTask(task);
    }

    void OnReceivedNewCurrentTaskEventHandler()
    {
        _fillAmountSequence?.Kill();
        _barFill.FillAmount = 0;
        _missionBarAnimator.SetTrigger("NewMission");
        _taskChange?.Kill();
        // The login session is remembered here and checked when the delay ends, so a session that
        // ended meanwhile doesn't redraw the bar.
        var session = LoginSession.Current;
        // Text, icon and prizes change only after this animation clip's duration. Until then
        // ShownSymbol is still that of the previous mission.
        _taskChange = Jobs.After(_missionBarAnimator.GetAnimationDuration("GameplayMissionsBar_NewMission_1-2"), () =>
        {
            _refreshRewards = true;
            if (!session.IsOver)
                CheckIsEventCompleted();
        }, Object);
    }
}
