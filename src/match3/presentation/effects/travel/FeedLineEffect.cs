/*
 * Stretches a line from the effect, which stays in place, to a target. NodeEffect.Travel supplies
 * the moving end point; after that the logic waits as long as the callback's hold is true, then
 * plays the sound and clip for the line's end. Without a target provider or a ZLine2D it ends at
 * once.
 */
using System.Collections;
using Zentro.Shapes;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class FeedLineEffectTag : Component;

/// <summary>Draws a line that grows from the effect to its target, and stays there until Callback.hold is false.</summary>
public sealed class FeedLineEffect : IEffectLogicProvider
{
    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<FeedLineEffectTag>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        if (callbacks.Find<EffectTargetProvider>() is null || effect.body.GetInChildren<ZLine2D>() is not { } line)
            yield break;

        // The points are relative to the effect, which is why its position is subtracted from the
        // head below.
        line.SetPoints([Vector2.Zero, Vector2.Zero]);
        yield return NodeEffect.Travel(callbacks, effect.position, head =>
        {
            line.tileY = Vector2.Distance(effect.position, head);
            line.ChangePoint(1, head - effect.position);
        });

        var callback = callbacks.Find<Callback>();
        // Whoever passed the callback must set hold to false, or the line stays. Without a
        // callback there is no wait.
        while (callback is { hold: true })
            yield return null;

        effect.body.Get<ContentSound>()?.Play("Destroying");
        yield return effect.body.Get<ContentAnimator>()?.PlayAndWait("Destroying");
    }

    public sealed class Callback : IEffectCallback
    {
        public bool hold;
    }
}
