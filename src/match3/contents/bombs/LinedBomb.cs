/*
 * Leaves the rocket's work to its hit: OnStartDestroying prepares the cells and lines, the effect
 * methods read the hit for rotation and callbacks, and Exploding runs it while the animation
 * plays.
 */
using System.Collections;
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>A rocket: it hits the cells along a row or a column.</summary>
public sealed class LinedBomb : BombChip<LinedBombHit>, IColored
{
    public override void OnStartDestroying()
    {
        base.OnStartDestroying();
        hit.Initialize(slotModule, context);
        // The rocket is already being destroyed, so its own cell is left out of the hits.
        hit.Prepare(hitSelf: false);
    }

    public override void OnCreateDestroyingEffect(Effect effect)
    {
        base.OnCreateDestroyingEffect(effect);
        if (hit.IsVertical)
            effect.direction = 90;
    }

    public override IEnumerable<IEffectCallback> GetDestroyingEffectCallbacks() =>
        base.GetDestroyingEffectCallbacks().Concat(hit.GetDestroyingEffectCallbacks());

    public override IEnumerator Exploding()
    {
        var clip = lcAnimator.PlayClip("Destroying");
        yield return hit.Logic();
        ClaimCoins();
        yield return lcAnimator.StopAndWait(clip);
    }
}
