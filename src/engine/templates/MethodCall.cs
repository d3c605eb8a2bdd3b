using System.Collections.Concurrent;
using System.Reflection;

namespace Gemtide.Engine;

/// <summary>Lets code treat <see cref="Signal"/> and <see cref="Signal{T}"/> alike.</summary>
interface ISignal
{
    Delegate? Listeners { get; set; }

    void Add(MethodCall call);
}

/// <summary>The call of a component's method, written in a content file as a signal's listener or as a clip's event.</summary>
/// <param name="Arguments">Null if the method takes the value that the signal sends.</param>
sealed record MethodCall(Component Target, MethodInfo Method, object?[]? Arguments)
{
    static readonly ConcurrentDictionary<Type, MethodInfo[]> Methods = [];

    public static MethodCall Find(SceneObject target, string name, string? argument, Type? carried, Fields fields)
    {
        foreach (var component in target.Components)
            foreach (var method in MethodsOf(component.GetType()))
            {
                if (method.Name != name)
                    continue;
                switch (method.GetParameters())
                {
                    case [] when argument == null:
                        return new MethodCall(component, method, []);
                    case [var only] when argument != null:
                        return new MethodCall(component, method, [fields.Read(only.ParameterType, argument)]);
                    case [var only] when only.ParameterType.IsAssignableFrom(carried):
                        return new MethodCall(component, method, null);
                }
            }
        var known = target.Components.SelectMany(component => MethodsOf(component.GetType()))
            .Where(method => !method.IsSpecialName && method.Name[0] != '<');
        throw ContentException.Unknown($"method on \"{target.Name}\" with {(argument == null ? "no" : "one")} argument named", name,
            known.Select(method => method.Name));
    }

    public void Invoke() => Invoke<object?>(null);

    public void Invoke<T>(T carried)
    {
        if (Target)
            Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, Arguments ?? [carried], null);
    }

    // The result is kept, because a clip looks up its event's method each time the event occurs.
    static MethodInfo[] MethodsOf(Type type)
    {
        if (type == typeof(Component))
            return [];
        if (Methods.TryGetValue(type, out var known))
            return known;
        return Methods[type] = [.. type.GetMethods(Member.Declared), .. MethodsOf(type.BaseType!)];
    }
}
