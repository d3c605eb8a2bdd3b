using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Something that happens once after each move of the player. Boosters, scripts and a tap on a lone chip run the reactions too, but don't
/// count as moves.
/// </summary>
public abstract class MoveReaction : Reaction
{
    int _answeredTurns;

    public sealed override Type GetReactionType() => Type.Move;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        _answeredTurns = gameplay.Turns;
    }

    public sealed override IEnumerator React()
    {
        if (gameplay.Turns == _answeredTurns)
            yield break;

        _answeredTurns = gameplay.Turns;
        for (var answer = Answer(); answer.MoveNext();)
            yield return answer.Current;
    }

    protected abstract IEnumerator Answer();
}
