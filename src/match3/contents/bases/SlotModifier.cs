namespace ZMatchThree.Core;

/// <summary>Belongs to the cell rather than to what lies in it; a cell holds any number.</summary>
[BaseContentOrder(3)]
public abstract class SlotModifier : SlotContent
{
    public override Type GetContentBaseType() => typeof(SlotModifier);

    public override bool IsUniqueContent() => false;
}
