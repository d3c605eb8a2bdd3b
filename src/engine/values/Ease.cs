/*
 * Maps progress from 0 to 1 onto an eased share, which Back and Elastic let overshoot. Apply has
 * formulas for the In curves and derives the Out and InOut curves from them by mirroring.
 */
namespace Gemtide.Engine;

/// <summary>
/// The order matters: Apply finds the In curve one place before Out and two before InOut. OutQuad
/// at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
/// </summary>
public enum Ease
{
    Linear, Step,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InBack, OutBack, InOutBack,
    OutElastic, OutBounce,
}

public static class Easing
{
    public static float Apply(this Ease ease, float t) => ease switch
    {
        _ when t >= 1 => 1,
        _ when t <= 0 => 0,
        Ease.Step => 0,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InBack => t * t * (2.70158f * t - 1.70158f),
        Ease.OutSine or Ease.OutQuad or Ease.OutCubic or Ease.OutBack => 1 - (ease - 1).Apply(1 - t),
        Ease.InOutSine or Ease.InOutQuad or Ease.InOutCubic or Ease.InOutBack =>
            t < 0.5f ? (ease - 2).Apply(2 * t) / 2 : 1 - (ease - 2).Apply(2 - 2 * t) / 2,
        Ease.OutElastic => MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1,
        Ease.OutBounce => Bounce(t * 2.75f),
        _ => t,
    };

    /// <summary>
    /// Four parabolas that meet at height 1, where t is 1, 2 and 2.5.
    /// </summary>
    static float Bounce(float t)
    {
        var (top, height) = t switch { < 1 => (0f, 0f), < 2 => (1.5f, 0.75f), < 2.5f => (2.25f, 0.9375f), _ => (2.625f, 0.984375f) };
        return (t - top) * (t - top) + height;
    }
}
