using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A chip without a colour: it matches nothing, but blasts take it.</summary>
public class WhiteChip : Chip, IDestroyable, IShuffled
{
    string _destroyingClip = "Destroying";

    public int scoreReward { get; set; }

    public IEnumerator Destroying() => lcAnimator.PlayClipAndWait(_destroyingClip);

    /// <summary>Its match earns a special: the chip melts into that instead of bursting where it lies.</summary>
    public void Merge() => (_destroyingClip, destroyingEffect) = ("Merging", null);

    public bool IsSuitableForNewSlot(Level level, SlotInfo slotInfo) => true;
}
