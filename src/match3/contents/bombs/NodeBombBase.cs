using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>
/// A bomb that chooses targets anywhere on the board, and sends a flying effect to each. Such an effect is called a node.
/// </summary>
public abstract class NodeBombBase : BombChip<NodeBombHit>
{
    public override IEnumerator Exploding()
    {
        var charging = lcAnimator.PlayOpenLoopClose(null, "Charging", "Destroying", priority: 1);
        while (field.referee.IsAnswerMissing)
            yield return null;

        hit.Initialize(slotModule, context);
        yield return SendNodes(GetNodeTargets(), OnReachedTheTarget);
        yield return lcAnimator.StopAndWait(charging);
    }

    public virtual IEnumerable<IEffectCallback> NodeEffectSetup() => [];

    public abstract IEnumerable<SlotContent> GetNodeTargets();

    public virtual void OnReachedTheTarget(Effect? effect, Slot target, HitContext hitContext) => target.HitAndScore(hitContext);

    protected IEnumerator SendNodes(IEnumerable<SlotContent> targets, Action<Effect?, Slot, HitContext> onArrival)
    {
        hit.Prepare(targets.Where(target => target != this), onArrival, NodeEffectSetup);
        return hit.Logic();
    }
}
