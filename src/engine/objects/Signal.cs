namespace Gemtide.Engine;

/// <summary>
/// An event to which templates and code can add listeners. Adding or removing a listener during Invoke takes effect at the next Invoke.
/// </summary>
public sealed class Signal : ISignal
{
    Action? _listeners;

    public void Add(Action listener) => _listeners += listener;

    public void Remove(Action listener) => _listeners -= listener;

    public void Set(Action? listener) => _listeners = listener;

    public void Clear() => _listeners = null;

    public void Invoke() => _listeners?.Invoke();

    Delegate? ISignal.Listeners
    {
        get => _listeners;
        set => _listeners = (Action?)value;
    }

    void ISignal.Add(MethodCall call) => Add(call.Invoke);
}

/// <inheritdoc cref="Signal"/>
public sealed class Signal<T> : ISignal
{
    Action<T>? _listeners;

    public void Add(Action<T> listener) => _listeners += listener;

    public void Remove(Action<T> listener) => _listeners -= listener;

    public void Set(Action<T>? listener) => _listeners = listener;

    public void Clear() => _listeners = null;

    public void Invoke(T value) => _listeners?.Invoke(value);

    Delegate? ISignal.Listeners
    {
        get => _listeners;
        set => _listeners = (Action<T>?)value;
    }

    void ISignal.Add(MethodCall call) => Add(call.Invoke);
}
