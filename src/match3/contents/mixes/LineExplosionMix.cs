/*
 * Blasts along lines from the cell where two chips merged. The hit is fully prepared in Prepare,
 * because the effect asks it for callbacks before Logic runs. OnCreateEffect adds the lines that a
 * simple effect doesn't draw itself.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

public sealed class LineExplosionMix : BlastMix<LinedBombHit>
{
    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        base.Prepare(centerChip, secondChip);
        // This needs the base call first, which initialises the hit with its slot and context.
        hit.Prepare(hitSelf: true);
    }

    public override IEnumerable<IEffectCallback> GetEffectCallbacks() =>
        base.GetEffectCallbacks().Concat(hit.GetDestroyingEffectCallbacks());

    public override void OnCreateEffect(Effect effect)
    {
        // An effect whose body has a LinedExplosionEffect draws all lines. Any other effect draws a single line, so it is repeated for the
        // remaining lines.
        if (effect.body.Get<LinedExplosionEffect>() is not null)
            return;

        for (var i = 0; i < hit.waveOffset; i++)
        {
            // Vertical lines lie side by side, so their copies go to the cells on the right and
            // left. Horizontal ones go above and below.
            if (hit.IsVertical)
                Repeat(90, slot[Side.Right], slot[Side.Left]);
            if (hit.IsHorizontal)
                Repeat(0, slot[Side.Top], slot[Side.Bottom]);
        }

        Repeat(90, slot);
    }

    public override IEnumerator Logic()
    {
        var clip = lcAnimator.PlayClip("Destroying");
        yield return hit.Logic();
        yield return lcAnimator.StopAndWait(clip);
    }

    void Repeat(float angle, params Slot?[] cells)
    {
        // At the edge of the field a neighbour can be null, and OfType drops it.
        foreach (var cell in cells.OfType<Slot>())
            EmitEffect(effectName, cell.position)?.direction = angle;
    }
}
