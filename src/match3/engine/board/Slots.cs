using System.Collections;

namespace ZMatchThree.Core;

/// <summary>All cells of a field, and the player's selection among them.</summary>
public sealed class Slots : LevelContent
{
    public readonly Dictionary<int2, Slot> all = [];
    public readonly Dictionary<int2, Slot> hidden = [];
    public readonly List<Slot> selection = [];
    public SlotsBody? slotsBody;

    int2[] _drawn = [];

    public event Action? onBaked;

    /// <summary>The board's bounds in the field's own units.</summary>
    public Rect edge { get; private set; }

    public override Type BodyType => typeof(SlotsBody);

    public override Type GetContentBaseType() => typeof(Slots);

    public override void OnEnable()
    {
        base.OnEnable();
        ShowBody();
    }

    public override IEnumerator HidingAndKill()
    {
        yield return slotsBody?.Hide();
        Kill();
    }

    public void FirstBake()
    {
        Bake();
        ShowBody();
    }

    public void ShowBody() => slotsBody?.Show().Run(space.coroutine);

    /// <summary>Computes the neighbours of each cell, the cells into which its chip can fall, and the board's bounds.</summary>
    public void Bake()
    {
        foreach (var slot in hidden.Values)
        {
            Disconnect(slot.nearSlot);
            Disconnect(slot.falling);
        }

        foreach (var slot in all.Values)
        {
            foreach (var side in Sides.all)
                slot[side] = all.GetValueOrDefault(slot.coordinate + side);
            slot[Side.Null] = null;
        }

        onBaked?.Invoke();
        foreach (var slot in all.Values)
        {
            slot.slots = this;
            slot.CalculateFallingSlot();
        }

        Redraw();
        CalculateRect();
    }

    static void Disconnect(Dictionary<Side, Slot?> links)
    {
        foreach (var side in links.Keys)
            links[side] = null;
    }

    // Bake calls this method before every fall, but the set of cells hardly ever changes. So the cells are drawn anew only after a change.
    void Redraw()
    {
        slotsBody = body as SlotsBody;
        if (_drawn.Length == all.Count && _drawn.All(all.ContainsKey))
            return;

        _drawn = [.. all.Keys];
        slotsBody?.Rebuild(_drawn);
    }

    public void CalculateRect()
    {
        if (all.Count == 0)
        {
            edge = new Rect(0, 0, 5 * Slot.Offset, 5 * Slot.Offset);
            return;
        }

        var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
        foreach (var slot in all.Values)
        {
            var rect = slot.GetRect();
            (min, max) = (Vector2.Min(min, rect.Min), Vector2.Max(max, rect.Max));
        }
        edge = Rect.Between(min, max);
    }

    public List<Slot> WithPlainChip() => [.. all.Values.Where(slot => slot.HasPlainChip())];

    public void Select(Slot slot)
    {
        if (selection.Contains(slot))
            return;

        slot.OnSelect();
        selection.Add(slot);
    }

    public void Unselect(Slot? slot)
    {
        if (slot is not null && selection.Remove(slot))
            slot.OnUnselect();
    }

    public void Unselect(int index) => Unselect(selection.ElementAtOrDefault(index));

    public void ClearSelection()
    {
        foreach (var slot in selection)
            slot.OnUnselect();
        selection.Clear();
    }
}
