namespace Zentro;

/// <summary>An entity with a position. While it is in a game world (<see cref="Space"/>), it can also have a visible body.</summary>
public abstract class SpacePhysicalItemBase : GameEntity, IBody
{
    public SingleCallEvent<SpaceObject> onSetBody = new();

    readonly Lock locker = new();
    float _size = 1;

    public virtual Type BodyType => typeof(SpaceObject);
    public virtual string bodyName { get; set; } = "";
    public SpaceObject? body { get; private set; }
    public bool isVisible { get; private set; } = true;
    public Body2D? rigidbody2D => body ? body.rigidbody2D : null;
    public Body2D? collider2D => rigidbody2D;

    public virtual float size
    {
        get => _size;
        set
        {
            _size = value;
            if (body != null)
                body.Transform.LocalScale = new Vector3(value);
        }
    }

    public static SPI New<SPI>(string bodyName) where SPI : SpacePhysicalItemBase, new() => new() { bodyName = bodyName };

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        if (!string.IsNullOrEmpty(bodyName))
            SetBody(EmitBody());
        space.Subscribe(this);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        onRemoveFromSpace?.Invoke();
        base.OnRemoveFromSpace(space);
        if (body == null)
            return;

        body.Kill();
        // Kill may put the body into a pool, from which another item can take it. So this item must forget the body, either here or, if the
        // item itself is being killed, in OnKill.
        if (!beingKilled)
            body = null;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        if (body != null)
            body.active = true;

        if (this is not IVisibilitySpecified)
            return;
        if (isVisible)
            OnVisible();
        else
            OnInvisible();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        if (body != null)
            body.active = false;
    }

    public override void OnKill()
    {
        base.OnKill();
        if (body != null)
            body.Destroying();
        body = null;
    }

    public virtual SpaceObject? EmitBody()
    {
        if (AssetManager.Emit<SpaceObject>(bodyName, context) is not { } emitted)
            return null;

        emitted.Transform.SetParent(space.root, keepWorld: false);
        ApplyTransform(emitted.Transform);
        emitted.item = this;
        return emitted;
    }

    public void SetBody(SpaceObject? body)
    {
        this.body = body;
        if (body != null)
            onSetBody.Invoke(body);
        OnSetBody();
        SendOnSetBody();
    }

    public virtual void OnSetBody()
    {
    }

    public void SendOnSetBody()
    {
        if (body == null)
            return;
        foreach (var handler in body.Object.GetAllInChildren<IOnSetBodyHandler>())
            handler.OnSetBody(this);
    }

    public virtual void ApplyTransform(Transform transform) => transform.LocalScale = new Vector3(size);

    /// <summary>Gives the body the item's size, position and rotation at once, relative to the body's current parent.</summary>
    public void ApplyTransform()
    {
        if (body == null)
            return;
        body.Transform.LocalScale = new Vector3(size);
        PlaceBody();
    }

    public virtual float GetVisibleSize() => size;

    public virtual void OnVisible() => isVisible = true;

    public virtual void OnInvisible() => isVisible = false;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        if (!string.IsNullOrEmpty(bodyName))
            writer.Write("body", bodyName);
        if (size != 1)
            writer.Write("size", size);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        bodyName = reader.ReadOr("body", bodyName) ?? "";
        size = reader.ReadOr("size", 1f);
    }

    internal abstract void Advance(float seconds);

    internal abstract void PlaceBody();

    // Other threads may read and write an item's position and velocity. Without the lock, they could read a vector that is half written.
    protected T Locked<T>(in T value)
    {
        lock (locker)
            return value;
    }

    protected void SetLocked<T>(out T target, T value)
    {
        lock (locker)
            target = value;
    }
}
