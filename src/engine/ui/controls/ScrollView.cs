namespace Gemtide.Engine;

/// <summary>Shows a part of larger content, which the player scrolls by dragging or with the wheel.</summary>
public sealed class ScrollView : Graphic, IDragBegin, IDrag, IDragEnd, IWheel
{
    const float Friction = 4;
    const float RestSpeed = 5;
    const float Notch = 170;
    const float WheelPace = 18;

    Vector2 _velocity;
    float _wheelWay;
    float _height;
    bool _dragging;

    /// <summary>The content that is scrolled. If left out, it is the first child.</summary>
    public UiRect? Content { get; set; }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public Signal Scrolled { get; } = new();

    public void OnDragBegin(PointerEvent pointer) => (_dragging, _velocity, _wheelWay) = (true, default, 0);

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.In(Transform) - (pointer with { Position = pointer.Position - pointer.Delta }).In(Transform);
        _velocity = Vector2.Lerp(_velocity, way / Math.Max(Time.UnscaledDelta, 0.001f), 0.6f);
        ScrollBy(way);
    }

    public void OnDragEnd(PointerEvent pointer) => _dragging = false;

    public void OnWheel(float notches)
    {
        // If the wheel is turned against the direction in which the content still moves, that movement ends at once, so that the content
        // reacts immediately.
        var rest = _wheelWay * notches > 0 ? _wheelWay : 0;
        (_velocity, _wheelWay) = (default, rest + notches * Notch);
    }

    /// <summary>Scrolls this part of the content to the top of the view, or as close to it as the content allows.</summary>
    public void ScrollTo(UiRect part) => ScrollBy(new Vector2(0, Rect.Area.YMax - Transform.ToLocal(part.WorldArea.Max.XYZ).Y));

    /// <summary>Closes the gap that is left below the content when the content becomes shorter.</summary>
    public void KeepInside()
    {
        if (Content)
            ScrollBy(new Vector2(0, Math.Min(Rect.Area.Y - Content.LocalPosition.Y - Content.Area.Y, 0)));
    }

    protected override void OnStart() => Content ??= Transform.ChildCount > 0 ? (UiRect)Transform.Child(0) : null;

    protected override void OnDisabled() => (_dragging, _velocity, _wheelWay) = (false, default, 0);

    protected override void OnUpdate()
    {
        // If the view has grown, there may be a gap below the content.
        if (_height != Rect.Size.Y)
            KeepInside();
        _height = Rect.Size.Y;
        FollowWheel();
        if (_velocity.Length() < RestSpeed)
            return;
        _velocity *= MathF.Exp(-(_dragging ? 5 * Friction : Friction) * Time.UnscaledDelta);
        if (!_dragging)
            ScrollBy(_velocity * Time.UnscaledDelta);
    }

    internal override void Draw(Painter painter) { }

    void FollowWheel()
    {
        if (_wheelWay == 0)
            return;

        var step = Math.Abs(_wheelWay) < 1 ? _wheelWay : _wheelWay * (1 - MathF.Exp(-WheelPace * Time.UnscaledDelta));
        _wheelWay -= step;
        ScrollBy(Vertical ? new Vector2(0, -step) : new Vector2(step, 0));
    }

    void ScrollBy(Vector2 way)
    {
        if (!Content)
            return;
        var (window, at) = (Rect.Area, Content.LocalPosition.XY);
        var least = Vector2.Min(window.Max - (at + Content.Area.Max), Vector2.Zero);
        var most = Vector2.Max(window.Min - (at + Content.Area.Min), Vector2.Zero);
        way = Vector2.Clamp(way, least, most) * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        if (way == Vector2.Zero)
            return;

        Content.AnchoredPosition += way;
        Scrolled.Invoke();
    }
}
