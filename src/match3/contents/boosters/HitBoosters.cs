/*
 * Strikes a single tapped cell with one of three boosters. SlotLogic runs Striking within a
 * matching phase: it starts the animation, waits for the first callback, advances matchDate and
 * then runs the Explosion of the subclass. BlastBooster holds a serialized bomb hit, which its two
 * subclasses aim at the cell through a temporary module. LollipopBooster needs no bomb and hits
 * the cell directly.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Hits the tapped cell when the booster's animation reaches its first event.</summary>
public abstract class HitBooster : FieldBoosterSlotBased
{
    public override bool IsAutoredeem => true;

    public override bool FilterSlot(Slot slot) => slot.GetCurrentContent() is IDestroyable;

    public override IEnumerator SlotLogic(Slot slot) => gameplay.InMatchingPhase(Striking(slot));

    protected abstract IEnumerator Explosion(Slot hitSlot);

    IEnumerator Striking(Slot slot)
    {
        var beat = false;
        position = slot.position;
        // The animation runs as a separate coroutine, so the hit lands in the middle of it and not
        // after its end. A callback of whatever name ends the wait below, so the clip has to raise
        // at least one.
        PlayAnimation(_ => beat = true).Run(field.coroutine);
        while (!beat)
            yield return null;

        // A hit spares what was made since matchDate last changed, such as a bomb from the last match. The booster must hit that too.
        gameplay.matchDate++;
        yield return Explosion(slot);
    }
}

public abstract class BlastBooster<THit> : HitBooster where THit : BombHitBase, new()
{
    public readonly THit hit = new();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("hit", hit);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("hit", hit);
    }
}

public sealed class LinedBooster : BlastBooster<LinedBombHit>
{
    protected override IEnumerator Explosion(Slot hitSlot)
    {
        // Initialize and Prepare are called on a clone, not on the object that Serialize writes.
        var line = hit.Clone();
        line.Initialize(hitSlot.GetTempModule(), context);
        line.Prepare(hitSelf: true);
        return line.Logic();
    }
}

public sealed class WrappedBooster : BlastBooster<BombHit>
{
    protected override IEnumerator Explosion(Slot hitSlot)
    {
        hit.Initialize(hitSlot.GetTempModule(), context);
        hit.Prepare();
        return hit.Logic();
    }
}

public sealed class LollipopBooster : HitBooster
{
    public readonly ExplosionParameters hitBouncing = new();

    /// <summary>
    /// The base test has to come first. It fails for an empty cell, so the content is not null when
    /// CanBeHit is called.
    /// </summary>
    public override bool FilterSlot(Slot slot) => base.FilterSlot(slot) && slot.GetCurrentContent()!.CanBeHit(null);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("hitBouncing", hitBouncing);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("hitBouncing", hitBouncing);
    }

    protected override IEnumerator Explosion(Slot hitSlot)
    {
        field.Explode(hitSlot.position, hitBouncing);
        hitSlot.HitAndScore(new HitContext(context, hitSlot, HitReason.Player));
        yield break;
    }
}
