/*
 * Turns two mixed chips into one blast: Prepare uses up the chips, then Logic runs the hit from
 * the mix's slot.
 */
using System.Collections;

namespace ZMatchThree.Core;

public sealed class ExplosionMix : ChipMix
{
    public readonly BombHit hit = new();

    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        // Read from the chips before they are killed below.
        TakeScoreAndColor(centerChip, secondChip);
        centerChip.HideAndKill();
        secondChip.HideAndKill();
    }

    public override IEnumerator Logic()
    {
        hit.Initialize(slot.GetTempModule(), context);
        hit.Prepare();
        // Logic is no iterator, so the hit is initialized and prepared at the call, not at the
        // first step.
        return hit.Logic();
    }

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
