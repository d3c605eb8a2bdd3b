using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Lets the mode play its matches, and sends the loop back to gravity if they changed the board.</summary>
public sealed class MatchingTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        using var pool = MatchingPool.Get(context).Open();
        yield return gameplay.Matching();
        do
            yield return pool.Wait();
        while (!pool.IsEmpty()); // A ticket may be taken in the very frame in which the pool is found empty.

        if (!pool.IsDirty())
        {
            gameplay.NextTask<ReactionTask>();
            yield break;
        }

        Reactions.Get(field).Fill(Reaction.Type.Match);
        gameplay.NextTask<GravityTask>();
    }
}
