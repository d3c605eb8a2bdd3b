/*
 * Adds up the points of a level and tells listeners about points and newly reached stars. AddScore
 * compares the star count before and after the change, and LevelStars turns a score into that
 * count. The events object is fetched when the score enters the space; without it, points still
 * add up silently.
 */
namespace ZMatchThree.Core;

public sealed class Score : GameEntity
{
    public int value;
    public LevelStars stars = new();

    LevelScriptEvents? events;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events = context.GetArgument<LevelScriptEvents>();
        events?.onAddScore(0);
    }

    public int StarCount() => stars.GetCount(value);

    /// <summary>
    /// The range check matters because GetValue returns 0 for an unknown star, and a score of 0
    /// would already reach that.
    /// </summary>
    public bool StarIsReached(int starNumber) => starNumber is >= 1 and <= 3 && value >= stars.GetValue(starNumber);

    public void AddScore(int points)
    {
        if (points < 1)
            return;

        // One addition can pass several limits. With 50, 100 and 200, going from 40 to 120 raises
        // the count from 0 to 2, so the star event is raised twice.
        var before = StarCount();
        // The server's board is one level that never ends, so its score could grow beyond the largest int.
        value = (int)Math.Min((long)value + points, int.MaxValue);
        events?.onAddScore(points);
        for (var star = before; star < StarCount(); star++)
            events?.onReachedTheStar();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("score", value);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("score", ref value);
    }
}

/// <summary>The scores at which a player gets the first, second and third star.</summary>
[SerializeShort]
public sealed class LevelStars : ISerializable
{
    public int First = 50;
    public int Second = 100;
    public int Third = 200;

    public int GetValue(int star) => star switch
    {
        1 => First,
        2 => Second,
        3 => Third,
        _ => 0,
    };

    /// <summary>
    /// The highest limit is tested first, so the limits have to rise from First to Third for the
    /// count to be right.
    /// </summary>
    public int GetCount(int score) => score >= Third ? 3 : score >= Second ? 2 : score >= First ? 1 : 0;

    public void Serialize(Writer writer)
    {
        writer.Write("1", First);
        writer.Write("2", Second);
        writer.Write("3", Third);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("1", ref First);
        reader.Read("2", ref Second);
        reader.Read("3", ref Third);
    }
}
