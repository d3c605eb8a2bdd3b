/*
 * Carries out the swap of two neighbouring chips, from the first check to the counted move.
 * SwapByPlayer starts SwapByPlayerRoutine, which goes to Merge if the chips form a mix, and
 * otherwise to Exchange. Exchange trades the chips, then tries a mix, an activation of bombs and a
 * plain match in turn, and slides the chips back if none applies. Activate also serves double
 * taps. The swapping flag blocks new moves while the routine runs, and _moveMade does so after an
 * accepted move.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

public sealed partial class MatchThreeGameplay
{
    const float MergeDuration = 0.7f;
    const float MergeSwell = 0.2f;
    const float MergeFlashDuration = 1;

    public void SwapByPlayer(Slot slot, Side side) => SwapByPlayer(slot, slot[side]);

    public void SwapByServer(Slot? slotA, Slot? slotB) => SwapByPlayer(slotA, slotB);

    public void SwapByPlayer(Slot? slotA, Slot? slotB)
    {
        // TurnBlocker must come before the referee and neighbour checks. It returns true for a
        // null cell or one without a Chip, which makes the null-forgiving operators here and the
        // casts in SwapByPlayerRoutine valid.
        if (IsReadyForMove && !TurnBlocker(slotA, slotB) && field.referee.Allows(slotA!, slotB!) && AreNeighbours(slotA!, slotB!))
            SwapByPlayerRoutine(slotA!, slotB!).Run(field.coroutine);
    }

    /// <summary>Sets off the bombs in these cells, but only those that react to this kind of activation, such as a double tap.</summary>
    public IEnumerator Activate(BombActivationType activationType, Action? onSuccess, params Slot[] cells)
    {
        // Exchange activates bombs while swapping is still true, which makes IsReadyForMove false.
        // Without this exception no swap could set off a bomb.
        var isOwnSwap = swapping && activationType == BombActivationType.Swap;
        if (!isOwnSwap && !IsReadyForMove)
            yield break;

        if (!field.referee.RequestMove(this) || TurnBlocker(cells))
            yield break;

        var bombs = cells.Select(cell => cell.GetCurrentContent())
            .OfType<BombChipBase>()
            .Where(bomb => bomb.activationType.HasFlag(activationType))
            .ToList();
        // Ending here leaves onSuccess uncalled, and Exchange takes that as its cue to look for a
        // match instead.
        if (bombs.Count == 0)
            yield break;

        AnnounceActivation(activationType, bombs, cells);
        matchDate++;
        _blastIsComing = true;
        NextTask<MatchingTask>();
        var pool = MatchingPool.Get(context);
        yield return pool.WaitOpen();

        using (pool.Use())
        {
            // The bombs share one hit, which covers the slots of them all.
            var hit = new HitContext(context, bombs.SelectMany(bomb => bomb.slotModule.Slots()), HitReason.Player);
            foreach (var bomb in bombs)
                bomb.HitAndScore(hit);
        }

        onSuccess?.Invoke();
    }

    /// <summary>Like <see cref="Activate"/>, but ignores a double tap where it isn't allowed, as in the tutorial.</summary>
    public IEnumerator ActivateByPlayer(BombActivationType activationType, Action? onSuccess, params Slot[] cells)
    {
        if (field.referee.IsDoubleTapAllowed || activationType != BombActivationType.DoubleTap)
            yield return Activate(activationType, onSuccess, cells);
    }

    /// <summary>
    /// Marks the move as made and raises its event before anything explodes. A Default activation
    /// raises no event and leaves the bombs' settings alone.
    /// </summary>
    void AnnounceActivation(BombActivationType activationType, List<BombChipBase> bombs, Slot[] cells)
    {
        _moveMade = true;
        if (activationType == BombActivationType.Default)
            return;

        foreach (var bomb in bombs)
        {
            bomb.activationType = activationType;
            // Stays null if neither cell holds a SimpleChip, as when two specials were swapped.
            if (activationType == BombActivationType.Swap)
                bomb.swapTarget = cells.FirstOrDefault(cell => cell.GetCurrentContent() is SimpleChip);
        }

        if (activationType == BombActivationType.Swap)
            OnSwapEvent?.Invoke(cells[0], cells[1]);
        else
            OnActivateEvent?.Invoke(cells[0]);
    }

    /// <summary>
    /// The link must hold in both directions, so a one-way connection between slots doesn't count.
    /// </summary>
    static bool AreNeighbours(Slot a, Slot b) => Sides.straight.Any(side => a[side] == b && b[side.Mirror()] == a);

    ChipMix? FindMix(Chip a, Chip b) =>
        mixes.Find(recipe => recipe.Equals(a.ID, b.ID)) is { } found ? GetItem<ChipMix>(found.mix) : null;

    IEnumerator SwapByPlayerRoutine(Slot a, Slot b)
    {
        var chipA = (Chip)a.GetCurrentContent()!;
        var chipB = (Chip)b.GetCurrentContent()!;
        swapping = chipA.lockPosition = chipB.lockPosition = true;
        // The finally block also runs if a step throws or the routine is disposed, so the locks
        // are released then too.
        try
        {
            slots.ClearSelection();
            OnSwappingEvent?.Invoke(true);
            chipA.Lift(true);
            lcAnimator.PlaySound("SwapBegin");
            field.Explode(a.position, swapBouncing);
            var swap = new SwapPair(a, b, chipA, chipB);
            // With no moves left the mix is skipped here, and Exchange looks for it again once the
            // chips have traded places.
            var mix = CanMove ? FindMix(chipA, chipB) : null;
            yield return mix is null ? Exchange(swap) : Merge(swap, mix);
        }
        finally
        {
            swapping = chipA.lockPosition = chipB.lockPosition = false;
            chipA.Lift(false);
            OnSwappingEvent?.Invoke(false);
        }
    }

    IEnumerator Exchange(SwapPair swap)
    {
        var (a, b, chipA, chipB) = swap;
        yield return Glide(chipA, b, chipB, a, swapOffset);

        // If the player had no moves left when the swap began, but has some now, two special chips must still explode together, as on the
        // server.
        if (FindMix(chipA, chipB) is { } mix && CanMove)
        {
            // Merge expects each chip in its starting cell, so the exchange is undone first. The
            // negative bow leads each chip back along the other side.
            yield return Glide(chipA, a, chipB, b, -swapOffset);
            yield return Merge(swap, mix);
            yield break;
        }

        var activated = false;
        // An iterator can't return a value, so the callback reports whether a bomb was set off.
        yield return ActivateByPlayer(BombActivationType.Swap, () => activated = true, a, b);
        if (activated)
        {
            // AnnounceActivation has already raised OnSwapEvent, so only the count is left.
            CountMove(swap);
            yield break;
        }

        // A special chip that could not be activated must not be sent as part of a plain swap, because the server would set it off.
        var isPlain = !GoesOffWhenSwapped(chipA) && !GoesOffWhenSwapped(chipB);
        // The chips are already in their new cells, so the analysis sees the swapped board. A
        // match at either cell is enough.
        if (isPlain && (MatchAnalyze(a) ?? MatchAnalyze(b)) is not null && CanMove)
        {
            CountMove(swap);
            OnSwapEvent?.Invoke(a, b);
            yield break;
        }

        lcAnimator.PlaySound("SwapFailed");
        field.Explode(a.position, swapBouncing);
        yield return Glide(chipA, a, chipB, b, -swapOffset);
    }

    IEnumerator Merge(SwapPair swap, ChipMix prototype)
    {
        var (a, b, chipA, chipB) = swap;
        // The clone takes the position, slot and chips set below, so the prototype stays
        // unchanged.
        var mix = prototype.Clone();
        if (simulation.AllowAnimations())
            yield return DoMergeEffect(chipA, chipB);

        chipA.position = a.position;
        chipB.position = b.position;
        // Moves may have run out during the effect. The chips then stay on the board, so their
        // hidden icons must show again, and no move is counted.
        if (!CanMove)
        {
            ShowIcons(chipA, chipB, 1);
            yield break;
        }

        mix.position = b.position;
        mix.slot = b;
        mix.SetChips(chipB, chipA);
        matchDate++;
        _blastIsComing = true;
        field.AddContent(mix);
        CountMove(swap);
        OnSwapEvent?.Invoke(a, b);
    }

    /// <summary>
    /// Double taps don't come through here, so lastSwaped keeps the two chips of the latest counted
    /// swap.
    /// </summary>
    void CountMove(SwapPair swap)
    {
        _moveMade = true;
        OnNextTurn();
        lastSwaped.Clear();
        lastSwaped.AddRange(swap.ChipA, swap.ChipB);
    }

    /// <summary>Moves two chips past each other in two curves, and puts them into their new cells.</summary>
    IEnumerator Glide(Chip first, Slot firstTarget, Chip second, Slot secondTarget, float bow)
    {
        var firstStart = first.position;
        var secondStart = second.position;
        // The bow is at right angles to the swap: along X if both cells have the same X, otherwise
        // along Y.
        var sideways = bow * (firstTarget.coordinate.X == secondTarget.coordinate.X ? Vector2.UnitX : Vector2.UnitY);
        for (var progress = Time.Delta; progress < swapDuration && simulation.AllowAnimations(); progress += Time.Delta)
        {
            // With swapDuration 0.2 and bow 0.2, a progress of 0.1 gives eased 0.5 and a sine of
            // 1, so the chips are 0.2 off the line on opposite sides.
            var eased = EasingFunctions.InOutQuad(progress / swapDuration);
            var arc = sideways * MathF.Sin(MathF.PI * eased);
            first.position = Vector2.Lerp(firstStart, firstTarget.position, eased) + arc;
            second.position = Vector2.Lerp(secondStart, secondTarget.position, eased) - arc;
            yield return null;
        }

        // The loop can end early when animations are off, so the end positions are set outright.
        // The slots get their new content only now.
        first.position = firstTarget.position;
        second.position = secondTarget.position;
        secondTarget.AddContent(second);
        firstTarget.AddContent(first);
    }

    /// <summary>Two special chips trade places, then collide and vanish in a flash.</summary>
    public IEnumerator DoMergeEffect(Chip chipA, Chip chipB)
    {
        lcAnimator.PlaySound("Merge");
        var start = chipA.position;
        // Takes the cell's position, because a drag may have pulled chipA away from its centre.
        var posA = chipA.GetParent()!.position;
        var posB = chipB.position;
        for (var progress = 0f; progress < MergeDuration; progress += Time.Delta)
        {
            var t = progress / MergeDuration;
            // Peaks at half time: t = 0.5 gives 0.2, so the sizes are 1.2 and 0.8, while t = 0.25
            // gives 0.1.
            var swell = MergeSwell * (1 - Math.Abs(2 * t - 1));
            chipA.size = 1 + swell;
            chipB.size = 1 - swell;
            chipA.position = Vector2.Lerp(start, posB, Smooth(t));
            chipB.position = Vector2.Lerp(posB, posA, Smooth(t));
            yield return null;
        }

        chipA.size = chipB.size = 1;
        var midpoint = (posA + posB) / 2;
        // Progress counts double, so this phase takes half of MergeDuration. The chips have traded
        // places, so chipA now starts from posB.
        for (var progress = 0f; progress < MergeDuration; progress += 2 * Time.Delta)
        {
            var t = Smooth(progress / MergeDuration);
            chipA.position = Vector2.Lerp(posB, midpoint, t);
            chipB.position = Vector2.Lerp(posA, midpoint, t);
            yield return null;
        }

        ShowIcons(chipA, chipB, 0);
        Effect.Emit(field, "Global_Merge_Effect", midpoint);
        for (var progress = 0f; progress < MergeFlashDuration; progress += Time.Delta)
            yield return null;

        static float Smooth(float t) => t * t * (3 - 2 * t);
    }

    static void ShowIcons(Chip chipA, Chip chipB, float alpha)
    {
        chipA.SetIconAlpha(alpha);
        chipB.SetIconAlpha(alpha);
    }

    /// <summary>
    /// A and B remain the cells in which ChipA and ChipB began, even while Exchange has them
    /// traded.
    /// </summary>
    readonly record struct SwapPair(Slot A, Slot B, Chip ChipA, Chip ChipB);
}
