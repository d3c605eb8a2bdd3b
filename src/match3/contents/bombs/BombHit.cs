/*
 * Gathers the destroyable cells around the epicentre and hits them with one shared HitContext.
 * Call Initialize, then Prepare, then Logic: Prepare needs the epicentre and context, and Hitting
 * needs the hitContext that Prepare builds.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Hits the cells within a distance of the epicentre, all in one frame.</summary>
public sealed class BombHit : BombHitBase
{
    public int distance = 1;
    public int2.DistanceType distanceType = int2.DistanceType.Eight;

    HitContext hitContext = null!;

    public void Prepare()
    {
        var center = epicenter.Center;
        var area = Field.slots.all.Values.Where(slot => slot.coordinate.DistanceTo(center, distanceType) <= distance && CanTake(slot));
        // Union adds the epicentre's own cells even if CanTake refuses them, for example because
        // the bomb there is already being destroyed. It also removes duplicates, so no cell is
        // listed twice.
        hitContext = new HitContext(context, area.Union(epicenter.Slots()), HitReason.BombExplosion);
    }

    public override void Serialize(Writer writer)
    {
        writer.Write("distance", distance);
        writer.Write("distanceType", distanceType);
        writer.Write("explosion", explosion);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("distance", ref distance);
        reader.Read("distanceType", ref distanceType);
        reader.Deserialize("explosion", explosion);
    }

    protected override IEnumerator Hitting()
    {
        Field.Explode(epicenter.Position, explosion);
        Field.Highlight(hitContext.group, epicenter.Slot()!);
        foreach (var slot in hitContext.group)
            slot.Hit(hitContext);
        // Nothing is waited for here. The statement makes the method an iterator, so the hits
        // happen only when the caller steps it.
        yield break;
    }

    static bool CanTake(Slot slot) => slot.GetCurrentContent() is { IsIndestructible: false } and IDestroyable { destroying: false };
}
