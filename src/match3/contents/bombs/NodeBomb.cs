/*
 * Picks chips of one colour as node targets, and gives a mix with another chip its own effect.
 * Alone, the bomb runs the base class's Exploding, which asks GetNodeTargets. For a mix,
 * PrepareMixWith must run before MixLogic, since it stores the second chip and initializes the hit
 * at that chip's place. Both ways share targetColor.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The colour bomb: it hits all chips of one colour.</summary>
public class NodeBomb : NodeBombBase, IMixableChip
{
    const float CopiesDelay = 0.2f;
    const float CopiesInterval = 0.1f;

    public ItemColorInfo targetColor = ItemColorInfo.None;

    Chip? secondMixChip;

    public int MixPriority { get; set; }

    protected IEnumerable<SlotContent> OtherDestroyables => this.field.slots.all.Values
        .Select(slot => slot.GetCurrentContent())
        .OfType<SlotContent>()
        .Where(content => content is IDestroyable && content != this);

    /// <summary>
    /// The strict comparison leaves out content born at matchDate or later.
    /// </summary>
    IEnumerable<SlotContent> OlderDestroyables => OtherDestroyables.Where(content => content.birthDate < gameplay.matchDate);

    public override IEnumerable<IEffectCallback> NodeEffectSetup() => [new NodeEffectLinearInterpolator(random.Range(3f, 9f), 0)];

    public override IEnumerable<SlotContent> GetNodeTargets() => OlderDestroyables.Where(TargetFilter);

    public virtual bool TargetFilter(SlotContent content)
    {
        // The first call without a colour draws one and stores it, so that the remaining contents
        // are tested against the same colour. Candidates hold one entry per cell: a colour on 10
        // cells has twice the entries of one on 5.
        if (targetColor == ItemColorInfo.None)
            targetColor = field.slots.all.Values
                .Select(slot => slot.visible && slot.GetCurrentContent() is IColored colored ? colored.colorInfo : ItemColorInfo.None)
                .Where(candidate => candidate.IsMatchableColor())
                .GetRandom(random);

        return content is IColored target && target.colorInfo.IsMatchWith(targetColor);
    }

    public void PrepareMixWith(Chip secondChip)
    {
        secondMixChip = secondChip;
        if (secondChip is IColored && secondChip.colorInfo.IsMatchableColor())
            targetColor = secondChip.colorInfo;
        hit.Initialize(secondChip.GetParent()!.GetTempModule(), context);
        secondChip.UseUp();
    }

    public IEnumerator MixLogic()
    {
        // The order of the cases counts: a bomb that also has a colour must reach the bomb case
        // before the colour case.
        yield return secondMixChip switch
        {
            NodeBombBase => SendNodes(OlderDestroyables, OnReachedTheTarget),
            BombChipBase bomb => SpreadCopies(bomb),
            IColored colored when colored.colorInfo.IsMatchableColor() => SendNodes(GetNodeTargets(), OnReachedTheTarget),
            _ => Destroying(),
        };

        if (!destroying)
            UseUp();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("MixPriority", MixPriority);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        MixPriority = reader.Read<int>("MixPriority");
    }

    IEnumerator SpreadCopies(BombChipBase bomb)
    {
        List<BombChipBase> copies = [];
        yield return SendNodes(GetNodeTargets().Where(target => target != bomb), (_, slot, _) => copies.Add(bomb.PlaceCopy(slot)));

        var blast = new HitContext(context, copies.SelectMany(copy => copy.slotModule.Slots()), HitReason.BombExplosion);
        // Three copies are hit after waits adding up to 0.2, 0.3 and 0.4, if none is lost before
        // its turn.
        for (var pause = CopiesDelay; copies.Count > 0; pause = CopiesInterval)
        {
            if (simulation.AllowToWait())
                yield return time.Wait(pause);

            // An earlier copy may have destroyed others by now, so the list is cleaned just before
            // the draw.
            copies.RemoveAll(copy => copy.destroying || !copy.IsAlive());
            if (copies.GetRandom(random) is not { } next)
                yield break;

            copies.Remove(next);
            next.HitAndScore(blast);
        }
    }
}
