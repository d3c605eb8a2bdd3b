using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Gemtide.Engine;

public static class Copies
{
    /// <summary>
    /// Copies a template, or an object in the scene, with everything below it. The copy has the same local position under its new parent.
    /// </summary>
    public static SceneObject Instantiate(this SceneObject source, Transform? parent = null) => Copier.Instantiate(source, source, parent);

    /// <summary>Copies the whole object to which the component belongs, and returns the component's copy.</summary>
    public static T Instantiate<T>(this T source, Transform? parent = null) where T : EngineObject, IInScene =>
        Copier.Instantiate(source.Object, source, parent);
}

/// <summary>
/// Copies objects. The copy of a component gets the values of the public members that engine classes declare, and of the members that the
/// component's template has set. All other fields start as in a new component.
/// </summary>
sealed class Copier
{
    static readonly ConcurrentDictionary<Type, Plan> Plans = [];
    static readonly ConcurrentDictionary<Type, FieldInfo[]> OwnedFields = [];

    static readonly Func<object, object> Clone =
        typeof(object).GetMethod(nameof(MemberwiseClone), Member.Declared)!.CreateDelegate<Func<object, object>>();

    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    readonly List<(Component Source, Component Copy)> _components = [];

    sealed record Plan(Action<object, object> CopyPlain, Member[] Others);

    public static T Instantiate<T>(SceneObject source, T wanted, Transform? parent) where T : EngineObject
    {
        ObjectDisposedException.ThrowIf(wanted.IsDestroyed, wanted);
        var copier = new Copier();
        var root = SceneObject.Dormant(source.Name + "(Clone)");
        copier.CopyTree(source, root);
        foreach (var (from, to) in copier._components)
            copier.CopyMembers(from, to);
        root.Wake(parent);
        return (T)copier._copies[wanted];
    }

    /// <summary>Prepares the copying of a component type, so that the first copy is fast. Thread-safe.</summary>
    public static void Prepare(Type component) => PlanOf(component);

    public static object Shallow(object record) => Clone(record);

    public static Member[] NotCopiedAnyway(List<Member> written) => [.. written.FindAll(member => !IsEngineSetting(member))];

    void CopyTree(SceneObject source, SceneObject copy)
    {
        copy.Tag = source.Tag;
        copy.SetActive(source.ActiveSelf);
        copy.Rect.CopyFrom(source.Rect);
        _copies[source] = copy;
        _copies[source.Rect] = copy.Rect;
        foreach (var component in source.Components)
        {
            if (component.IsDoomed)
                continue;
            var twin = copy.Add(component.GetType());
            _copies[component] = twin;
            _components.Add((component, twin));
        }
        foreach (var child in source.Rect.ChildList)
            CopyTree(child.Object, new SceneObject(child.Name, copy.Transform));
    }

    void CopyMembers(Component source, Component copy)
    {
        if (source is Animator animator)
            ((Animator)copy).Machine = animator.Machine;
        var plan = PlanOf(source.GetType());
        plan.CopyPlain(source, copy);
        foreach (var member in plan.Others)
            CopyMember(member, source, copy);
        foreach (var member in copy.Written = source.Written)
            CopyMember(member, source, copy);
    }

    void CopyMember(Member member, Component source, Component copy)
    {
        var value = Copy(member.Get(source));
        var present = member.Get(copy);
        if (value is ISignal listeners && present is ISignal signal)
            signal.Listeners = listeners.Listeners;
        else if (!ReferenceEquals(value, present))
            member.Set(copy, value);
    }

    object? Copy(object? value)
    {
        if (value is null || IsShared(value.GetType()))
            return value;
        if (_copies.TryGetValue(value, out var known))
            return known;
        switch (value)
        {
            case EngineObject:
                return value;
            case ISignal signal:
                var wired = (ISignal)Activator.CreateInstance(value.GetType())!;
                foreach (var listener in signal.Listeners?.GetInvocationList() ?? [])
                    if (listener.Target is MethodCall call)
                        wired.Add((MethodCall)Copy(call)!);
                return wired;
            case Array array:
                var items = (Array)array.Clone();
                if (array.Rank == 1 && !IsShared(array.GetType().GetElementType()!))
                    for (var i = 0; i < items.Length; i++)
                        items.SetValue(Copy(items.GetValue(i)), i);
                return items;
            case IList list:
                var entries = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var item in list)
                    entries.Add(Copy(item));
                return entries;
            case IDictionary dictionary:
                var pairs = (IDictionary)Activator.CreateInstance(value.GetType())!;
                foreach (DictionaryEntry pair in dictionary)
                    pairs[Copy(pair.Key)!] = Copy(pair.Value);
                return pairs;
            default:
                var record = _copies[value] = Clone(value);
                foreach (var field in OwnedFieldsOf(value.GetType()))
                    field.SetValue(record, Copy(field.GetValue(value)));
                return record;
        }
    }

    static Plan PlanOf(Type type)
    {
        if (Plans.TryGetValue(type, out var plan))
            return plan;

        // Only engine classes have settings that are always copied. So a class from another assembly shares the plan of its base class.
        if (type.Assembly != typeof(Copier).Assembly)
            return Plans[type] = PlanOf(type.BaseType!);
        var settings = Array.FindAll(Member.All(type), IsEngineSetting);
        return Plans[type] = new Plan(
            Member.CompileCopy(Array.FindAll(settings, member => IsShared(member.Type))),
            Array.FindAll(settings, member => !IsShared(member.Type)));
    }

    static FieldInfo[] OwnedFieldsOf(Type type)
    {
        if (OwnedFields.TryGetValue(type, out var fields))
            return fields;
        fields = Array.FindAll(type.GetFields(Member.Declared), field => !IsShared(field.FieldType));
        return OwnedFields[type] = type.BaseType is { } baseType ? [.. fields, .. OwnedFieldsOf(baseType)] : fields;
    }

    static bool IsEngineSetting(Member member) => member.IsOfEngine && member.IsSettable && !typeof(Delegate).IsAssignableFrom(member.Type);

    /// <summary>Whether copies can share values of this type: either nothing can change them, or they are assets.</summary>
    static bool IsShared(Type type) => type.IsValueType
        ? type.IsPrimitive || type.IsEnum || OwnedFieldsOf(type).Length == 0
        : type == typeof(string) || type == typeof(Curve) || type == typeof(Sprite) || type == typeof(Clip) || type == typeof(Material)
          || type == typeof(AudioClip) || typeof(Delegate).IsAssignableFrom(type) || typeof(MemberInfo).IsAssignableFrom(type);
}
