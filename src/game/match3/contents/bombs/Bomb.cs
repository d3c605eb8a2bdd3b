/*
 * A chip that leaves its blast to a BombHit. Exploding binds the hit to the slot, prepares it and
 * waits for it to finish, then claims the coins and removes the chip.
 */
using System.Collections;
using Vexo.Play;

namespace ZMatchThree.Core;

public sealed class Bomb : BombChipBase, IColored
{
    const float Aftermath = 0.1f;

    public readonly BombHit hit = new();

    public override IEnumerator Exploding()
    {
        hit.Initialize(slotModule, context);
        hit.Prepare();
        yield return hit.Logic();
        ClaimCoins(MatchData.GameFeatures.Bomb);
        // Done before the clip, so the slot is already free of this chip while it plays.
        BreakParent();
        yield return lcAnimator.PlayClipAndWait("Destroying");
        if (simulation.AllowToWait())
            yield return time.Wait(Aftermath);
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
