namespace Vexo.UI;

/// <summary>
/// The dark area behind a panel. A click on it closes the panel. Clicks in the first moment are ignored, so that a double click on the
/// button that opens the panel doesn't close it again.
/// </summary>
public sealed class BackgroundButton : VexoButton
{
    const float DeafSeconds = 0.4f;

    float _awakeSince;

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (Time.UnscaledNow - _awakeSince >= DeafSeconds)
            base.OnPointerClick(pointer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _awakeSince = Time.UnscaledNow;
    }

    protected override void OnStateChanged(ControlState state)
    {
        base.OnStateChanged(state);
        _awakeSince = state == ControlState.Disabled ? float.MaxValue : Math.Min(_awakeSince, Time.UnscaledNow);
    }
}
