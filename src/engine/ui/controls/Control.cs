namespace Gemtide.Engine;

public enum ControlState { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 }

/// <summary>Something that the player can press, such as a button.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp
{
    Tween? _press;
    Vector3 _restScale;
    Color? _restColor;
    bool _pressed;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    } = true;

    /// <summary>The graphic that is dimmed while the control isn't interactable.</summary>
    public Graphic? Target { get; set; }

    public Color DisabledTint { get; set; } = new(0.72f, 0.7f, 0.82f);

    /// <summary>The control's size while it is pressed, as a share of its normal size.</summary>
    public float PressScale { get; set; } = 0.94f;

    public ControlState State { get; private set; }

    /// <summary>
    /// Whether <see cref="Interactable"/> is true for the control, and for all enabled CanvasGroups on its object and above it in the tree.
    /// </summary>
    public bool IsInteractable
    {
        get
        {
            for (var at = Transform; at is not null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            return Interactable;
        }
    }

    protected bool TakesInput => IsRunning && IsInteractable;

    public virtual void OnPointerDown(PointerEvent pointer) => Press(TakesInput);

    public virtual void OnPointerUp(PointerEvent pointer) => Press(false);

    protected override void OnEnabled() => ShowState();

    protected override void OnDisabled() => Press(false);

    protected virtual void OnStateChanged(ControlState state)
    {
        if (!Target)
            return;
        if (state == ControlState.Disabled)
            Target.Color = (_restColor ??= Target.Color) * DisabledTint;
        else
            (Target.Color, _restColor) = (_restColor ?? Target.Color, null);
    }

    internal void ShowState()
    {
        if (!Object.ActiveInHierarchy)
            return;
        var state = !IsInteractable ? ControlState.Disabled : _pressed ? ControlState.Pressed : ControlState.Normal;
        if (state != State)
            OnStateChanged(State = state);
    }

    void Press(bool pressed)
    {
        if (_pressed == pressed)
            return;
        _pressed = pressed;
        ShowState();
        if (PressScale == 1)
            return;

        if (pressed && _press is not { IsDone: false })
            _restScale = Transform.LocalScale;
        _press?.Kill();
        _press = pressed
            ? Transform.TweenScale(_restScale * PressScale, 0.06f)
            : Transform.TweenScale(_restScale, 0.15f).WithEase(Ease.OutBack);
    }
}
