namespace Gemtide.Engine;

/// <param name="Position">The position in pixels from the window's lower left corner.</param>
/// <param name="Over">The object under the pointer now. A picture inside a button counts as the button.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta, bool IsDragging, SceneObject? Over)
{
    /// <summary>The pointer's position in the coordinates of <paramref name="frame"/>.</summary>
    public Vector2 In(Transform frame) => frame.ToLocal(Camera.Main?.ScreenToWorld(Position) ?? default).XY;
}

/// <summary>Marks components that handle a press: its beginning, its end or the whole click.</summary>
public interface IPressable;

public interface IPointerDown : IPressable
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>
/// OnPointerUp is called on the component that was pressed, even if the pointer is released elsewhere or the component is disabled by then.
/// </summary>
public interface IPointerUp : IPressable
{
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClick : IPressable
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IDragBegin
{
    void OnDragBegin(PointerEvent pointer);
}

public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IDragEnd
{
    void OnDragEnd(PointerEvent pointer);
}

public interface IWheel
{
    /// <param name="notches">How far the wheel was turned. Positive notches scroll towards the start of a list.</param>
    void OnWheel(float notches);
}
