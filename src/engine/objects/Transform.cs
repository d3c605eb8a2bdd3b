/*
 * Keeps position, rotation and scale relative to the parent, and works out world values on demand.
 * A change only marks the matrices of this transform and those below it as out of date; reading
 * World recomputes them, parents first. To move in the tree, LeaveSiblings has to run before
 * Attach, because the list to leave is found through the old Parent. SetParent adds the checks and
 * then updates which objects are active.
 */
namespace Gemtide.Engine;

/// <summary>An object's place in the tree and in the world.</summary>
public abstract class Transform : EngineObject, IInScene
{
    Vector3 _position;
    Quaternion _rotation = Quaternion.Identity;
    Vector3 _scale = Vector3.One;
    Matrix4x4 _world;
    /// <summary>
    /// True while _world is out of date. It is then true for everything below in ChildList too,
    /// because a child's Recompute brings the parent up to date first.
    /// </summary>
    bool _moved = true;

    private protected Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }
    public Transform? Parent { get; private set; }

    public sealed override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            Place(value);
            OnPlaced();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            _scale = value;
            Moved();
        }
    }

    /// <summary>The rotation about the z axis in degrees, counter-clockwise. Reading it gives a value from 0 to 360.</summary>
    public float LocalAngle
    {
        get => _rotation.AngleZ;
        set => LocalRotation = Quaternion.FromAngleZ(value);
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _rotation : Parent.Rotation * _rotation;
        // The world rotation is parent times local, so the parent's part is undone from the left:
        // below a parent at 90 degrees, 120 becomes a local 30.
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public float Angle
    {
        get => Rotation.AngleZ;
        set => Rotation = Quaternion.FromAngleZ(value);
    }

    /// <summary>
    /// Multiplies axis by axis and ignores rotations between the levels, so it can differ from the
    /// scaling in World.
    /// </summary>
    public Vector3 WorldScale => Parent is null ? _scale : Parent.WorldScale * _scale;

    public int ChildCount => ChildList.Count;

    /// <summary>A copy of the list of children, so that a loop over it can destroy or move them.</summary>
    public Transform[] Children => [.. ChildList];

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!Siblings.Remove(this))
                return;
            // The count no longer includes this transform: in a list of three, 5 is clamped to 2,
            // the last place.
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            Layout.Changed(Parent);
        }
    }

    /// <summary>The names of all objects from the root to this one, for messages.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    internal List<Transform> ChildList { get; } = [];

    /// <summary>The matrix from local to world positions, without the z axis.</summary>
    internal Matrix3x2 WorldPlane => new(World.M11, World.M12, World.M21, World.M22, World.M41, World.M42);

    internal ref readonly Matrix4x4 World
    {
        get
        {
            if (_moved)
                Recompute();
            return ref _world;
        }
    }

    List<Transform> Siblings => Parent?.ChildList ?? Scene.RootList;

    public Transform Child(int index) => ChildList[index];

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Finds the first descendant with this name, depth first.</summary>
    public Transform? Find(string name)
    {
        foreach (var child in ChildList)
            if ((child.Name == name ? child : child.Find(name)) is { } found)
                return found;
        return null;
    }

    /// <summary>Whether this transform is <paramref name="other"/> itself, or lies below it in the tree.</summary>
    public bool IsBelow(Transform other) => ReferenceEquals(this, other) || (Parent?.IsBelow(other) ?? false);

    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        // A destroyed parent counts as none, so the object becomes a root.
        if (!parent)
            parent = null;
        if (ReferenceEquals(parent, Parent) || Object.IsDoomed)
            return;
        // IsBelow is also true for the transform itself. A cycle would make walks through the tree
        // endless.
        if (parent is not null && parent.IsBelow(this))
            throw new InvalidOperationException($"{Path} can't become a child of itself.");
        Reparent(parent, keepWorld);
        // Whether the object is active depends on its new parent, so this has to come after the
        // move.
        Object.Refresh();
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    public Vector3 ToLocal(Vector3 point)
    {
        var inParent = Parent?.ToLocal(point) ?? point;
        // Undoes position, rotation and scale, the reverse of the order in Recompute. With
        // position 2, scale 2 and no rotation, 6 becomes (6 - 2) / 2 = 2.
        return Divide(Vector3.Transform(inParent - _position, Quaternion.Conjugate(_rotation)), _scale);
    }

    public sealed override void Destroy() => Object.Destroy();

    public sealed override void DestroyNow() => Object.DestroyNow();

    internal void Reparent(Transform? parent, bool keepWorld)
    {
        // These depend on the parent, so they have to be read before it changes.
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        LeaveSiblings();
        Attach(parent);
        OnParentChanged();
        if (!keepWorld)
            return;

        // OnParentChanged may have placed the rectangle by its anchors. Setting the position moves
        // it back and adapts the anchored position.
        Position = position;
        Rotation = rotation;
        LocalScale = Divide(scale, parent?.WorldScale ?? Vector3.One);
    }

    internal void Attach(Transform? parent)
    {
        Parent = parent ? parent : null;
        // A dormant root stays out of the scene's root list, but a child in a dormant tree still
        // joins its parent's list.
        if (Parent is not null || !Object.IsDormant)
            Siblings.Add(this);
        Moved();
        Layout.Changed(Parent);
    }

    /// <summary>
    /// Parent stays set, so an object marked for destruction still knows where it was.
    /// </summary>
    internal void LeaveSiblings()
    {
        // Searches from the end, because objects that were added last usually leave first.
        var index = Siblings.LastIndexOf(this);
        if (index >= 0)
            Siblings.RemoveAt(index);
        Layout.Changed(Parent);
    }

    internal void Bury() => IsDestroyed = true;

    private protected abstract void OnPlaced();

    private protected abstract void OnParentChanged();

    /// <summary>
    /// Doesn't call OnPlaced, so that UiRect can follow its anchors without changing its anchored
    /// position.
    /// </summary>
    private protected void Place(Vector3 position)
    {
        _position = position;
        Moved();
    }

    void Moved()
    {
        // Everything below is already marked, so the walk can stop here.
        if (_moved)
            return;
        _moved = true;
        for (var i = 0; i < ChildList.Count; i++)
            ChildList[i].Moved();
    }

    void Recompute()
    {
        var local = Matrix4x4.CreateScale(_scale);
        if (!_rotation.IsIdentity)
            local *= Matrix4x4.CreateFromQuaternion(_rotation);
        local.Translation = _position;
        _world = Parent is null ? local : local * Parent.World;
        _moved = false;
    }

    /// <summary>An axis on which the divisor is 0 is left unchanged.</summary>
    static Vector3 Divide(Vector3 value, Vector3 by) =>
        new(by.X == 0 ? value.X : value.X / by.X, by.Y == 0 ? value.Y : value.Y / by.Y, by.Z == 0 ? value.Z : value.Z / by.Z);
}
