/*
 * Flips between on and off at a click and shows the mark that matches. The setter of IsOn skips an
 * equal value, and otherwise updates the marks through SetSilently before it raises Changed.
 * OnEnabled uses SetSilently too, so enabling raises nothing.
 */
namespace Gemtide.Engine;

public class Toggle : Control, IPointerClick
{
    bool _isOn;

    public Signal<bool> Changed { get; } = new();

    /// <summary>The object that is shown while the toggle is on.</summary>
    public SceneObject? OnMark { get; set; }

    public SceneObject? OffMark { get; set; }

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            SetSilently(value);
            Changed.Invoke(value);
        }
    }

    public void SetSilently(bool isOn)
    {
        _isOn = isOn;
        OnMark?.SetActive(isOn);
        OffMark?.SetActive(!isOn);
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (TakesInput)
            IsOn = !IsOn;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetSilently(_isOn);
    }
}
