/*
 * Moves an effect to a target that may itself move. Logic steps through Travel, which asks the
 * interpolator for each point and calls the emitter back, and then plays the ending and waits for
 * the longest trail.
 */
using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class NodeEffectTag : Component;

/// <summary>Carries the effect to its target, then lets its trails fade.</summary>
public sealed class NodeEffect : IEffectLogicProvider
{
    const float DefaultSpeed = 5;

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<NodeEffectTag>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        // Travel relies on this check, since it uses the provider without testing for null.
        if (callbacks.Find<EffectTargetProvider>() is null)
            yield break;

        foreach (var point in Travel(callbacks, effect.position))
        {
            effect.position = point;
            yield return null;
        }

        effect.body.Get<ContentAnimator>()?.Play("Destroying");
        effect.body.Get<ContentSound>()?.Play("Destroying");
        var trails = effect.body.GetAllInChildren<Trail>().FindAll(trail => trail.IsActiveAndEnabled);
        // Max would throw on an empty list.
        if (trails.Count > 0)
            yield return effect.time.Wait(trails.Max(trail => trail.Seconds));
    }

    /// <summary>One point a frame up to the target; tells the emitter of the arrival and of the end.</summary>
    internal static IEnumerable<Vector2> Travel(IEffectCallback[] callbacks, Vector2 point)
    {
        var target = callbacks.Find<EffectTargetProvider>()!;
        var interpolator = callbacks.Find<NodeEffectInterpolator>() ?? new NodeEffectLinearInterpolator(DefaultSpeed, 0);
        interpolator.SetInitialPosition(point);
        // The goal is read anew each frame. If the target is lost, the loop ends without
        // onReachTarget, but onComplete still runs.
        while (target.HasTarget())
        {
            var goal = target.GetPosition();
            interpolator.OnFrame();
            point = interpolator.GetNextPosition(point, goal);
            // The distance is squared, so 1e-10 means closer than 0.00001 units.
            var reached = Vector2.DistanceSquared(point, goal) < 1e-10f;
            if (reached)
                target.onReachTarget?.Invoke();
            yield return point;
            if (reached)
                break;
        }

        callbacks.Find<CompleteCallback>()?.onComplete?.Invoke();
    }
}
