namespace Pelagon.TesterGUI;

/// <summary>
/// Displays the console's messages. To save time, only the visible messages have rows. The rows are filled from the bottom up, and each is
/// as high as its text needs.
/// </summary>
public sealed class ConsoleList : Component, IDrag, IWheel
{
    const float Notch = 170;

    readonly List<Label> _labels = [];
    SceneObject _row = null!;

    // How far the lowest row extends below the visible area.
    float _overhang;

    public OutputPanel Panel { get; set; } = null!;
    public bool IsStale { get; set; } = true;

    List<ConsoleMessage> Messages => Panel.GetList().List;

    public void OnDrag(PointerEvent pointer) =>
        ScrollBy((pointer with { Position = pointer.Position - pointer.Delta }).In(Transform).Y - pointer.In(Transform).Y);

    public void OnWheel(float notches) => ScrollBy(notches * Notch);

    protected override void OnRectChanged() => IsStale = true;

    protected override void OnLateUpdate()
    {
        if (!IsStale || Rect.Size.X <= 0)
            return;
        IsStale = false;
        var shown = Messages.Count == 0 ? 0 : FillUpwardsFrom(SettleLowestRow());
        for (var slot = 0; slot < _labels.Count; slot++)
            _labels[slot].Transform.Parent!.Object.SetActive(slot < shown);
    }

    /// <param name="way">The distance to scroll. Positive values lead to older messages.</param>
    void ScrollBy(float way) => (_overhang, IsStale) = (_overhang + way, true);

    int SettleLowestRow()
    {
        var index = Math.Max(Messages.FindLastIndex(message => message.SequenceNumber <= Panel.LastShown), 0);
        if (Panel.LastShown == int.MaxValue)
            _overhang = 0;
        while (index > 0 && _overhang >= HeightOf(index))
            _overhang -= HeightOf(index--);

        // If there would be a gap above the first message, moves the rows up to close it.
        var top = -_overhang;
        for (var above = index; above >= 0 && top < Rect.Size.Y; above--)
            top += HeightOf(above);
        var gap = Math.Max(Rect.Size.Y - top, 0);
        for (_overhang -= gap; _overhang < 0 && index < Messages.Count - 1;)
            _overhang += HeightOf(++index);

        // Now there may be a gap below the last message. It stays only if the whole list is shorter than the visible area, because such a
        // list begins at the top of the area.
        if (_overhang < 0)
            _overhang = Math.Min(HeightUpTo(index) - Rect.Size.Y, 0);
        Panel.LastShown = Messages[index].SequenceNumber;
        return index;
    }

    float HeightUpTo(int index)
    {
        var height = 0f;
        for (; index >= 0 && height < Rect.Size.Y; index--)
            height += HeightOf(index);
        return height;
    }

    int FillUpwardsFrom(int index)
    {
        var slot = 0;
        for (var bottom = -_overhang; index >= 0 && bottom < Rect.Size.Y; index--, slot++)
        {
            var height = Fill(slot, index);
            var row = _labels[slot].Transform.Parent!.Object;
            row.Rect.Set(Vector2.Zero, Vector2.UnitX, new Vector2(0, bottom), new Vector2(0, height));
            row.Get<Image>()!.Enabled = index % 2 == 1;
            bottom += height;
        }
        return slot;
    }

    float HeightOf(int index) => Fill(0, index);

    /// <summary>Fills a row with a message, and returns the height that the row needs.</summary>
    float Fill(int slot, int index)
    {
        if (slot == _labels.Count)
            _labels.Add(_row.Instantiate(Transform).GetInChildren<Label>()!);
        var label = _labels[slot];
        (label.Text, label.Color) = (Panel.LineConfig.TextOf(Messages[index]), Panel.LineConfig.ColorOf(Messages[index]));
        return Math.Max(label.PreferredHeight(label.Rect.Size.X), label.Size) - label.Rect.SizeDelta.Y;
    }
}
