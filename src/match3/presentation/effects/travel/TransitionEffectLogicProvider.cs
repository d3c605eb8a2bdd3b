/*
 * Moves an effect from where it is to the callback's destination point. A random offset, chosen
 * once, is added to the destination and shrinks to zero as t rises to 1, which bends the path.
 * Easing shapes both place and size. After the loop come the exact end state, the hit sound and
 * clip, and last onComplete.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>Moves the effect on a curve to a fixed point, with easing.</summary>
public sealed class TransitionEffectLogicProvider : IEffectLogicProvider
{
    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<TransitionEffectInfo>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        var info = effect.body.Get<TransitionEffectInfo>()!;
        // Without a callback, the effect flies to the point (0, 0).
        var (setupBody, onComplete, destination) = callbacks.Find<Callback>() ?? new Callback(null, null, Vector2.Zero);
        setupBody?.Invoke(effect.body!);

        var start = effect.position;
        var offset = Vector2.UnitX.Rotate(effect.random.Range(info.offsetAngle)) * effect.random.Range(info.offsetDistace);
        // The share of the way covered per second: speed 10, distance 4 and an offset of length 1
        // give 2, so the flight takes half a second.
        var rate = effect.random.Range(info.speed) / (Vector2.Distance(start, destination) + offset.Length());
        for (var t = 0f; t < 1; t += effect.time.Delta * rate)
        {
            var eased = t.Ease(info.easing);
            // The clamp keeps an easing that overshoots from carrying the effect past the end of
            // the path; the size curve gets the unclamped value.
            var next = Vector2.Lerp(start, destination + offset * (1 - t), Math.Clamp(eased, 0, 1));
            // Needs the old position, so it must come before the assignment below.
            if (info.rotate)
                effect.direction = (next - effect.position).Angle();
            effect.position = next;
            effect.size = info.scale.Evaluate(eased);
            yield return null;
        }

        // The loop ends as soon as t reaches or passes 1, so the last frame shown may lie short of
        // the target.
        effect.position = destination;
        effect.size = info.scale.Evaluate(1);
        effect.body.Get<ContentSound>()?.Play("Hit");
        if (effect.body.Get<ContentAnimator>() is { } animator && animator.HasClip("Hit"))
            yield return animator.PlayAndWait("Hit");
        onComplete?.Invoke();
    }

    public sealed record Callback(Action<SpaceObject>? setupBody, Action? onComplete, Vector2 destinationPoint) : IEffectCallback;
}
