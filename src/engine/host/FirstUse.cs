using System.Reflection;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>What the runtime and the engine would otherwise do in the frame that first needs it.</summary>
public static class FirstUse
{
    /// <summary>Links all code and makes the components' copy plans, on a thread of its own. It runs none of that code.</summary>
    public static void Prepare() => Task.Factory.StartNew(() =>
    {
        foreach (var component in Types.Derived<Component>())
            Copier.Prepare(component);
        foreach (var type in Types.Registered.SelectMany(assembly => assembly.GetTypes()))
            Link(type);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default).Forget();

    static void Link(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;

        // Native calls are left out: some of their libraries exist on other systems only.
        MethodBase[] methods = [.. type.GetMethods(Member.Declared | BindingFlags.Static), .. type.GetConstructors(Member.Declared)];
        foreach (var method in methods)
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
