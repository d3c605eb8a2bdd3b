using System.Reflection;

namespace Gemtide.Engine;

/// <summary>What content needs of a signal, whatever it carries.</summary>
internal interface ISignal
{
    Delegate? Listeners { get; set; }

    void Add(MethodCall call);
}

/// <summary>A component's method named in content: a signal's listener or a clip's event.</summary>
/// <param name="Arguments">Null where the method takes the value that the signal carries.</param>
internal sealed record MethodCall(Component Target, MethodInfo Method, object?[]? Arguments)
{
    public static MethodCall Find(SceneObject target, string name, string? argument, Type? carried, Fields fields)
    {
        foreach (var component in target.Components)
            foreach (var method in MethodsOf(component))
            {
                if (method.Name != name) continue;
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
        var known = target.Components.SelectMany(MethodsOf).Where(method => !method.IsSpecialName && method.Name[0] != '<');
        throw ContentException.Unknown($"method on \"{target.Name}\" with {(argument == null ? "no" : "one")} argument named", name,
            known.Select(method => method.Name));
    }

    public void Invoke() => Invoke<object?>(null);

    public void Invoke<T>(T carried)
    {
        if (Target) Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, Arguments ?? [carried], null);
    }

    static IEnumerable<MethodInfo> MethodsOf(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
            foreach (var method in type.GetMethods(Member.Declared))
                yield return method;
    }
}
