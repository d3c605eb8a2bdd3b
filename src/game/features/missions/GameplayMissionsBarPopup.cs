/*
 * Shows the round's missions in a popup, with a milestone for each task and an information panel
 * on top. ShowGameplayMissionsBarPopupCommand asks for the popup, whose InitPopup reads the task
 * list and event data from GameplayMissionsBarService, so both must be stored there before it
 * opens. ShowRound then spreads the tasks over the milestones and starts the round timer, which
 * closes the popup when it ends. The background may arrive later through a static event, to which
 * the popup listens until DestroyPopup.
 */
using Feature.FTUE;
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;
using Timer = Vexo.UI.Timer;
using static Vexo.Assets.GetAssetBundleCommand;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;

namespace Feature.GameplayMissionsBar;

/// <summary>Shows all missions of the current round as a voyage from islet to islet.</summary>
public sealed class GameplayMissionsBarPopup : PopupBase
{
    const string _className = nameof(GameplayMissionsBarPopup);
    const string MISSIONS_BAR_FIRST_OPEN_KEY = "MissionsBarFirstOpenKey";

    Timer _timer = null!;
    Label _roundCounterText = null!;
    Image _backgroundImage = null!;

    /// <summary>In reverse order: the first element belongs to the last mission.</summary>
    List<GameplayMissionsBarMilestone> _milestones = [];
    VexoButton _infoButton = null!;
    SceneObject _eventInformationPopupPrefab = null!;

    static GameplayMissionsBarService Service => GameplayMissionsBarService.Instance;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _infoButton.AddListener(OpenInformationPopup, resetButton: true);
        // Without tasks or event data the popup stays unfilled, and neither the impression nor the
        // event subscription below takes place.
        if (Service.GetTasksList() is not { } tasks || Service.GetEventData() is not { } data)
        {
            VexoLog.LogError($"{_className}: Tasks data in null!");
            return;
        }

        ShowRound(tasks, data);
        FTUEClientEvents.Impression(FTUEClientEvents.LIVE_OPS_BAR_POPUP);
        TryFirstOpenInformationPopup();
        // Shows the image that the service holds now. The subscription on the next line covers a
        // download that finishes while the popup is open.
        GetDynamicBackgroundImage();
        GameplayMissionsBarService.OnFinishedDownloadingDynamicImagesEvent += GetDynamicBackgroundImage;
    }

    public void StartRoundTimer(DateTime? date)
    {
        // A missing date is logged, and a date in the past starts no timer, so the popup then
        // stays open until it is closed by other means.
        if (date == null)
            VexoLog.LogError($"{_className}: Missing round end date!");
        else if (date > Clock.UtcNow)
            _timer.WithTimerName($"{_className} Timer").WithOnTimerEndedCallback(ClosePopup).SetTimer(date.Value);
    }

    public void TryFirstOpenInformationPopup()
    {
        if (ConstStoredPrefs.IsFirstTime(MISSIONS_BAR_FIRST_OPEN_KEY))
            OpenInformationPopup();
    }

    public void OpenInformationPopup() => _eventInformationPopupPrefab.Instantiate(Transform);

    public void GetDynamicBackgroundImage() => _backgroundImage.Reveal(Service.GetPopupBackgroundSprite());

    public override void ClosePopup()
    {
        FTUEClientEvents.Click(FTUEClientEvents.LIVE_OPS_BAR_POPUP, FTUEClientEvents.FORWARD);
        base.ClosePopup();
    }

    public override void DestroyPopup()
    {
        // Needed because the event is static and would otherwise keep calling a destroyed popup.
        // If InitPopup returned early, there is nothing to remove and this has no effect.
        GameplayMissionsBarService.OnFinishedDownloadingDynamicImagesEvent -= GetDynamicBackgroundImage;
        base.DestroyPopup();
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{_className}: Exception showing popup!, ex -> {exception}";

    void ShowRound(List<GameplayEventTask> tasks, GameplayMissionsBarEventData data)
    {
        // Fills the list from its end. With 5 milestones and 3 tasks, task 0 goes to element 4,
        // task 1 to element 3 and task 2 to element 2. There must be at least as many milestones
        // as tasks, or the index falls below zero and throws.
        foreach (var (index, task) in tasks.Index())
            _milestones[^(index + 1)].SetMilestone(task);
        // Skips the milestones just filled and hides the rest: elements 0 and 1 in the same
        // example.
        foreach (var unused in _milestones.SkipLast(tasks.Count))
            unused.Object.SetActive(false);
        StartRoundTimer(data.endDate);
        _roundCounterText.Text = $"Round {data.roundCounter}/{data.numberOfRounds}";
        // Hides the label's parent, so that whatever surrounds the counter disappears with it.
        _roundCounterText.Transform.Parent!.Object.SetActive(data.numberOfRounds >= 1);
    }
}

public sealed class GameplayMissionsBarMilestone : Component
{
    GameplayMissionsBarPrizeContainer _rewardContainer = null!;
    Animator _animator = null!;

    public void SetMilestone(GameplayEventTask task)
    {
        // The order of the tests matters: a completed task is shown as claimed even if it is still
        // marked active.
        _animator.SetTrigger(task.isComplete ? "Claimed" : task.isActiveTask ? "InProgress" : "Locked");
        _rewardContainer.SetPrizeIcon(task.availablePrizesData);
    }
}

public sealed class GameplayMissionsBarInformationPopup : Component
{
    VexoButton _closePopup = null!;
    Animator _popupAnimator = null!;

    /// <summary>Called by the close button and by a tap beside the panel.</summary>
    public void Close()
    {
        // The button's state doubles as the sign that closing has begun. A second tap during the
        // closing animation is ignored and can't schedule the destruction twice.
        if (!_closePopup.Interactable)
            return;

        _closePopup.Interactable = false;
        _popupAnimator.SetTrigger("End");
        // Destroys the panel only after the clip's duration, so that the closing animation can be
        // seen. The name must match the clip in the animator.
        Jobs.After(_popupAnimator.GetAnimationDuration("GenericInfoPopup_ScaleAndRotate_Outro"), Object.Destroy, Object);
    }

    protected override void OnStart()
    {
        _popupAnimator.SetTrigger("Start");
        _closePopup.AddListener(Close);
    }
}

/// <summary>
/// Asks for the missions popup from its asset bundle. The service uses the ended callback to make
/// the bar clickable again.
/// </summary>
public sealed class ShowGameplayMissionsBarPopupCommand()
    : GetPopupCommand(PopupsNames.GAMEPLAY_EVENT_BAR_POPUP, AssetBundleType.Gameplay_Missions_Bar)
{
    public GetPopupCommand WithCommandFinishedCallback(Action? callback) => WithEndedCallback(callback);
}
