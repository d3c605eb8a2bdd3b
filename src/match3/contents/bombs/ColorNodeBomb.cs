using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The rainbow chip: it hits the chips whose symbol the server named for it.</summary>
public sealed class ColorNodeBomb : NodeBomb, IColored
{
    public override IEnumerable<IEffectCallback> NodeEffectSetup() => [new NodeEffectCurveInterpolator(random.Range(0.2f, 0.3f), 0, 0)];

    public override IEnumerable<SlotContent> GetNodeTargets() =>
        ClaimCoins() is { } record
            ? OtherDestroyables.Where(content => (int)content.SymbolType == (int)record.relatedSymbol)
            : [];
}
