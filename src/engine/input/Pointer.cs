/*
 * Finds what lies under the mouse and calls the handlers there. Input passes its touch to Deliver,
 * which looks for the topmost graphic and then branches by phase into Press, Move or Release.
 * Press stores the receivers in _pressed and _dragged, and the later phases use these instead of
 * searching again, so a drag stays with its object when the mouse leaves it. Wheel turns and
 * hotkeys search in the same way but leave the stored press alone.
 */
namespace Gemtide.Engine;

/// <summary>
/// Sends presses, drags and turns of the wheel to the object under the mouse, or to its nearest parent that handles them.
/// </summary>
public static class Pointer
{
    const float DragThreshold = 0.01f;
    const float DoubleClickSeconds = 0.35f;

    static readonly DrawOrder Order = new();
    static SceneObject? _pressed;
    static SceneObject? _dragged;
    static Graphic? _hit;
    static Vector2 _pressedAt;
    static bool _dragging;
    static (SceneObject? On, Vector2 At, double Until) _click;
    static bool _isStray;

    /// <summary>If false, the interface ignores new presses. What lies behind it doesn't get them either.</summary>
    public static bool Enabled { get; set; } = true;

    internal static event Action? Pressing;

    /// <summary>
    /// _hit outlives the touch that set it, so it counts only while there is a touch. A stray click
    /// counts as over the interface even if nothing is hit.
    /// </summary>
    public static bool IsOverUi(int fingerId = 0) => fingerId == 0 && !Input.Touches.IsEmpty && (_hit is not null || _isStray);

    internal static Graphic? HitAt(Vector2 pixel) =>
        Camera.Main is { } camera ? TopmostAt(pixel, Order.Build(camera), camera) : null;

    /// <summary>Returns the middle, in pixels, of the topmost object with this hotkey. Skips objects whose middle is covered.</summary>
    internal static Vector2? FindHotkey(Key key)
    {
        if (Camera.Main is not { } camera)
            return null;

        var entries = Order.Build(camera);
        for (var i = entries.Length - 1; i >= 0; i--)
        {
            var target = Nearest<IPressable>(entries[i].Renderer as Graphic);
            if (target?.Components.Any(component => component is Hotkey { IsRunning: true } hotkey && hotkey.Key == key) != true)
                continue;
            var middle = camera.WorldToScreen(target.Rect.WorldArea.Center.XYZ);
            // A label without handlers may be the topmost graphic here. Nearest climbs from it to
            // its button, so a button's own parts don't count as cover.
            if (Nearest<IPressable>(TopmostAt(middle, entries, camera)) == target)
                return middle;
        }
        return null;
    }

    internal static void Deliver(Touch touch)
    {
        if (touch.Phase == TouchPhase.Stationary)
            return;

        _hit = HitAt(touch.Position);
        var pointer = new PointerEvent(touch.Position, touch.Delta, _dragging, Nearest<IPressable>(_hit) ?? _hit?.Object);
        if (touch.Phase == TouchPhase.Began)
            Press(pointer);
        else if (touch.Phase == TouchPhase.Moved)
            Move(pointer);
        else
            Release(pointer, counts: touch.Phase == TouchPhase.Ended);
    }

    internal static void TurnWheel(Vector2 pixel, float notches)
    {
        if (Enabled)
            Send<IWheel>(Nearest<IWheel>(HitAt(pixel)), default, (target, _) => target.OnWheel(notches));
    }

    internal static void Clear()
    {
        _pressed = null;
        _dragged = null;
        _hit = null;
        _dragging = false;
        _click = default;
        _isStray = false;
        Enabled = true;
    }

    static Graphic? TopmostAt(Vector2 pixel, ReadOnlySpan<DrawOrder.Entry> entries, Camera camera)
    {
        var point = camera.ScreenToWorld(pixel);
        for (var i = entries.Length - 1; i >= 0; i--)
            if (entries[i] is { PassesTaps: false, Renderer: Graphic { TakesTaps: true } graphic } entry
                && Order.Masks[entry.Mask].Area.Contains(pixel) && Covers(graphic, point))
                return graphic;
        return null;
    }

    static bool Covers(Graphic graphic, Vector3 point)
    {
        // A negative inset widens the area: a TapMargin of 10 adds 10 on each side. An object
        // scaled to zero covers nothing, and ToLocal isn't called for it.
        var (scale, margin) = (graphic.Transform.WorldScale, -graphic.TapMargin);
        var area = graphic.Rect.Area.Inset(new Edges(margin, margin, margin, margin));
        return scale.X * scale.Y != 0 && area.Contains(graphic.Transform.ToLocal(point).XY);
    }

    // True for the second click of a double click if the first made its target disappear. The second mustn't hit what lay behind the
    // target.
    static bool IsStray(Vector2 at) => _click.On is { ActiveInHierarchy: false } && !Time.HasReached(_click.Until)
        && Vector2.Distance(at, _click.At) < DragThreshold * Screen.Height;

    static void Press(PointerEvent pointer)
    {
        // Returning early leaves _pressed and _dragged null, as the last release left them, so the
        // rest of this click reaches no handler.
        _isStray = IsStray(pointer.Position);
        if (_isStray)
            return;

        Guarded.Each(Pressing);
        // Checked only after Pressing, so one of its handlers can still stop this press by
        // clearing Enabled.
        if (!Enabled)
            return;
        (_pressed, _dragged, _pressedAt) = (Nearest<IPressable>(_hit), Nearest<IDrag>(_hit), pointer.Position);
        Send<IPointerDown>(_pressed, pointer, static (target, e) => target.OnPointerDown(e));
    }

    static void Move(PointerEvent pointer)
    {
        // The distance counts from the press, not from the last move, so slow drags start too.
        // Once begun, a drag goes on even back at its starting point.
        if (!_dragged || (!_dragging && Vector2.Distance(pointer.Position, _pressedAt) < DragThreshold * Screen.Height))
            return;

        pointer = pointer with { IsDragging = true };
        if (!_dragging)
            Send<IDragBegin>(_dragged, pointer, static (target, e) => target.OnDragBegin(e));
        _dragging = true;
        Send<IDrag>(_dragged, pointer, static (target, e) => target.OnDrag(e));
    }

    static void Release(PointerEvent pointer, bool counts)
    {
        // Copies are taken before any handler runs, so OnDragEnd still finds its target if
        // OnPointerUp leads to Clear.
        var (pressed, dragged) = (_pressed, _dragging ? _dragged : null);
        (_pressed, _dragged, _dragging) = (null, null, false);
        // Without Over, a cancelled touch can't match the pressed object, which then gets
        // OnPointerUp but no click.
        if (!counts)
            pointer = pointer with { Over = null };

        Send<IPointerUp>(pressed, pointer, static (target, e) => target.OnPointerUp(e), evenIfDisabled: true);
        // A drag that has begun rules out the click, so pulling a list by one of its buttons
        // doesn't click the button.
        if (Enabled && dragged is null && ReferenceEquals(pointer.Over, pressed))
        {
            _click = (pressed, pointer.Position, Time.Exact + DoubleClickSeconds);
            Send<IPointerClick>(pressed, pointer, static (target, e) => target.OnPointerClick(e));
        }
        Send<IDragEnd>(dragged, pointer, static (target, e) => target.OnDragEnd(e), evenIfDisabled: true);
    }

    static SceneObject? Nearest<T>(Graphic? from)
    {
        for (var at = from?.Transform; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is T && component.IsRunning)
                    return at.Object;
        return null;
    }

    /// <summary>
    /// IsRunning is read right before each call, so a handler can switch off those after it. With
    /// evenIfDisabled, disabled components are called too, but doomed ones aren't. A null object
    /// gets nothing.
    /// </summary>
    static void Send<T>(SceneObject? to, PointerEvent pointer, Action<T, PointerEvent> deliver, bool evenIfDisabled = false)
    {
        foreach (var component in to?.Components ?? [])
            if (component is T target && (evenIfDisabled ? !component.IsDoomed : component.IsRunning))
                Guarded.Run((target, pointer, deliver), static call => call.deliver(call.target, call.pointer));
    }
}
