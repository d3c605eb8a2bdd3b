namespace Gemtide.Engine;

/// <param name="Position">Pixels from the lower left.</param>
/// <param name="Over">What is under the pointer now; a picture inside a button counts as the button.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta, bool IsDragging, SceneObject? Over)
{
    /// <summary>The position in an object's own frame.</summary>
    public Vector2 In(Transform frame) => frame.ToLocal(Camera.Main?.ScreenToWorld(Position) ?? default).XY;
}

/// <summary>Wants a press: any of down, up and click.</summary>
public interface IPressable;

public interface IPointerDown : IPressable
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Reaches whoever got the press, wherever it ends and even if it was disabled since.</summary>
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
    /// <param name="notches">Positive toward the start of a list.</param>
    void OnWheel(float notches);
}
