using System.Globalization;
using System.Reflection;

namespace Zentro;

/// <summary>
/// A clip animates one of the values below, and this component copies it to a member that clips can't animate directly, such as a field of
/// a struct.
/// </summary>
public sealed class AnimationValueSetter : Component
{
    public readonly Signal onSetValue = new();

    /// <summary>The object whose component is changed; if null, this component's own object.</summary>
    public SceneObject? target;
    public string targetComponent = "";
    public string[] path = [];

    public float valueFloat;
    public bool valueBool;
    public Color valueColor;

    (float, bool, Color)? _passedOn;

    protected override void OnFieldsChanged()
    {
        if (_passedOn == (valueFloat, valueBool, valueColor))
            return;
        _passedOn = (valueFloat, valueBool, valueColor);

        var component = (target ? target : Object).GetAll<Component>().Find(found => found.GetType().Name == targetComponent);
        if (TryWrite(component, path))
            onSetValue.Invoke();
        else
            Log.Error($"{Name} finds no number, flag or colour at {targetComponent}.{path.Join(".")}");
    }

    bool TryWrite(object? owner, ReadOnlySpan<string> names)
    {
        if (owner is null || names.IsEmpty)
            return false;

        var member = owner.GetType().GetMemberDeep<MemberInfo>(names[0]);
        var value = (member as FieldInfo)?.GetValue(owner) ?? (member as PropertyInfo)?.GetValue(owner);
        if (names.Length == 1 ? (value = ValueLike(value)) is null : !TryWrite(value, names[1..]))
            return false;

        // Writes either the new value itself or a struct that contains it. A struct is read as a copy, so the changed copy must be written
        // back.
        if (value is ValueType)
        {
            (member as FieldInfo)?.SetValue(owner, value);
            (member as PropertyInfo)?.SetValue(owner, value);
        }
        return true;
    }

    object? ValueLike(object? present) => present switch
    {
        bool => valueBool,
        Color => valueColor,
        Color32 => (Color32)valueColor,
        not (null or Enum) when present.GetType().IsNumericType() =>
            Convert.ChangeType(valueFloat, present.GetType(), CultureInfo.InvariantCulture),
        _ => null,
    };
}
