namespace ZMatchThree.Core;

/// <summary>Creates a new chip whenever its cell is empty. The field's <see cref="Referee"/> chooses the chip.</summary>
[BaseContentOrder(5)]
public abstract class ChipGenerator : SlotContent
{
    protected ChipGeneratorController? controller;

    public override Type BodyType => typeof(ChipGeneratorBody);

    public override Type GetContentBaseType() => typeof(ChipGenerator);

    public override bool IsUniqueContent() => true;

    public abstract ContentInfo? GetNextChipInfo();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        controller = context.Get<ChipGeneratorController>();
        controller?.generators.Add(this);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        controller?.generators.Remove(this);
    }

    public override void OnChangeSlot()
    {
        base.OnChangeSlot();
        random = field.random.NewRandom($"Generator_{slotModule.Center}");
    }

    /// <summary>False if the cell gets its chips from a neighbouring cell, by falling.</summary>
    public bool IsActual()
    {
        if (!enabled || slotModule.Slot() is not { enabled: true } slot)
            return false;

        foreach (var near in slot.nearSlot.Values)
        {
            if (near is null || !near.falling.ContainsValue(slot))
                continue;
            if (!near.IsBlocked(out var blocking) || blocking != Block.BlockingType.Obstacle)
                return false;
        }

        return true;
    }

    public bool IsEmpty() => ChipPhysic.IsAvailableForFalling(slotModule.Slot());

    public ContentInfo? GetNext() => field.referee.NextChip(this);

    public Chip? Generate(ContentInfo? chipInfo)
    {
        if (!IsEmpty() || chipInfo?.Reference is not Chip prototype)
            return null;

        var chip = prototype.Clone();
        chip.random = random.NewRandom();
        chip.ApplyDesign(chipInfo);

        // The level file names colours by the level's own numbers. The chip needs the palette's number.
        if (chip.colorInfo.type == ItemColor.Known)
            chip.colorInfo = ItemColorInfo.ByID(context.GetArgument<LevelColorSettings>()!.Convert(chip.colorInfo.ID));

        chip.emitType = EmitType.Generated;
        field.referee.Dress(chip, prototype);

        chip.position = Entrance();
        field.AddContent(chip);
        slotModule.Slot()!.AddContent(chip);
        return chip;
    }

    /// <summary>The first side through which a chip can fall out of the generator's cell.</summary>
    protected Side FallingSide()
    {
        foreach (var (side, target) in slotModule.Slot()?.falling ?? [])
            if (target is not null)
                return side;
        return Side.Null;
    }

    /// <summary>
    /// Where a new chip appears: one cell outside the generator's cell, or behind the last chip that is still falling in.
    /// </summary>
    Vector2 Entrance()
    {
        var slot = slotModule.Slot()!;
        var side = FallingSide();
        var back = -(side == Side.Null ? Side.Bottom : side).ToVector2();
        var distance = 0f;
        for (var next = slot; next.falling.TryGetValue(side, out next) && next is not null;)
        {
            if (next.GetContent<Chip>() is not { } ahead)
                continue;

            distance = MathF.Max(0, Vector2.Dot(ahead.position - slot.position, back));
            break;
        }

        return slot.position + back * (distance + Slot.Offset);
    }
}

public sealed class ChipGeneratorBody : SpaceObject, IReserved
{
    public void Rollout()
    {
    }
}
