namespace Gemtide.Engine;

public sealed class SceneObject : EngineObject, IInScene
{
    bool _dormant;
    bool _doomed;
    bool _ending;

    public SceneObject(string name, Transform? parent = null) : this(name, parent, dormant: false) { }

    SceneObject(string name, Transform? parent, bool dormant)
    {
        Name = name;
        Rect = new UiRect(this);
        _dormant = dormant;
        Rect.Attach(parent);
        Inherit();
    }

    /// <summary>The object's place and rectangle. As long as nobody sets the rectangle, the object behaves like a point.</summary>
    public UiRect Rect { get; }

    public Transform Transform => Rect;
    public string Tag { get; set; } = "";

    public bool ActiveSelf { get; private set; } = true;
    public bool ActiveInHierarchy { get; private set; }

    SceneObject IInScene.Object => this;

    /// <summary>This array is replaced, never changed. So a loop over it can go on when a callback adds or removes components.</summary>
    internal Component[] Components { get; private set; } = [];

    /// <summary>True if the object is active, and neither the object nor any of its parents is marked for destruction.</summary>
    internal bool IsRunning { get; private set; }

    internal bool IsDormant => _dormant;
    internal bool IsDoomed => _doomed;

    public void SetActive(bool active)
    {
        if (ActiveSelf == active || IsDestroyed)
            return;
        ActiveSelf = active;
        Refresh();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    public override void Destroy()
    {
        if (_doomed || IsDestroyed)
            return;
        Doom();
        Scene.DestroyLater(this);
    }

    public override void DestroyNow()
    {
        if (_ending)
            return;
        Doom();
        var objects = new List<SceneObject>();
        CollectForEnd(objects);
        foreach (var component in objects.SelectMany(each => each.Components))
            component.Sleep();
        foreach (var component in objects.SelectMany(each => each.Components))
            component.End();
        foreach (var each in objects)
            each.Bury();
    }

    /// <summary>Creates the root of a tree outside the scene: a template, or a copy that is still being made.</summary>
    internal static SceneObject Dormant(string name) => new(name, null, dormant: true);

    /// <summary>
    /// Puts a dormant tree into the scene, and calls OnCreated and OnEnabled of its components. Its local position stays the same.
    /// </summary>
    internal void Wake(Transform? parent)
    {
        _dormant = false;
        Rect.Reparent(parent, keepWorld: false);
        Refresh();
    }

    internal Component Add(Component component)
    {
        component.Object = this;
        Components = [.. Components, component];
        component.Create();
        component.Settle();
        return component;
    }

    internal void Remove(Component component) => Components = Array.FindAll(Components, each => !ReferenceEquals(each, component));

    /// <summary>
    /// Works out anew whether this object and those below it are active. Where this has changed, calls the components' callbacks.
    /// </summary>
    internal void Refresh()
    {
        var changed = Scratch<SceneObject>.Take();
        Inherit(changed);
        if (changed.Count > 0)
            Layout.Changed(Rect.Parent);

        foreach (var each in changed)
            foreach (var component in each.Components)
                component.Create();
        foreach (var each in changed)
            foreach (var component in each.Components)
                component.Settle();
        Scratch<SceneObject>.Return(changed);
    }

    void Inherit(List<SceneObject>? changed = null)
    {
        var parent = Rect.Parent?.Object;
        var active = ActiveSelf && !_dormant && !IsDestroyed && (parent?.ActiveInHierarchy ?? true);
        var running = active && !_doomed && (parent?.IsRunning ?? true);
        if (active == ActiveInHierarchy && running == IsRunning)
            return;

        // Components don't start below a parent that is marked for destruction. If this object has just left such a parent, they can start
        // now.
        if (running && ActiveInHierarchy)
            foreach (var component in Components)
                Updates.Join(component);

        if (active != ActiveInHierarchy)
            changed?.Add(this);
        ActiveInHierarchy = active;
        IsRunning = running;
        foreach (var child in Rect.ChildList)
            child.Object.Inherit(changed);
    }

    void Doom()
    {
        if (_doomed)
            return;
        _doomed = true;
        Rect.LeaveSiblings();
        Inherit();
    }

    void CollectForEnd(List<SceneObject> objects)
    {
        // From now on, the object can't get another parent. Otherwise a callback could move the destroyed object below a living one.
        _ending = _doomed = true;
        objects.Add(this);
        foreach (var child in Rect.ChildList)
            child.Object.CollectForEnd(objects);
    }

    void Bury()
    {
        IsDestroyed = _doomed = true;
        ActiveInHierarchy = IsRunning = false;
        Rect.Bury();
        foreach (var component in Components)
            component.Bury();
    }
}
