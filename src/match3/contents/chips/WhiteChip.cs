using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A chip without a colour. It matches nothing, but blasts destroy it.</summary>
public class WhiteChip : Chip, IDestroyable, IShuffled
{
    string _destroyingClip = "Destroying";

    public int scoreReward { get; set; }

    public IEnumerator Destroying() => lcAnimator.PlayClipAndWait(_destroyingClip);

    /// <summary>
    /// Called for the chips of a match that earns a special. They melt into the special instead of bursting in their cells.
    /// </summary>
    public void Merge() => (_destroyingClip, destroyingEffect) = ("Merging", null);

    public bool IsSuitableForNewSlot(Level level, SlotInfo slotInfo) => true;
}
