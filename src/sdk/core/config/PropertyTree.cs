using Pelagon.Diagnostics;

namespace Pelagon;

/// <summary>
/// A tree of texts, for example a parsed JSON file. Each key names either a property, which is a text that reports its changes, or a
/// sub-tree.
/// </summary>
[FormerlyKnownAs("Pelagon.Data.Container"), FormerlyKnownAs("Pelagon.Data.PropertyTree")]
public class PropertyTree
{
    public const char ConfigTreeSeparatorChar = '/';

    readonly OrderedDictionary<string, SmartProperty<string>> _properties;
    readonly OrderedDictionary<string, PropertyTree> _propertyTrees;

    public PropertyTree() => (_properties, _propertyTrees) = ([], []);

    /// <summary>Shares the properties and sub-trees of another tree.</summary>
    protected PropertyTree(PropertyTree tree) => (_properties, _propertyTrees) = (tree._properties, tree._propertyTrees);

    public event Action? ObjectChanged;

    public IReadOnlyDictionary<string, SmartProperty<string>> Properties => _properties;
    public IReadOnlyDictionary<string, PropertyTree> PropertyTrees => _propertyTrees;

    /// <summary>Whether the tree represents an array, with "0", "1" and so on as its keys.</summary>
    public bool HasSequentialLayout { get; set; }

    /// <summary>All keys. Those of an array are sorted by index; otherwise the properties come first, then the sub-trees.</summary>
    public IEnumerable<string> Keys => HasSequentialLayout
        ? _properties.Keys.Concat(_propertyTrees.Keys).OrderBy(key => int.TryParse(key, out var index) ? index : int.MaxValue)
        : _properties.Keys.Concat(_propertyTrees.Keys);

    public bool ContainsKey(string key) => ContainsPropertyKey(key) || ContainsPropertyTreeKey(key);

    public bool ContainsPropertyKey(string key) => GetProperty(key) is not null;

    public bool ContainsPropertyTreeKey(string key) => Find(key, static tree => tree._propertyTrees) is not null;

    /// <summary>Finds a property by its key, or by a path of keys separated with slashes.</summary>
    public SmartProperty<string>? GetProperty(string key) => Find(key, static tree => tree._properties);

    /// <summary>
    /// Finds the property, or creates it with the default value, together with all sub-trees that are missing on its path.
    /// </summary>
    public SmartProperty<string> GetProperty(string key, string defaultValue)
    {
        if (GetProperty(key) is { } found)
            return found;
        var split = key.LastIndexOf(ConfigTreeSeparatorChar);
        var leaf = new SmartProperty<string>(defaultValue);
        (split < 0 ? this : GetOrCreatePropertyTree(key[..split])).AddProperty(key[(split + 1)..], leaf);
        return leaf;
    }

    public PropertyTree? GetPropertyTree(string key)
    {
        var found = Find(key, static tree => tree._propertyTrees);
        if (found is null && key?.Split(ConfigTreeSeparatorChar, 2) is [var first, _] && !_propertyTrees.ContainsKey(first))
            Log.Warning($"Requested path {key} cannot be resolved in property tree ");
        return found;
    }

    public PropertyTree GetOrCreatePropertyTree(string path)
    {
        var tree = this;
        foreach (var step in path.Split(ConfigTreeSeparatorChar))
        {
            if (!tree._propertyTrees.TryGetValue(step, out var next))
                tree.AddPropertyTree(step, next = new PropertyTree());
            tree = next;
        }
        return tree;
    }

    /// <param name="leaf">A string can be passed too: it is converted implicitly.</param>
    public void AddProperty(string key, SmartProperty<string> leaf) => Add(_properties, key, leaf,
        "A property with the same key '{0}' already exists in the property tree. "
        + "Consider using AddOrUpdateProperty method if you want different behaviour.");

    public void AddPropertyTree(string key, PropertyTree tree) =>
        Add(_propertyTrees, key, tree, "A property tree with the same key '{0}' already exists in the property tree.");

    public void AddOrUpdateProperty(string key, string value)
    {
        if (!_properties.TryGetValue(key, out var leaf))
        {
            AddProperty(key, value);
            return;
        }
        leaf.Value = value;
        OnObjectChanged();
    }

    public void RemoveProperty(string key)
    {
        if (_properties.Remove(key))
            OnObjectChanged();
    }

    public void RemovePropertyTree(string key)
    {
        if (_propertyTrees.Remove(key))
            OnObjectChanged();
    }

    /// <summary>Merges a patch into the tree. Listeners are called only after the whole patch has been merged.</summary>
    public virtual void Update(PropertyTree patch)
    {
        var announcements = new List<Action>();
        Merge(patch, announcements);
        announcements.ForEach(announce => announce());
    }

    internal bool HasOwnKey(string key) => _properties.ContainsKey(key) || _propertyTrees.ContainsKey(key);

    protected virtual void OnObjectChanged() => ObjectChanged?.Invoke();

    static bool IsGiven(string? key)
    {
        if (key is null)
            Exceptions.Throw(new ArgumentNullException(nameof(key)));
        return key is not null;
    }

    T? Find<T>(string key, Func<PropertyTree, OrderedDictionary<string, T>> among) where T : class
    {
        if (!IsGiven(key))
            return null;
        if (among(this).TryGetValue(key, out var found))
            return found;
        return key.Split(ConfigTreeSeparatorChar, 2) is [var first, var rest]
            ? _propertyTrees.GetValueOrDefault(first)?.Find(rest, among)
            : null;
    }

    void Add<T>(OrderedDictionary<string, T> members, string key, T member, string refusal)
    {
        if (!IsGiven(key))
            return;
        if (HasOwnKey(key))
        {
            Exceptions.Throw(new ArgumentException(string.Format(refusal, key)));
            return;
        }
        members.Add(key, member);
        OnObjectChanged();
    }

    void Merge(PropertyTree patch, List<Action> announcements)
    {
        foreach (var (key, subPatch) in patch._propertyTrees)
        {
            _properties.Remove(key);
            if (!_propertyTrees.TryAdd(key, subPatch))
                _propertyTrees[key].Merge(subPatch, announcements);
        }
        foreach (var (key, patchLeaf) in patch._properties)
        {
            if (patchLeaf.Value == JsonProperty.NullText)
                _propertyTrees.Remove(key);
            if (_propertyTrees.ContainsKey(key))
                Log.Warning("The change from PropertyTree to Property is not supported for values other than 'null'!");
            else if (!_properties.TryAdd(key, patchLeaf))
                Overwrite(_properties[key], patchLeaf, announcements);
        }
        announcements.Add(OnObjectChanged);
    }

    static void Overwrite(SmartProperty<string> leaf, SmartProperty<string> patchLeaf, List<Action> announcements)
    {
        var previous = leaf.Value;
        (leaf as JsonProperty)?.ObjectType = JsonProperty.KindOf(patchLeaf);
        if (leaf.Update(patchLeaf.Value))
            announcements.Add(() => leaf.SendUpdateEvent(previous));
    }
}
