using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Plays the matches on the board. If the board has changed, chips fall next; if not, the reactions follow.</summary>
public sealed class MatchingTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        using var pool = MatchingPool.Get(context).Open();
        yield return gameplay.Matching();
        do
            yield return pool.Wait();
        while (!pool.IsEmpty()); // The pool may have filled again since Wait found it empty.

        if (!pool.IsDirty())
        {
            gameplay.NextTask<ReactionTask>();
            yield break;
        }

        Reactions.Get(field).Fill(Reaction.Type.Match);
        gameplay.NextTask<GravityTask>();
    }
}
