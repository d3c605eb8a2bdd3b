namespace Zentro;

/// <summary>
/// Finds templates by their name alone, whatever their folder, and makes copies of them. A template is loaded when it is first used.
/// </summary>
public sealed class AssetManager : SingletonDataAsset<AssetManager>
{
    readonly Dictionary<string, string> paths = [];
    readonly Dictionary<string, SceneObject?> prefabs = [];

    /// <summary>The folder that is searched for templates, with its subfolders.</summary>
    string folder = "";

    protected override void Initialize()
    {
        foreach (var path in Resources.Names<SceneObject>($"{folder}/"))
        {
            var name = Path.GetFileName(path);
            if (!paths.TryAdd(name, path))
                Log.Error($"The templates {paths[name]} and {path} share a name; the first one counts");
        }
    }

    /// <summary>Finds a template by its name, or another asset, such as a sprite, by its path.</summary>
    public static A? GetAsset<A>(string? key) where A : class
    {
        if (string.IsNullOrEmpty(key))
            return null;
        return GetPrefab(key) as A ?? Resources.Find<A>(key);
    }

    public static A? GetAsset<A>(Func<A, bool>? condition = null) where A : class => GetAssets(condition).FirstOrDefault();

    /// <summary>Loads each asset only when the caller's loop reaches it.</summary>
    public static IEnumerable<A> GetAssets<A>(Func<A, bool>? condition = null) where A : class =>
        (typeof(A) == typeof(SceneObject) ? Instance.paths.Keys.AsEnumerable() : Resources.Names<A>())
            .Select(GetAsset<A>)
            .OfType<A>()
            .Where(asset => condition?.Invoke(asset) ?? true);

    public static SceneObject? GetPrefab(string? key)
    {
        var manager = Instance;
        if (key is null || !manager.paths.TryGetValue(key, out var path))
            return null;
        if (!manager.prefabs.TryGetValue(key, out var prefab))
            manager.prefabs[key] = prefab = Resources.Load<SceneObject>(path);
        return prefab;
    }

    public static Component? GetPrefab(Type type, string? key) => GetPrefab(key).Get(type);

    public static T? GetPrefab<T>(string? key) where T : class => GetPrefab(key).Get<T>();

    /// <summary>
    /// Loads templates until one fits. Without a condition, it first tries the template that is named after the type, because that is
    /// quicker.
    /// </summary>
    public static T? GetPrefab<T>(Func<T, bool>? condition = null) where T : class =>
        (condition is null ? GetPrefab<T>(typeof(T).Name) : null) ?? GetPrefabList(condition).FirstOrDefault();

    public static IEnumerable<T> GetPrefabList<T>(Func<T, bool>? condition = null, string subfolder = "") where T : class =>
        Instance.paths
            .Where(entry => entry.Value.StartsWith($"{Instance.folder}/{subfolder}", StringComparison.Ordinal))
            .Select(entry => GetPrefab<T>(entry.Key))
            .OfType<T>()
            .Where(prefab => condition?.Invoke(prefab) ?? true);

    /// <summary>Makes a copy that belongs to no <see cref="LiveContext"/> and is never put into a pool to be used again.</summary>
    public static SceneObject? Create(string? key) => GetPrefab(key) is { } prefab ? Create(prefab) : null;

    public static T? Create<T>(string? key) where T : class => Create(key).Get<T>();

    /// <summary>
    /// Makes a copy of the template whose name has this hash code. Don't store the hash code: it changes with each start of the app.
    /// </summary>
    public static SceneObject? Create(int hash) => Create(Instance.paths.Keys.FirstOrDefault(name => name.GetHashCode() == hash));

    public static T? Create<T>(int hash) where T : class => Create(hash).Get<T>();

    public static T? Create<T>() where T : Component => GetPrefab<T>() is { } prefab ? Create(prefab.Object).Get<T>() : null;

    public static L? Emit<L>(Func<L, bool>? condition, LiveContext? context = null) where L : ContextedBehaviour =>
        Reserve.Take(condition, context) ?? EmitFrom(GetPrefab(condition), context);

    /// <summary>
    /// Returns a copy of the template with this name or, if the name is empty, of any template with the component <typeparamref name="L"/>.
    /// </summary>
    public static L? Emit<L>(string? name, LiveContext? context = null) where L : ContextedBehaviour =>
        EmitFrom(string.IsNullOrEmpty(name) ? GetPrefab<L>() : GetPrefab<L>(name), context);

    /// <summary>
    /// Returns a copy of a template. <paramref name="reference"/> is a component of the template or of an earlier copy. If it is null, any
    /// template with the component <typeparamref name="L"/> is used.
    /// </summary>
    public static L? Emit<L>(L? reference, LiveContext? context = null) where L : ContextedBehaviour
    {
        if (reference is null)
            return EmitFrom(GetPrefab<L>(), context);
        if (reference.original)
            return EmitFrom(reference.original.Get<L>(), context);
        if (GetPrefab(reference.Name) != reference.Object)
        {
            throw new ArgumentException("This is a wrong reference. Use only original references from Content2 manager "
                + "or instances which was created by original reference.");
        }
        return EmitFrom(reference, context);
    }

    internal static L Instantiate<L>(L template, LiveContext? context) where L : ContextedBehaviour
    {
        var copy = template.Instantiate(null);
        copy.original = template.Object;
        copy.Name = template.Name;
        (context ?? LiveContext.globalContext).Add(copy);
        return copy;
    }

    static L? EmitFrom<L>(L? template, LiveContext? context) where L : ContextedBehaviour
    {
        if (template is not null)
            return Reserve.Take(template, context) ?? Instantiate(template, context);

        Log.Error("The prefab is not found in the storage");
        return null;
    }

    static SceneObject Create(SceneObject prefab)
    {
        var copy = prefab.Instantiate(null);
        copy.Name = prefab.Name;
        copy.SetActive(true);
        return copy;
    }
}
