/*
 * Uses up the two chips and ties the hit to the mix's cell; the subclass then runs that hit in
 * Logic.
 */
namespace ZMatchThree.Core;

/// <summary>A mix that removes both swapped chips and hits a pattern of cells.</summary>
public abstract class BlastMix<THit> : ChipMix where THit : BombHitBase, new()
{
    public readonly THit hit = new();

    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        // Rewards and colours are taken first, while both chips are still untouched by UseUp.
        TakeScoreAndColor(centerChip, secondChip);
        centerChip.UseUp();
        secondChip.UseUp();
        hit.Initialize(slot.GetTempModule(), context);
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
