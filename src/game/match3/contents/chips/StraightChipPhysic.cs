/*
 * Chooses where a chip falls next among the available targets of a slot, at random if there are
 * several.
 */
namespace ZMatchThree.Core;

[SerializeShort]
public sealed class StraightChipPhysic : ChipPhysic
{
    /// <summary>
    /// Reused to spare an allocation, hence cleared on each call.
    /// </summary>
    readonly List<Slot> free = [];

    public override Slot? GetFallingSlot(Slot slot)
    {
        free.Clear();
        foreach (var target in slot.falling.Values)
            if (IsAvailableForFalling(target))
                free.Add(target!);

        return free.Count switch
        {
            0 => null,
            1 => free[0],
            _ => free.GetRandom(random),
        };
    }
}
