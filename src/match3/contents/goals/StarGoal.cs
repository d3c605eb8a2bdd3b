/*
 * Asks the player to reach a number of stars. Completion is read from the score, while the counter
 * text follows the star events heard since the goal entered the space.
 */
namespace ZMatchThree.Core;

[SerializeShort]
public sealed class StarGoal : LevelGoalWithIcon, ISlotRatingProvider
{
    public int starCount = 3;

    /// <summary>
    /// Used for the counter text only: with starCount 3 and one event heard, the counter shows 2.
    /// </summary>
    int stars;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        scriptEvents.onReachedTheStar += OnReachedTheStar;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        scriptEvents.onReachedTheStar -= OnReachedTheStar;
    }

    public override bool IsComplete() => gameplay.score.StarIsReached(starCount);

    public override string GetCounterValue() => Math.Max(0, starCount - stars).ToString();

    /// <summary>
    /// A cell is worth the score reward of its content, since points lead to stars. Once the goal
    /// is complete, each cell rates 0.
    /// </summary>
    public int RateSlot(Slot slot) => !IsComplete() && slot.GetCurrentContent() is IDestroyable content ? content.scoreReward : 0;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("count", starCount);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("count", ref starCount);
    }

    void OnReachedTheStar()
    {
        stars++;
        UIRefresh.Invoke();
    }
}
