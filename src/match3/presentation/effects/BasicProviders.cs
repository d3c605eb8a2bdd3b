/*
 * Provides the common kinds of effect logic: a clip, a sound, particles and recolouring.
 * EffectBody picks providers by IsSuitable, which looks for the needed component, and Effect runs
 * the chosen Logic routines in parallel and ends after the last one. A routine's length therefore
 * decides how long the effect stays.
 */
using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class AnimationEffectLogicProvider : IEffectLogicProvider
{
    const string awakeClip = "Start";

    /// <summary>
    /// Without an animator the left side is null, and comparing with true turns that into false.
    /// </summary>
    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<ContentAnimator>()?.HasClip(awakeClip) == true;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect) =>
        effect.body.Get<ContentAnimator>()!.PlayAndWait(awakeClip);
}

public sealed class SoundEffectLogicProvider : IEffectLogicProvider
{
    const string awakeClip = "Start";

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<ContentSound>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        // The routine ends without waiting for the sound, so the sound doesn't prolong the effect.
        effect.body.Get<ContentSound>()!.Play(awakeClip);
        yield break;
    }
}

public sealed class ParticlesEffectLogicProvider : IEffectLogicProvider
{
    public bool IsSuitable(EffectBody effectBody) => effectBody.GetInChildren<Particles>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        var systems = effect.body.GetAllInChildren<Particles>();
        foreach (var system in systems)
        {
            system.Emitting = true;
            system.Play();
        }

        // Stops when the last system has died out, or earlier if the effect itself is killed.
        while (effect.IsAlive() && systems.Exists(system => system.IsAlive))
            yield return null;

        foreach (var system in systems)
            system.Clear();
    }
}

public sealed class RepaintEffectLogicProvider : IEffectLogicProvider
{
    public bool IsSuitable(EffectBody effectBody) => effectBody.GetInChildren<Repaint>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        // Needs both the colour from the caller and a palette from the context; otherwise the
        // template keeps its colours.
        if (callbacks.Find<Callback>() is not { } callback || context.Get<ItemColorPalette>() is not { } palette)
            yield break;

        effect.body!.Object.Repaint(palette, callback.colorInfo);
        SetSpriteRepaint.Repaint(effect.body.Object, callback.colorInfo.ID);
    }

    public sealed record Callback(ItemColorInfo colorInfo) : IEffectCallback;
}
