using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Gathers all chips in a box and throws them back in a new order. If no new order is found, the inventory keeps the booster.
/// </summary>
public sealed class ShuffleBooster : FieldBoosterSlotBased
{
    const float LongestDelay = 0.3f;
    const float ArcHeight = 1.4f;

    public readonly ExplosionParameters putChipBouncing = new();

    int _openings;

    public override bool IsAutoredeem => false;

    public override bool FilterSlot(Slot slot) => slot.GetCurrentContent() is not null;

    public override IEnumerator SlotLogic(Slot slot) => field.Borrow(Shuffling());

    public IEnumerator MoveChip(Chip chip, Vector2 targetPosition)
    {
        var start = chip.position;
        yield return time.Wait(random.Range(0f, LongestDelay));
        field.SetFlying(chip, true);
        yield return Animate(random.ValueRange(1f, 1.5f), t => chip.position =
            Vector2.Lerp(start, targetPosition, EasingFunctions.InOutCubic(t)) + new Vector2(0, ArcHeight * MathF.Sin(MathF.PI * t)));
        chip.position = targetPosition;
        field.SetFlying(chip, false);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("putChipBouncing", putChipBouncing);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("putChipBouncing", putChipBouncing);
    }

    IEnumerator Shuffling()
    {
        (position, _openings) = (field.slots.edge.Center, 0);
        var box = PlayAnimation(OnCallback).Run(field.coroutine);
        var chips = field.slots.all.Values.Select(cell => cell.GetCurrentContent()).OfType<Chip>().ToList();

        // The box opens once to take the chips, and once to give them back. The second opening may come while chips still fly in, so the
        // openings are counted.
        yield return new WaitWhile(() => _openings < 1 && !box.isComplete);
        yield return chips.Select(chip => MoveChip(chip, position).ContinueWith(() => chip.enabled = false)).Parallel();
        if (gameplay.Shuffle(chips, immediate: false))
            Redeem();

        yield return new WaitWhile(() => _openings < 2 && !box.isComplete);
        yield return chips.Select(PutBack).Parallel();
        gameplay.NextTask<GravityTask>();
    }

    IEnumerator PutBack(Chip chip)
    {
        chip.enabled = true;
        yield return MoveChip(chip, chip.slotModule.Position);
        field.Explode(chip.position, putChipBouncing);
    }

    void OnCallback(string? name)
    {
        if (name == "Open")
            _openings++;
        else if (name is "Shake" or "Fill")
            sound?.Play(name);
    }
}
