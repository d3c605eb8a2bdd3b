using System.Collections;

namespace ZMatchThree.Core;

public sealed partial class MatchThreeGameplay
{
    const float CollapseSpeed = 2;

    // True after the player has set off a special chip. Its first hit comes only after the matching phase has begun, so Matching waits for
    // two frames. Without this wait, a very quick answer from the server could end the phase before the hit.
    bool _blastIsComing;

    /// <summary>Plays one step of the cascade: all matches that happen at the same time.</summary>
    public override IEnumerator Matching()
    {
        if (_blastIsComing)
        {
            _blastIsComing = false;
            yield return null;
            yield return null;
        }

        while (field.referee.IsAnswerMissing)
            yield return null;

        var solutions = field.referee.TakeSolutions(this);
        if (solutions.Count > 0)
            yield return MatchSolutions(solutions);
    }

    /// <summary>Makes a match from the centre and the matched contents on each side of it, as the server has sent them.</summary>
    public Solution? MatchAnalyze(Slot? centerSlot, Dictionary<Side, List<SlotContent>> sides, long coinsAmount, bool matchReward)
    {
        var center = centerSlot?.GetCurrentContent();
        if (center is CardPack && LineType(sides) == SolutionType.NONE)
            return new Solution([center, .. sides[Side.Top]], context) { type = SolutionType.CardPack };

        if (center is not IColored)
            return null;

        var solution = BuildSolution(centerSlot!, sides);
        solution.centerSlot = centerSlot;
        solution.coinsAmount = coinsAmount;
        solution.matchReward = matchReward;
        return solution;
    }

    public IEnumerator MatchSolutions(List<Solution> solutions)
    {
        if (!IsPlaying())
            yield break;

        matchDate++;
        foreach (var solution in solutions)
        {
            solution.bombSlot = solution.centerSlot;
            if (combinations.Find(combination => combination.Fits(solution, squaresMatch)) is { bomb: { } bomb })
                solution.bomb = GetItem<Chip>(bomb);
            HitMatched(solution);
        }

        foreach (var solution in solutions)
            CreateEarnedBomb(solution);

        if (simulation.AllowAnimations())
            yield return Collapse(solutions);

        foreach (var solution in solutions)
            if (solution.bombSlot is { } slot)
                field.Explode(slot.position, matchBouncing);
    }

    void HitMatched(Solution solution)
    {
        var hit = new HitContext(context, solution.contents.SelectMany(content => content.slotModule.Slots()), HitReason.Matching);
        foreach (var content in solution.contents)
            content.birthDate = -1;

        var points = 0;
        foreach (var slot in hit.group)
            points += slot.Hit(hit);
        score.AddScore(points);
        events.onMatchSolution(solution);

        var center = solution.bombSlot ?? hit.group.GetRandom(random)!;
        center.ShowCoinsEffect(solution.coinsAmount);
        center.ShowScoreEffect(points, solution.colorInfo);
        field.Highlight(hit.group, center);
    }

    void CreateEarnedBomb(Solution solution)
    {
        if (solution is not { matchReward: true, bomb: { } prototype, bombSlot: { } slot })
            return;

        LeaveBomb(prototype, slot, solution.colorInfo);
        foreach (var chip in solution.contents.OfType<WhiteChip>())
            chip.Merge();
    }

    IEnumerator Collapse(List<Solution> solutions)
    {
        for (var t = 0f; t <= 1; t += CollapseSpeed * time.Delta)
        {
            foreach (var solution in solutions)
                solution.PullTogether(EasingFunctions.InCubic(t));
            yield return null;
        }
    }
}
