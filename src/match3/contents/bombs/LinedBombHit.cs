/*
 * Collects the cells on the chosen lines in Prepare, then hits them ring by ring in Hitting.
 * Prepare reads epicenter and context, so callers run Initialize first. Through WalkLines it also
 * fills lineInfos, which the effect callbacks receive. The lines are walked before the first hit,
 * so destroying a line breaker doesn't lengthen a line.
 */
using System.Collections;
using Zentro.Effects;
using static Zentro.Effects.LinedExplosionLogicProvider;

namespace ZMatchThree.Core;

/// <summary>Hits the cells along one or more lines, from the centre outwards. Each step takes half as long as the one before.</summary>
public sealed class LinedBombHit : BombHitBase
{
    public const float FirstRingTime = 0.3f;

    public Side side;
    public int waveOffset;

    readonly List<LineInfo> lineInfos = [];
    HitContext hitContext = null!;
    bool hitSelf;

    /// <summary>
    /// HasFlag demands both bits, so a side with Top alone is not vertical.
    /// </summary>
    public bool IsVertical => side.HasFlag(Side.Top | Side.Bottom);

    public bool IsHorizontal => side.HasFlag(Side.Right | Side.Left);

    public static bool IsLineBreaker(Slot? slot) => slot?.GetCurrentContent() is ILineBreaker breaker && breaker.BreakTheLine();

    public void Prepare(bool hitSelf)
    {
        this.hitSelf = hitSelf;
        List<Slot?> cells = [.. epicenter.Slots(), .. WalkLines()];
        if (waveOffset != 0 && epicenter.Slot() is { } main)
        {
            // Lines start one step from the centre, so a wide vertical blast would miss the cells
            // directly beside it. In a cross the horizontal lines already cover them, and Distinct
            // below drops the repeats.
            if (IsVertical)
                cells.AddRange(main[Side.Left], main[Side.Right]);
            if (IsHorizontal)
                cells.AddRange(main[Side.Top], main[Side.Bottom]);
        }

        var group = cells.OfType<Slot>().Where(cell => cell.GetCurrentContent() is not { IsIndestructible: true }).Distinct();
        hitContext = new HitContext(context, group, HitReason.BombExplosion) { driver = this };
    }

    public override IEnumerable<IEffectCallback> GetDestroyingEffectCallbacks() => [new Callback(lineInfos)];

    public override void Serialize(Writer writer)
    {
        writer.Write("side", side);
        writer.Write("offset", waveOffset);
        writer.Write("explosion", explosion);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("side", ref side);
        reader.Read("offset", ref waveOffset);
        reader.Deserialize("explosion", explosion);
    }

    protected override IEnumerator Hitting()
    {
        var field = Field;
        var center = epicenter.Center;
        field.Highlight(hitContext.group, epicenter.Slot()!);
        var left = hitContext.group.Where(slot => hitSelf || !epicenter.Has(slot)).ToList();
        var hitSpeed = FirstRingTime;
        // With hitSelf false and a one-cell epicentre, ring 0 finds nothing but still waits 0.3.
        // Ring 1 is hit then, ring 2 after a further 0.15, and the waits stay below 0.6 in total.
        for (var ring = 0; left.Count > 0; ring++, hitSpeed /= 2)
        {
            for (var i = 0; i < left.Count; i++)
            {
                var slot = left[i];
                if (slot.coordinate.EightSideDistanceTo(center) != ring)
                    continue;

                // Stepping back keeps the loop from skipping the cell that moves into the freed
                // place.
                left.RemoveAt(i--);
                field.Explode(slot.position, explosion);
                slot.HitAndScore(hitContext);
            }

            if (field.simulation.AllowToWait())
                yield return field.time.Wait(hitSpeed);
        }
    }

    IEnumerable<Slot> WalkLines()
    {
        var field = Field;
        List<LineInfo> lines = [];
        foreach (var direction in Sides.all)
            for (var offset = -waveOffset; side.HasFlag(direction) && offset <= waveOffset; offset++)
                lines.Add(new LineInfo(direction, offset));

        for (var step = 1; lines.Count > 0; step++)
            foreach (var line in lines.ToArray())
            {
                var coordinate = epicenter.Center + line.side.ToInt2() * step + line.offset;
                if (field.slots.all.TryGetValue(coordinate, out var slot))
                {
                    // A line without any cell stays out of lineInfos. The size goes on growing
                    // after the line is added, and ends as the step of its last cell.
                    if (line.size == 0)
                        lineInfos.Add(line);
                    line.size = step;
                    yield return slot;
                }

                // A hole in the board doesn't end a line; leaving the area or meeting a breaker
                // does. The breaker's own cell has already been returned, so it still belongs to
                // the line.
                if (!field.Area.Contains(coordinate) || IsLineBreaker(slot))
                    lines.Remove(line);
            }
    }
}
