using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Answers the player's moves only. A tap on a lone chip, a booster and a script run the due reactions as well.</summary>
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
