/*
 * Finds a library bridge by name, ignoring case, and invokes its public methods by exact name
 * through reflection, with the method table built on first use.
 */
using System.Reflection;
using Zentro.Utilities;

namespace Zentro;

/// <summary>A bridge to an external library. Adapters find the bridge by its name, and call its methods by their names.</summary>
public abstract class ThirdPartyAPI
{
    const BindingFlags methodBindingFlags = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    static ThirdPartyAPI[] all => field ??= Utils.EmitInheritors<ThirdPartyAPI>();

    /// <summary>
    /// Overloads share a name, which ToDictionary would reject, so one of them is kept. Inherited
    /// methods can't be called.
    /// </summary>
    Dictionary<string, MethodInfo> methods =>
        field ??= GetType().GetMethods(methodBindingFlags).DistinctBy(method => method.Name).ToDictionary(method => method.Name);

    public static ThirdPartyAPI? Get(string name) => Array.Find(all, api => api.GetName().Equals(name, StringComparison.OrdinalIgnoreCase));

    public abstract string GetName();

    public void Call(string? methodName, params object?[] arg)
    {
        if (string.IsNullOrEmpty(methodName))
            return;
        if (!methods.TryGetValue(methodName, out var method))
            throw new MissingMethodException($"Wrong API Call: '{methodName}')");
        // Exceptions of the method reach the caller unwrapped; its return value is dropped.
        method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, arg, null);
    }
}
