namespace Gemtide.Engine;

/// <summary>
/// For what comes in from beside the canvas: in a wide window it has further to go. Side is 1 or -1 while the object waits
/// out on the right or left, and 0 in its place.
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

    // By its anchors, since clips set the position.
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
