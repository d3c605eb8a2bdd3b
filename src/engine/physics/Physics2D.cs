namespace Gemtide.Engine;

/// <summary>A contact, as one of the two bodies sees it. The normal points away from the other body.</summary>
public readonly record struct Collision2D(Body2D Other, Vector2 Point, Vector2 Normal);

public readonly record struct RaycastHit2D(Body2D Body, Vector2 Point, float Distance);

public enum ContactPhase { Enter, Stay, Exit }

/// <summary>For components that react when the body on their object touches another body.</summary>
public interface IContact2D
{
    void OnContact(Collision2D collision, ContactPhase phase, bool isTrigger);
}

/// <summary>A circle that falls, spins and bounces off other circles.</summary>
public sealed class Body2D : Component
{
    internal readonly HashSet<Body2D> Ignored = [];

    /// <summary>The radius before the object's scale is applied.</summary>
    public float Radius { get; set; } = 0.5f;

    public Vector2 Velocity { get; set; }

    /// <summary>How fast the body turns, in degrees a second.</summary>
    public float Spin { get; set; }

    public float GravityScale { get; set; } = 1;

    public float Bounce { get; set; } = 0.4f;

    /// <summary>Whether the body stays in its place: it doesn't fall, and others can't push it.</summary>
    public bool IsStatic { get; set; }

    /// <summary>Whether the body only reports its contacts, without pushing or being pushed.</summary>
    public bool IsTrigger { get; set; }

    internal Vector2 Center => Transform.Position.XY;

    internal float WorldRadius => Radius * MathF.Abs(Transform.WorldScale.X);

    protected override void OnEnabled() => Physics2D.Bodies.Add(this);

    protected override void OnDisabled() => Physics2D.Bodies.Remove(this);
}

/// <summary>Moves the bodies and finds their contacts. Tests every pair of bodies, which suits dozens of them, not thousands.</summary>
public static class Physics2D
{
    internal static readonly List<Body2D> Bodies = [];

    static readonly HashSet<(Body2D A, Body2D B)> Touching = [];
    static readonly List<(Body2D A, Body2D B)> Found = [];

    public static Vector2 Gravity { get; set; } = new(0, -9.81f);

    /// <summary>While false, bodies only move when <see cref="Simulate"/> is called.</summary>
    public static bool AutoSimulation { get; set; } = true;

    public static void IgnoreCollision(Body2D a, Body2D b, bool ignore = true) =>
        _ = ignore ? a.Ignored.Add(b) | b.Ignored.Add(a) : a.Ignored.Remove(b) | b.Ignored.Remove(a);

    public static void Simulate(float seconds)
    {
        foreach (var body in Bodies)
        {
            if (body.IsStatic)
                continue;

            body.Velocity += Gravity * (body.GravityScale * seconds);
            body.Transform.Position += (body.Velocity * seconds).XYZ;
            body.Transform.Angle += body.Spin * seconds;
        }

        Found.Clear();
        for (var i = 0; i < Bodies.Count; i++)
        {
            for (var j = i + 1; j < Bodies.Count; j++)
                Collide(Bodies[i], Bodies[j]);
        }

        Report();
    }

    internal static void Step()
    {
        if (AutoSimulation && Bodies.Count + Touching.Count > 0)
            Simulate(Time.Delta);
    }

    static Vector2 Normal(Body2D of, Body2D other) =>
        of.Center == other.Center ? Vector2.UnitY : Vector2.Normalize(of.Center - other.Center);

    // All bodies that move weigh the same.
    static void Collide(Body2D a, Body2D b)
    {
        var depth = a.WorldRadius + b.WorldRadius - Vector2.Distance(a.Center, b.Center);
        if (depth <= 0 || (a.IsStatic && b.IsStatic) || a.Ignored.Contains(b))
            return;

        Found.Add((a, b));
        if (a.IsTrigger || b.IsTrigger)
            return;

        var normal = Normal(a, b);
        var push = MathF.Max(0, Vector2.Dot(b.Velocity - a.Velocity, normal)) * (1 + MathF.Max(a.Bounce, b.Bounce));
        var share = a.IsStatic ? 0 : b.IsStatic ? 1 : 0.5f;
        Push(a, normal * share);
        Push(b, normal * (share - 1));

        void Push(Body2D body, Vector2 way)
        {
            body.Transform.Position += (way * depth).XYZ;
            body.Velocity += way * push;
        }
    }

    // Runs after all contacts have been found: a listener may disable a body, which removes the body from the list that is searched for
    // contacts.
    static void Report()
    {
        foreach (var pair in Touching)
        {
            if (!Found.Contains(pair) && Touching.Remove(pair))
                Tell(pair, ContactPhase.Exit);
        }

        foreach (var pair in Found)
            Tell(pair, Touching.Add(pair) ? ContactPhase.Enter : ContactPhase.Stay);
    }

    static void Tell((Body2D A, Body2D B) pair, ContactPhase phase)
    {
        foreach (var (own, other) in (ReadOnlySpan<(Body2D, Body2D)>)[pair, (pair.B, pair.A)])
        {
            if (own.IsDestroyed || other.IsDestroyed)
                return;

            var normal = Normal(own, other);
            var collision = new Collision2D(other, own.Center - normal * own.WorldRadius, normal);
            foreach (var listener in own.GetAll<IContact2D>())
            {
                var contact = (listener, collision, phase, isTrigger: own.IsTrigger || other.IsTrigger);
                Guarded.Run(contact, static told => told.listener.OnContact(told.collision, told.phase, told.isTrigger));
            }
        }
    }
}
