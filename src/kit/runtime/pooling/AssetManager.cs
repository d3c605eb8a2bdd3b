namespace Zentro;

/// <summary>The kit's templates by their bare names, and live copies of them. A template is read when it is first asked for.</summary>
public sealed class AssetManager : SingletonDataAsset<AssetManager>
{
    readonly Dictionary<string, string> paths = [];
    readonly Dictionary<string, SceneObject?> prefabs = [];

    /// <summary>All templates below this folder belong to the kit.</summary>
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

    /// <summary>A template of the kit, or any built-in sprite, clip, material or data asset.</summary>
    public static A? GetAsset<A>(string? key) where A : class
    {
        if (string.IsNullOrEmpty(key))
            return null;
        return GetPrefab(key) as A ?? Resources.Find<A>(key);
    }

    public static A? GetAsset<A>(Func<A, bool>? condition = null) where A : class => GetAssets(condition).FirstOrDefault();

    /// <summary>Reads each asset as the walk reaches it.</summary>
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

    /// <summary>Reads templates until one fits; the name is the cheaper question.</summary>
    public static T? GetPrefab<T>(Func<T, bool>? condition = null) where T : class =>
        (condition is null ? GetPrefab<T>(typeof(T).Name) : null) ?? GetPrefabList(condition).FirstOrDefault();

    public static IEnumerable<T> GetPrefabList<T>(Func<T, bool>? condition = null, string subfolder = "") where T : class =>
        Instance.paths
            .Where(entry => entry.Value.StartsWith($"{Instance.folder}/{subfolder}", StringComparison.Ordinal))
            .Select(entry => GetPrefab<T>(entry.Key))
            .OfType<T>()
            .Where(prefab => condition?.Invoke(prefab) ?? true);

    /// <summary>A plain copy, which joins no context and is never pooled.</summary>
    public static SceneObject? Create(string? key) => GetPrefab(key) is { } prefab ? Create(prefab) : null;

    public static T? Create<T>(string? key) where T : class => Create(key).Get<T>();

    /// <summary>By the hash code of the template's name, which holds only for this run.</summary>
    public static SceneObject? Create(int hash) => Create(Instance.paths.Keys.FirstOrDefault(name => name.GetHashCode() == hash));

    public static T? Create<T>(int hash) where T : class => Create(hash).Get<T>();

    public static T? Create<T>() where T : Component => GetPrefab<T>() is { } prefab ? Create(prefab.Object).Get<T>() : null;

    public static L? Emit<L>(Func<L, bool>? condition, LiveContext? context = null) where L : ContextedBehaviour =>
        Reserve.Take(condition, context) ?? EmitFrom(GetPrefab(condition), context);

    /// <summary>An empty name stands for any template of this kind.</summary>
    public static L? Emit<L>(string? name, LiveContext? context = null) where L : ContextedBehaviour =>
        EmitFrom(string.IsNullOrEmpty(name) ? GetPrefab<L>() : GetPrefab<L>(name), context);

    /// <summary>The reference is a template's component, or that of a copy.</summary>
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
