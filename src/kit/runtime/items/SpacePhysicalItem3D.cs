/*
 * Holds the position, velocity and rotation of a 3D item and copies them to its body, with each
 * value guarded by the base class's lock. Velocity changes only the position, never the rotation.
 */
namespace Zentro;

public class SpacePhysicalItem3D : SpacePhysicalItemBase
{
    public Action<SpacePhysicalItem3D>? onChangePosition;

    public virtual Vector3 position
    {
        get => Locked(in field);
        set
        {
            // Unlike the 2D item, this one has no smallest move, so setting an equal position also
            // raises the event.
            SetLocked(out field, value);
            onChangePosition?.Invoke(this);
        }
    }

    public virtual Vector3 velocity { get => Locked(in field); set => SetLocked(out field, value); }
    public virtual Quaternion rotation { get => Locked(in field); set => SetLocked(out field, value); } = Quaternion.Identity;

    public override void ApplyTransform(Transform transform)
    {
        base.ApplyTransform(transform);
        transform.Position = position;
        transform.Rotation = rotation;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("position", position);
        // The dot product is the cosine of half the angle, so rotations below about 0.16 degrees
        // count as none and are left out.
        if (Quaternion.Dot(rotation, Quaternion.Identity) <= 0.999999f)
            writer.Write("rotation", rotation);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        position = reader.ReadOr("position", position);
        // A missing entry keeps the current rotation, which is the identity for a new item.
        rotation = reader.ReadOr("rotation", rotation);
    }

    internal override void Advance(float seconds)
    {
        if (velocity != Vector3.Zero)
            position += velocity * seconds;
    }

    internal override void PlaceBody()
    {
        body!.Transform.LocalPosition = position;
        body.Transform.LocalRotation = rotation;
    }
}
