/*
 * Binds a getter and a setter to a control of the debug panel. ViewName picks the template, Show
 * fills its control and hooks Changed, and from then on input flows back through Set. The value
 * itself is not kept here: each read goes through the getter.
 */
using System.Globalization;

namespace Zentro;

/// <summary>A value that can be edited in the debug panel.</summary>
public abstract class DebugVariable
{
    public abstract string ViewName { get; }

    public abstract Type GetVariableType();

    public abstract void Show(MessageUI view);
}

/// <summary>A switch for a flag, else a line to type into.</summary>
public class DebugVariable<T>(Func<T> get, Action<T> set) : DebugVariable where T : IParsable<T>
{
    /// <summary>
    /// The test is on the type argument, so DebugVariable&lt;bool&gt; gets the toggle and any other
    /// T the text field, unless a subclass overrides this.
    /// </summary>
    public override string ViewName => this is DebugVariable<bool> ? "ToggleMessageUI" : "InputMessageUI";

    protected string Text => Convert.ToString(Get(), CultureInfo.InvariantCulture) ?? "";

    public T Get() => get();

    public void Set(T value) => set(value);

    public override Type GetVariableType() => typeof(T);

    public override void Show(MessageUI view)
    {
        if (this is DebugVariable<bool> flag)
        {
            view.toggle!.SetSilently(flag.Get());
            view.toggle.Changed.Set(flag.Set);
            return;
        }

        var input = view.input!;
        // Cleared before Kind and Text are assigned, so that a handler set for an earlier variable
        // does not receive this one's text.
        input.Changed.Clear();
        input.Kind = Get() switch { int => InputKind.Integer, float => InputKind.Decimal, _ => InputKind.Standard };
        input.Text = Text;
        input.Changed.Set(Parse);
    }

    void Parse(string text)
    {
        // Text that does not parse, such as "abc" for an int, is dropped and the value stays. The
        // culture matches the one Text is written in.
        if (T.TryParse(text, CultureInfo.InvariantCulture, out var value))
            Set(value);
    }
}

/// <summary>A slider.</summary>
public sealed class DebugVariableRange<T>(Func<T> get, Action<T> set, T min, T max) : DebugVariable<T>(get, set) where T : INumber<T>
{
    public override string ViewName => "SliderMessageUI";

    public override void Show(MessageUI view)
    {
        var slider = view.slider!;
        (slider.Min, slider.Max, slider.WholeNumbers) = (float.CreateChecked(min), float.CreateChecked(max), min is int);
        slider.SetSilently(float.CreateChecked(Get()));
        view.label!.Text = Text;
        slider.Changed.Set(value =>
        {
            // Throws if the number does not fit T. The label is then read back through the getter,
            // so it shows what the setter kept.
            Set(T.CreateChecked(value));
            view.label.Text = Text;
        });
    }
}
