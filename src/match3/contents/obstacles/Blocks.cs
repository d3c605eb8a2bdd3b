/*
 * Holds obstacles that occupy cells in different ways. One wears down layer by layer, and another
 * covers several cells given by a BigShape. LayoutBlock has no body and instead adds its cells to
 * a SlotsBody shared by name.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>An obstacle that loses one layer with each hit on it and with each match beside it.</summary>
public sealed class SimpleBlock : Block, ILayered, IDestroyable, INearHitDestroyable, ILineBreaker
{
    public int scoreReward { get; set; } = 1;
    public int layersCount { get; set; } = 1;
    public int layer { get; set; } = 1;
    public int layerScoreReward { get; set; } = 1;
    public string? layerDownEffect { get; set; }

    public void OnChangeLayer(int layer) => lcAnimator.PlayClip("LayerDown");

    public IEnumerator Destroying()
    {
        // This method isn't an iterator, so the layer clip and BreakParent run as soon as it is
        // called. Only the "Destroying" clip is left for the caller to wait for.
        OnChangeLayer(0);
        BreakParent();
        return lcAnimator.PlayClipAndWait("Destroying");
    }
}

public abstract class BigBlock : Block, IBigSlotContent
{
    public abstract BigShape GetBigShape();
}

public sealed class BigSimpleBlock : BigBlock, INearHitDestroyable, IDestroyable
{
    public BigShape shape = new RectBigShape(new int2(2, 2));

    public int scoreReward { get; set; }

    public override BigShape GetBigShape() => shape;

    public IEnumerator Destroying()
    {
        // There is no animation to wait for, so the coroutine ends at its first step.
        yield break;
    }
}

public sealed class RectBigShape(int2 size) : BigShape
{
    public readonly int2 size = size;

    /// <summary>
    /// The offsets start at 0: a size of 2 by 2 gives (0,0), (0,1), (1,0) and (1,1). A size of 0 in
    /// either direction gives no cells.
    /// </summary>
    public override IEnumerable<int2> GetCoords() =>
        from x in Enumerable.Range(0, size.X) from y in Enumerable.Range(0, size.Y) select new int2(x, y);
}

/// <summary>
/// A block without a picture of its own. All blocks with the same <see cref="slotRenderer"/> are drawn together as one shape.
/// </summary>
public sealed class LayoutBlock : Block
{
    public SlotsBody? slotsBody;
    public string slotRenderer = "";

    /// <summary>
    /// The picture belongs to the shared SlotsBody, so the block has no body to emit.
    /// </summary>
    public override SpaceObject? EmitBody() => null;

    public override void OnChangeSlot()
    {
        base.OnChangeSlot();
        // The first block with a given slotRenderer creates the shared body, and later blocks find
        // it by its name. For that, the name of the emitted body has to equal slotRenderer.
        if (!slotsBody)
            slotsBody = context.Get<SlotsBody>(background => background.Name == slotRenderer) ?? CreateBackground();
        // If the body couldn't be emitted, slotsBody is still null and the block simply isn't
        // drawn.
        slotsBody?.AddPoints(slotModule.Slots().Select(slot => slot.coordinate));
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("slotRenderer", slotRenderer);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        slotRenderer = reader.Read<string>("slotRenderer") ?? "";
    }

    SlotsBody? CreateBackground()
    {
        var background = AssetManager.Emit<SlotsBody>(slotRenderer, context);
        background?.Transform.SetParent(field.root, keepWorld: false);
        background?.Transform.Reset();
        return background;
    }
}
