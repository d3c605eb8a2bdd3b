namespace Gemtide.Engine;

/// <summary>
/// Places its children in equal cells, row by row. If the last row isn't full, Align decides where in the row its children lie.
/// </summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100);
    public Vector2 Spacing { get; set => Set(ref field, value); }

    /// <summary>The number of columns; 0 for as many as fit.</summary>
    public int Columns { get; set => Set(ref field, value); }

    int PerRow => Columns > 0 ? Columns : Math.Max((int)((Room(0) + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)), 1);

    internal override float Measure(int axis)
    {
        var count = Members().Count;
        return Span(axis, axis == 0 ? Math.Min(count, PerRow) : RowsFor(count)) + Padding.Total[axis];
    }

    internal override void Arrange(int axis)
    {
        var members = Members();
        for (var i = 0; i < members.Count; i++)
        {
            var (row, column) = Math.DivRem(i, PerRow);
            var (index, cells) = axis == 0 ? (column, Math.Min(PerRow, members.Count - row * PerRow)) : (row, RowsFor(members.Count));
            Place(members[i], axis, Begin(axis, Span(axis, cells)) + index * (CellSize + Spacing)[axis], CellSize[axis]);
        }
    }

    int RowsFor(int count) => (count + PerRow - 1) / PerRow;

    float Span(int axis, int cells) => cells * CellSize[axis] + Math.Max(cells - 1, 0) * Spacing[axis];
}
