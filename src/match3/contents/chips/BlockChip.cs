using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A falling obstacle that a match beside it breaks.</summary>
public class BlockChip : Chip, INearHitDestroyable, IDestroyable, ILineBreaker
{
    public int scoreReward { get; set; }

    public virtual IEnumerator Destroying()
    {
        BreakParent();
        return lcAnimator.PlayClipAndWait("Destroying");
    }
}
