namespace Pelagon;

/// <summary>
/// Keeps released elements for reuse. Get returns the element that was released last, and only creates a new one if there is none.
/// </summary>
public abstract class BaseObjectPool<T>
{
    readonly Stack<T> _stack = [];
    readonly List<T> _objectsInUse = [];

    public int Count { get; private set; }
    public int Active => Count - Inactive;
    public int Inactive => _stack.Count;

    /// <summary>The maximum number of released elements to keep; 0 means no limit.</summary>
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

    /// <summary>Puts an element back into the pool. Ignores elements that were not taken from this pool.</summary>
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

/// <summary>A pool of components, all of which belong to the same scene object.</summary>
public sealed class ComponentObjectPool<T> : BaseObjectPool<T> where T : Component, new()
{
    public SceneObject Root { get; } = new($"{typeof(ComponentObjectPool<T>).FullName}Root");

    protected override T CreateElement() => Root.Add<T>();

    protected override void DestroyElement(T element) => element.Destroy();
}
