namespace Pelagon;

/// <summary>
/// The SDK's configuration. Each object that is read from it is created once and kept, and a later patch changes that same object.
/// </summary>
public sealed class Config : PropertyTree
{
    readonly Dictionary<PropertyTree, object> _records = [];
    readonly Dictionary<string, object> _defaults = [];

    public Config() { }

    public Config(PropertyTree tree) : base(tree) { }

    /// <summary>Returns an object with default values if the key is missing or its value can't be read.</summary>
    public T GetConfigNode<T>(string key) where T : class => GetDeserializedPropertyTree<T>(key);

    /// <summary>Works only for a <see cref="JsonConfigNode"/>, whose key is derived from its type.</summary>
    public T? GetConfigNode<T>() where T : class
    {
        if (typeof(T).IsAssignableTo(typeof(JsonConfigNode)))
            return GetConfigNode<T>(JsonConfigNode.GetConfigKey(typeof(T)));
        Log.Error($"Unable to retrieve config node key for config node of type '{typeof(T)}'. "
            + "Please provide config node explicitly for this type.");
        return null;
    }

    public T GetDeserializedPropertyTree<T>(string key) where T : class => (T)GetDeserializedPropertyTree(typeof(T), key);

    public object GetDeserializedPropertyTree(Type type, string key)
    {
        if (GetPropertyTree(key) is { } tree)
            return DeserializePropertyTree(tree, type);
        if (_defaults.TryGetValue(key, out var known) && type.IsInstanceOfType(known))
            return known;
        Log.Info($"Could not find property tree data under {key}. Defaulting values!");
        return _defaults[key] = ReflectionUtility.CreateInstance(type)!;
    }

    public object DeserializePropertyTree(PropertyTree tree, Type type)
    {
        if (_records.TryGetValue(tree, out var known) && known is not EngineObject { IsDestroyed: true })
        {
            if (type.IsInstanceOfType(known))
                return known;
            Log.Error($"Requested property tree as type '{type.FullName}' is incompatible with instance cache "
                + $"(type '{known.GetType().Name}'). This error might be caused because an incorrect type or property tree key was "
                + "selected for getting a deserialized property tree from Config.");
        }
        object? record = null;
        Guarded.Run(tree, source => record = Json.DeserializeFromPropertyTree(type, source));
        return _records[tree] = record ?? ReflectionUtility.CreateInstance(type)!;
    }

    // The next two methods are older names of GetDeserializedPropertyTree and DeserializePropertyTree.
    public T GetDeserializedContainer<T>(string key) where T : class => GetDeserializedPropertyTree<T>(key);
    public object DeserializeContainer(PropertyTree container, Type type) => DeserializePropertyTree(container, type);

    public override void Update(PropertyTree patch)
    {
        base.Update(patch);
        foreach (var (key, subPatch) in patch.PropertyTrees)
        {
            if (PropertyTrees.TryGetValue(key, out var tree) && _records.TryGetValue(tree, out var record))
                new JsonDeserializer().UpdateContents(record, subPatch);
        }
    }

    /// <summary>
    /// Forgets the objects that were read from the configuration, but not those that were created because their key was missing.
    /// </summary>
    public void ClearWeakReferences() => _records.Clear();

    protected override void OnObjectChanged()
    {
        base.OnObjectChanged();
        var record = _records.GetValueOrDefault(this);
        (record as IContainerUpdateWatcher)?.OwnerContainerUpdated();
        (record as IPropertyTreeUpdateWatcher)?.OwnerPropertyTreeUpdated();
    }
}
