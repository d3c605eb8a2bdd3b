namespace Gemtide.Engine;

/// <summary>
/// For objects that come in from the side of the canvas: in a wide window, they must start further away. Side is 1 or -1 while the object
/// waits on the right or left, and 0 while it is in its place.
/// </summary>
public sealed class Offstage : Component
{
    float _moved;

    public float Side { get; set; }

    protected override void OnEnabled()
    {
        Screen.SizeChanged += Move;
        Move();
    }

    protected override void OnDisabled() => Screen.SizeChanged -= Move;

    protected override void OnFieldsChanged() => Move();

    // Moves the anchors, because clips set the position.
    void Move()
    {
        var width = Transform.Parent?.Object.Rect.Area.Width ?? 0;
        var away = width > 0 ? Side * Canvas.BeyondAround(Transform) / width : 0;
        if (away == _moved)
            return;
        var step = new Vector2(away - _moved, 0);
        _moved = away;
        (Rect.AnchorMin, Rect.AnchorMax) = (Rect.AnchorMin + step, Rect.AnchorMax + step);
    }
}
