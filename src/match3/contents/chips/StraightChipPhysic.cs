/*
 * Lets a chip fall along the falling directions of its cell, with a random choice if several
 * targets are free.
 */
namespace ZMatchThree.Core;

[SerializeShort]
public sealed class StraightChipPhysic : ChipPhysic
{
    /// <summary>
    /// Reused by each call to avoid a new list; the content has no meaning between calls.
    /// </summary>
    readonly List<Slot> _free = [];

    public override Slot? GetFallingSlot(Slot slot)
    {
        _free.Clear();
        foreach (var target in slot.falling.Values)
            if (IsAvailableForFalling(target))
                _free.Add(target!);

        return _free.Count switch
        {
            0 => null,
            1 => _free[0],
            _ => _free.GetRandom(random),
        };
    }
}
