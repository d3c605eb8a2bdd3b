using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A booster that waits for the player to tap a cell. Meanwhile the player can't make a move.</summary>
public abstract class FieldBoosterSlotBased : FieldBooster
{
    TouchControl? control;
    Slot? targetSlot;

    /// <summary>
    /// True if the booster is taken from the inventory before it acts. If false, <see cref="SlotLogic"/> decides whether it is taken.
    /// </summary>
    public abstract bool IsAutoredeem { get; }

    public abstract bool FilterSlot(Slot slot);

    public abstract IEnumerator SlotLogic(Slot slot);

    public void OnClick(TouchData touch)
    {
        if (!touch.IsCanceled && space.clickables.Cast<Slot>(touch.currentWorldPosition, Slot.Offset) is { } slot && FilterSlot(slot))
            targetSlot = slot;
    }

    public override IEnumerator Logic()
    {
        gameplay.ClearControl();
        yield return space.context.Get<FieldRectController>()?.MakeRoom(this, true);
        control = space.context.Get<CameraOperator>()?.controls;
        control?.onTouchClick += OnClick;
        while (IsActivated && targetSlot is null && !gameplay.IsLevelComplete())
            yield return null;

        if (targetSlot is null || !gameplay.IsReadyForMove || !CanBeRedeemed())
            yield break;

        if (IsAutoredeem)
            Redeem();
        gameplay.HideHint();
        yield return SlotLogic(targetSlot);
    }

    public override IEnumerator Deactivation()
    {
        yield return Release();
        gameplay.SetupControl();
    }

    public override void OnRemoveFromSpace(Space space)
    {
        Release();
        base.OnRemoveFromSpace(space);
    }

    IEnumerator? Release()
    {
        control?.onTouchClick -= OnClick;
        targetSlot = null;
        return space.context.Get<FieldRectController>()?.MakeRoom(this, false);
    }
}
