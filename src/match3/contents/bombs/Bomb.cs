/*
 * Explodes by handing its cell and context to its hit pattern, letting that strike, and then
 * playing the destruction animation.
 */
using System.Collections;
using Vexo.Play;

namespace ZMatchThree.Core;

public sealed class Bomb : BombChip<BombHit>, IColored
{
    const float Aftermath = 0.1f;

    public override IEnumerator Exploding()
    {
        hit.Initialize(slotModule, context);
        hit.Prepare();
        yield return hit.Logic();
        // Logic has waited for the server's answer by now, and the coins are claimed from that
        // answer.
        ClaimCoins();
        BreakParent();
        yield return lcAnimator.PlayClipAndWait("Destroying");
        if (simulation.AllowToWait())
            yield return time.Wait(Aftermath);
    }
}
