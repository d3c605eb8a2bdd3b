using Zentro.Shapes;

namespace ZMatchThree.Core;

/// <summary>
/// Draws a set of cells in a plain colour. The outline consists of strips and corner squares that are cut from one picture.
/// </summary>
public sealed class SlotRendererLegacy : SpaceObject
{
    public Material? material;
    public bool rewriteMaterial;
    public Color color = Color.White;
    public SortingLayerAndOrder sorting = new();
    public List<int2> slots = [];
    public bool innerMesh = true;
    public bool isDirty;

    // How far the outline lies inside the cells, and how wide it is, both in cell widths.
    public float offsetLeft, offsetRight, offsetTop, offsetBottom;
    public float sizeLeft, sizeRight, sizeTop, sizeBottom;

    // The regions of the picture for outer corners (o), inner corners (i) and strips (B).
    public Rect oTL, oTR, oBL, oBR;
    public Rect iTL, iTR, iBL, iBR;
    public Rect BL, BR, BB, BT;

    Mesh? mesh;

    bool IsInset => offsetLeft > 0 || offsetRight > 0 || offsetTop > 0 || offsetBottom > 0;

    public void AddSlot(int2 slot) => AddSlots([slot]);

    public void AddSlots(IEnumerable<int2> cells) => Rebuild(slots.Union(cells));

    public void Rebuild() => isDirty = true;

    public void Rebuild(IEnumerable<int2> cells) => (slots, isDirty) = ([.. cells], true);

    public void Clear()
    {
        slots.Clear();
        EmptyMesh();
    }

    public float BorderSize(Side side) => Of(side, sizeRight, sizeLeft, sizeTop, sizeBottom);

    public Rect OuterCornerRect(Side side) => OfCorner(side, oBR, oBL, oTR, oTL);

    public Rect InnerCornerRect(Side side) => OfCorner(side, iTL, iTR, iBL, iBR);

    public Rect BorderRect(Side side) =>
        side.IsStraight() ? Of(side, BL, BR, BB, BT) : throw new ArgumentException("The side is not straight");

    public void RebuildImmediate()
    {
        var renderer = EmptyMesh();
        foreach (var cell in slots.OrderBy(cell => cell.X - cell.Y * 100))
        {
            if (innerMesh)
                AddQuad([.. Sides.slanted.Select(corner => Corner(cell, corner))], region: null);
            foreach (var corner in Sides.slanted)
                AddCorner(cell, corner);
            foreach (var side in Sides.straight.Where(side => !Has(cell, side) && BorderSize(side) != 0))
                AddStrip(cell, side);
        }

        if (rewriteMaterial && material)
            renderer.Material = material;
        (renderer.SortingLayer, renderer.Order, isDirty) = (sorting.layerID, sorting.order, false);
    }

    protected override void OnUpdate()
    {
        if (isDirty)
            RebuildImmediate();
    }

    static T? Of<T>(Side side, T right, T left, T top, T bottom) =>
        side switch { Side.Right => right, Side.Left => left, Side.Top => top, Side.Bottom => bottom, _ => default };

    static Rect OfCorner(Side side, Rect topRight, Rect topLeft, Rect bottomRight, Rect bottomLeft) => side switch
    {
        Side.TopRight => topRight,
        Side.TopLeft => topLeft,
        Side.BottomRight => bottomRight,
        Side.BottomLeft => bottomLeft,
        _ => throw new ArgumentException("The side is straight"),
    };

    MeshRenderer EmptyMesh()
    {
        var renderer = Object.GetOrAdd<MeshRenderer>();
        (renderer.Mesh = mesh ??= new Mesh { Name = $"{Name}_SRMesh" }).Clear();
        return renderer;
    }

    bool Has(int2 cell, Side side) => slots.Contains(cell + side);

    // Cells that touch only at a corner are joined there, unless an offset separates them.
    bool IsJoined(int2 cell, Side corner) =>
        Has(cell, corner) && (!IsInset || Has(cell, corner.Horizontal()) || Has(cell, corner.Vertical()));

    Vector2 Reach(Side corner) =>
        corner.ToVector2() * new Vector2(BorderSize(corner.Horizontal()), BorderSize(corner.Vertical())) * Slot.Offset;

    /// <summary>
    /// The position of a cell's corner. It is moved into the shape by the offsets of the outline's edges that meet in this corner.
    /// </summary>
    Vector2 Corner(int2 cell, Side corner)
    {
        var point = cell.ToVector2() + (corner.ToVector2() + Vector2.One) / 2;
        foreach (var (side, along) in new[] { (corner.Horizontal(), corner.Vertical()), (corner.Vertical(), corner.Horizontal()) })
        {
            var (beyond, beside, diagonal) = (Has(cell, side), Has(cell, along), IsJoined(cell, corner));
            if (!beyond || (beside && !diagonal))
                point -= Inset(side);
            else if (diagonal && !beside)
                point -= Inset(side.Mirror());
        }

        return point * Slot.Offset;

        Vector2 Inset(Side side) => side.ToVector2() * Of(side, offsetRight, offsetLeft, offsetTop, offsetBottom);
    }

    void AddCorner(int2 cell, Side corner)
    {
        var (across, along, diagonal) = (Has(cell, corner.Horizontal()), Has(cell, corner.Vertical()), IsJoined(cell, corner));
        if (across != along || (across && diagonal))
            return;

        // Where two cells touch only at a corner, there is a gap on either side of it. Each of the two cells draws the corner piece in one
        // gap.
        var way = diagonal ? corner.Rotate(2) : corner;
        var (point, reach) = (Corner(cell, corner), Reach(way));
        if (reach.X != 0 && reach.Y != 0)
            AddBox(point, point + reach, across || diagonal ? InnerCornerRect(way) : OuterCornerRect(way));
    }

    void AddStrip(int2 cell, Side side) =>
        AddBox(StripEnd(cell, side, 1), StripEnd(cell, side, -1) + side.ToVector2() * BorderSize(side) * Slot.Offset, BorderRect(side));

    // One end of the strip along a side of a cell. In an inner corner the strip ends earlier, where the corner piece begins.
    Vector2 StripEnd(int2 cell, Side side, int turn)
    {
        var (corner, along) = (side.Rotate(turn), side.Rotate(2 * turn));
        return Corner(cell, corner) - along.ToVector2() * (IsJoined(cell, corner) ? BorderSize(along.Mirror()) * Slot.Offset : 0);
    }

    void AddBox(Vector2 a, Vector2 b, Rect region) => AddQuad(CornersOf(new Rect(Vector2.Min(a, b), Vector2.Abs(a - b))), region);

    static Vector2[] CornersOf(Rect box) => [box.Max, new(box.Min.X, box.Max.Y), box.Min, new(box.Max.X, box.Min.Y)];

    void AddQuad(Vector2[] corners, Rect? region)
    {
        var first = mesh!.Points.Count;
        foreach (var (index, point) in corners.Index())
        {
            var uv = region is { } picture ? CornersOf(picture)[index] : point / Slot.Offset;
            mesh.AddPoint(point.XYZ, color, uv, region is null ? Mesh.PlainColor : default);
        }

        mesh.AddTriangle(first + 3, first + 2, first + 1);
        mesh.AddTriangle(first + 1, first, first + 3);
    }
}
