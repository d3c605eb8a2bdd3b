/*
 * Presents the state of ChaseChallengesDataModel at the moment of opening. InitPopup has three
 * outcomes: everything collected, a task in progress, or a completed task whose prize can be
 * collected. In the last case the button sends the collect command and the popup closes without
 * waiting for the answer.
 */
using Vexo.App;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.ChaseChallenges;

/// <summary>Shows the current task and its prize, and a button that collects the prize when the task is completed.</summary>
public sealed class ChaseChallengesPopup : PopupBase
{
    const string _className = nameof(ChaseChallengesPopup);
    const string COMPLETED = "Completed";

    Timer _timer = null!;

    /// <summary>Contains "#" as a placeholder for the number that the task asks for.</summary>
    Label _descriptionText = null!;
    Label _progressionText = null!;
    Image _progressionImage = null!;
    RewardContainer _rewardContainer = null!;
    VexoButton _collectButton = null!;
    Animator _taskAnimator = null!;

    static ChaseChallengesDataModel DataModel => ChaseChallengesService.Instance.GetDataModel();

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        SetTimer();
        // Set before the early return, so the button is hidden when there is no task as well.
        _collectButton.Object.SetActive(DataModel.HasUnclaimedRewards());
        if (DataModel.GetCurrentTask() is not { } task)
        {
            _taskAnimator.SetTrigger("AllCollected");
            return;
        }

        // Overwrites the placeholder in the label itself, so this works once per popup instance.
        // With num 30, "#" becomes "30".
        _descriptionText.Text = _descriptionText.Text.Replace("#", $"{task.num}");
        ShowReward(task);
        SetProgression(task);
        if (!DataModel.HasUnclaimedRewards())
            return;

        _taskAnimator.SetTrigger(COMPLETED);
        _collectButton.AddListener(() =>
        {
            // Blocks a second tap, which would send the request again while the popup is closing.
            _collectButton.Interactable = false;

            // Even if the request fails, the server may have granted the prize. CatchUp then fetches the current state.
            new CollectChaseChallengesTaskCommand(task.activityLogID).WithFailedResponseCallback(CatchUp.Begin).Execute();
            ClosePopup();
        });
    }

    public override void ClosePopup() => ClosePopup("ChaseOfAdsPopup_Outro");

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{_className}: There was an exception while trying to initialize the {_className}, ex -> {exception}";

    void SetTimer()
    {
        // Without data the end date is the default, which lies in the past. The timer then stays
        // unset, and its callback cannot close the popup.
        var end = DataModel.GetEndDate();
        if (end > Clock.UtcNow)
            _timer.WithOnTimerEndedCallback(ClosePopup).SetTimer(end);
    }

    void SetProgression(ChaseChallengesTask task)
    {
        _progressionText.Text = DataModel.GetCurrentTaskProgressionText();
        _progressionImage.TweenFill(task.Share, 0.6f).WithEase(Ease.OutQuad);
    }

    void ShowReward(ChaseChallengesTask task)
    {
        // The container shows one prize. With none it gets null, with several it gets the first,
        // and both cases are logged. The text in fault matters only then, as a count of 1 skips
        // the log.
        var rewards = task.availablePrizesData ?? [];
        var fault = rewards is [] ? "no" : "multiple";
        if (rewards.Count != 1)
            VexoLog.LogError($"{_className}: Current task has {fault} rewards configured! current task -> {task}");
        _rewardContainer.SetPrize(rewards.FirstOrDefault());
    }
}
