/*
 * Turns linear progress from 0 to 1 into eased progress, for animations and similar transitions.
 * Ease and Evaluate choose a curve by its enum value, and each curve can also be called directly.
 * The curves give 0 at 0 and 1 at 1, but the elastic ones can leave that range in between. The
 * polynomial curves don't clamp their input, so a caller that needs a bounded result must limit t
 * first.
 */
namespace Zentro;

public static class EasingFunctions
{
    public enum Easing
    {
        Linear,
        InQuad,
        OutQuad,
        InOutQuad,
        InCubic,
        OutCubic,
        InOutCubic,
        InQuart,
        OutQuart,
        InOutQuart,
        InQuint,
        OutQuint,
        InOutQuint,
        InElastic,
        OutElastic,
        InOutElastic,
    }

    public static float Ease(this float t, Easing type) => type.Evaluate(t);

    /// <summary>
    /// Linear has no case of its own: it shares the default with undefined enum values.
    /// </summary>
    public static float Evaluate(this Easing type, float t) => type switch
    {
        Easing.InQuad => InQuad(t),
        Easing.OutQuad => OutQuad(t),
        Easing.InOutQuad => InOutQuad(t),
        Easing.InCubic => InCubic(t),
        Easing.OutCubic => OutCubic(t),
        Easing.InOutCubic => InOutCubic(t),
        Easing.InQuart => InQuart(t),
        Easing.OutQuart => OutQuart(t),
        Easing.InOutQuart => InOutQuart(t),
        Easing.InQuint => InQuint(t),
        Easing.OutQuint => OutQuint(t),
        Easing.InOutQuint => InOutQuint(t),
        Easing.InElastic => InElastic(t),
        Easing.OutElastic => OutElastic(t),
        Easing.InOutElastic => InOutElastic(t),
        _ => Linear(t),
    };

    public static float Linear(float t) => t;

    public static float InQuad(float t) => t * t;

    public static float OutQuad(float t) => (2 - t) * t;

    /// <summary>
    /// The two halves meet at t = 0.5, where both formulas give 0.5.
    /// </summary>
    public static float InOutQuad(float t) => t < 0.5f ? 2 * t * t : (4 - 2 * t) * t - 1;

    public static float InCubic(float t) => t * t * t;

    /// <summary>
    /// The In curve turned by half a turn around (0.5, 0.5). An odd power keeps the minus sign of t
    /// - 1, so 1 is added: t = 0.5 gives -0.125 + 1 = 0.875.
    /// </summary>
    public static float OutCubic(float t) => InCubic(t - 1) + 1;

    public static float InOutCubic(float t) => t < 0.5f ? 4 * InCubic(t) : 4 * InCubic(t - 1) + 1;

    public static float InQuart(float t) => t * t * t * t;

    /// <summary>
    /// An even power loses the sign of t - 1, so it is subtracted from 1: t = 0.5 gives 1 - 0.0625
    /// = 0.9375.
    /// </summary>
    public static float OutQuart(float t) => 1 - InQuart(t - 1);

    /// <summary>
    /// The factor 8 brings each half to 0.5 in the middle, as 8 * 0.0625 = 0.5. The cubic and
    /// quintic curves use 4 and 16 for the same reason.
    /// </summary>
    public static float InOutQuart(float t) => t < 0.5f ? 8 * InQuart(t) : 1 - 8 * InQuart(t - 1);

    public static float InQuint(float t) => t * t * t * t * t;

    public static float OutQuint(float t) => InQuint(t - 1) + 1;

    public static float InOutQuint(float t) => t < 0.5f ? 16 * InQuint(t) : 16 * InQuint(t - 1) + 1;

    /// <summary>Unlike the usual curve of this name, this one swings most at the start and then less and less.</summary>
    public static float InElastic(float t) => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * ZMath.SinRad(2 * MathF.Tau * (t + 0.125f));

    /// <summary>
    /// The ends are returned exactly, because the formula gives only about 0.999 at t = 1. The
    /// curve overshoots on the way: t = 0.25 gives about 1.18.
    /// </summary>
    public static float OutElastic(float t) => t is 0 or 1 ? t : 1 + MathF.Pow(2, -10 * t) * ZMath.SinRad(2 * MathF.Tau * (t - 0.125f));

    public static float InOutElastic(float t)
    {
        if (t is <= 0 or >= 1)
            return t.Clamp01();
        // Maps t to -1 to 1, so that the swing grows up to the middle and fades after it. Both
        // branches give 0.5 at u = 0.
        var u = 2 * t - 1;
        return u < 0
            ? 0.5f * MathF.Pow(2, 10 * u) * ZMath.SinRad(MathF.Tau * (u + 0.225f) / 0.9f)
            : 1 + 0.5f * MathF.Pow(2, -10 * u) * ZMath.SinRad(MathF.Tau * (u - 0.225f) / 0.9f);
    }
}
