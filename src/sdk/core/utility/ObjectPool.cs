namespace Pelagon;

/// <summary>Hands out the element that came back last, and makes a new one only when none waits.</summary>
public abstract class BaseObjectPool<T>
{
    readonly Stack<T> _stack = [];
    readonly List<T> _objectsInUse = [];

    public int Count { get; private set; }
    public int Active => Count - Inactive;
    public int Inactive => _stack.Count;

    /// <summary>0 for any number.</summary>
    public uint MaximumInactiveElements { get; set; }

    public T Get()
    {
        while (_stack.TryPeek(out var waiting) && IsGone(waiting))
        {
            _stack.Pop();
            Count--;
        }
        Populate(1);
        var element = _stack.Pop();
        _objectsInUse.Add(element);
        OnObjectTaken(element);
        return element;
    }

    /// <summary>Ignores what it hasn't handed out.</summary>
    public void Release(T element)
    {
        if (!_objectsInUse.Remove(element))
            return;
        var isKept = !IsGone(element) && (MaximumInactiveElements == 0 || Inactive < MaximumInactiveElements);
        if (isKept)
            _stack.Push(element);
        OnObjectReturned(element);
        if (!isKept)
            DestroyElement(element);
    }

    public void Clear()
    {
        while (_stack.TryPop(out var element))
            DestroyElement(element);
        Count = 0;
    }

    public void Populate(int size)
    {
        for (; Inactive < size; Count++)
            _stack.Push(CreateElement());
    }

    protected abstract T CreateElement();

    protected abstract void DestroyElement(T element);

    protected virtual void OnObjectTaken(T element) { }

    protected virtual void OnObjectReturned(T element) { }

    static bool IsGone(T element) => element is null or EngineObject { IsDestroyed: true };
}

public sealed class ObjectPool<T> : BaseObjectPool<T>
{
    readonly Func<T> _elementCreator;
    readonly Action<T>? _elementDestructor;
    readonly Action<T>? _elementResetter;

    public ObjectPool(Func<T>? creator = null, Action<T>? destructor = null, Action<T>? resetter = null, int initialSize = 0)
    {
        (_elementCreator, _elementDestructor, _elementResetter) = (creator ?? Activator.CreateInstance<T>, destructor, resetter);
        Populate(initialSize);
    }

    protected override T CreateElement() => _elementCreator();

    protected override void DestroyElement(T element) => _elementDestructor?.Invoke(element);

    protected override void OnObjectReturned(T element) => _elementResetter?.Invoke(element);
}

/// <summary>Its elements are components of one object.</summary>
public sealed class ComponentObjectPool<T> : BaseObjectPool<T> where T : Component, new()
{
    public SceneObject Root { get; } = new($"{typeof(ComponentObjectPool<T>).FullName}Root");

    protected override T CreateElement() => Root.Add<T>();

    protected override void DestroyElement(T element) => element.Destroy();
}
