using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Something that happens once after each move of the player. <see cref="React"/> is also called after a booster, for example, but then
/// nothing happens.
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
