using Zentro.Shapes;

namespace ZMatchThree.Core;

/// <summary>One rounded shape that covers a set of cells.</summary>
public sealed class SlotRenderer : Shape2DBehaviour, IRepaint32Target, IOnAnimateHandler
{
    /// <summary>True if the object's position is the centre of cell (0, 0), false if it is the lower left corner of that cell.</summary>
    public bool fromSlotCenter;

    public MeshOptimization optimizeMesh;

    /// <summary>True if the texture repeats in each cell, false if it is stretched over the whole shape.</summary>
    public bool slotBaseUV;

    readonly List<int2> points = [];
    Color m_Color = new(1, 1, 1);
    float m_Offset;
    float m_OuterCornerRadius = 0.1f;
    float m_InnerCornerRadius = 0.1f;
    int m_OuterCornerDetails = 5;
    int m_InnerCornerDetails = 5;

    public Color32 Color
    {
        get => m_Color;
        set => Change(ref m_Color, value == Color ? m_Color : value);
    }

    /// <summary>How far the outline lies inside the outer edges of the cells.</summary>
    public float Offset
    {
        get => m_Offset;
        set => Change(ref m_Offset, value);
    }

    public float OuterCornerRadius
    {
        get => m_OuterCornerRadius;
        set => Change(ref m_OuterCornerRadius, value);
    }

    public float InnerCornerRadius
    {
        get => m_InnerCornerRadius;
        set => Change(ref m_InnerCornerRadius, value);
    }

    public int OuterCornerDetails
    {
        get => m_OuterCornerDetails;
        set => Change(ref m_OuterCornerDetails, value);
    }

    public int InnerCornerDetails
    {
        get => m_InnerCornerDetails;
        set => Change(ref m_InnerCornerDetails, value);
    }

    public IReadOnlyList<int2> GetSlots() => points;

    public bool IsThereSlot(int2 coord) => points.Contains(coord);

    public bool IsThereSlot(int x, int y) => IsThereSlot(new int2(x, y));

    /// <summary>The position of a cell's lower left corner.</summary>
    public Vector2 CoordToVector(int2 coord) => (coord.ToVector2() - new Vector2(fromSlotCenter ? 0.5f : 0)) * Slot.Offset;

    public Vector2 CoordToVector(int x, int y) => CoordToVector(new int2(x, y));

    public void Rebuild(IEnumerable<int2> slots)
    {
        var cells = slots.ToArray();
        points.Clear();
        AddPoints(cells);
    }

    public void RebuildImmediate(IEnumerable<int2> slots)
    {
        Rebuild(slots);
        RebuildImmediate();
    }

    public void AddPoints(IEnumerable<int2> slots)
    {
        points.AddRange([.. slots.Except(points)]);
        SetDirty();
    }

    public void OnAnimate() => RebuildIfDirty();

    public override void FillMesh(MeshBuilder builder)
    {
        var limit = (Slot.Offset - 2 * m_Offset) / 2;
        m_OuterCornerRadius = MathF.Min(MathF.Max(m_OuterCornerRadius, 0), limit);
        m_InnerCornerRadius = MathF.Min(MathF.Max(m_InnerCornerRadius, 0), limit);

        new SlotMesh(this, builder).Fill();
        builder.Optimize(optimizeMesh);
        builder.GenerateUV(slotBaseUV ? CellUV : ShapeUV);
    }

    Vector2 CellUV(Rect bounds, Vector2 position) => (position - CoordToVector(int2.zero)) / Slot.Offset;

    static Vector2 ShapeUV(Rect bounds, Vector2 position)
    {
        var reach = Vector2.Max(-bounds.Min, bounds.Max);
        return position / MathF.Max(reach.X, reach.Y);
    }
}
