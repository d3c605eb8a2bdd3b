namespace ZMatchThree.Core;

public abstract partial class LevelGameplay
{
    /// <summary>No shuffle happens while this list has an entry.</summary>
    public readonly List<object> shuffleLockers = [];

    public bool Shuffle(bool immediate) => Shuffle(
        slots.all.Values.Select(slot => slot.GetCurrentContent()).OfType<Chip>()
            .Where(chip => chip is IShuffled and IColored && chip.colorInfo.type == ItemColor.Known),
        immediate);

    /// <summary>
    /// Tries the arrangements that the field's referee offers until one has a possible move and no match. If none has, the chips stay as
    /// they are.
    /// </summary>
    public bool Shuffle(IEnumerable<Chip?>? chips, bool immediate)
    {
        if (shuffleLockers.Count > 0 || chips is null)
            return false;

        var before = chips.OfType<Chip>().Distinct().Where(chip => chip.slotModule.HasSlot())
            .OrderBy(chip => chip.slotModule.Center.Y).ThenBy(chip => chip.slotModule.Center.X).ToArray();
        var cells = Array.ConvertAll(before, chip => chip.GetParent()!);
        var accepted = before.Length > 0 && field.referee.Reorder(before, cells).Any(IsPlayable);
        if (accepted)
            lcAnimator.PlaySound("Shuffle");
        else
            LayOut(before);

        foreach (var chip in before)
        {
            chip.isShufled = false;
            if (accepted && immediate)
                chip.localPosition = Vector2.Zero;
        }

        return accepted;

        bool IsPlayable(Chip[] order)
        {
            LayOut(order);
            return !IsThereAnySolutions() && IsThereAnyPotentialTurns();
        }

        void LayOut(Chip[] order)
        {
            foreach (var (cell, chip) in cells.Zip(order))
                cell.AddContent(chip);
        }
    }
}
