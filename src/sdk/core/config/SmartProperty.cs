/*
 * Wraps a value so that listeners hear of its changes through typed or untyped interfaces. Setting
 * Value stores it with Update and, if it differs, raises the events with SendUpdateEvent. Both
 * steps are public, so a caller such as PropertyTree can store many values first and announce them
 * afterwards.
 */
namespace Pelagon;

[FormerlyKnownAs("Pelagon.Data.ISmartProperty")]
public interface ISmartProperty
{
    event Action<ISmartProperty>? ValueChanged;

    object? Value { get; set; }
}

public interface IReadonlySmartProperty<out T>
{
    event Action<T?>? ValueChanged;

    T? Value { get; }
}

[FormerlyKnownAs("Pelagon.Data.ISmartProperty`1")]
public interface ISmartProperty<T>
{
    event Action<T?>? ValueChanged;
    event Action<T?, T?>? ValueChangedFrom;

    T? Value { get; set; }
}

/// <summary>A value that raises events when it changes.</summary>
[FormerlyKnownAs("Pelagon.SmartProperty")]
public class SmartProperty<T>(T? value = default) : ISmartProperty, ISmartProperty<T>, IReadonlySmartProperty<T>
{
    T? _storedValue = value;

    public event Action<T?>? ValueChanged;

    /// <summary>Raised with the new value and the previous one.</summary>
    public event Action<T?, T?>? ValueChangedFrom;

    /// <summary>
    /// Explicit, because the typed event has the same name; its listeners are kept in the private
    /// event below.
    /// </summary>
    event Action<ISmartProperty>? ISmartProperty.ValueChanged
    {
        add => SmartPropertyValueChanged += value;
        remove => SmartPropertyValueChanged -= value;
    }

    event Action<ISmartProperty>? SmartPropertyValueChanged;

    public T? Value
    {
        get => _storedValue;
        set
        {
            // Read before Update overwrites it, since ValueChangedFrom needs it. Setting 5 over 5
            // raises nothing.
            var previous = _storedValue;
            if (Update(value))
                SendUpdateEvent(previous);
        }
    }

    public object? ContentObject => _storedValue;

    object? ISmartProperty.Value
    {
        get => Value;
        set => Value = (T?)value;
    }

    public static implicit operator T?(SmartProperty<T>? property) => property is null ? default : property.Value;

    public static implicit operator SmartProperty<T>(T value) => new(value);

    /// <summary>Stores the value without raising events. Returns true if it differs from the previous one.</summary>
    public bool Update(T? value)
    {
        if (EqualityComparer<T>.Default.Equals(_storedValue, value))
            return false;
        _storedValue = value;
        return true;
    }

    /// <summary>
    /// ValueChange comes first, so a subclass can react before the listeners do. Each event reads
    /// the stored value anew: if a listener sets Value again, the events after it carry the newer
    /// value.
    /// </summary>
    public void SendUpdateEvent(T? oldValue)
    {
        ValueChange();
        ValueChanged?.Invoke(_storedValue);
        ValueChangedFrom?.Invoke(_storedValue, oldValue);
        SmartPropertyValueChanged?.Invoke(this);
    }

    public override string ToString() => _storedValue?.ToString() ?? "null";

    protected virtual void ValueChange() { }
}
