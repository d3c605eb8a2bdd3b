/*
 * Runs the beach steal on top of the flow in the base class. It marks the best rewards before play
 * begins, and starts the automatic play and a repeating marker effect once the buttons can be
 * pressed. The thief reacts to each reward, and after the last one the steal is booked when the
 * reveal animation has had time to end.
 */
using Vexo;
using Vexo.App;

namespace Feature.Location;

/// <summary>A steal on the beach. The player opens three of four hiding places.</summary>
public sealed class StealExperienceView : StealExperienceViewBase
{
    const float FirstMarkerDelay = 1;
    const float MarkerPeriod = 3;

    List<StealRewardContainer> _stealRewardContainersList = [];
    Label _bestRewardText = null!;
    Animator _thiefAnimator = null!;
    AutoStealController _autoStealController = null!;
    JobHandle? _markersRepeatJob;

    protected override IReadOnlyList<StealButton> Buttons => _stealRewardContainersList;
    protected override AutoSelectionControllerBase AutoPlay => _autoStealController;
    protected override string IntroClip => "StealFeature_Intro";

    public override void ClosePopup() => ClosePopup(LocationConstants.STEAL_POPUP_OUTRO);

    protected override void InitStealReward(StealTargetData target)
    {
        // Equal rewards share the mark: with 0, 500 and 500, both 500s count as best. Without
        // rewards, best is null and the loop does nothing.
        var best = Result.targets.MaxBy(reward => reward.totalWin)?.totalWin;
        foreach (var reward in Result.targets)
            reward.isMaxReward = reward.totalWin == best;
        _bestRewardText.Text = Result.totalTarget.ToShortAmount();
        base.InitStealReward(target);
    }

    protected override void OnPlayable()
    {
        _autoStealController.SetPrizeContainer(_stealRewardContainersList);
        _markersRepeatJob = Jobs.Repeat(FirstMarkerDelay, MarkerPeriod, Jobs.Endless, CheckForMarkerAnimation, Object);
    }

    protected override void OnRevealed(StealTarget reward) => _thiefAnimator.SetTrigger(reward.totalWin > 0 ? "Cheer" : "Sulk");

    protected override void OnAllRevealed()
    {
        // The job repeats endlessly, so without this its sound would go on during the summary.
        _markersRepeatJob?.Kill();
        Jobs.After(Buttons[0].GetRevealAnimationLength(), CollectStealPrize, Object);
    }

    void CheckForMarkerAnimation()
    {
        foreach (var container in _stealRewardContainersList)
        {
            if (container.IsEnabled())
                container.PlayMarkerAnimation();
        }

        SoundManager.PlaySound("StealMarkerGlowEffect");
    }
}
