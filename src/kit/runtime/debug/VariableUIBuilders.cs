/*
 * Builds the control with which the debug panel edits a variable. The panel picks a builder by the
 * variable's type and hands it the untyped variable, which the generic base class casts and passes
 * on to the typed EmitMessage. Each EmitMessage loads the variable's current value into the row's
 * control before it connects the handler that writes edits back. All of this is repeated when the
 * panel refreshes, so controls and handlers from an earlier call may still be there.
 */
using System.Globalization;

namespace Zentro;

/// <summary>Makes the control that edits variables of one type. Subclasses are found automatically.</summary>
public abstract class VariableUIBuilder
{
    public abstract bool IsSuitableFor(Type variableType);

    public abstract MessageUI CastAndEmitMessage(DebugPanelEntryUI row, DebugVariable variable);

    protected static MessageUI EmitInput(DebugPanelEntryUI row, InputKind kind, string text, Action<string> onChange)
    {
        var view = row.EmitMessageUI("InputMessageUI");
        // Removes the handler of an earlier call before Kind and Text are assigned. Otherwise, an
        // assignment that raises Changed would pass the new text to the old handler.
        view.input!.Changed.Clear();
        (view.input.Kind, view.input.Text) = (kind, text);
        view.input.Changed.Set(onChange);
        return view;
    }
}

public abstract class VariableUIBuilder<T> : VariableUIBuilder
{
    /// <summary>
    /// The type must match exactly, which is what makes the cast in CastAndEmitMessage valid.
    /// </summary>
    public sealed override bool IsSuitableFor(Type variableType) => variableType == typeof(T);

    public sealed override MessageUI CastAndEmitMessage(DebugPanelEntryUI row, DebugVariable variable) =>
        EmitMessage(row, (DebugVariable<T>)variable);

    protected abstract MessageUI EmitMessage(DebugPanelEntryUI row, DebugVariable<T> variable);
}

public sealed class BoolVariableUIBuilder : VariableUIBuilder<bool>
{
    protected override MessageUI EmitMessage(DebugPanelEntryUI row, DebugVariable<bool> variable)
    {
        var view = row.EmitMessageUI("ToggleMessageUI");
        view.toggle!.SetSilently(variable.Get());
        view.toggle.Changed.Set(variable.Set);
        return view;
    }
}

public sealed class StringVariableUIBuilder : VariableUIBuilder<string>
{
    protected override MessageUI EmitMessage(DebugPanelEntryUI row, DebugVariable<string> variable) =>
        EmitInput(row, InputKind.Standard, variable.Get() ?? "", variable.Set);
}

public sealed class IntVariableUIBuilder() : NumberVariableUIBuilder<int>(InputKind.Integer);

public sealed class FloatVariableUIBuilder() : NumberVariableUIBuilder<float>(InputKind.Decimal);

/// <summary>Edits a number: with a slider if the variable has a range, otherwise with an input field.</summary>
public abstract class NumberVariableUIBuilder<T>(InputKind kind) : VariableUIBuilder<T> where T : INumber<T>
{
    protected override MessageUI EmitMessage(DebugPanelEntryUI row, DebugVariable<T> variable) => variable is DebugVariableRange<T> range
        ? EmitSlider(row, range)
        : EmitInput(row, kind, TextOf(variable), text =>
        {
            // Text that isn't a number, such as "-" while typing, leaves the variable as it was.
            // Both directions use the invariant culture, so 1.5 is shown and read as "1.5" under
            // any system language.
            if (T.TryParse(text, CultureInfo.InvariantCulture, out var value))
                variable.Set(value);
        });

    static string TextOf(DebugVariable<T> variable) => variable.Get().ToString(null, CultureInfo.InvariantCulture);

    MessageUI EmitSlider(DebugPanelEntryUI row, DebugVariableRange<T> range)
    {
        var view = row.EmitMessageUI("SliderMessageUI");
        var slider = view.slider!;
        (slider.Min, slider.Max) = (float.CreateChecked(range.min), float.CreateChecked(range.max));
        slider.WholeNumbers = kind == InputKind.Integer;
        slider.SetSilently(float.CreateChecked(range.Get()));
        view.label!.Text = TextOf(range);
        slider.Changed.Set(value =>
        {
            range.Set(T.CreateChecked(value));
            // Reads the variable back, so the label shows what the setter stored even if that
            // differs from the slider.
            view.label.Text = TextOf(range);
        });
        return view;
    }
}
