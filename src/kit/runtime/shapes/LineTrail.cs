/*
 * Records where the object has been and redraws that path in each late update. The points are in
 * world space, from oldest to newest; Extend adds to the end and Trim cuts the start. They are
 * converted to local space for drawing, so the line must be rebuilt whenever the object moves.
 */
namespace Zentro.Shapes;

/// <summary>Draws a line behind its moving object. The line is at most <see cref="maxDistance"/> long.</summary>
public sealed class LineTrail : BaseBehaviour
{
    public float vertexDistance = 0.1f;
    public float maxDistance = 1;

    readonly List<Vector2> points = [];
    ZLine2D? line;

    /// <summary>
    /// Otherwise the line would reach back to where the object was before it was disabled.
    /// </summary>
    protected override void OnEnabled() => points.Clear();

    protected override void OnLateUpdate()
    {
        var head = Transform.Position.XY;
        Extend(head);
        Trim(head);
        if (Cached(ref line) is not { } shape)
            return;

        shape.Clear();
        shape.AddPoint(Vector2.Zero);
        for (var i = points.Count - 1; i >= 0; i--)
            shape.AddPoint(Transform.ToLocal(points[i].XYZ).XY);
        shape.RebuildImmediate();
    }

    void Extend(Vector2 head)
    {
        var step = MathF.Max(vertexDistance, 0.1f);
        if (points.Count == 0)
            points.Add(head);
        // A fast move adds several points: 0.35 at a step of 0.1 adds three, and the remaining
        // 0.05 is drawn from the last point to the object. The step must stay above 0, or the loop
        // wouldn't end.
        while (Vector2.Distance(points[^1], head) >= step)
            points.Add(points[^1] + (head - points[^1]).WithMagnitude(step));
    }

    void Trim(Vector2 head)
    {
        var (reached, left) = (head, maxDistance);
        for (var i = points.Count - 1; i >= 0; i--)
        {
            points[i] = reached = EngineMath.MoveByPath(reached, points[i], ref left);
            if (left > 0)
                continue;
            // The length is used up here, so point i has become the line's end and the older
            // points are dropped.
            points.RemoveRange(0, i);
            return;
        }
    }
}
