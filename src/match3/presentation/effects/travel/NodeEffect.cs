using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class NodeEffectTag : Component;

/// <summary>Moves the effect to its target, then lets its trails fade out.</summary>
public sealed class NodeEffect : IEffectLogicProvider
{
    const float DefaultSpeed = 5;

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<NodeEffectTag>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        if (callbacks.Find<EffectTargetProvider>() is null)
            yield break;

        yield return Travel(callbacks, effect.position, point => effect.position = point);
        effect.body.Get<ContentAnimator>()?.Play("Destroying");
        effect.body.Get<ContentSound>()?.Play("Destroying");
        var fading = 0f;
        foreach (var trail in effect.body.GetAllInChildren<Trail>())
            if (trail.IsActiveAndEnabled)
                fading = MathF.Max(fading, trail.Seconds);
        if (fading > 0)
            yield return effect.time.Wait(fading);
    }

    /// <summary>
    /// Calls <paramref name="show"/> with a new point in every frame until the target is reached, and then calls onReachTarget. Calls
    /// onComplete in any case, even if the target has vanished on the way.
    /// </summary>
    internal static IEnumerator Travel(IEffectCallback[] callbacks, Vector2 point, Action<Vector2> show)
    {
        var target = callbacks.Find<EffectTargetProvider>()!;
        var interpolator = callbacks.Find<NodeEffectInterpolator>() ?? new NodeEffectLinearInterpolator(DefaultSpeed, 0);
        interpolator.SetInitialPosition(point);
        while (target.HasTarget())
        {
            var goal = target.GetPosition();
            interpolator.OnFrame();
            point = interpolator.GetNextPosition(point, goal);
            show(point);
            if (Vector2.DistanceSquared(point, goal) < 1e-10f)
            {
                target.onReachTarget?.Invoke();
                break;
            }

            yield return null;
        }

        callbacks.Find<CompleteCallback>()?.onComplete?.Invoke();
    }
}
