using ZMatchThree.Core;

namespace ZMatchThree.Seasons;

public interface ILevelMapLocationComponent
{
    void Initialize(LiveContext context);
}

/// <summary>One section of the map, with its level buttons.</summary>
public sealed class LevelMapLocation : SpacePhysicalItem
{
    public readonly List<LevelButton> buttons = [];

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        (body as LevelMapLocationBody)?.InitializeComponents(context);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        buttons.ForEach(button => button.Kill());
    }
}

public sealed class LevelMapLocationBody : SpaceObject, IReserved
{
    public const float Width = 10;

    public LevelMapPointsProvider? pointsProvider;
    public float top = 5;
    public float bottom;

    /// <summary>How far the drawing reaches above the section's top. The section isn't removed while that part is in view.</summary>
    public float visibilityOffsetTop;

    public float visibilityOffsetBottom;

    public float Length => MathF.Abs(top - bottom);

    public void InitializeComponents(LiveContext context) =>
        this.GetAllInChildren<ILevelMapLocationComponent>().ForEach(component => component.Initialize(context));

    public void Rollout() { }
}
