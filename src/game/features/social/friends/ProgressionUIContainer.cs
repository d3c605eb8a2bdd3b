using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>The way to the final reward for invitations: a bar, then a button, then a tick.</summary>
public sealed class ProgressionUIContainer : Component
{
    SceneObject _progressBarContainer = null!;
    SceneObject _completionButtonContainer = null!;
    SceneObject _collectedContainer = null!;
    Label _progrssionText = null!;
    Image _progressionImage = null!;
    RewardContainer _progressPrize = null!;
    RewardContainer _collectPrize = null!;
    VexoButton _collectPrizeButton = null!;

    public enum ProgressStatus { Progress, Collect, Collected }

    static FriendsAndPerksService Service => FriendsAndPerksService.Instance;

    static ProgressStatus Status =>
        Service.InviteFriendPrizeWasCollected() ? ProgressStatus.Collected
        : Service.InviteFriendCanCollectPrize() ? ProgressStatus.Collect
        : ProgressStatus.Progress;

    public void InitProgressionUI()
    {
        _progrssionText.Text = Service.GetInviteFriendsText();
        _progressionImage.FillAmount = Service.GetInviteFriendProgressionFill();
        if (Service.GetInviteFriendsPrize() is { } prize)
        {
            _progressPrize.SetReward(prize);
            _collectPrize.SetReward(prize);
        }

        _collectPrizeButton.AddListener(() => Service.CollectFriendFinalReward(_collectPrize.GetIconTransform()), resetButton: true);
        ShowStatus();
    }

    protected override void OnEnabled() => FriendsAndPerksService.GetInviteFriendFinalReward += ShowStatus;

    protected override void OnDisabled() => FriendsAndPerksService.GetInviteFriendFinalReward -= ShowStatus;

    void ShowStatus()
    {
        _progressBarContainer.SetActive(Status == ProgressStatus.Progress);
        _completionButtonContainer.SetActive(Status == ProgressStatus.Collect);
        _collectedContainer.SetActive(Status == ProgressStatus.Collected);
    }
}
