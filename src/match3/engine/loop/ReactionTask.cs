/*
 * Works through the field's shared list of due reactors from the front, and hands over to
 * GravityTask as soon as one asks for a fall, leaving the others listed for a later run.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Runs the reactions that are due, one by one, until one of them needs chips to fall.</summary>
public sealed class ReactionTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        var reactors = Reactions.Get(field).reactors;
        while (reactors.Count > 0)
        {
            var reactor = reactors[0];
            var result = Reactor.Result.CompleteToContinue;
            while (reactor.logic.MoveNext())
            {
                if (reactor.logic.Current is Reactor.Result told)
                    result = told;
                yield return reactor.logic.Current;
            }

            // A finished routine can't run again, so a repeating reactor gets a new one and keeps
            // its place.
            if (result == Reactor.Result.GravityToRepeate)
                reactor.Reset();
            else
                reactors.Remove(reactor);

            if (result != Reactor.Result.CompleteToContinue)
            {
                gameplay.NextTask<GravityTask>();
                yield break;
            }
        }
        gameplay.NewTask<WaitTask>();
    }
}
