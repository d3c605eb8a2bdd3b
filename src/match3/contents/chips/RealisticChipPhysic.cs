/*
 * Chooses the next cell for a chip by trying a straight fall, then a slide to the lower left, then
 * one to the lower right. OnStartGravity first marks the cells that generators can feed, and Slide
 * consults these marks. They show the board as it was at that call.
 */
namespace ZMatchThree.Core;

/// <summary>
/// Chips fall straight where they can. Otherwise they slide diagonally, into cells that new chips don't reach by falling straight.
/// </summary>
[SerializeShort]
public sealed class RealisticChipPhysic : ChipPhysic
{
    readonly HashSet<Slot> straightSlots = [];
    readonly StraightChipPhysic straightPhysic = new();

    public override void OnStartGravity()
    {
        base.OnStartGravity();
        straightSlots.Clear();
        foreach (var slot in field.slots.all.Values)
            if (slot.HasBaseContent<ChipGenerator>())
                MarkFed(slot);
    }

    public override Slot? GetFallingSlot(Slot slot) =>
        straightPhysic.GetFallingSlot(slot) ?? Slide(slot, Side.BottomLeft, Side.Left) ?? Slide(slot, Side.BottomRight, Side.Right);

    void MarkFed(Slot? slot)
    {
        // Add returns false for a cell already marked, which also ends the recursion where
        // directions form a loop. A Block stops the marking.
        if (slot is null || slot.HasBaseContent<Block>() || !straightSlots.Add(slot))
            return;

        foreach (var target in slot.falling.Values)
            MarkFed(target);
    }

    Slot? Slide(Slot slot, Side diagonal, Side beside)
    {
        var target = slot[diagonal];
        if (!IsAvailableForFalling(target))
            return null;
        // With no cell or a Block beside the chip, nothing comes down from there into the target,
        // so the slide is allowed at once.
        if (slot[beside] is not { } neighbour || neighbour.HasBaseContent<Block>())
            return target;

        var covered = slot[Side.Top] is { } top && top.HasBaseContent<Chip>() && !top.HasBaseContent<Block>();
        return covered || straightSlots.Contains(target!) ? null : target;
    }
}
