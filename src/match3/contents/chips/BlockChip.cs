using System.Collections;

namespace ZMatchThree.Core;

/// <summary>An obstacle that falls like a chip. A match beside it destroys it.</summary>
public class BlockChip : Chip, INearHitDestroyable, IDestroyable, ILineBreaker
{
    public int scoreReward { get; set; }

    public virtual IEnumerator Destroying()
    {
        BreakParent();
        return lcAnimator.PlayClipAndWait("Destroying");
    }
}
