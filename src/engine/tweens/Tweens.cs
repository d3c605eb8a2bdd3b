/*
 * Builds tweens for properties of transforms, rectangles, images and components with an alpha.
 * Each extension method gives From a reader and a writer for its property. From hands them to
 * Tween.Start with the target as owner, so the tween stops once the target is destroyed.
 */
namespace Gemtide.Engine;

public interface IHasAlpha
{
    float Alpha { get; set; }
}

/// <summary>Each method tweens one property to the given value, from the value that the property has when the tween starts.</summary>
public static class Tweens
{
    public static Tween TweenPosition(this Transform target, Vector3 to, float seconds) =>
        From(() => target.Position, seconds, target, (from, t) => target.Position = Vector3.Lerp(from, to, t));

    public static Tween TweenLocalPosition(this Transform target, Vector3 to, float seconds) =>
        From(() => target.LocalPosition, seconds, target, (from, t) => target.LocalPosition = Vector3.Lerp(from, to, t));

    public static Tween TweenScale(this Transform target, Vector3 to, float seconds) =>
        From(() => target.LocalScale, seconds, target, (from, t) => target.LocalScale = Vector3.Lerp(from, to, t));

    /// <summary>
    /// Scales all three axes to the same value, Z included.
    /// </summary>
    public static Tween TweenScale(this Transform target, float to, float seconds) => target.TweenScale(new Vector3(to), seconds);

    /// <summary>For whole turns, the angle may be more than 360 degrees.</summary>
    public static Tween TweenAngle(this Transform target, float to, float seconds) =>
        From(() => target.LocalAngle, seconds, target, (from, t) => target.LocalAngle = float.Lerp(from, to, t));

    /// <summary>
    /// Offstage shifts the anchors instead, so both can act on one object.
    /// </summary>
    public static Tween TweenAnchoredPosition(this UiRect target, Vector2 to, float seconds) =>
        From(() => target.AnchoredPosition, seconds, target, (from, t) => target.AnchoredPosition = Vector2.Lerp(from, to, t));

    /// <summary>
    /// The target must be a component because it also becomes the tween's owner.
    /// </summary>
    public static Tween TweenAlpha<T>(this T target, float to, float seconds) where T : Component, IHasAlpha =>
        From(() => target.Alpha, seconds, target, (from, t) => target.Alpha = float.Lerp(from, to, t));

    public static Tween TweenFill(this Image target, float to, float seconds) =>
        From(() => target.FillAmount, seconds, target, (from, t) => target.FillAmount = float.Lerp(from, to, t));

    static Tween From<T>(Func<T> read, float seconds, EngineObject target, Action<T, float> apply) =>
        Tween.Start(seconds, target, () =>
        {
            // Tween keeps the returned action, so a Restart begins at this same value again, not
            // at the current one: a fade from 1 to 0 jumps back to 1.
            var from = read();
            return share => apply(from, share);
        });
}
