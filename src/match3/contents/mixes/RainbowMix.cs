/*
 * Turns the chips of one colour into copies of a special and sets them off. Prepare remembers the
 * special that was swapped with the rainbow. Logic gives a node hit its targets, picked by the
 * symbol in the server's record, and the hit calls OnReachedTheTarget for the cells it reaches.
 * There the old content makes way for the new one, which is then hit itself.
 */
using System.Collections;
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>
/// The mix of a rainbow with another special: all chips of a colour that the server has chosen turn into that special and go off. Two
/// rainbows remove all chips except card packs.
/// </summary>
public sealed class RainbowMix : ChipMix
{
    // In seconds: how long the player sees the new specials before the first goes off, and the pause before each of the others.
    const float ShowTime = 0.25f;
    const float Stagger = 0.04f;

    public string? nodeEffectName;

    readonly NodeBombHit hit = new();
    /// <summary>
    /// The symbol of the chip that isn't the rainbow. With two rainbows it goes unused, because
    /// OnReachedTheTarget has a case of its own for them.
    /// </summary>
    SymbolsType _partner;

    public override void Prepare(Chip centerChip, Chip secondChip)
    {
        _partner = (centerChip is ColorNodeBomb ? secondChip : centerChip).SymbolType;
        if (MixType == GameFeatures.DiscoBallToDiscoBall)
            EmitEffect("RainbowLarge_Effect", position);
        centerChip.UseUp();
        secondChip.UseUp();
    }

    public override IEnumerator Logic()
    {
        // The hit gets its slot and context before its targets and the mix type, and all three are
        // set before its Logic starts.
        hit.Initialize(slot.GetTempModule(), context);
        hit.Prepare(GetNodeTargets(), OnReachedTheTarget, null);
        hit.SetMixType(MixType);
        PlaySound("RainbowAndRainbowMixEffect");
        return hit.Logic();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("nodeEffectName", nodeEffectName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("nodeEffectName", ref nodeEffectName);
    }

    /// <summary>
    /// Indestructible content is left out even when all symbols are affected.
    /// </summary>
    static bool TargetFilter(SlotContent content, SymbolsType affected) =>
        !content.IsIndestructible && (affected == SymbolsType.All || affected == content.SymbolType);

    IEnumerable<SlotContent> GetNodeTargets()
    {
        // Without a record from the referee there is no colour to go by, so the hit gets no
        // targets.
        if (GetAffectedSymbolType() is not { } affected)
            return [];

        // Sorting by falling Y and then by rising X gives the targets a fixed order, whatever
        // order the dictionary has.
        return field.slots.all.Values
            .OrderByDescending(cell => cell.coordinate.Y)
            .ThenBy(cell => cell.coordinate.X)
            .Select(cell => cell.GetCurrentContent())
            .OfType<SlotContent>()
            .Where(content => content is IDestroyable && TargetFilter(content, affected));
    }

    SymbolsType? GetAffectedSymbolType()
    {
        if (field.referee.Claim(MixType) is not { } record)
            return null;
        return MixType == GameFeatures.DiscoBallToDiscoBall ? SymbolsType.All : (SymbolsType)record.relatedSymbol;
    }

    void OnReachedTheTarget(Effect? effect, Slot target, HitContext hitContext)
    {
        // The old content is used up before the new one fills the cell. This happens even if no
        // content can be created for the symbol below.
        target.GetCurrentContent()?.UseUp();
        // The place in the group drives both the direction of line specials and the delay.
        var index = Array.IndexOf(hitContext.group, target);
        // For a line special, index 0 becomes vertical, 1 horizontal, 2 vertical and so on. Other
        // specials are copied as they are.
        var symbol = MixType switch
        {
            GameFeatures.DiscoBallToDiscoBall => SymbolsType.InvisibleChip,
            GameFeatures.LineToDiscoBall => index % 2 == 1 ? SymbolsType.LineHorizontal : SymbolsType.LineVertical,
            _ => _partner,
        };
        if (Field.CreateSlotContentByType(symbol) is not { } content)
            return;

        content.emitType = EmitType.Generated;
        if (content is BombChipBase)
        {
            content.struckClip = "Converted";
            // The first special waits 0.25 s longer than usual, and the one with index 5 waits
            // 0.25 + 5 * 0.04 = 0.45 s longer, so they go off one after another.
            content.destroyingDelay += ShowTime + index * Stagger;
        }

        field.FillSlot(target, content);
        // An invisible chip is hit with the whole field as its group, the other contents with just
        // their own cell.
        IEnumerable<Slot> group = symbol == SymbolsType.InvisibleChip ? field.slots.all.Values : [target];
        content.HitAndScore(new HitContext(context, group, HitReason.Reaction));
    }
}
