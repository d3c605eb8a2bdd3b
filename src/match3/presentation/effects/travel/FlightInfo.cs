namespace Zentro.Effects;

public sealed class FlyEffectInfo : Component
{
    public FloatRange speed = new(10);
    public float acceleration = 5;

    /// <summary>The size, from flying straight (0) to turning hard (1).</summary>
    public Curve scale = new(new CurveKey(0, 1));

    public bool rotate;
}

public sealed class TransitionEffectInfo : Component
{
    public FloatRange speed = new(10);
    public FloatRange offsetDistace = new();
    public FloatRange offsetAngle = new();
    public EasingFunctions.Easing easing;

    /// <summary>The size over the eased progress.</summary>
    public Curve scale = new(new CurveKey(0, 1));

    public bool rotate;
}
