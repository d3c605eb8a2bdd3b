/*
 * Blends all the layout values of its rectangle from those of two others. Setting Time stores the
 * clamped value and calls Refresh, which also runs when the component is enabled or its fields
 * change. A Time set while Refresh can't act is therefore kept and applied later.
 */
namespace Zentro;

/// <summary>
/// Places its rectangle between two of its siblings: at <see cref="rectStart"/> if <see cref="Time"/> is 0, and at <see cref="rectEnd"/> if
/// it is 1.
/// </summary>
public sealed class UiRectLerp : Component
{
    public UiRect? rectStart;
    public UiRect? rectEnd;
    public EasingFunctions.Easing easing;

    float time;

    public float Time
    {
        get => time;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (time == value)
                return;
            time = value;
            Refresh();
        }
    }

    public void Refresh()
    {
        // Anchors and offsets are relative to the parent, so blending them makes sense only if all
        // three rectangles share one.
        if (!IsActiveAndEnabled || !rectStart || !rectEnd || rectStart.Parent != Rect.Parent || rectEnd.Parent != Rect.Parent)
            return;

        // An easing may overshoot: a result of 1.1 counts as 1, so the rectangle never passes its
        // end.
        var share = Math.Clamp(easing.Evaluate(time), 0, 1);
        Rect.Pivot = Vector2.Lerp(rectStart.Pivot, rectEnd.Pivot, share);
        Rect.AnchorMin = Vector2.Lerp(rectStart.AnchorMin, rectEnd.AnchorMin, share);
        Rect.AnchorMax = Vector2.Lerp(rectStart.AnchorMax, rectEnd.AnchorMax, share);
        Rect.OffsetMin = Vector2.Lerp(rectStart.OffsetMin, rectEnd.OffsetMin, share);
        Rect.OffsetMax = Vector2.Lerp(rectStart.OffsetMax, rectEnd.OffsetMax, share);
        Rect.LocalRotation = Quaternion.Lerp(rectStart.LocalRotation, rectEnd.LocalRotation, share);
        Rect.LocalScale = Vector3.Lerp(rectStart.LocalScale, rectEnd.LocalScale, share);
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnFieldsChanged() => Refresh();
}
