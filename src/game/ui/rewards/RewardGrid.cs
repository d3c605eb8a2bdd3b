namespace Vexo.UI;

/// <summary>Arranges its children, the prizes, in a grid, and scales them to the available room.</summary>
public sealed class RewardGrid : Component
{
    Vector2 _cell = new(300, 360);
    float _largest = 1.4f;

    // Three prizes in one row form an arch, and the middle prize is larger. In a straight row they would leave much of the height empty.
    float _archHeight = 170;
    float _archTopScale = 1.25f;
    int _arranged;

    protected override void OnRectChanged() => _arranged = 0;

    protected override void OnLateUpdate()
    {
        if (_arranged != Transform.ChildCount)
            Arrange(_arranged = Transform.ChildCount);
    }

    void Arrange(int count)
    {
        if (count == 0)
            return;

        var columns = Enumerable.Range(1, count).Reverse().MaxBy(ScaleWith);
        var scale = ScaleWith(columns);
        var rows = RowsWith(columns);
        for (var i = 0; i < count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            var inRow = Math.Min(columns, count - row * columns);
            var entry = Transform.Child(i).Object.Rect;
            entry.AnchoredPosition = new Vector2(column - (inRow - 1) / 2f, (rows - 1) / 2f - row) * _cell * scale;
            entry.LocalScale = new Vector3(scale);
            if (count == 3 && rows == 1)
                Arch(entry, isTop: i == 1, scale);
        }

        int RowsWith(int across) => (count + across - 1) / across;

        float ScaleWith(int across)
        {
            var room = Rect.Size / (_cell * new Vector2(across, RowsWith(across)));
            return Math.Min(_largest, Math.Min(room.X, room.Y));
        }
    }

    void Arch(UiRect entry, bool isTop, float scale)
    {
        entry.AnchoredPosition += new Vector2(0, (isTop ? 0.5f : -0.5f) * _archHeight * scale);
        if (isTop)
            entry.LocalScale *= _archTopScale;
    }
}
