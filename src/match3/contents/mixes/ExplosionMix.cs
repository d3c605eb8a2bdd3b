/*
 * Runs a bomb hit at the cell where two chips merged.
 */
using System.Collections;

namespace ZMatchThree.Core;

public sealed class ExplosionMix : BlastMix<BombHit>
{
    public override IEnumerator Logic()
    {
        hit.Prepare();
        return hit.Logic();
    }
}
