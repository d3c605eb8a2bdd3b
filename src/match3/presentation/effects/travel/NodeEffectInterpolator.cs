using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>Computes how an effect moves towards its target in each frame. Every effect needs an instance of its own.</summary>
public abstract class NodeEffectInterpolator : IEffectCallback
{
    public virtual void SetInitialPosition(Vector2 position)
    {
    }

    public abstract void OnFrame();

    public abstract Vector2 GetNextPosition(Vector2 current, Vector2 target);
}

public sealed class NodeEffectLinearInterpolator(FloatRange speedRange, float acceleration) : NodeEffectInterpolator
{
    float speed = speedRange.min;

    public override void OnFrame() => speed = speedRange.Clamp(speed + acceleration * Time.Delta);

    public override Vector2 GetNextPosition(Vector2 current, Vector2 target) => current.MoveTowards(target, speed * Time.Delta);
}

/// <summary>Reaches the target after a fixed time, whatever the distance, on a curve that bends in the direction of <c>angle</c>.</summary>
public sealed class NodeEffectCurveInterpolator(float duration, float offset, float angle) : NodeEffectInterpolator
{
    readonly Vector2 _bow = new Vector2(offset, 0).Rotate(angle);
    float time = 1;
    Vector2 initialPosition;

    public override void SetInitialPosition(Vector2 position) => initialPosition = position;

    public override void OnFrame() => time = Math.Clamp(time - Time.Delta / duration, 0, 1);

    public override Vector2 GetNextPosition(Vector2 current, Vector2 target) => Vector2.Lerp(target + _bow * time, initialPosition, time);
}
