/*
 * Gives cell modifiers their layer counts, scores and clips, with one starting number for the four
 * numeric properties: 1 for Jelly and 0 for SimpleModifier.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A content that lies under the chip and loses one layer with each hit on its cell.</summary>
public abstract class LayeredModifier(int initial) : SlotModifier, ILayered, IDestroyable
{
    public int scoreReward { get; set; } = initial;
    public int layersCount { get; set; } = initial;
    public int layer { get; set; } = initial;
    public int layerScoreReward { get; set; } = initial;
    public string? layerDownEffect { get; set; }

    public void OnChangeLayer(int layer) => lcAnimator.PlayClip("LayerDown");

    public virtual IEnumerator Destroying() => lcAnimator.PlayClipAndWait("Destroying");
}

public sealed class SimpleModifier() : LayeredModifier(0);

[SlotTag(ConsoleColor.DarkGreen, ConsoleColor.Cyan)]
public sealed class Jelly() : LayeredModifier(1)
{
    public override IEnumerator Destroying()
    {
        // This method isn't an iterator, so Jelly leaves its cell as soon as Destroying is called,
        // before the clip starts.
        BreakParent();
        return base.Destroying();
    }
}
