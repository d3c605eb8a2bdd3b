using Vexo;
using Vexo.App;
using Vexo.Assets;
using static Feature.Location.SummaryView;

namespace Feature.Location;

/// <summary>
/// The common base of both kinds of steal, on the beach and in the vault. Each of the <see cref="Buttons"/> shows the next reward when it
/// is opened. After the last reward, the steal is sent to the server, which pays the coins.
/// </summary>
public abstract class StealExperienceViewBase : RaidView
{
    const string SUMMARY_TRIGGER = "Summary";
    const float EndTravelDelay = 2;
    const float ShowDelay = 2.5f;

    protected StealSummaryView _summaryView = null!;

    Label _playerNameText = null!;
    Label _playerStarsText = null!;
    Label _headerBetText = null!;
    Image _playerAvatarImage = null!;
    StealTargetData _playerData = new();

    public static event Action? OnShowingStealExperienceViewEvent;
    public static event Action? OnShowingStealExperienceViewSummaryEvent;
    public static event Action? OnClosingStealExperienceViewSummaryEvent;

    /// <summary>
    /// Raised when one of the <see cref="Buttons"/> is opened, by the player or automatically. The argument is the button's index.
    /// </summary>
    public static event Action<int>? OnStealTargetClickedEvent;

    protected abstract IReadOnlyList<StealButton> Buttons { get; }
    protected abstract AutoSelectionControllerBase AutoPlay { get; }
    protected abstract string IntroClip { get; }

    protected override string BookingFailureText => "Error in 'OnCloseSummaryPopup'!, ex -> ";

    protected StealResult Result => _playerData.stealResult;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        ToggleStealRewardContainersInteraction(false);
        FetchTarget<StealTargetData>(HttpAPICommands.GET_STEAL_TARGET, target =>
        {
            SetHeader(target);
            InitStealReward(target);
        });
    }

    protected virtual void InitStealReward(StealTargetData target)
    {
        foreach (var (index, button) in Buttons.Index())
        {
            button.SetIndex(index);
            button.SetButtonCallback(OnButtonPressed);
        }

        PlayMusic(SoundController.StealSequenceTheme);
        Jobs.After(EndTravelDelay, ExperiencesTransitionLoader.EndTransition, Object);

        // A steal that was left over from an earlier session opens without the travel animation. It then waits only for the clip "Waiting".
        var delay = ExperiencesTransitionLoader.IsTravelling ? ShowDelay : _popupAnimator.GetAnimationDuration("Waiting");
        Jobs.After(delay, SetPopupAfterTransition, Object);
    }

    protected virtual void SetPopupAfterTransition()
    {
        ShowPopup();
        SoundManager.PlaySound("UserAvatarEffect");
        Jobs.After(_popupAnimator.GetAnimationDuration(IntroClip), BeginPlay, Object);
    }

    protected abstract void OnPlayable();

    protected virtual void OnRevealed(StealTarget reward) { }

    /// <summary>
    /// Called when the last reward is shown. The method must call <see cref="CollectStealPrize"/>, at once or after its animations.
    /// </summary>
    protected abstract void OnAllRevealed();

    protected void CollectStealPrize() => Book<StealResponseData>(HttpAPICommands.STEAL, null, DataLayer.Instance.ResetSteals, ShowSummary);

    void SetHeader(StealTargetData target)
    {
        _playerData = target;
        _playerNameText.Text = Vexo.Utils.GetPlayerName(target) ?? "";
        _playerStarsText.Text = $"{target.winnings?.stars ?? 0:N0}";
        _headerBetText.Text = $"{target.steal:N0}";
        _playerAvatarImage.ShowPlayer(target);
    }

    void BeginPlay()
    {
        if (Result.targets.Count == 0)
        {
            CollectStealPrize();
            return;
        }

        ToggleStealRewardContainersInteraction(true);
        OnPlayable();
        Guarded.Each(OnShowingStealExperienceViewEvent);
    }

    void OnButtonPressed(StealButton button, bool isAutomatic)
    {
        if (!Result.targets.TryDequeue(out var reward))
            return;

        if (!isAutomatic)
            AutoPlay.CloseAutoSelection();
        button.ToggleInteraction(false);
        button.SetReward(reward);
        OnRevealed(reward);
        if (Result.targets.Count == 0 || !Buttons.Any(other => other.IsEnabled()))
        {
            ToggleStealRewardContainersInteraction(false);
            OnAllRevealed();
        }

        OnStealTargetClickedEvent?.Invoke(button.Index);
    }

    void ToggleStealRewardContainersInteraction(bool state)
    {
        foreach (var button in Buttons)
            button.ToggleInteraction(state);
    }

    void ShowSummary(StealResponseData payout)
    {
        _summaryView.SetSummaryView(SummaryViewData.Of(_playerData, payout, payout.multiplier, OnCloseSummaryPopup));
        _summaryView.ToggleSummaryView(true);
        _summaryView.ToggleCloseButtonInteraction(true);
        _popupAnimator!.SetTrigger(SUMMARY_TRIGGER);
        AutoPlay.SetSummary(_summaryView);
        Guarded.Each(OnShowingStealExperienceViewSummaryEvent);
    }

    void OnCloseSummaryPopup()
    {
        Guarded.Each(OnClosingStealExperienceViewSummaryEvent);
        UpdateCoinsAmount();
        _summaryView.ToggleCloseButtonInteraction(false);
        ClosePopup();
    }
}
