/*
 * Finds the matches on the board and rates the swaps that could make one. MatchAnalyze counts
 * equal chips outwards from a cell, and LineType and BuildSolution turn these runs into a match;
 * the server's matches pass through the same two methods. RateSwap tries a swap on the real board
 * and takes it back, so the board is briefly changed while LocalMoves is enumerated. FindMoves
 * leaves the choice of moves to the referee.
 */
namespace ZMatchThree.Core;

public sealed partial class MatchThreeGameplay
{
    /// <summary>
    /// Line moves are ranked by their number of chips, such as 3 or 7, so a mix comes first, then a
    /// special chip that goes off, then lines.
    /// </summary>
    const int MixRank = 1000;
    const int ActivationRank = 100;

    public override bool IsThereAnySolutions() => FindSolutions().Count > 0;

    public override bool IsThereAnyPotentialTurns() => FindMoves().Any();

    public override void ShowHint() =>
        FindMoves().MaxBy(move => move.potencial)?.solution.contents.ForEach(content => content.Flashing());

    public override void HideHint()
    {
        foreach (var slot in slots.all.Values)
            slot.GetCurrentContent()?.StopFlashing();
    }

    public List<Solution> FindSolutions() => [.. slots.all.Values.Select(MatchAnalyze).OfType<Solution>()];

    /// <summary>The match of three or more in a line that runs through this cell, or null.</summary>
    public Solution? MatchAnalyze(Slot? slot)
    {
        if (slot?.GetCurrentContent() is not IColored center)
            return null;

        if (center.colorInfo.type == ItemColor.Universal)
            return BestLineOfUniversal(slot, center);

        var sides = Sides.straight.ToDictionary(side => side, side => RunOfColor(slot, side, center.colorInfo));
        return LineType(sides) == SolutionType.NONE ? null : BuildSolution(slot, sides);
    }

    public IEnumerable<Move> FindMoves() => field.referee.FindMoves(this);

    /// <summary>
    /// Calling it twice with the same move restores the board, which RateSwap relies on. Both chips
    /// leave their cells before either is added, so no cell holds two. Without a chip in both cells
    /// it does nothing.
    /// </summary>
    public void TemporarySwap(Move move)
    {
        var a = slots.all[move.A];
        var b = slots.all[move.B];
        if (a.GetContent<Chip>() is not { } chipA || b.GetContent<Chip>() is not { } chipB)
            return;

        chipA.BreakParent();
        chipB.BreakParent();
        a.AddContent(chipB);
        b.AddContent(chipA);
    }

    /// <summary>
    /// The runs leave out the centre, so two chips on opposite sides together make a line of three:
    /// one right and one left is Horizontal.
    /// </summary>
    static SolutionType LineType(Dictionary<Side, List<SlotContent>> sides) =>
        (sides[Side.Right].Count + sides[Side.Left].Count >= 2 ? SolutionType.Horizontal : SolutionType.NONE)
        | (sides[Side.Top].Count + sides[Side.Bottom].Count >= 2 ? SolutionType.Vertical : SolutionType.NONE);

    Solution BuildSolution(Slot slot, Dictionary<Side, List<SlotContent>> sides)
    {
        var center = slot.GetCurrentContent()!;
        var type = LineType(sides);
        // A run on an axis that is too short is dropped: two right and one above give three chips,
        // while two right and two above give a cross of five.
        List<SlotContent> contents = [center];
        if (type.HasFlag(SolutionType.Horizontal))
            contents.AddRange([.. sides[Side.Right], .. sides[Side.Left]]);
        if (type.HasFlag(SolutionType.Vertical))
            contents.AddRange([.. sides[Side.Top], .. sides[Side.Bottom]]);

        return new Solution(contents, context) { type = type, colorInfo = center.colorInfo, center = slot.coordinate };
    }

    /// <summary>
    /// Ends at the board's edge, an empty cell, another colour or anything that isn't a coloured
    /// WhiteChip. The starting cell isn't included.
    /// </summary>
    static List<SlotContent> RunOfColor(Slot from, Side side, ItemColorInfo color)
    {
        List<SlotContent> run = [];
        for (var slot = from[side]; slot?.GetCurrentContent() is WhiteChip chip and IColored; slot = slot[side])
        {
            if (!chip.colorInfo.IsMatchWith(color))
                break;
            run.Add(chip);
        }

        return run;
    }

    Solution? BestLineOfUniversal(Slot slot, IColored universal)
    {
        Solution? best = null;
        foreach (var side in Sides.straight)
        {
            if (slot[side]?.GetCurrentContent() is not IColored neighbour || !neighbour.colorInfo.IsKnown())
                continue;

            // Lends the chip a neighbour's colour, so that MatchAnalyze counts an ordinary line.
            // IsKnown must reject universal neighbours, or that call would lead straight back
            // here. The match keeps the lent colour after the chip is reset below.
            universal.colorInfo = neighbour.colorInfo;
            if (MatchAnalyze(slot) is { } line && line.potential > (best?.potential ?? 0))
                best = line;
        }

        universal.colorInfo = ItemColorInfo.Universal;
        return best;
    }

    /// <summary>Every swap on this board that makes a match or sets off a special chip.</summary>
    public IEnumerable<Move> LocalMoves() =>
        new[] { Side.Right, Side.Top }.SelectMany(axis => slots.all.Values.Select(slot => RateSwap(slot, slot[axis]))).OfType<Move>();

    /// <summary>
    /// LocalMoves passes only right and top neighbours, so each pair is rated once, and b is null
    /// at the edge.
    /// </summary>
    Move? RateSwap(Slot a, Slot? b)
    {
        if (b is null || !a.IsInteractable() || !b.IsInteractable())
            return null;
        if (a.GetCurrentContent() is not Chip chipA || b.GetCurrentContent() is not Chip chipB)
            return null;

        var move = new Move(a.coordinate, b.coordinate, new Solution([chipA, chipB], context), 0);
        if (FindMix(chipA, chipB) is not null)
            return move with { potencial = MixRank };
        if (GoesOffWhenSwapped(chipA) || GoesOffWhenSwapped(chipB))
            return move with { potencial = ActivationRank };
        // Swapping equal colours changes no line. The test comes after the special chips, which go
        // off whatever their colours.
        if (chipA is IColored && chipB is IColored && chipA.colorInfo.IsMatchWith(chipB.colorInfo))
            return null;

        TemporarySwap(move);
        // ToList makes the analysis run now; a lazy query would run after the swap has been taken
        // back. Lines of 3 and 4 give a rank of 7, with the line of 4 as the solution.
        var lines = new[] { MatchAnalyze(b), MatchAnalyze(a) }.OfType<Solution>().ToList();
        TemporarySwap(move);
        return lines.MaxBy(line => line.potential) is { } longest
            ? move with { solution = longest, potencial = lines.Sum(line => line.potential) }
            : null;
    }

    static bool GoesOffWhenSwapped(Chip chip) => chip is BombChipBase bomb && bomb.activationType.HasFlag(BombActivationType.Swap);
}
