/*
 * Fills a bubble with reward entries and runs its opening and closing animations. SetRewards must
 * come before OpenTooltip, which refuses to open an empty bubble. Opening also schedules
 * CloseTooltip, and the handle of that job tells whether the bubble is still open.
 */
using Vexo.App;
using Vexo.Services;

namespace Vexo.UI;

/// <summary>A bubble that lists the contents of a chest and closes by itself.</summary>
public sealed class ChestRewardTooltip : Component
{
    const float EntryScale = 0.6f;

    Animator _tooltipAnimator = null!;
    Transform? _prizeContainer;
    float _tooltipOpenDuration;
    AnimationDirection _animationDirection;
    JobHandle? _closing;

    /// <summary>The side of the chest on which the bubble opens.</summary>
    public enum AnimationDirection { DEFAULT, Right, Left, Top, Bottom }

    public void SetAnimationDirection(AnimationDirection direction) => _animationDirection = direction;

    public void SetTooltipButton(VexoButton? button) => button?.AddListener(OpenTooltip, resetButton: true);

    public bool IsAnyPrizes() => _prizeContainer is { ChildCount: > 0 };

    public void SetRewards(IEnumerable<Message> messages)
    {
        if (_prizeContainer == null)
        {
            VexoLog.LogError("ChestRewardTooltip: _prizeContainer is NULL!");
            return;
        }

        // Removes the entries of an earlier call, so that the new rewards replace them.
        Utils.DestroyChildren(_prizeContainer);
        foreach (var entry in RewardContainer.ShowAll(messages, _prizeContainer))
        {
            // A layout places entries by their size and ignores their scale, so the size shrinks as well.
            entry.Transform.LocalScale = new Vector3(EntryScale);
            entry.Rect.Size *= EntryScale;
        }
    }

    public void OpenTooltip()
    {
        if (!IsAnyPrizes())
        {
            VexoLog.LogError("ChestRewardTooltip: Tooltip has no prizes to show!");
            return;
        }

        // A tap while the bubble is open changes nothing and doesn't extend its time.
        if (_closing is { IsScheduled: true })
            return;

        // The pivot goes on the edge nearest the chest: a bubble that opens to the Right is pinned
        // at its middle left. DEFAULT falls through to the last case and opens like Top.
        var (direction, nearEdge) = _animationDirection switch
        {
            AnimationDirection.Right => ("Right", PivotPresets.MiddleLeft),
            AnimationDirection.Left => ("Left", PivotPresets.MiddleRight),
            AnimationDirection.Bottom => ("Bottom", PivotPresets.TopCenter),
            _ => ("Top", PivotPresets.BottomCenter),
        };
        _prizeContainer!.Object.Rect.SetPivot(nearEdge);
        // Clears leftover triggers, such as "End" from an earlier close, before the new one is
        // set.
        _tooltipAnimator.ResetTriggers();
        _tooltipAnimator.SetTrigger(direction);
        _closing = Jobs.After(_tooltipOpenDuration, CloseTooltip, Object);
    }

    public void CloseTooltip()
    {
        // On an early close, cancels the scheduled one, which would otherwise set "End" again.
        _closing?.Kill();
        _tooltipAnimator.SetTrigger("End");
    }
}
