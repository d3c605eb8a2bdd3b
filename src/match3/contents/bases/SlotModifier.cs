namespace ZMatchThree.Core;

/// <summary>A content that belongs to its cell and stays when chips fall, such as jelly. A cell can hold several of them.</summary>
[BaseContentOrder(3)]
public abstract class SlotModifier : SlotContent
{
    public override Type GetContentBaseType() => typeof(SlotModifier);

    public override bool IsUniqueContent() => false;
}
