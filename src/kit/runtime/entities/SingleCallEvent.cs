namespace Zentro;

/// <summary>An event that calls each handler only once, including handlers that are added while it runs.</summary>
public sealed class SingleCallEvent
{
    readonly Queue<Action> _handlers = new();

    public static SingleCallEvent operator +(SingleCallEvent target, Action handler)
    {
        target.Add(handler);
        return target;
    }

    public void Add(Action handler) => _handlers.Enqueue(handler);

    public void Invoke()
    {
        while (_handlers.TryDequeue(out var handler))
            handler();
    }
}

/// <inheritdoc cref="SingleCallEvent"/>
/// <remarks>To pass several arguments, use a tuple.</remarks>
public sealed class SingleCallEvent<T>
{
    readonly Queue<Action<T>> _handlers = new();

    public static SingleCallEvent<T> operator +(SingleCallEvent<T> target, Action<T> handler)
    {
        target.Add(handler);
        return target;
    }

    public void Add(Action<T> handler) => _handlers.Enqueue(handler);

    public void Invoke(T argument)
    {
        while (_handlers.TryDequeue(out var handler))
            handler(argument);
    }
}
