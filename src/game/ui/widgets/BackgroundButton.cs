namespace Vexo.UI;

/// <summary>
/// The dark area behind a panel, which closes the panel. It ignores clicks at first, because the second click of the double click that
/// opened the panel would close it.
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
