using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The rainbow: it hits all chips of the symbol that the server has chosen.</summary>
public sealed class ColorNodeBomb : NodeBomb, IColored
{
    public override IEnumerable<IEffectCallback> NodeEffectSetup() => [new NodeEffectCurveInterpolator(random.Range(0.2f, 0.3f), 0, 0)];

    public override IEnumerable<SlotContent> GetNodeTargets() =>
        ClaimCoins() is { } record
            ? OtherDestroyables.Where(content => (int)content.SymbolType == (int)record.relatedSymbol)
            : [];
}
