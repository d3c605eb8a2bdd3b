/*
 * Models one debug panel entry per kind of value: null, string, action, debug variable or anything
 * else. Update offers a message a new value; it answers false, and keeps what it had, when the
 * value is of another kind. Show then writes the current content into the parts of a MessageUI
 * made from the template that ViewName names.
 */
namespace Zentro;

/// <summary>The value of an entry of the debug panel, and how it is shown.</summary>
public interface IMessage
{
    /// <summary>The template of its view.</summary>
    string ViewName { get; }

    /// <returns>Whether this message has taken the value.</returns>
    bool Update(object? value);

    bool IsExtendable();

    /// <summary>Runs again whenever anything is logged.</summary>
    void Show(MessageUI view, Color groupColor, bool extendMode);
}

/// <summary>The view of a message; each template has only the parts that its kind needs.</summary>
public sealed class MessageUI : ContextedBehaviour, IReserved
{
    /// <summary>
    /// The messages use these parts without a null check, so a template must fill those its kind
    /// writes to. A DebugVariableRange, for one, needs both slider and label.
    /// </summary>
    public Label? label;
    public UiButton? button;
    public Toggle? toggle;
    public Slider? slider;
    public TextField? input;

    public void Rollout() { }
}

public abstract class PlainTextMessage : IMessage
{
    const int ShortText = 20;

    public string text { get; protected set; } = "";

    public string ViewName => "TextMessageUI";

    public abstract bool Update(object? value);

    /// <summary>
    /// A text of 20 characters is not extendable, one of 21 is.
    /// </summary>
    public virtual bool IsExtendable() => text.Length > ShortText;

    public virtual void Show(MessageUI view, Color groupColor, bool extendMode) =>
        Show(view, groupColor, extendMode ? text : Shortened(text));

    protected static void Show(MessageUI view, Color color, string shown) => (view.label!.Text, view.label.Color) = (shown, color);

    /// <summary>
    /// The limit passed is 60, three times the length from which a text counts as extendable. Line
    /// breaks become spaces to keep the short form on one line.
    /// </summary>
    protected static string Shortened(string text) => text.Ellipsis(3 * ShortText)!.Replace('\n', ' ');
}

public sealed class NullMessage : PlainTextMessage
{
    public NullMessage() => text = "null";

    public override bool Update(object? value) => value is null;
}

public sealed class TextMessage : PlainTextMessage
{
    public TextMessage(string text) => this.text = text;

    public override bool Update(object? value)
    {
        // Null or a value of another type leaves the old text in place.
        text = value as string ?? text;
        return value is string;
    }
}

public sealed class OtherMessage : PlainTextMessage
{
    readonly Type type;

    /// <summary>
    /// The text is taken now, so later changes inside the object show only after another Update.
    /// </summary>
    public OtherMessage(object value) => (type, text) = (value.GetType(), value.ToString() ?? "");

    public override bool Update(object? value)
    {
        // The type must match exactly, so a subclass is refused. Null has no type here and is
        // refused too.
        if (value?.GetType() != type)
            return false;

        text = value.ToString() ?? "";
        return true;
    }
}

public sealed class ActionMessage(Action action) : IMessage
{
    public Action action { get; private set; } = action;

    public string ViewName => "ActionMessageUI";

    public bool Update(object? value)
    {
        action = value as Action ?? action;
        return value is Action;
    }

    public bool IsExtendable() => false;

    /// <summary>
    /// Hands over the delegate held at this moment; an action taken by a later Update reaches the
    /// button with the next Show.
    /// </summary>
    public void Show(MessageUI view, Color groupColor, bool extendMode) => view.button!.Clicked.Set(action);
}

public sealed class DebugVariableMessage(DebugVariable variable) : IMessage
{
    public readonly DebugVariable variable = variable;

    public string ViewName => variable.ViewName;

    /// <summary>
    /// Compares references, so a second DebugVariable over the same getter is refused.
    /// </summary>
    public bool Update(object? value) => value == variable;

    public bool IsExtendable() => false;

    public void Show(MessageUI view, Color groupColor, bool extendMode) => variable.Show(view);
}
