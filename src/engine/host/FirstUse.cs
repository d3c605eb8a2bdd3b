using System.Reflection;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>Does work ahead of time that would otherwise slow down the frame in which some code is used for the first time.</summary>
public static class FirstUse
{
    static readonly MethodInfo Writer = new Func<string>(Write<BindingFlags>).Method.GetGenericMethodDefinition();

    /// <summary>Prepares all methods for their first call, and all components for being copied. Works on another thread.</summary>
    public static void Prepare() => Task.Factory.StartNew(() =>
    {
        foreach (var component in Types.Derived<Component>())
            Copier.Prepare(component);
        foreach (var type in Types.Registered.SelectMany(assembly => assembly.GetTypes()))
            Link(type);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default).Forget();

    // Writes an enum value into a text. The code for this can't be compiled ahead of time, so Link calls it once for each enum.
    static string Write<T>() where T : struct, Enum => $"{default(T)}";

    static void Link(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;

        if (type.IsEnum)
            Writer.MakeGenericMethod(type).Invoke(null, null);

        // Native methods are left out, because some of their libraries exist only on other systems.
        MethodBase[] methods = [.. type.GetMethods(Member.Declared | BindingFlags.Static), .. type.GetConstructors(Member.Declared)];
        foreach (var method in methods)
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
            {
                // PrepareMethod skips methods that are only called through an interface, such as a routine's MoveNext. Reading a method's
                // address first prevents this.
                method.MethodHandle.GetFunctionPointer();
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
    }
}
