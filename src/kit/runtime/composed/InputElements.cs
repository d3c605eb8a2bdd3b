/*
 * Provides the page elements that take input. OnSetup connects each control to a method of its
 * element, which calls a public callback if one is set. The callback is looked up at the time of
 * the event, so a page can assign it after AddElement. Rollout clears it, so that a pooled element
 * doesn't call back into an earlier page.
 */
namespace Zentro.ComposedPages;

public sealed class ComposedButton : ComposedElement
{
    public Button button = null!;
    public Action? onClick;

    Label? label;

    public override void OnSetup() => button.SetAction(OnClick);

    public void OnClick() => onClick?.Invoke();

    public void SetLabel(string text) => (label ??= Object.GetInChildren<Label>())?.Text = text;

    public void SetInteractable(bool value) => button.interactable = value;

    public override void Rollout()
    {
        SetInteractable(true);
        SetLabel("");
        onClick = null;
    }
}

public sealed class ComposedSlider : ComposedElementTitled
{
    public Action<float>? onValueChanged;

    Slider slider = null!;

    public void SetRange(IntRange range, int current) => SetRange(range.Min, range.Max, current, wholeNumbers: true);

    public void SetRange(FloatRange range, float current) => SetRange(range.Min, range.Max, current, wholeNumbers: false);

    /// <summary>
    /// Rounds instead of cutting off, so 2.9999 gives 3.
    /// </summary>
    public int Int() => (int)MathF.Round(slider.Value);

    public float Float() => slider.Value;

    public void OnValueChanged(float value) => onValueChanged?.Invoke(value);

    public override void OnSetup() => slider.Changed.Set(OnValueChanged);

    public override void Rollout()
    {
        base.Rollout();
        onValueChanged = null;
    }

    /// <summary>
    /// Reports the present value whenever the slider is enabled, so a listener learns the starting
    /// value without a move by the player.
    /// </summary>
    protected override void OnEnabled() => slider.Changed.Invoke(slider.Value);

    /// <summary>
    /// The value is assigned last, when the new limits are already in place.
    /// </summary>
    void SetRange(float min, float max, float current, bool wholeNumbers)
    {
        (slider.WholeNumbers, slider.Min, slider.Max) = (wholeNumbers, min, max);
        slider.Value = current;
    }
}

public sealed class ComposedToggle : ComposedElementTitled
{
    public Action<bool>? onValueChanged;

    Toggle toggle = null!;
    ContentAnimator? animator;

    public bool GetValue() => toggle.IsOn;

    public void SetValue(bool value, bool withAnimation = false)
    {
        toggle.IsOn = value;
        Animate(value, immediate: !withAnimation);
    }

    public void Animate(bool value, bool immediate)
    {
        animator ??= Object.GetInChildren<ContentAnimator>();
        if (immediate)
            animator?.RewindEnd(value ? "On" : "Off");
        else
            animator?.Play(value ? "On" : "Off");
    }

    /// <summary>
    /// A change of the toggle is animated, while SetValue jumps to the end state unless asked
    /// otherwise.
    /// </summary>
    public void OnValueChanged(bool value)
    {
        onValueChanged?.Invoke(value);
        Animate(value, immediate: false);
    }

    public override void OnSetup()
    {
        // Starts from off before the handler is connected; the page sets its own value afterwards.
        SetValue(false);
        toggle.Changed.Set(OnValueChanged);
    }

    public override void Rollout()
    {
        base.Rollout();
        onValueChanged = null;
    }
}

public sealed class ComposedValueSelector : ComposedElementTitled
{
    public Action<int>? onSelect;

    Label valueLabel = null!;
    Button leftButton = null!;
    Button rightButton = null!;
    string[] values = [];

    public int currentID { get; private set; }

    /// <summary>
    /// The arrows are shown only if there is something to choose between. The label and currentID
    /// stay as they are, so call SetValue next.
    /// </summary>
    public void SetValues(IEnumerable<string>? values)
    {
        this.values = [.. values ?? []];
        leftButton.active = rightButton.active = this.values.Length > 1;
    }

    /// <summary>
    /// Limits the index to the list: with three values, 7 selects index 2. Unlike Select, it
    /// doesn't call onSelect.
    /// </summary>
    public void SetValue(int id)
    {
        if (values.Length == 0)
            return;
        currentID = Math.Clamp(id, 0, values.Length - 1);
        valueLabel.Text = values[currentID];
    }

    public void Select(int id)
    {
        SetValue(id);
        onSelect?.Invoke(id);
    }

    public void Left() => Turn(-1);

    public void Right() => Turn(1);

    public override void OnSetup()
    {
        leftButton.SetAction(Left);
        rightButton.SetAction(Right);
        valueLabel.Text = "";
    }

    public override void Rollout()
    {
        base.Rollout();
        (values, onSelect, currentID) = ([], null, 0);
    }

    void Turn(int step)
    {
        // The length is added because % keeps a negative sign. With three values, a step left from
        // 0 gives (0 - 1 + 3) % 3 = 2, and a step right from 2 gives 0. An empty list would mean
        // dividing by zero.
        if (values.Length > 0)
            Select((currentID + step + values.Length) % values.Length);
    }
}

public sealed class ComposedInputField : ComposedElementTitled
{
    public Action<string>? onValueChanged;

    TextField field = null!;

    public string GetText() => field.Text;

    public void SetText(string text) => field.Text = text;

    public void SetInputType(InputKind kind) => field.Kind = kind;

    public void OnValueChanged(string text) => onValueChanged?.Invoke(text);

    public override void OnSetup() => field.Changed.Set(OnValueChanged);

    public override void Rollout()
    {
        base.Rollout();
        SetInputType(InputKind.Standard);
        // The callback goes first, so that emptying the field isn't reported to the earlier page.
        onValueChanged = null;
        SetText("");
    }
}
