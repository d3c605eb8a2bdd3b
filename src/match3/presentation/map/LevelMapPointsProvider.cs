namespace ZMatchThree.Core;

/// <summary>Where the buttons of a section stand, in level order.</summary>
public sealed class LevelMapPointsProvider : Component
{
    public Vector2[] points = [];

    public Vector2 GetPoint(int index) => index >= 0 && index < points.Length ? TransformPoint(points[index]) : Vector2.Zero;

    public IEnumerable<Vector2> GetPoints() => points.Select(TransformPoint);

    public Vector2 TransformPoint(Vector2 point) => Transform.ToWorld(point.XYZ).XY;

    public Vector2 InverseTransformPoint(Vector2 world) => Transform.ToLocal(world.XYZ).XY;
}
