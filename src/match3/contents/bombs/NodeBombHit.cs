/*
 * Turns contents into target cells and runs an action on them as nodes arrive. Callers run
 * Initialize, then Prepare, which fixes the cells, the action and the shared hitContext. Hitting
 * launches a Node for each cell and polls until none is in flight. If the effect has no name or
 * effects are off, it acts on the cells at once.
 */
using System.Collections;
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>Sends a flying effect, called a node, to each target cell, and calls <c>onReachTarget</c> when it arrives.</summary>
public sealed class NodeBombHit : BombHitBase
{
    public string? nodeEffect;

    Action<Effect?, Slot, HitContext> onReachTarget = null!;
    Func<IEnumerable<IEffectCallback>>? nodeEffectSetup;
    Slot[] targets = [];
    GameFeatures _mixType = GameFeatures.NONE;
    HitContext hitContext = null!;

    public void Prepare(
        IEnumerable<SlotContent> targets,
        Action<Effect?, Slot, HitContext> onReachTarget,
        Func<IEnumerable<IEffectCallback>>? nodeEffectSetup)
    {
        this.onReachTarget = onReachTarget;
        this.nodeEffectSetup = nodeEffectSetup;
        // The query is evaluated here, so later changes on the board don't alter the list of
        // targets. Content covering four cells gives four targets, while a cell found twice gives
        // one.
        this.targets = [.. targets.SelectMany(content => content.slotModule.Slots()).Distinct()];
        hitContext = new HitContext(context, epicenter.Slots().Union(this.targets), HitReason.BombExplosion);
    }

    public void SetMixType(GameFeatures mixType) => _mixType = mixType;

    public override void Serialize(Writer writer)
    {
        writer.Write("explosion", explosion);
        writer.Write("nodeEffect", nodeEffect);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Deserialize("explosion", explosion);
        reader.Read("nodeEffect", ref nodeEffect);
    }

    protected override IEnumerator Hitting()
    {
        var field = Field;
        var start = epicenter.Position;
        Announce(field);
        if (string.IsNullOrEmpty(nodeEffect) || !field.simulation.AllowEffects())
        {
            // The cells are all pushed before the first action runs. The action gets null for the
            // effect, so handlers must accept that.
            foreach (var target in targets)
                field.Explode(target.position, explosion);
            foreach (var target in targets)
                onReachTarget(null, target, hitContext);
            yield break;
        }

        List<Node> flying = [];
        foreach (var target in targets)
        {
            // If waiting is allowed, one node starts per frame: ten targets take ten frames to
            // launch, and early nodes can land meanwhile.
            flying.Add(new Node(this, target, start));
            if (field.simulation.AllowToWait())
                yield return null;
        }

        while (true)
        {
            // HasArrived isn't a pure test, because it can hit the target itself. Without targets
            // the list is empty and the routine ends at once.
            flying.RemoveAll(node => node.HasArrived());
            if (flying.Count == 0)
                yield break;
            yield return null;
        }
    }

    void Announce(Field field)
    {
        try
        {
            if (_mixType != GameFeatures.DiscoBallToDiscoBall)
                field.Highlight(hitContext.group, epicenter.Slot()!);
        }
        catch (Exception failure)
        {
            // Only the highlight fails. The nodes must still fly, because otherwise the board would differ from the server's.
            Log.Exception(failure);
        }
    }

    sealed class Node
    {
        readonly NodeBombHit hit;
        readonly Slot target;
        readonly Effect? effect;
        bool _arrived;

        public Node(NodeBombHit hit, Slot target, Vector2 start)
        {
            this.hit = hit;
            this.target = target;
            IEffectCallback[] callbacks =
            [
                .. hit.nodeEffectSetup?.Invoke() ?? [],
                new CompleteCallback(() => _arrived = true),
                new NodeEffectItemProvider(target) { onReachTarget = Arrive },
            ];
            effect = Effect.Emit(hit.Field, hit.nodeEffect, start, callbacks);
        }

        /// <summary>
        /// Whether the node has reached its target. If the node's effect is missing or has ended too early, the target is hit now.
        /// </summary>
        public bool HasArrived()
        {
            // A missing effect gives null here, which is not true, so it counts as ended.
            if (!_arrived && effect?.IsAlive() != true)
                Arrive();
            return _arrived;
        }

        void Arrive()
        {
            // Set before the push and the action, so that later polls don't call Arrive again.
            _arrived = true;
            hit.Field.Explode(target.position, hit.explosion);
            hit.onReachTarget(effect, target, hit.hitContext);
        }
    }
}
