/*
 * Carries a chip from the teleport's cell to a target cell once that one is free. Content that
 * enters the first cell or leaves the target only sets requested; the Teleporting coroutine checks
 * it each frame and serves it while a GravityTask is running. Until then, HoldsGravity reports
 * that a chip is waiting to be moved.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Moves the chip in its cell to another cell when that one is free.</summary>
public sealed class Teleport : SlotModifier, IGravityHolder
{
    const float ArrivalDistance = 0.14f;

    public Slot? targetSlot;
    public int2 targetCoord = int2.zero;

    bool requested;

    public bool HoldsGravity => requested && MovableChip is not null;

    Chip? MovableChip =>
        visible && targetSlot is { visible: true } && !targetSlot.IsFilled() ? GetParent()?.GetCurrentContent() as Chip : null;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(CoordinateVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is CoordinateVariable given)
            targetCoord = given.value;
    }

    public override void OnChangeSlot()
    {
        base.OnChangeSlot();
        // If the coordinate has no cell, the teleport stays idle, with no subscriptions and no
        // coroutine.
        if (!field.slots.all.TryGetValue(targetCoord, out targetSlot))
            return;

        GetParent()!.onAddContent += TryToTeleport;
        targetSlot.onRemoveContent += TryToTeleport;
        Teleporting().Run(field.coroutine);
    }

    public void TryToTeleport(SlotContent content) => requested = true;

    // Chips are moved only while others fall. At other times a swap, a new bomb or a walking ladybird may be about to take the free cell.
    IEnumerator Teleporting()
    {
        while (IsAlive())
        {
            if (requested && gameplay.GetCurrentTask() is GravityTask)
                Serve();
            yield return null;
        }
    }

    void Serve()
    {
        var chip = MovableChip;
        // A chip that is still sliding in keeps the request open for the next frame. Without a
        // movable chip the comparison with null is false, so the request is dropped until the next
        // event.
        if (chip?.localPosition.Length() > ArrivalDistance)
            return;

        chip?.JumpTo(targetSlot!);
        chip?.Show();
        requested = false;
    }
}

public sealed class CoordinateVariable : ContentInfoVariable, IFieldSensitiveVariable
{
    public int2 value = int2.Null;

    /// <summary>
    /// The target follows its cell: with value (3,4), moving (3,4) to (5,4) gives (5,4), and moving
    /// another cell changes nothing.
    /// </summary>
    public void MoveSlot(int2 from, int2 to) => value = value == from ? to : value;

    public void RemoveSlot(int2 from) => MoveSlot(from, int2.Null);

    public override void Serialize(Writer writer) => writer.Write("value", value);

    public override void Deserialize(Reader reader) => reader.Read("value", ref value);
}
