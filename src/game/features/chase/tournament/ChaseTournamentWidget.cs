/*
 * Plays the progress towards a gift as a timed sequence while the board is held. OpenWidget takes
 * the hold and, after a delay, starts UpdateRound, which animates one round after another and then
 * schedules Finish. Finish closes the widget and collects the gift if there is one. The hold is
 * kept in _releaseBoard, and LetGo is the one place that gives it up, whether the widget finishes
 * or is destroyed.
 */
using System.Collections;
using Feature.IdlePopup;
using Vexo;
using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>
/// Opens when the player has reached a gift. It fills the bar round by round and then collects the gift. Meanwhile, the player can't make a
/// move.
/// </summary>
public sealed class ChaseTournamentWidget : BaseWidget
{
    const float TIME_OPEN_WIDGET_AFTER_EFFECT = 1.5f;

    ChaseTournamentScrollBar _scrollBarFill = null!;
    Label _pointText = null!;
    Animator _pointsAnimator = null!;
    Animator _lockAnimator = null!;
    bool _isLocked;

    /// <summary>Lets moves start again. Null unless the widget is preventing them.</summary>
    Action? _releaseBoard;

    public enum WidgetStatus { Locked, Unlock, Unlocked }

    public override void OpenWidget(bool autoCloseWidget)
    {
        // A hold that is still there means that a run is under way, so a second call is ignored,
        // as is a call without progress data.
        if (_releaseBoard != null || ChaseTournamentService.Data.GetFinishStageData() is not { } progress)
            return;

        _releaseBoard = MatchManager.Instance.HoldBoard();
        IdlePopupService.Instance.OpenIdlePopup(staysClear: true);
        _pointText.Text = $"+{progress.totalPointsReceived}";
        Jobs.After(TIME_OPEN_WIDGET_AFTER_EFFECT, () =>
        {
            base.OpenWidget(autoCloseWidget: false);
            _pointsAnimator.SetTrigger("Start");
            StartRoutine(UpdateRound(progress));
        }, Object);
    }

    protected override void OnDestroyed() => LetGo()?.Invoke();

    IEnumerator UpdateRound(FinishStageData progress)
    {
        foreach (var step in progress.chaseTournamentsRoundsListClientData ?? [])
        {
            // Each round has its own flag, set by the bar's callback. The loop below waits for it,
            // so the next round can't start before this bar is full.
            var isFilled = false;
            var bar = _scrollBarFill.WithPickups(step.rewardsMainBar)
                .WithRounds([new BarRound { startLocation = step.locationStartedTheRound, finishLocation = step.locationFinishedTheRound }])
                .WithFinishFillCallback(() => isFilled = true);
            UpdateWidgetAnimator(step.isLockedRound, bar.InitScrollBar);
            while (!isFilled)
                yield return null;
        }

        Jobs.After(_waitTime ?? GameManager.GetWidgetSettings().closingTime, () => Finish(progress), Object);
    }

    void UpdateWidgetAnimator(bool isLockedRound, Action callback)
    {
        // Unlock is chosen only for the first open round after a locked one. Rounds that are
        // locked, open, open give Locked, Unlock, Unlocked, and only Unlock delays the bar until
        // its animation is over.
        var status = isLockedRound ? WidgetStatus.Locked : _isLocked ? WidgetStatus.Unlock : WidgetStatus.Unlocked;
        _isLocked = isLockedRound;
        _lockAnimator.SetTrigger(status.ToString());
        var wait = status == WidgetStatus.Unlock ? _lockAnimator.GetAnimationDuration("SideButtonWidget_Unlock") : 0;
        Utils.GetMethodWithDelay(wait, Object, callback);
    }

    void Finish(FinishStageData progress)
    {
        var release = LetGo();
        CloseWidget();
        // With a gift to collect, the board stays held until the request is answered or fails.
        // Both callbacks release it, so a failure can't block the player's moves.
        if (progress.isAvailablePrizeToCollect)
            new CollectChaseTournamentRoundRewardCommand().WithResponseCallback(release).WithFailedResponseCallback(release).Execute();
        else
            release?.Invoke();
    }

    Action? LetGo()
    {
        if (_releaseBoard is not { } releaseBoard)
            return null;

        // Cleared before the action is handed out, so a later call, for example from OnDestroyed,
        // gets null and the board isn't released twice.
        _releaseBoard = null;
        IdlePopupService.Instance.CloseIdlePopup();
        return releaseBoard;
    }
}
