namespace Zentro;

/// <summary>A value that can be edited in the debug panel, if a <see cref="VariableUIBuilder"/> knows its type.</summary>
public abstract class DebugVariable
{
    public abstract Type GetVariableType();
}

public class DebugVariable<T>(Func<T> get, Action<T> set) : DebugVariable
{
    public T Get() => get();

    public void Set(T value) => set(value);

    public override Type GetVariableType() => typeof(T);
}

public sealed class DebugVariableRange<T>(Func<T> get, Action<T> set, T min, T max) : DebugVariable<T>(get, set)
{
    public readonly T min = min;
    public readonly T max = max;
}
