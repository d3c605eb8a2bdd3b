/*
 * Turns a drag across the board into a chain of cells and plays it as a move. The touch handlers
 * open the chain, extend it through SelectSlot and, on release, queue MatchingTask, whose call to
 * Matching hits the cells or mixes two special chips. The chain itself is the selection held by
 * slots, and stackFilling tells whether the player is still drawing it. Colour, earned bomb and
 * line are worked out from that selection, so whatever is needed later must be read before the
 * cells are unlinked.
 */
using System.Collections;
using Zentro.Shapes;

namespace ZMatchThree.Core;

/// <summary>The mode in which the player draws a chain through neighbouring chips of one colour.</summary>
public sealed class MatchChainGameplay : GroupGameplay
{
    /// <summary>Says which bomb a chain of a certain length, height and width leaves.</summary>
    public sealed class Combination : GroupCombination
    {
        /// <summary>
        /// With limits 3 and 1, a chain 3 high and 2 wide fits, but one 3 high and 4 wide doesn't,
        /// because it is wider than high.
        /// </summary>
        public int verticalCount = 1;
        public int horizontalCount = 1;

        public override void Serialize(Writer writer)
        {
            base.Serialize(writer);
            writer.Write("vertical", verticalCount);
            writer.Write("horizontal", horizontalCount);
        }

        public override void Deserialize(Reader reader)
        {
            base.Deserialize(reader);
            reader.Read("vertical", ref verticalCount);
            reader.Read("horizontal", ref horizontalCount);
        }

        protected override bool HasShape(int2 size) => Spans(size, verticalCount, horizontalCount);
    }

    const float HitPause = 0.05f;
    const float MixSeconds = 0.3f;

    public readonly ExplosionParameters selectBouncing = new();
    public readonly ExplosionParameters unselectBouncing = new();
    public string? lineName;
    public List<Combination> combinations = [];
    public Action? onStackCountChanged;
    public Action? onStartFillingStack;
    public Action<IReadOnlyList<Slot>>? onReleaseStack;

    bool stackFilling;
    ZLine2D? line;

    public List<Slot> selectedSlots => slots.selection;

    /// <summary>
    /// The first known colour in the chain decides. A chain without one counts as universal, and an
    /// empty chain has no colour.
    /// </summary>
    public ItemColorInfo stackColor => selectedSlots.Select(ColorOf)
        .FirstOrDefault(color => color.type == ItemColor.Known, selectedSlots.Count > 0 ? ItemColorInfo.Universal : ItemColorInfo.None);

    /// <summary>
    /// The first suitable rule wins, so the order of the list matters: with default limits, a rule
    /// for 4 cells listed before one for 6 also takes a chain of 7. A pair that mixes earns no
    /// bomb.
    /// </summary>
    string? EarnedBomb => GetSelectedMixRecipe() is null ? combinations.Find(rule => rule.IsSuitable(selectedSlots))?.bomb : null;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        line = AssetManager.Create<ZLine2D>(lineName);
        line?.Transform.SetParent(field.root, keepWorld: false);
    }

    public override void SetupControl(TouchControl control)
    {
        control.onTouchBegin += OnTouchBegin;
        control.onTouch += OnTouch;
        control.onTouchEnd += OnTouchEnd;
    }

    public override void ClearControl(TouchControl control)
    {
        control.onTouchBegin -= OnTouchBegin;
        control.onTouch -= OnTouch;
        control.onTouchEnd -= OnTouchEnd;
    }

    /// <summary>
    /// The colour must match every link, not just the last, so a universal chip can't join two
    /// different colours. Only the second cell may differ, if it has a mix recipe with the first.
    /// </summary>
    public bool CanBeSelected(Slot slot) =>
        stackFilling && ((selectedSlots is [var only] && GetMixRecipe(only, slot) is not null)
            || selectedSlots.TrueForAll(link => ColorOf(link).IsMatchWith(ColorOf(slot))));

    public ChipMixRecipe? GetSelectedMixRecipe() => selectedSlots is [var first, var second] ? GetMixRecipe(first, second) : null;

    public Slot? GetSlotForBomb() => selectedSlots.Find(link => link.HasPlainChip());

    /// <returns>Whether the chain has changed.</returns>
    public bool SelectSlot(Slot slot)
    {
        if (!stackFilling || !ColorOf(slot).IsMatchableColor())
            return false;

        // Moving back onto the last cell but one takes the last cell off the chain.
        if (selectedSlots is [.., var before, var last] && before == slot)
            Unlink(last);
        else if (!slot.isSelected && CanBeSelected(slot) && (selectedSlots is [] || slot.StraightNeighbours().Contains(selectedSlots[^1])))
        {
            slots.Select(slot);
            field.Explode(slot.position, selectBouncing);
        }
        else
            return false;

        OnStackSizeChanged();
        return true;
    }

    public override IEnumerator Matching()
    {
        // While the player is still drawing the chain, it isn't a move: something else has started this matching phase.
        var isMove = !stackFilling && selectedSlots.Count >= 2 && AllowToMove();
        // Both are taken now because DropChain empties the selection before the mix is played.
        var (chain, recipe) = (selectedSlots.ToArray(), GetSelectedMixRecipe());
        if (isMove)
            OnNextTurn();
        if (isMove && recipe is null)
            yield return LineMatching();

        // After LineMatching the selection is already empty. Otherwise this clears a chain that is
        // too short, still being drawn or about to be mixed.
        DropChain();
        if (isMove && recipe is not null)
            yield return Mixing(chain[0], chain[1], recipe, MixSeconds);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("line", lineName);
        writer.Write("selectBouncing", selectBouncing);
        writer.Write("unselectBouncing", unselectBouncing);
        writer.Write("combinations", combinations);
        writer.Write("mixes", mixes);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("line", ref lineName);
        // The parameter fields are readonly, so the data is read into the existing objects.
        reader.Deserialize("selectBouncing", selectBouncing);
        reader.Deserialize("unselectBouncing", unselectBouncing);
        combinations = [.. reader.ReadCollection<Combination>("combinations").NotNull()];
        mixes = [.. reader.ReadCollection<ChipMixRecipe>("mixes").NotNull()];
    }

    void OnTouchBegin(TouchData touch)
    {
        if (!IsReadyForMove || GetSlot(touch.currentWorldPosition) is not { } slot || slot.GetCurrentContent() is CardPack or InvisibleChip)
            return;

        // DropChain resets stackFilling, so it has to run before the flag is set. The first cell
        // is added by OnTouch.
        DropChain();
        stackFilling = true;
        onStartFillingStack?.Invoke();
    }

    // Follows the finger one cell at a time, so that a quick drag skips no cell.
    void OnTouch(TouchData touch)
    {
        if (!stackFilling || touch.IsOverUI)
            return;

        var finger = space.clickables.GetPoint(touch.currentWorldPosition);
        // With the finger three cells to the right, three steps add three cells; the fourth finds
        // the last cell again, SelectSlot returns false and the loop ends. The limit keeps it
        // finite, since removing a cell also counts as a change.
        for (var steps = 0; steps < Level.maxSize; steps++)
        {
            var probe = selectedSlots is [.., var last] ? last.position.MoveTowards(finger, Slot.Offset) : finger;
            if (GetSlot(space.clickables.GetWorldPoint(probe)) is not { } slot || !SelectSlot(slot))
                return;
        }
    }

    void OnTouchEnd(TouchData touch)
    {
        if (!stackFilling)
            return;

        // Matching takes the chain for a move only if this flag is off, so it must be cleared
        // before the task is queued.
        stackFilling = false;
        if (touch.IsCanceled || !IsReadyForMove)
        {
            DropChain();
            return;
        }

        onReleaseStack?.Invoke(selectedSlots);
        // A chain of one cell gets here too; Matching then drops it without using a turn.
        NextTask<MatchingTask>();
    }

    void OnStackSizeChanged()
    {
        var bombSlot = GetSlotForBomb();
        // Each change can move the bomb to another cell or alter its kind, so all links are
        // refreshed, and those that won't hold it lose their picture.
        foreach (var link in selectedSlots)
            Preview(link, link == bombSlot ? EarnedBomb : null);
        line?.Object.Repaint(stackColor.type == ItemColor.Known ? colorPalette.Get(stackColor.ID) : Color.White);
        UpdateStackLine();
        onStackCountChanged?.Invoke();
    }

    void UpdateStackLine()
    {
        line?.SetPoints(selectedSlots.Select(link => link.position));
        // Two tiles for each stretch between cells: three cells give 4, a single cell 0.
        line?.tileY = 2 * (selectedSlots.Count - 1);
    }

    /// <summary>
    /// Doesn't raise onStackCountChanged; only SelectSlot does so, through OnStackSizeChanged.
    /// </summary>
    void Unlink(Slot link)
    {
        Preview(link, null);
        slots.Unselect(link);
        field.Explode(link.position, unselectBouncing);
        UpdateStackLine();
    }

    void DropChain()
    {
        stackFilling = false;
        // Ends only because Unlink takes the last cell out of this same selection.
        while (selectedSlots is [.., var last])
            Unlink(last);
    }

    IEnumerator LineMatching()
    {
        // All three are derived from the selection, which the loop below empties.
        var (bombSlot, bomb, color) = (GetSlotForBomb(), EarnedBomb, stackColor);

        // Starts a new round of hits, so that this chain can destroy a bomb that the previous chain left.
        matchDate++;
        var hit = new HitContext(context, selectedSlots, HitReason.Matching);
        // Goes from the last cell to the first, so the line shortens from the finger's end while
        // the chips are hit.
        foreach (var link in hit.group.Reverse())
        {
            Unlink(link);
            link.HitAndScore(hit);
            yield return time.Wait(HitPause);
        }

        matchDate++;
        // A chain without a plain chip has no cell for a bomb.
        if (bombSlot is not null)
            LeaveBomb(GetItem<Chip>(bomb), bombSlot, color);
    }
}
