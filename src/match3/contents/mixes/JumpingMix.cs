/*
 * Sends out several leaps at once from the cell of the mix. Prepare settles their colour and uses
 * up both chips, and Logic then runs the jumps side by side. Each jump has its own Leap, which
 * carries the effect and strikes a cell.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Starts <see cref="count"/> + 1 jumps, each to a different cell.</summary>
public sealed class JumpingMix : ChipMix
{
    public readonly ExplosionParameters startExplosion = new();
    public readonly ExplosionParameters endExplosion = new();
    public int count = 3;
    public string? nodeEffectName;

    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        // The second chip is passed first here, the reverse of the parameter order.
        colorInfo = Leap.ColorOf(secondChip, centerChip);
        centerChip.UseUp();
        secondChip.UseUp();
    }

    /// <summary>
    /// Range starts at 0 and has count + 1 items, so a count of 3 gives four jumps.
    /// </summary>
    public override IEnumerator Logic() => Enumerable.Range(0, count + 1).Select(_ => Jump()).Parallel();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("nodeEffectName", nodeEffectName);
        writer.Write("count", count);
        writer.Write("startExplosion", startExplosion);
        writer.Write("endExplosion", endExplosion);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("nodeEffectName", ref nodeEffectName);
        reader.Read("count", ref count);
        // Both explosion settings are readonly and are filled in place.
        reader.Deserialize("startExplosion", startExplosion);
        reader.Deserialize("endExplosion", endExplosion);
    }

    IEnumerator Jump()
    {
        var leap = new Leap(field, random);
        // The end explosion is set off before the strike.
        yield return leap.Start(nodeEffectName, position, colorInfo, startExplosion, () =>
        {
            field.Explode(position, endExplosion);
            leap.Strike();
        });
    }
}
