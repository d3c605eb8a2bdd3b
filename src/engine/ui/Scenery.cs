namespace Gemtide.Engine;

/// <summary>
/// Widens its object to the window's edges. The object must fill its parent, and the parent must lie in the middle of the canvas.
/// </summary>
public sealed class Scenery : Component
{
    protected override void OnEnabled()
    {
        Screen.SizeChanged += Reach;
        Reach();
    }

    protected override void OnDisabled() => Screen.SizeChanged -= Reach;

    protected override void OnRectChanged()
    {
        if (IsActiveAndEnabled)
            Reach();
    }

    void Reach()
    {
        var beyond = Canvas.BeyondAround(Transform, Transform.Parent?.Object.Rect.Area.Width);
        (Rect.OffsetMin, Rect.OffsetMax) = (Rect.OffsetMin with { X = -beyond }, Rect.OffsetMax with { X = beyond });
    }
}
