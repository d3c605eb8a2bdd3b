namespace Zentro;

/// <summary>Publishes a static method's result under a name, so that labels can show it.</summary>
public sealed class ReferenceValueAttribute(string name) : StaticMethodAttribute
{
    public string name { get; } = name;
}

/// <summary>Marks a static method that publishes values by calling <c>ReferenceValues.Add</c>.</summary>
public sealed class ReferenceValueLoaderAttribute : StaticMethodAttribute;

public static class ReferenceValues
{
    public readonly record struct Data(Type type, string name, object? value);

    static readonly Dictionary<string, Func<Data>> references = [];
    static bool isInitialized;

    [OnLaunch(-1000)]
    public static void Initialize()
    {
        if (!MainThread.IsCurrent)
            return;

        references.Clear();
        foreach (var (method, published) in StaticMethods.With<ReferenceValueAttribute>().OrderBy(found => found.Attribute.name))
            references[published.name] = () => new Data(method.ReturnType, published.name, method.Call());
        foreach (var (loader, _) in StaticMethods.With<ReferenceValueLoaderAttribute>())
            loader.Call();
        isInitialized = true;
    }

    public static void Add<T>(string key, Func<T>? provider)
    {
        if (!string.IsNullOrEmpty(key) && provider is not null)
            references[key] = () => new Data(typeof(T), key, provider());
    }

    public static object? Get(string key) => references.TryGetValue(key, out var provider) ? provider().value : 0;

    public static Type? GetType(string key) => references.GetValueOrDefault(key)?.Invoke().type;

    public static IEnumerable<Data> Keys()
    {
        if (!isInitialized)
            Initialize();
        return references.Values.Select(provider => provider());
    }
}
