using System.Reflection;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>What the runtime and the engine would otherwise do in the frame that first needs it.</summary>
public static class FirstUse
{
    static readonly MethodInfo Writer = new Func<string>(Write<BindingFlags>).Method.GetGenericMethodDefinition();

    /// <summary>Links all code and makes the components' copy plans, on a thread of its own. It runs none of that code.</summary>
    public static void Prepare() => Task.Factory.StartNew(() =>
    {
        foreach (var component in Types.Derived<Component>())
            Copier.Prepare(component);
        foreach (var type in Types.Registered.SelectMany(assembly => assembly.GetTypes()))
            Link(type);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default).Forget();

    // Code that writes the values of an enumeration into a text can't be compiled ahead.
    static string Write<T>() where T : struct, Enum => $"{default(T)}";

    static void Link(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;

        if (type.IsEnum)
            Writer.MakeGenericMethod(type).Invoke(null, null);

        // Native calls are left out: some of their libraries exist on other systems only.
        MethodBase[] methods = [.. type.GetMethods(Member.Declared | BindingFlags.Static), .. type.GetConstructors(Member.Declared)];
        foreach (var method in methods)
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
            {
                // Before it has an address, a method that only fills an interface is passed over, and every step of a routine is one.
                method.MethodHandle.GetFunctionPointer();
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
    }
}
