/*
 * Turns a press or a drag into a number between Min and Max and shows it through Fill and Handle.
 * Pointer input goes through Value, which stores the number with SetSilently and raises Changed
 * only if the stored number differs. OnEnabled calls SetSilently again, to fit the old number to
 * the current limits and redraw.
 */
namespace Gemtide.Engine;

/// <summary>Lets the player choose a value by dragging. The smallest value is on the left.</summary>
public class Slider : Control, IDrag
{
    float _value;

    public Slider() => PressScale = 1;

    public Signal<float> Changed { get; } = new();
    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public bool WholeNumbers { get; set; }
    public Image? Fill { get; set; }
    public UiRect? Handle { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            var before = _value;
            SetSilently(value);
            if (_value != before)
                Changed.Invoke(_value);
        }
    }

    public float Share => Max > Min ? (_value - Min) / (Max - Min) : 0;

    public void SetSilently(float value)
    {
        _value = Math.Max(Min, Math.Min(WholeNumbers ? MathF.Round(value) : value, Max));
        Fill?.FillAmount = Share;
        Handle?.Set(Handle.AnchorMin with { X = Share }, Handle.AnchorMax with { X = Share }, Handle.AnchoredPosition, Handle.SizeDelta);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        // A quarter of the way from Min 10 to Max 20 gives 12.5. Past the ends the share leaves 0
        // to 1, and SetSilently limits the result.
        if (TakesInput)
            Value = float.Lerp(Min, Max, (pointer.In(Transform).X - Rect.Area.X) / Rect.Area.Width);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetSilently(_value);
    }
}
