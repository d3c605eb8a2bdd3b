/*
 * Limits a level by a number of moves, which moves and bonuses use up.
 */
namespace ZMatchThree.Core;

public sealed class LevelMovements : LevelLimitation
{
    public int movesLeft = 15;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(CountVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        // A count of 1 or less is ignored, and movesLeft keeps the value it had.
        if (variable is not CountVariable { value: > 1 } moves)
            return;

        movesLeft = moves.value;
        UpdateCounters();
    }

    public override void UpdateCounter(LevelLimitationBody body) => body.label.Text = movesLeft.ToString();

    public override bool AllowToMove() => movesLeft > 0;

    /// <summary>
    /// With 3 moves left and a max of 5, this gives 3.
    /// </summary>
    public override int GetUnits(int max) => Math.Min(movesLeft, max);

    public override void OnMove()
    {
        movesLeft = Math.Max(0, movesLeft - 1);
        UpdateCounters();
    }

    /// <summary>
    /// A bonus costs one move too, so 5 moves left become 4, and the count stops at 0.
    /// </summary>
    public override void OnBonusCreated() => OnMove();
}
