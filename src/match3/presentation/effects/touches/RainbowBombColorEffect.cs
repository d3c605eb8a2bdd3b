/*
 * Colours a ray's trail when its logic starts, and ends without waiting for a frame. The
 * NodeEffectItemProvider among the callbacks names the symbol type of its target, and
 * GetColorByType turns that into a colour. If the provider or the colour is missing, the trail
 * stays as it is; a target that is replaced during the flight doesn't change the colour again.
 */
using System.Collections;
using Vexo.Play;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class RainbowBombColorEffectTag : Component
{
    Trail _trailRenderer = null!;

    public void SetTrailRendererColor(Color color) => _trailRenderer.StartColor = _trailRenderer.EndColor = color;
}

/// <summary>Tints each ray of a rainbow bomb with the colour of the chip that the ray flies to.</summary>
public sealed class RainbowBombColorEffect : IEffectLogicProvider
{
    /// <summary>
    /// Null means that the trail isn't tinted. This covers SymbolsType.NONE, which GetTargetType
    /// returns if the target isn't a slot with a chip.
    /// </summary>
    public static Color? GetColorByType(SymbolsType symbol) => symbol switch
    {
        SymbolsType.Green => Color.Parse("#4BF32F"),
        SymbolsType.Blue => Color.Parse("#3BCDF5"),
        SymbolsType.Red => Color.Parse("#F33F3D"),
        SymbolsType.Yellow => Color.Parse("#F3DF2D"),
        SymbolsType.Purple => Color.Parse("#FF2F91"),
        SymbolsType.DiscoBall or SymbolsType.LineVertical or SymbolsType.Bomb or SymbolsType.LineHorizontal => Color.White,
        _ => null,
    };

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<RainbowBombColorEffectTag>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        if (callbacks.Find<NodeEffectItemProvider>() is { } target && GetColorByType(target.GetTargetType()) is { } color)
            effect.body.Get<RainbowBombColorEffectTag>()!.SetTrailRendererColor(color);
        yield break;
    }
}
