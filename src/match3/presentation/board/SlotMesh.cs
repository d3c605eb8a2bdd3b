/*
 * Turns the cells of a renderer into triangles in the given builder. Fill first handles the
 * corners, where AddCorner adds the fans and notes in a shared dictionary where each arc ends. The
 * quads of the cells follow, and the bands come last, because BandCorner looks up those arc ends
 * to join bands and fans without a gap. InsetCorner supplies the inner points that all three kinds
 * of pieces share.
 */
using Zentro.Shapes;

namespace ZMatchThree.Core;

/// <summary>
/// Builds the triangles of a <see cref="SlotRenderer"/>: a quad for each cell, bands along the outline, fans at its corners.
/// </summary>
readonly struct SlotMesh(SlotRenderer shape, MeshBuilder builder)
{
    /// <summary>One of the two ends of the band along a side of a cell, named by the corner at which it lies.</summary>
    readonly record struct BandEnd(int2 Cell, Side Side, Side Corner);

    readonly HashSet<int2> cells = [.. shape.GetSlots()];
    readonly Dictionary<BandEnd, Vector2> _arcEnds = [];
    /// <summary>
    /// The width of the bands, for example 0.05 if both radii are 0.1. Half the outer radius keeps
    /// a fan's hub inside its arc, whose middle lies about 0.29 radii in from the sharp corner on
    /// each axis. If both radii are 0, there are no bands or fans, and the quads reach the outline
    /// themselves.
    /// </summary>
    readonly float _border = MathF.Max(shape.InnerCornerRadius / 4, shape.OuterCornerRadius / 2);

    public void Fill()
    {
        var ordered = cells.OrderBy(cell => cell.Y).ThenBy(cell => cell.X).ToArray();
        foreach (var corner in _border > 0 ? Sides.slanted : [])
        {
            foreach (var cell in ordered)
                AddCorner(cell, corner);
        }

        foreach (var cell in ordered)
        {
            AddQuad(
                InsetCorner(cell, Side.BottomLeft), InsetCorner(cell, Side.TopLeft),
                InsetCorner(cell, Side.BottomRight), InsetCorner(cell, Side.TopRight));
        }

        foreach (var side in _border > 0 ? Sides.straight : [])
        {
            foreach (var cell in ordered)
            {
                if (!Has(cell, side))
                    AddBand(cell, side);
            }
        }
    }

    bool Has(int2 cell, Side side) => cells.Contains(cell + side);

    // A corner of a cell. If the shape's outline passes through the corner, the returned point lies a little inside the outline. Two
    // neighbouring cells get the same two points on their common side.
    Vector2 InsetCorner(int2 cell, Side corner)
    {
        var (across, along, diagonal) = (Has(cell, corner.Horizontal()), Has(cell, corner.Vertical()), Has(cell, corner));
        var outward = corner.ToVector2();
        // A 1 moves the point back into the cell on that axis, 0 leaves it on the cell's edge, and
        // -1 moves it past the edge into the neighbour. If only the cell above is missing at a top
        // right corner, the point goes right and down, to the same spot that the right neighbour
        // computes for its top left corner.
        var retreat = (across, along, diagonal) switch
        {
            (true, true, true) => Vector2.Zero,
            (true, false, true) => new Vector2(-1, 1),
            (true, false, false) => Vector2.UnitY,
            (false, true, true) => new Vector2(1, -1),
            (false, true, false) => Vector2.UnitX,
            _ => Vector2.One,
        };
        return shape.CoordToVector(cell) + (outward + Vector2.One) * (Slot.Offset / 2) - retreat * outward * (shape.Offset + _border);
    }

    void AddCorner(int2 cell, Side corner)
    {
        var (left, right) = (corner.Rotate(1), corner.Rotate(-1));
        var (hasLeft, hasRight) = (Has(cell, left), Has(cell, right));
        var point = InsetCorner(cell, corner);

        if (!hasLeft && !hasRight)
        {
            var radius = shape.OuterCornerRadius;
            // The centre lies one radius inside the outline on both axes, so the arc touches both
            // edges. With border 0.05 and radius 0.1 it is 0.05 further in than the hub.
            var center = point + corner.ToVector2() * (_border - radius);
            _arcEnds[new(cell, left, corner)] = center + left.ToVector2() * radius;
            _arcEnds[new(cell, right, corner)] = center + right.ToVector2() * radius;
            AddFan(point, center, radius, left.ToAngle(), -1, shape.OuterCornerDetails);
        }
        else if (hasLeft && hasRight && !Has(cell, corner))
        {
            var radius = shape.InnerCornerRadius;
            var center = point + corner.ToVector2() * (_border + radius);
            // At an inner corner the arc joins bands of the two neighbours, not of this cell. For
            // cell (0, 0) and its top right corner, these are the right band of (0, 1) at its
            // bottom right and the top band of (1, 0) at its top left.
            _arcEnds[new(cell + left, right, corner.Rotate(-2))] = center - right.ToVector2() * radius;
            _arcEnds[new(cell + right, left, corner.Rotate(2))] = center - left.ToVector2() * radius;
            AddFan(point, center, radius, right.Mirror().ToAngle(), 1, shape.InnerCornerDetails);
        }
    }

    /// <param name="turn">1 for a quarter circle that runs counter-clockwise, -1 for a clockwise one.</param>
    void AddFan(Vector2 hub, Vector2 center, float radius, float fromAngle, int turn, int details)
    {
        // With radius 0 both arc ends are already stored at the sharp corner, so the bands meet
        // there and no fan is needed.
        if (radius <= 0)
            return;

        var first = builder.currentVertCount;
        // The extra 0.1 keeps rounding from adding a segment: 5 details give steps of 18.1 degrees
        // and 5 segments. The last step is cut to 90 degrees, so the arc stops where the band
        // begins.
        var step = 90f / Math.Max(Math.Abs(details), 1) + 0.1f;
        var segments = (int)MathF.Ceiling(90 / step);
        builder.AddVert(hub, shape.Color);
        for (var i = 0; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(fromAngle + turn * MathF.Min(i * step, 90)));
            builder.AddVert(center + new Vector2(cos, sin) * radius, shape.Color);
            if (i > 0)
                builder.AddTriangle(first, first + i, first + i + 1);
        }
    }

    void AddBand(int2 cell, Side side) => AddQuad(
        BandCorner(cell, side, Side.BottomLeft), BandCorner(cell, side, Side.TopLeft),
        BandCorner(cell, side, Side.BottomRight), BandCorner(cell, side, Side.TopRight));

    Vector2 BandCorner(int2 cell, Side side, Side corner)
    {
        // The band's edge towards the cell reuses the cell's own inset corners. For the top band,
        // BottomLeft turns into TopLeft and BottomRight into TopRight.
        if (corner.Horizontal() != side && corner.Vertical() != side)
            return InsetCorner(cell, corner.Rotate(corner.Rotate(-1) == side.Mirror() ? 2 : -2));

        // Without a stored arc end the outline runs straight on into the next cell, so the band
        // ends square.
        return _arcEnds.TryGetValue(new(cell, side, corner), out var end) ? end : InsetCorner(cell, corner) + side.ToVector2() * _border;
    }

    void AddQuad(Vector2 bottomLeft, Vector2 topLeft, Vector2 bottomRight, Vector2 topRight)
    {
        var first = builder.currentVertCount;
        foreach (var point in (ReadOnlySpan<Vector2>)[bottomLeft, topLeft, bottomRight, topRight])
            builder.AddVert(point, shape.Color);
        builder.AddQuad(first, first + 1, first + 2, first + 3);
    }
}
