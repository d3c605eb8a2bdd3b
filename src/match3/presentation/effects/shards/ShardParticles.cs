/*
 * Supplies two kinds of ShardBurst, which differ in who moves the pieces. ShardParticles computes
 * speed, place and rotation itself in Particle.Move, while PhysicParticles gives each Body2D a
 * start velocity and spin and leaves the rest to the engine. In both, Throw turns a transform and
 * a start speed into a Piece and adds the impulse to that speed.
 */
namespace Zentro.Effects;

/// <summary>Moves its pieces by speed, rotation and gravity. It doesn't use the engine's physics, so the pieces don't collide.</summary>
public sealed class ShardParticles : ShardBurst
{
    public FloatRange initialRotation = new(0);
    public bool randomRotationAsix;
    public Vector2 gravity = new(0, -1);

    protected override Piece Throw(Transform piece, Vector2 speed) => new Particle(piece, gravity)
    {
        rotation = Random.Range(initialRotation),
        asix = randomRotationAsix
            ? Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromYawPitchRoll(Turn(), Turn(), Turn()))
            : Vector3.UnitZ,
        speed = speed + impulse,
        rotationSpeed = Random.Range(rotation),
    };

    static float Turn() => Random.Range(0, MathF.Tau);

    sealed class Particle(Transform piece, Vector2 gravity) : Piece(piece)
    {
        public Vector2 speed;
        public float rotation;
        public float rotationSpeed;
        /// <summary>
        /// Must have length 1 for CreateFromAxisAngle. Turning the unit Z vector by a quaternion
        /// keeps that length, and plain Z keeps the rotation in the plane of the board.
        /// </summary>
        public Vector3 asix;

        /// <summary>
        /// Starts at zero and is written to LocalPosition, so a piece begins at its parent's
        /// origin, wherever it stood before.
        /// </summary>
        Vector2 position;

        public override void Move(float delta)
        {
            // The speed changes before the position uses it: from rest, with gravity -1 and a
            // delta of 0.1, the speed becomes -0.1 and the piece moves by -0.01 in this same step.
            speed += gravity * delta;
            rotation += rotationSpeed * delta;
            position += speed * delta;
            transform.LocalPosition = position.XYZ;
            transform.LocalRotation = Quaternion.CreateFromAxisAngle(asix, float.DegreesToRadians(rotation));
        }
    }
}

/// <summary>Lets the engine's physics move its pieces, so that they can collide.</summary>
public sealed class PhysicParticles : ShardBurst
{
    // For this many seconds the pieces don't collide with each other, because they all start close together.
    const float CollisionPause = 0.3f;

    public FloatRange initialPositionOffset = new(0);

    Action<Collision2D, Particle>? onParticleCollision;
    /// <summary>
    /// Null until the first OnAge call. Null equals neither true nor false, so that call gets past
    /// the comparison and sets up the pairs.
    /// </summary>
    bool? _collides;

    public override void Callback(ShardParticelsEffectLogicProvider.Callback callback)
    {
        base.Callback(callback);
        onParticleCollision += callback.onParticleCollision;
    }

    public override void Clear()
    {
        base.Clear();
        onParticleCollision = null;
    }

    /// <summary>
    /// Throw and OnAge rely on this check when they use the Body2D without testing for null.
    /// </summary>
    protected override bool TakesPart(Transform piece) => piece.Get<Body2D>() is not null;

    protected override Piece Throw(Transform piece, Vector2 speed)
    {
        var particle = new Particle(piece.Get<Body2D>()!);
        // The lambda reads the field when a collision happens, so it also reaches callbacks added
        // after the throw, and does nothing once Clear has set the field to null.
        piece.Get<Collision2DEvent>()?.onEnter = collision => onParticleCollision?.Invoke(collision, particle);
        // Moves the piece away from the centre along its own start direction, by a random
        // distance. The impulse has no part in this direction.
        piece.Position = (Transform.Position.XY + speed.WithMagnitude(Random.Range(initialPositionOffset))).XYZ;
        piece.Angle = Random.Range(0f, 360f);
        (particle.rigidbody.Velocity, particle.rigidbody.Spin) = (speed + impulse, Random.Range(rotation));
        return particle;
    }

    protected override void OnAge(float seconds)
    {
        var collides = seconds >= CollisionPause;
        if (collides == _collides)
            return;

        _collides = collides;
        var bodies = Array.ConvertAll(Particles, piece => piece.Get<Body2D>()!);
        // Visits each pair once: three bodies give 0-1, 0-2 and 1-2. The work grows with the
        // square of the number of pieces, so it is done only when the state changes.
        foreach (var (index, body) in bodies.Index())
            bodies.Skip(index + 1).ForEach(other => Physics2D.IgnoreCollision(body, other, !collides));
    }

    public sealed class Particle(Body2D rigidbody) : Piece(rigidbody.Transform)
    {
        public readonly Body2D rigidbody = rigidbody;
    }
}
