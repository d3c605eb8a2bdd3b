/*
 * Turns one member of DevOptions into a working row. Show picks the control by the kind of member,
 * reveals it and connects it to DevOptions.Current through reflection. Nothing here hides a
 * control or removes a listener, so the template must hold the controls inactive, and each row
 * takes a single call of Show, as in DevConsole.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Vexo.App;

namespace Vexo.UI;

/// <summary>The row of one developer option, with a button, a switch, a field or a read-only value.</summary>
public sealed partial class DevOptionRow : Component
{
    const float RefreshSeconds = 0.25f;

    Label _name = null!;
    Label _value = null!;
    VexoButton _button = null!;
    VexoToggle _toggle = null!;
    TextField _field = null!;

    static DevOptions Options => DevOptions.Current;

    public void Show(MemberInfo option)
    {
        Object.Name = option.Name;
        // "loginType" becomes "Login Type", and "ShowHTTPLog" becomes "Show HTTP Log".
        _name.Text = char.ToUpperInvariant(option.Name[0]) + WordStart().Replace(option.Name, " ")[1..];
        // The order matters: a property without a public setter must be caught before the cases
        // that write to it.
        switch (option)
        {
            case MethodInfo action:
                // Action fits only a method with no parameters and no result; CreateDelegate
                // throws for another.
                Reveal(_button).AddListener(action.CreateDelegate<Action>(Options));
                break;
            case PropertyInfo { SetMethod: null or { IsPublic: false } } readOut:
                ShowReadOut(readOut);
                break;
            case PropertyInfo setting when setting.GetValue(Options) is bool isOn:
                // The state is set before the listener is added, so filling the row doesn't write
                // the setting.
                Reveal(_toggle).SetToggle(isOn);
                _toggle.AddListener(state => setting.SetValue(Options, state));
                break;
            case PropertyInfo { PropertyType.IsEnum: true } choice:
                ShowChoice(choice);
                break;
            case PropertyInfo entry:
                ShowField(entry);
                break;
        }
    }

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex WordStart();

    /// <summary>
    /// A null value gives an empty text. Trimming drops the line break that ends a numbered list.
    /// </summary>
    static string TextOf(PropertyInfo option) => $"{option.GetValue(Options)}".TrimEnd();

    static T Reveal<T>(T control) where T : Component
    {
        control.Object.SetActive(true);
        return control;
    }

    void ShowReadOut(PropertyInfo readOut)
    {
        Reveal(_value).Text = TextOf(readOut);
        Jobs.Repeat(RefreshSeconds, RefreshSeconds, Jobs.Endless, () => _value.Text = TextOf(readOut), this);
    }

    void ShowChoice(PropertyInfo choice)
    {
        var label = Reveal(_button).GetInChildren<Label>()!;
        var values = Enum.GetValues(choice.PropertyType);
        label.Text = TextOf(choice);
        _button.AddListener(() =>
        {
            // Steps to the next value and wraps around: with two values, index 1 gives (1 + 1) % 2
            // = 0. A value that isn't in the enum has index -1 and leads to the first.
            choice.SetValue(Options, values.GetValue((Array.IndexOf(values, choice.GetValue(Options)) + 1) % values.Length));
            label.Text = TextOf(choice);
        });
    }

    void ShowField(PropertyInfo entry)
    {
        var isNumber = entry.PropertyType == typeof(int);
        Reveal(_field).Kind = isNumber ? InputKind.Integer : InputKind.Standard;
        _field.Text = TextOf(entry);
        _field.EditEnded.Add(text =>
        {
            if (!isNumber)
                entry.SetValue(Options, text);
            else if (int.TryParse(text, out var number))
                entry.SetValue(Options, number);
            // Shows what the property really holds: 12000 typed for Multiplier comes back as 9999,
            // and text that isn't an integer gives way to the old number.
            _field.Text = TextOf(entry);
        });
    }
}
