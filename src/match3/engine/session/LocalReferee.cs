using static ZMatchThree.Core.MatchThreeGameplay;

namespace ZMatchThree.Core;

/// <summary>Decides what happens in a level that is played without the server.</summary>
public sealed class LocalReferee : Referee
{
    const int ShuffleTries = 100;

    public override Level LayOut(Level stored) => stored.Clone();

    public override void Adopt(LevelGameplay gameplay) => (gameplay as MatchThreeGameplay)?.allowInteraction = true;

    public override ContentInfo? NextChip(ChipGenerator generator) =>
        generator.GetParent()!.GetAllContent<SlotModifier>().OfType<ChipGeneratorCharge>().FirstOrDefault()?.GetNext()
        ?? generator.GetNextChipInfo();

    public override bool CanMove(LevelGameplay gameplay) => gameplay.IsWaitingForPlayerTurn() && gameplay.AllowToMove();

    public override IEnumerable<Move> FindMoves(MatchThreeGameplay gameplay) => gameplay.LocalMoves();

    // FindSolutions returns the same line once for each of its cells, so a match is left out if one of its chips has already been taken.
    public override List<Solution> TakeSolutions(MatchThreeGameplay gameplay)
    {
        List<Solution> taken = [];
        HashSet<SlotContent> used = [];
        foreach (var solution in gameplay.FindSolutions().OrderByDescending(solution => solution.count))
        {
            if (solution.contents[0] is BombChipBase || used.Overlaps(solution.contents))
                continue;

            used.UnionWith(solution.contents);
            solution.matchReward = true;
            solution.centerSlot = (solution.contents.Find(gameplay.lastSwaped.Contains) ?? solution.contents[0]).GetParent();
            taken.Add(solution);
        }

        return taken;
    }

    public override IEnumerable<Chip[]> Reorder(Chip[] chips, Slot[] cells) =>
        Enumerable.Range(0, ShuffleTries).Select(_ => chips.Shuffle(cells[0].gameplay.random).ToArray());

    public override bool JudgeRest(LevelGameplay gameplay)
    {
        if (gameplay.GetNextTask() is null && gameplay.AreGoalsComplete())
            gameplay.NextTask<LevelCompleteTask>();
        return gameplay.GetNextTask() is not null;
    }

    public override void OnAbandoned() => Page.Get(LevelPages.Map)?.Show();

    public override void OnNoMoves(LevelGameplay gameplay)
    {
        // If a script node has locked the shuffle, the level isn't lost: the node is about to change the board, which may bring new moves.
        if (gameplay.shuffleLockers.Count > 0 || gameplay.Shuffle(false))
        {
            gameplay.NextTask<GravityTask>();
            return;
        }

        gameplay.events.onShuffleIsNotPossible();
        if (gameplay.GetNextTask() is not null)
            return;

        gameplay.SetFailReason(FailReason.Shuffle);
        gameplay.NextTask<LevelFailedTask>();
    }
}
