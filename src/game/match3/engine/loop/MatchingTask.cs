using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Lets the mode play its matches, and sends the loop back to gravity if they changed the board.</summary>
public sealed class MatchingTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        using var pool = MatchingPool.Get(context).Open();
        yield return gameplay.Matching();
        yield return pool.Wait();

        // A ticket may have been taken in the very frame in which the pool was found empty.
        while (!pool.IsEmpty())
            yield return null;

        if (!pool.IsDirty())
        {
            gameplay.NextTask<ReactionTask>();
            yield break;
        }

        Reactions.Get(field).Fill(Reaction.Type.Match);
        gameplay.NextTask<GravityTask>();
    }
}
