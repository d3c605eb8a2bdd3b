/*
 * Holds the position, velocity and rotation of a 2D item and transfers them to its body. Advance
 * moves the item by its velocity, and PlaceBody then brings the body's transform into line with
 * it. Position and velocity are read and written under the base class's lock, but direction is
 * not. A linked item takes its position and velocity from another item instead.
 */
namespace Zentro;

public class SpacePhysicalItem : SpacePhysicalItemBase
{
    const float SmallestMoveSquared = 1e-10f;

    public Action<SpacePhysicalItem>? onChangePosition;

    Vector2 _position;

    public virtual Vector2 position
    {
        get => Locked(in _position);
        set
        {
            // Moves shorter than 0.00001 units, whose square is 1e-10, are dropped and raise no
            // event.
            if (Vector2.DistanceSquared(Locked(in _position), value) < SmallestMoveSquared)
                return;
            SetLocked(out _position, value);
            // Runs after the lock is released, on the thread that set the position.
            onChangePosition?.Invoke(this);
        }
    }

    /// <summary>In units per second of the item's <see cref="SpaceTime"/>, which can be slower than real time.</summary>
    public virtual Vector2 velocity { get => Locked(in field); set => SetLocked(out field, value); }

    /// <summary>The item's rotation in degrees, counter-clockwise.</summary>
    public virtual float direction { get; set; }

    public override void ApplyTransform(Transform transform)
    {
        base.ApplyTransform(transform);
        transform.Position = position.XYZ;
        transform.Angle = direction;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        if (position != Vector2.Zero)
            writer.Write("position", position);
        if (direction != 0)
            writer.Write("direction", direction);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        // Serialize leaves out zero values, so a missing entry keeps what the item already has.
        position = reader.ReadOr("position", position);
        direction = reader.ReadOr("direction", direction);
    }

    internal override void Advance(float seconds)
    {
        if (velocity != Vector2.Zero)
            position += velocity * seconds;
    }

    internal override void PlaceBody()
    {
        // The body must exist here; the public ApplyTransform checks that before it calls this
        // method.
        var transform = body!.Transform;
        var place = position.XYZ;
        if (transform.LocalPosition != place)
            transform.LocalPosition = place;
        if (transform.LocalAngle == direction)
            return;
        transform.LocalAngle = direction;
        // If the transform returns the angle in another form than it was given, direction adopts
        // that form, so the next comparison finds them equal.
        direction = transform.LocalAngle;
    }
}

public class SpacePhysicalItemLinked : SpacePhysicalItem, ISelfUpdate
{
    SpacePhysicalItem? link;

    public void Link(SpacePhysicalItem? item) => link = item;

    public virtual void UpdateFrame(Updater updater)
    {
        // Without a link, the item keeps its last position and velocity.
        if (!link)
            return;
        // Comes before the copying, so that the values are taken after the link's own update.
        link.SureToUpdate(updater);
        position = link.position;
        velocity = link.velocity;
    }
}
