using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

public interface ILiveContexted
{
    LiveContext context { get; set; }

    void Initialize();

    void Kill();

    /// <summary>Whether this object and the other one come from the same prototype.</summary>
    bool EqualContent(ILiveContexted? other);
}

public interface ILiveContextHolder
{
    LiveContext GetContext();
}

/// <summary>
/// A registry of live objects, in the order in which they were added. It also has arguments: other objects that the live ones need, one of
/// each type.
/// </summary>
public sealed class LiveContext
{
    static readonly List<LiveContext> contexts = [];

    public static readonly LiveContext globalContext = new("Global");

    public Action<ILiveContexted>? onAdd;
    public Action<ILiveContexted>? onRemove;

    readonly List<ILiveContexted> items = [];
    readonly HashSet<ILiveContexted> _members = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<Type, object> arguments = [];

    public LiveContext(string name, params object[] arguments)
    {
        Name = name;
        contexts.Add(this);
        foreach (var argument in arguments)
            this.arguments.TryAdd(argument.GetType(), argument);
    }

    public static IReadOnlyList<LiveContext> Contexts => contexts;

    public string Name { get; }
    public IReadOnlyList<ILiveContexted> all => items;

    public bool Add(ILiveContexted item, bool initialize = true)
    {
        if (_members.Contains(item))
            return false;

        item.context = this;
        if (initialize)
            item.Initialize();
        if (!_members.Add(item))
            return false;
        items.Add(item);
        onAdd?.Invoke(item);
        return true;
    }

    public void Remove(ILiveContexted item)
    {
        if (!_members.Remove(item))
            return;

        // Searches from the end, because most of the objects that are removed were added recently.
        items.RemoveAt(items.LastIndexOf(item));
        onRemove?.Invoke(item);
    }

    public bool Contains(ILiveContexted item) => _members.Contains(item);

    public bool Contains<T>(Func<T, bool>? condition = null, ILiveContexted? original = null) where T : class =>
        Get(condition, original) is not null;

    public T? Get<T>(Func<T, bool>? condition = null, ILiveContexted? original = null) where T : class
    {
        for (var i = 0; i < items.Count; i++)
        {
            if (Match(items[i], condition, original) is { } match)
                return match;
        }
        return null;
    }

    /// <summary>Collects all matches before it returns the first, so that the caller's loop may add and kill objects.</summary>
    public IEnumerable<T> GetAll<T>(Func<T, bool>? condition = null, ILiveContexted? original = null) where T : class
    {
        List<T> matches = [];
        GetAll(matches, condition, original);
        foreach (var match in matches)
            yield return match;
    }

    /// <summary>Fills the caller's list instead of a new one. Use this in code that runs in every frame.</summary>
    public void GetAll<T>(List<T> matches, Func<T, bool>? condition = null, ILiveContexted? original = null) where T : class
    {
        matches.Clear();
        for (var i = 0; i < items.Count; i++)
        {
            if (Match(items[i], condition, original) is { } match)
                matches.Add(match);
        }
    }

    public int Count<T>(Func<T, bool>? condition = null, ILiveContexted? original = null) where T : class
    {
        var count = 0;
        for (var i = 0; i < items.Count; i++)
        {
            if (Match(items[i], condition, original) is not null)
                count++;
        }
        return count;
    }

    public bool SetupItem<T>([NotNullWhen(true)] out T? item) where T : class => (item = Get<T>()) is not null;

    public bool SetupItem<T>(Func<T, bool>? condition, [NotNullWhen(true)] out T? item) where T : class =>
        (item = Get(condition)) is not null;

    public A? GetArgument<A>(bool inherits = false) where A : class
    {
        if (!inherits)
            return (A?)arguments.GetValueOrDefault(typeof(A));

        foreach (var (type, value) in arguments)
        {
            if (type.IsAssignableTo(typeof(A)))
                return (A)value;
        }
        return null;
    }

    public void SetArgument<A>(A value) where A : class => SetArgument(typeof(A), value);

    public void SetArgument(Type keyType, object value)
    {
        if (value is null || keyType is null)
            throw new NullReferenceException(value is null ? nameof(value) : nameof(keyType));
        if (!keyType.IsInstanceOfType(value))
            throw new ArgumentException("Type of the Value is not instance of keyType");
        arguments[keyType] = value;
    }

    public void RemoveArgument(object value)
    {
        foreach (var (type, argument) in arguments)
        {
            if (ReferenceEquals(argument, value))
                arguments.Remove(type);
        }
    }

    public IEnumerable<object> GetAllArguments() => arguments.Values;

    /// <summary>
    /// Calls <paramref name="catcher"/> once, with the first object of type <typeparamref name="I"/>. Returns null if there is one already,
    /// and otherwise a routine that ends when one has been added.
    /// </summary>
    public IEnumerator? Catch<I>(Action<I>? catcher) where I : class => Catch<I>(item =>
    {
        catcher?.Invoke(item);
        return true;
    });

    /// <summary>
    /// Calls <paramref name="catcher"/> with each object of type <typeparamref name="I"/>, present or added later, until it returns true.
    /// Returns null if <paramref name="catcher"/> has already returned true, and otherwise a routine that ends when it does.
    /// </summary>
    public IEnumerator? Catch<I>(Func<I, bool> catcher) where I : class
    {
        if (Get(catcher) is not null)
            return null;

        var waiting = true;
        onAdd += Offer;
        return new WaitWhile(() => waiting);

        void Offer(ILiveContexted added)
        {
            if (!waiting || added is not I item || !catcher(item))
                return;
            waiting = false;
            onAdd -= Offer;
        }
    }

    public void CatchAll<I>(Action<I> catcher) where I : class
    {
        foreach (var item in GetAll<I>())
            catcher(item);

        onAdd += added =>
        {
            if (added is I item)
                catcher(item);
        };
    }

    public void Destroy()
    {
        contexts.Remove(this);
        foreach (var item in items.ToArray())
            Guarded.Run(item, static item => item.Kill());
        arguments.Clear();
    }

    public override string ToString() => Name;

    static T? Match<T>(ILiveContexted item, Func<T, bool>? condition, ILiveContexted? original) where T : class =>
        item is T match && (original?.EqualContent(item) ?? true) && (condition?.Invoke(match) ?? true) ? match : null;
}
