using System.Reflection;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>Does work ahead of time that would otherwise slow down the frame in which some code is used for the first time.</summary>
public static class FirstUse
{
    static readonly MethodInfo Writer = new Func<string>(Write<BindingFlags>).Method.GetGenericMethodDefinition();

    /// <summary>Prepares the first calls of methods and the first copies of components, on another thread.</summary>
    public static void Prepare() => Task.Factory.StartNew(() =>
    {
        foreach (var component in Types.Derived<Component>())
            Copier.Prepare(component);
        foreach (var type in Types.Registered.SelectMany(assembly => assembly.GetTypes()))
            Link(type);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default).Forget();

    // Turns an enum value into text. The first time is slow for every enum, so Link does it in advance.
    static string Write<T>() where T : struct, Enum => $"{default(T)}";

    static void Link(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;

        if (type.IsEnum)
            Writer.MakeGenericMethod(type).Invoke(null, null);

        // Native methods are left out, because some of them need libraries that don't exist on this operating system.
        MethodBase[] methods = [.. type.GetMethods(Member.Declared | BindingFlags.Static), .. type.GetConstructors(Member.Declared)];
        foreach (var method in methods)
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
            {
                // PrepareMethod skips methods that are only called through an interface, such as an iterator's MoveNext. Reading a method's
                // address first prevents this.
                method.MethodHandle.GetFunctionPointer();
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
    }
}
