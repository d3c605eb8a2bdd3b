namespace ZMatchThree.Core;

/// <summary>The positions of a section's level buttons, in the order of the levels.</summary>
public sealed class LevelMapPointsProvider : Component
{
    public Vector2[] points = [];

    public Vector2 GetPoint(int index) => index >= 0 && index < points.Length ? TransformPoint(points[index]) : Vector2.Zero;

    public IEnumerable<Vector2> GetPoints() => points.Select(TransformPoint);

    public Vector2 TransformPoint(Vector2 point) => Transform.ToWorld(point.XYZ).XY;

    public Vector2 InverseTransformPoint(Vector2 world) => Transform.ToLocal(world.XYZ).XY;
}
