/*
 * Counts down by one for each match solution reported by the game, and is complete at zero.
 */
namespace ZMatchThree.Core;

/// <summary>The goal to make a number of matches.</summary>
public sealed class CombinationsGoal : LevelGoalWithIcon
{
    public int count = 12;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(CollectionSizeVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        // Only the number is used; the variable's all flag has no effect here.
        if (variable is CollectionSizeVariable given)
            count = given.count;
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events.onMatchSolution += OnMatchSoultion;
    }

    /// <summary>
    /// A starting count of 0 or less is complete from the beginning.
    /// </summary>
    public override bool IsComplete() => count < 1;

    public override string GetCounterValue() => Math.Max(0, count).ToString();

    void OnMatchSoultion(MatchThreeGameplay.Solution solution)
    {
        count--;
        // Stops listening at zero, so later matches don't lower the count further.
        if (IsComplete())
            events.onMatchSolution -= OnMatchSoultion;
        UIRefresh.Invoke();
    }
}
