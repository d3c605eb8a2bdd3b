namespace Zentro.Effects;

public sealed class FlyEffectInfo : Component
{
    public FloatRange speed = new(10);
    public float acceleration = 5;

    /// <summary>The effect's size, depending on how hard it turns: 0 is straight ahead, 1 a sharp turn.</summary>
    public Curve scale = new(new CurveKey(0, 1));

    public bool rotate;
}

public sealed class TransitionEffectInfo : Component
{
    public FloatRange speed = new(10);
    public FloatRange offsetDistace = new();
    public FloatRange offsetAngle = new();
    public EasingFunctions.Easing easing;

    /// <summary>The effect's size along its way. The curve's time is 0 at the start and 1 at the target.</summary>
    public Curve scale = new(new CurveKey(0, 1));

    public bool rotate;
}
