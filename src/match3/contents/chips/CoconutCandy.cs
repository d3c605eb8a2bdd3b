namespace ZMatchThree.Core;

/// <summary>A chip that matches every colour.</summary>
public sealed class CoconutCandy : WhiteChip, IColored
{
    public override void OnAddToSpace(Space space)
    {
        colorInfo = ItemColorInfo.Universal;
        base.OnAddToSpace(space);
    }
}
