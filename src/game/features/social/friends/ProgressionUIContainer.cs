/*
 * Shows the state of the final invitation reward in one of three containers. InitProgressionUI
 * fills the texts and prizes and picks the container by status. A click on the collect button asks
 * the service for the reward, but the display changes only when GetInviteFriendFinalReward is
 * raised.
 */
using Vexo.UI;

namespace Feature.FriendsAndPerk;

public sealed record ProgressionData(
    ProgressionUIContainer.ProgressStatus status, string progressionText, Vexo.Services.Message? availablePrizeToCollect,
    float progrssionFill);

/// <summary>
/// Shows how far the player is from the final reward for invitations: first a bar, then a button that collects the reward, then a tick.
/// </summary>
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

    public void InitProgressionUI(ProgressionData data)
    {
        _progrssionText.Text = data.progressionText;
        _progressionImage.FillAmount = data.progrssionFill;
        // The prize is set in both containers, because the status decides later which one is
        // visible. Without a prize both keep their present content.
        if (data.availablePrizeToCollect is { } prize)
        {
            _progressPrize.SetReward(prize);
            _collectPrize.SetReward(prize);
        }

        _collectPrizeButton.AddListener(OnCollectButtonClicked, resetButton: true);
        ShowStatus(data.status);
    }

    /// <summary>
    /// Listens only while enabled. OnDisabled must remove the same handler, or a second enabling
    /// would register it twice.
    /// </summary>
    protected override void OnEnabled() => FriendsAndPerksService.GetInviteFriendFinalReward += RemoveCollectButton;

    protected override void OnDisabled() => FriendsAndPerksService.GetInviteFriendFinalReward -= RemoveCollectButton;

    void OnCollectButtonClicked() => FriendsAndPerksService.Instance.CollectFriendFinalReward(_collectPrize.GetIconTransform());

    void RemoveCollectButton() => ShowStatus(ProgressStatus.Collected);

    /// <summary>
    /// Compares all three containers with one status, so exactly one is active for a defined value.
    /// </summary>
    void ShowStatus(ProgressStatus status)
    {
        _progressBarContainer.SetActive(status == ProgressStatus.Progress);
        _completionButtonContainer.SetActive(status == ProgressStatus.Collect);
        _collectedContainer.SetActive(status == ProgressStatus.Collected);
    }
}
