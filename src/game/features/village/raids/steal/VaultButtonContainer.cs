using Vexo;
using Vexo.App;

namespace Feature.Location;

/// <summary>A button of the vault. Pressing it adds a gem to one of the three prizes, and colours the button like that prize.</summary>
public sealed class VaultButtonContainer : StealButton
{
    Animator _glowAnimator = null!;

    public override void SetReward(StealTarget target)
    {
        var isKnown = target.target is >= 0 and <= 2;
        if (!isKnown)
            VexoLog.LogError($"{nameof(VaultButtonContainer)} - The target {target.target} of the steal is unknown.");

        var trigger = isKnown ? $"{target.target + 1}" : "1";
        _glowAnimator.SetTrigger(trigger);
        _animator.SetTrigger(trigger);
    }

    public override float GetRevealAnimationLength() => _animator.GetAnimationDuration(LocationConstants.PRESS_CONSOLE_BUTTON);
}
