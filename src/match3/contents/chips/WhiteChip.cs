using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A chip that is destroyed by blasts. It has no colour and matches nothing, unless a subclass gives it a colour.</summary>
public class WhiteChip : Chip, IDestroyable, IShuffled
{
    string _destroyingClip = "Destroying";

    public int scoreReward { get; set; }

    public IEnumerator Destroying() => lcAnimator.PlayClipAndWait(_destroyingClip);

    /// <summary>
    /// Called for the chips of a match that earns a special chip. They melt into that chip instead of bursting in their cells.
    /// </summary>
    public void Merge() => (_destroyingClip, destroyingEffect) = ("Merging", null);

    public bool IsSuitableForNewSlot(Level level, SlotInfo slotInfo) => true;
}
