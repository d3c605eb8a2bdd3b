/*
 * Tints the parts of a destruction effect by the colour ID that a
 * RepaintEffectLogicProvider.Callback carries. The nested Provider accepts bodies that have this
 * component, calls Recolor and ends without waiting for a frame. Without such a callback, the
 * effect keeps the colours it has.
 */
using System.Collections;

namespace Zentro.Effects;

/// <summary>Gives the effect of a destroyed chip the chip's colour. The lists are in the order green, blue, red, yellow, purple.</summary>
public sealed class ChipDestroyEffectRecolor : Component
{
    Material[] _colorMaterials = [];
    Particles? _explodeParticleSystem;
    Particles? _destroyParticleSystem;
    SpriteRenderer? _destroyGlowSpriteRenderer;
    List<string> _colorsHex = ["25FF00", "008FFF", "FF0049", "FFC500", "FF2F91"];

    void Recolor(int colorID)
    {
        // An ID outside the list changes nothing; with the five default colours, 0 to 4 are valid.
        if (colorID < 0 || colorID >= _colorsHex.Count)
            return;

        var color = Color.Parse("#" + _colorsHex[colorID]);
        // There may be fewer materials than colours. The explosion then keeps its material, and
        // the other parts are still tinted.
        if (colorID < _colorMaterials.Length)
            _explodeParticleSystem?.Material = _colorMaterials[colorID];
        _destroyParticleSystem?.Color = color;
        // Takes over red, green and blue only, so the glow stays as transparent as it was.
        _destroyGlowSpriteRenderer?.Color = color with { A = _destroyGlowSpriteRenderer.Color.A };
    }

    public sealed class Provider : IEffectLogicProvider
    {
        public bool IsSuitable(EffectBody effectBody) => effectBody.Get<ChipDestroyEffectRecolor>() is not null;

        public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
        {
            if (callbacks.Find<RepaintEffectLogicProvider.Callback>() is { } repaint)
                effect.body.Get<ChipDestroyEffectRecolor>()!.Recolor(repaint.colorInfo.ID);
            yield break;
        }
    }
}
