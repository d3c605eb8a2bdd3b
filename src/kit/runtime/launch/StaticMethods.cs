using System.Reflection;

namespace Zentro;

/// <summary>Finds the game's static methods that are marked with an attribute.</summary>
static class StaticMethods
{
    const BindingFlags Declared = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Lazy<MethodInfo[]> marked = new(() =>
    [
        .. Types.All
            .Where(type => type.IsClass && !type.ContainsGenericParameters)
            .GroupBy(type => type.Assembly).Where(types => KnowsTheKit(types.Key)).SelectMany(types => types)
            .SelectMany(type => type.GetMethods(Declared))
            .Where(method => !method.IsSpecialName && method.IsDefined(typeof(StaticMethodAttribute), inherit: false)),
    ]);

    /// <summary>
    /// Starts to look for the marked methods on another thread while the scene is loading, because looking through every class takes long.
    /// </summary>
    public static void GatherAhead() => Task.Run(() => marked.Value).Forget();

    public static IEnumerable<(MethodInfo Method, A Attribute)> With<A>() where A : StaticMethodAttribute =>
        marked.Value.SelectMany(method => method.GetCustomAttributes<A>(), (method, attribute) => (method, attribute));

    public static object? Call(this MethodInfo method, object?[]? arguments = null) =>
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    static bool KnowsTheKit(Assembly assembly) => typeof(StaticMethods).Assembly is var kit
        && (assembly == kit || assembly.GetReferencedAssemblies().Any(name => name.Name == kit.GetName().Name));
}

/// <summary>
/// The base class of attributes that mark static methods, such as <see cref="OnLaunchAttribute"/>. <see cref="StaticMethods"/> finds these
/// methods.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public abstract class StaticMethodAttribute : Attribute;
