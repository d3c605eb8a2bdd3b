/*
 * Edits a line of text with typed keys, in one field at a time. The static _focused names that
 * field; Focus sets it and subscribes to the key and pointer events, and EndEdit undoes both. Type
 * changes Text, whose setter redraws the label and raises Changed.
 */
namespace Gemtide.Engine;

public enum InputKind { Standard, Integer, Decimal }

/// <summary>A field for one line of text. The player taps it to type, and ends with Return, Escape or a tap elsewhere.</summary>
public class TextField : Control
{
    static TextField? _focused;

    public TextField() => PressScale = 1;

    internal static bool HasKeyboard => _focused is not null;

    public Signal<string> Changed { get; } = new();
    public Signal<string> EditEnded { get; } = new();

    /// <summary>Raised after EditEnded, if the player has pressed Return.</summary>
    public Signal<string> Submitted { get; } = new();

    public Label? Label { get; set; }
    public SceneObject? Placeholder { get; set; }
    public InputKind Kind { get; set; }
    public int MaxLength { get; set; } = 64;
    public bool IsFocused => ReferenceEquals(_focused, this);

    public string Text
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Show();
            Changed.Invoke(value);
        }
    } = "";

    public void Focus()
    {
        if (IsFocused || !TakesInput)
            return;
        // The previous field must end first: once _focused has changed, its EndEdit would return
        // early and leave it subscribed to the keys.
        _focused?.EndEdit();
        _focused = this;
        Input.Typed += Type;
        Pointer.Pressing += EndEdit;
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer) => Focus();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    protected override void OnDisabled() => EndEdit();

    void Type(char key)
    {
        if (key is '\r' or '\n')
        {
            // Text is read only after the handlers of EditEnded have run, so Submitted carries any
            // correction they make.
            EndEdit();
            Submitted.Invoke(Text);
        }
        else if (key == '\e')
            EndEdit();
        else if (key == '\b')
            Text = Text[..Math.Max(Text.Length - 1, 0)];
        else if (Text.Length < MaxLength && Accepts(key))
            Text += key;
    }

    /// <summary>
    /// Decimal lets the player type -1.5, while Integer refuses the point. Only typed keys are
    /// checked, not text assigned by code, and a lone minus sign is possible.
    /// </summary>
    bool Accepts(char key) => Kind == InputKind.Standard
        ? !char.IsControl(key)
        : char.IsAsciiDigit(key) || (key == '-' && Text == "") || (key == '.' && Kind == InputKind.Decimal && !Text.Contains('.'));

    void EndEdit()
    {
        if (!IsFocused)
            return;
        // Cleared before Show, so that the cursor mark goes, and before EditEnded, so that a
        // handler can focus a field again.
        _focused = null;
        Input.Typed -= Type;
        Pointer.Pressing -= EndEdit;
        Show();
        EditEnded.Invoke(Text);
    }

    void Show()
    {
        Label?.RichText = false;
        Label?.Text = IsFocused ? Text + "|" : Text;
        Placeholder?.SetActive(Text == "" && !IsFocused);
    }
}
