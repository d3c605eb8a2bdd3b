namespace Gemtide.Engine;

/// <summary>
/// For an object that waits beside the canvas. In a wide window the player would see it there, so it is moved further away.
/// </summary>
public sealed class Offstage : Component
{
    float _moved;

    /// <summary>1 while the object waits on the right, -1 while it waits on the left, and 0 while it is in its place.</summary>
    public float Side { get; set; }

    protected override void OnEnabled()
    {
        Screen.SizeChanged += Move;
        Move();
    }

    protected override void OnDisabled() => Screen.SizeChanged -= Move;

    protected override void OnFieldsChanged() => Move();

    // Moves the anchors and not the position, because animations would overwrite the position.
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
