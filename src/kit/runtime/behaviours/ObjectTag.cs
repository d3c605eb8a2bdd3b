/*
 * Keeps a static dictionary from each tag to its objects, in the order they were added. At launch,
 * every ObjectTag found in the scene is filed, active or not; for objects made later, Add has to
 * be called. Destruction takes an object out again, and unloading empties the dictionary.
 */
namespace Zentro;

/// <summary>Makes its object findable by a tag.</summary>
public sealed class ObjectTag : BaseBehaviour
{
    static readonly Dictionary<string, List<SceneObject>> objects = [];

    public string tag = "";
    public Action<bool>? onEnableStatusChanged;

    /// <summary>
    /// The tag at the time of Add, so that Remove finds the right list even if the tag has changed
    /// since.
    /// </summary>
    string _filedUnder = "";

    public static SceneObject? Get(string tag) => GetAll(tag).FirstOrDefault();

    // Leaves out destroyed objects. They can still be in the dictionary, because an object that was never active gets no OnDestroyed call.
    public static List<SceneObject> GetAll(string tag) => objects.GetValueOrDefault(tag)?.FindAll(filed => filed) ?? [];

    public static SceneObject? GetRandom(string tag) =>
        GetAll(tag) is { Count: > 0 } all ? all[ZRandom.main.Range(0, all.Count - 1)] : null;

    /// <summary>
    /// Looks at the first object with the tag and no further, so the result is null if that one
    /// lacks the component.
    /// </summary>
    public static T? Get<T>(string tag) where T : class => Get(tag).Get<T>();

    public static List<T> GetAll<T>(string tag) where T : class => [.. GetAll(tag).Select(filed => filed.Get<T>()).OfType<T>()];

    public static T? GetRandom<T>(string tag) where T : class => GetRandom(tag).Get<T>();

    /// <summary>
    /// To file the object under a new tag, call Remove first, because this overwrites the key that
    /// Remove needs.
    /// </summary>
    public void Add()
    {
        _filedUnder = tag;
        objects.TryAdd(tag, []);
        objects[tag].Add(Object);
    }

    public void Remove() => objects.GetValueOrDefault(_filedUnder)?.Remove(Object);

    protected override void OnEnabled() => onEnableStatusChanged?.Invoke(true);

    protected override void OnDisabled() => onEnableStatusChanged?.Invoke(false);

    protected override void OnDestroyed() => Remove();

    [OnLaunch(Behaviour.INITIALIZATION_ORDER)]
    static void Initialize()
    {
        foreach (var tagged in Scene.FindAll<ObjectTag>())
            tagged.Add();
        OnLaunchAttribute.unload += objects.Clear;
    }
}
