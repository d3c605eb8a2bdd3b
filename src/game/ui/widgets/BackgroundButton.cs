namespace Vexo.UI;

/// <summary>The dim behind a panel. It is deaf at first, or the second click of a double click would close what the first opened.</summary>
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
