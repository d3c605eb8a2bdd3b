using Pelagon.Diagnostics;

namespace Pelagon;

/// <summary>A pool of copies of a template. The pool neither shows nor hides the copies; the callbacks can do that.</summary>
public class PrefabObjectPool(SceneObject? prefab, SceneObject? parent = null, bool applyPrefabScale = false) : BaseObjectPool<SceneObject>
{
    public PrefabObjectPool(string resourcePath, SceneObject? parent = null, bool applyPrefabScale = false)
        : this(Load(resourcePath), parent, applyPrefabScale) { }

    public Action<SceneObject>? ObjectCreated { get; init; }
    public Action<SceneObject>? WillDestroyObject { get; init; }
    public Action<SceneObject>? ObjectTaken { get; init; }
    public Action<SceneObject>? ObjectReturned { get; init; }

    protected static SceneObject? Load(string resourcePath)
    {
        var template = Resources.Find<SceneObject>(resourcePath);
        if (template is null)
            Exceptions.Throw(new ArgumentException($"Resource Load Exception. The resource under {resourcePath} can't be found!"));
        return template;
    }

    protected override SceneObject CreateElement()
    {
        var copy = prefab!.Instantiate();
        (copy.Transform.Position, copy.Transform.Rotation) = (Vector3.Zero, Quaternion.Identity);
        copy.Transform.SetParent(parent?.Transform);
        if (applyPrefabScale)
            copy.Transform.LocalScale = prefab!.Transform.LocalScale;
        ObjectCreated?.Invoke(copy);
        return copy;
    }

    protected override void DestroyElement(SceneObject element)
    {
        WillDestroyObject?.Invoke(element);
        element.Destroy();
    }

    protected override void OnObjectTaken(SceneObject element) => ObjectTaken?.Invoke(element);

    protected override void OnObjectReturned(SceneObject element) => ObjectReturned?.Invoke(element);
}

/// <summary>A pool of copies of a template, each represented by its component of type T.</summary>
public sealed class PrefabObjectPool<T> : PrefabObjectPool where T : Component
{
    public PrefabObjectPool(IInScene? prefab, SceneObject? parent = null, bool applyPrefabScale = false)
        : base(prefab?.Object, parent, applyPrefabScale)
    {
        var name = typeof(T).Name;
        if (prefab != null && prefab.Get<T>() is null)
        {
            Exceptions.Throw(new ArgumentException(
                $"PrefabObjectPool<{name}> requires component of {name} type attached to prefab. Validate "));
        }
    }

    public PrefabObjectPool(string resourcePath, SceneObject? parent = null, bool applyPrefabScale = false)
        : this(Load(resourcePath), parent, applyPrefabScale) { }

    public new Action<T> ObjectCreated { init => base.ObjectCreated = ByObject(value); }
    public new Action<T> WillDestroyObject { init => base.WillDestroyObject = ByObject(value); }
    public new Action<T> ObjectTaken { init => base.ObjectTaken = ByObject(value); }
    public new Action<T> ObjectReturned { init => base.ObjectReturned = ByObject(value); }

    public new T Get() => base.Get().Get<T>()!;

    public void Release(T element) => Release(element.Object);

    static Action<SceneObject> ByObject(Action<T> callback) => element => callback(element.Get<T>()!);
}
