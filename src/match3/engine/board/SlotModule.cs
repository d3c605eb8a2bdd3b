/*
 * Tells which cells a content covers, so that other code can treat small and big contents alike.
 * The base class answers its queries through Slot(), the centre, and Slots(), the covered cells,
 * which the subclasses supply. SingleSlotModule stores one cell, MultipleSlotModule a list headed
 * by the centre, and both are empty until SetCenterSlot is called. TempSlotModule wraps a fixed
 * cell and only logs an error when asked to change it.
 */
namespace ZMatchThree.Core;

/// <summary>The cells that a content covers.</summary>
public abstract class SlotModule : Module
{
    public int2 Center => Slot()?.coordinate ?? int2.Null;

    public Vector2 Position => Slot()?.position ?? Vector2.Zero;

    /// <summary>The cell in which the content has its centre, or null if it lies in none.</summary>
    public abstract Slot? Slot();

    public abstract IEnumerable<Slot> Slots();

    public abstract void SetCenterSlot(Slot slot);

    public abstract void Remove(Slot slot);

    public bool HasSlot() => Slot() is not null;

    public virtual bool Has(Slot slot) => Slots().Contains(slot);

    public virtual IEnumerable<T> GetContent<T>() where T : SlotContent => Slots().SelectMany(slot => slot.GetAllContent<T>());

    public bool HasBaseContent<T>() where T : SlotContent => Slots().Any(slot => slot.HasBaseContent<T>());

    public bool HasContent<T>() where T : SlotContent => Slots().Any(slot => slot.HasContent<T>());

    public void AddContent(SlotContent content)
    {
        // Slots() may return the module's own list, as in MultipleSlotModule. The loop walks over
        // a copy, so a change to that list on the way can't break it.
        foreach (var slot in Slots().ToArray())
            slot.AddContent(content);
    }
}

public sealed class SingleSlotModule : SlotModule
{
    Slot? slot;

    public override Slot? Slot() => slot;

    /// <summary>
    /// Slot() still returns a cell that is no longer alive, but this sequence is then empty, so
    /// HasSlot() can be true while HasContent&lt;T&gt;() is false.
    /// </summary>
    public override IEnumerable<Slot> Slots() => slot?.IsAlive() == true ? [slot] : [];

    public override bool Has(Slot slot) => this.slot == slot;

    public override IEnumerable<T> GetContent<T>() => slot?.GetContent<T>() is { } content && content.IsAlive() ? [content] : [];

    public override void SetCenterSlot(Slot slot) => this.slot = slot;

    public override void Remove(Slot slot)
    {
        if (Has(slot))
            this.slot = null;
    }
}

public sealed class MultipleSlotModule : SlotModule
{
    readonly List<Slot> slots = [];

    /// <summary>
    /// SetCenterSlot adds the centre first. Removing it promotes the next cell: from [A, B],
    /// Remove(A) leaves B as the centre.
    /// </summary>
    public override Slot? Slot() => slots.FirstOrDefault();

    public override IEnumerable<Slot> Slots() => slots;

    public override void SetCenterSlot(Slot slot)
    {
        slots.Clear();
        slots.Add(slot);
        if (gameEntity is not (SlotContent content and IBigSlotContent big))
            return;

        var board = content.context.GetArgument<Slots>()!;
        // With the centre at (3, 2), the offset (1, 0) gives the cell (4, 2). Coordinates without
        // a cell are skipped, so a shape may be covered only in part.
        foreach (var offset in big.GetBigShape().GetCoords())
        {
            if (!board.all.TryGetValue(slot.coordinate + offset, out var covered) || slots.Contains(covered))
                continue;

            slots.Add(covered);
            covered.LinkContent(content);
        }
    }

    public override void Remove(Slot slot) => slots.Remove(slot);
}

/// <summary>Stands for a single cell where code expects the module of a content, for example as the centre of a blast.</summary>
public sealed class TempSlotModule(Slot cell) : SlotModule
{
    const string unsupported = "It is not supported!";

    public override Slot Slot() => cell;

    public override IEnumerable<Slot> Slots() => [cell];

    public override void SetCenterSlot(Slot slot) => Log.Error(unsupported);

    public override void Remove(Slot slot) => Log.Error(unsupported);
}
