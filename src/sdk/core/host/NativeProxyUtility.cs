/*
 * Keeps one proxy for each pair of component type and name, under a shared parent object.
 * GetOrAddNativeProxy returns the live proxy or builds one, and RemoveNativeProxy forgets and
 * destroys it.
 */
namespace Pelagon.Native;

/// <summary>Manages the named scene objects that receive calls from the platform's native code.</summary>
public static class NativeProxyUtility
{
    public const string NativeProxyParentName = "NativeProxyParent";

    static readonly Dictionary<(Type, string), Component> Proxies = [];
    static SceneObject? _nativeProxyParent;

    /// <param name="initializer">Called with the proxy and all components of its scene object, before the object becomes active.</param>
    public static T GetOrAddNativeProxy<T>(string name, Type[]? additionalComponents = null, Action<T, List<Component>>? initializer = null)
        where T : Component, new()
    {
        // For a known proxy, additionalComponents and initializer are ignored.
        if (GetNativeProxy<T>(name) is { } known)
            return known;
        if (!_nativeProxyParent)
            _nativeProxyParent = new SceneObject(NativeProxyParentName);
        var owner = new SceneObject(name, _nativeProxyParent.Transform);
        owner.SetActive(false);
        var proxy = owner.Add<T>();
        foreach (var type in additionalComponents ?? [])
            owner.Add(type);
        // Assigning by key replaces the entry of a destroyed proxy, where Add would throw. This
        // precedes the initializer, which can therefore already look the proxy up.
        Proxies[(typeof(T), name)] = proxy;
        initializer?.Invoke(proxy, owner.GetAll<Component>());
        owner.SetActive(true);
        return proxy;
    }

    public static T? GetNativeProxy<T>(string name) where T : Component =>
        Proxies.GetValueOrDefault((typeof(T), name)) is T { IsDestroyed: false } proxy ? proxy : null;

    public static bool RemoveNativeProxy<T>(string name) where T : Component
    {
        // The entry is removed even if the proxy was destroyed elsewhere; the result is then
        // false.
        if (!Proxies.Remove((typeof(T), name), out var proxy) || !proxy)
            return false;
        proxy.Object.Destroy();
        return true;
    }
}
