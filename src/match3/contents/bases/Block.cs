namespace ZMatchThree.Core;

/// <summary>An obstacle in a cell. No chip falls into this cell, and a hit on the cell hits only the block.</summary>
[BaseContentOrder(0)]
public abstract class Block : SlotContent
{
    public enum BlockingType
    {
        Obstacle,
        Hole,
    }

    public BlockingType blockingType;

    public override Type GetContentBaseType() => typeof(Block);

    public override bool IsUniqueContent() => true;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        if (this is IChipContainerBlock)
            return;

        foreach (var chip in slotModule.GetContent<Chip>().ToArray())
            chip.Kill();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("blockingType", blockingType);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("blockingType", ref blockingType);
    }
}
