using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>
/// Throws particles: small sprites that fly and vanish. Lengths are in the object's own units. Most Vector2 properties are a range, from
/// which each particle gets a random value.
/// </summary>
public sealed class Particles : Renderer
{
    readonly List<Particle> _live = [];
    float _time;
    float _owed;
    Vector2 _lastOrigin;

    public Sprite? Sprite { get; set; }

    /// <summary>Pictures that each particle shows one after another, instead of Sprite.</summary>
    public Sprite[] Frames { get; set; } = [];

    public float FrameRate { get; set; } = 12;
    public bool PlayOnEnable { get; set; } = true;
    public bool Emitting { get; set; } = true;
    public bool Loop { get; set; }

    /// <summary>How long the system throws particles, in seconds. If it loops, this is the length of one loop.</summary>
    public float Duration { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>How many particles appear at once when the system starts, and again whenever it loops.</summary>
    public int Count { get; set; }

    /// <summary>The seconds from Play to the first particles.</summary>
    public float Delay { get; set; }

    /// <summary>Whether particles stay where they are when the object moves, instead of moving with it.</summary>
    public bool WorldSpace { get; set; }

    public Vector2 Lifetime { get; set; } = new(1);
    public Vector2 Speed { get; set; }

    /// <summary>The direction in which particles fly, in degrees.</summary>
    public Vector2 Direction { get; set; } = new(0, 360);

    /// <summary>
    /// Particles begin at this distance from the object's middle, in the direction in which they fly. If there is a <see cref="Box"/>, they
    /// begin at this distance from a random point in it.
    /// </summary>
    public Vector2 Radius { get; set; }

    /// <summary>The width and height of the area in which particles begin.</summary>
    public Vector2 Box { get; set; }

    /// <summary>The least and the greatest height of a particle's sprite.</summary>
    public Vector2 Size { get; set; } = new(0.2f);

    public Vector2 Angle { get; set; }

    /// <summary>How fast particles turn, in degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>Turns each particle, so that its right side points in the direction in which it flies.</summary>
    public bool FaceMotion { get; set; }

    public float Gravity { get; set; }

    /// <summary>How quickly particles slow down. At 1, they keep about a third of their speed after a second.</summary>
    public float Drag { get; set; }

    /// <summary>
    /// Each particle gets a random colour from this gradient. The colour is multiplied with <see cref="Renderer.Color"/>.
    /// </summary>
    public Gradient? StartColors { get; set; }

    public Gradient? ColorOverLife { get; set; }
    public Curve? SizeOverLife { get; set; }

    public bool IsPlaying { get; private set; }
    public ReadOnlySpan<Particle> Live => CollectionsMarshal.AsSpan(_live);

    /// <summary>Whether this system, or one below it in the tree, still throws or shows particles.</summary>
    public bool IsAlive => IsAliveBelow(Transform);

    internal ParticleMagnet? Magnet { get; set; }

    /// <summary>Starts this system and all below it in the tree. A system that is already playing goes on.</summary>
    public void Play()
    {
        foreach (var system in this.GetAllInChildren<Particles>())
            system.Begin();
    }

    /// <summary>Stops throwing new particles. Those that are already flying go on.</summary>
    public void Stop()
    {
        foreach (var system in this.GetAllInChildren<Particles>())
            system.IsPlaying = false;
    }

    public void Clear()
    {
        foreach (var system in this.GetAllInChildren<Particles>())
            system._live.Clear();
    }

    public void Emit(int count)
    {
        for (var i = 0; i < count; i++)
            Bear(Origin);
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Begin();
    }

    protected override void OnDisabled()
    {
        IsPlaying = false;
        _live.Clear();
    }

    protected override void OnLateUpdate()
    {
        var delta = Time.UnscaledDelta;
        Move(delta);
        if (IsPlaying)
            Advance(delta);
    }

    internal override void Draw(Painter painter)
    {
        if (WorldSpace)
            painter.UseWorldSpace();
        foreach (ref readonly var particle in Live)
        {
            var frame = (int)((particle.Age + particle.Lifetime * 100) * FrameRate);
            var sprite = Material.Sprite ?? (Frames.Length > 0 ? Frames[frame % Frames.Length] : Sprite);
            if (sprite is not { IsDrawable: true })
                continue;

            var life = particle.Age / particle.Lifetime;
            var size = sprite.Size * (particle.Size * (SizeOverLife?.Evaluate(life) ?? 1) / sprite.Size.Y);
            var angle = particle.Angle + (FaceMotion ? particle.Velocity.Direction : 0);
            var placement = Matrix3x2.CreateRotation(float.DegreesToRadians(angle));
            placement.Translation = particle.Position;
            var color = particle.Color * (ColorOverLife?.Evaluate(life) ?? Color.White);
            painter.Quad(sprite, new Rect(-size * sprite.Pivot, size), color, placement);
        }
    }

    Vector2 Origin => WorldSpace ? Transform.Position.XY : Vector2.Zero;
    float Unit => WorldSpace ? Math.Abs(Transform.WorldScale.Y) : 1;

    static bool IsAliveBelow(Transform root)
    {
        if (!root.Object.IsRunning)
            return false;
        foreach (var component in root.Object.Components)
            if (component is Particles { IsRunning: true } system && (system.IsPlaying || system._live.Count > 0))
                return true;
        foreach (var child in root.ChildList)
            if (IsAliveBelow(child))
                return true;
        return false;
    }

    void Begin()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        _time = -Delay;
        _owed = 0;
        _lastOrigin = new Vector2(float.NaN);
    }

    void Advance(float delta)
    {
        var origin = Origin;
        var from = float.IsNaN(_lastOrigin.X) ? origin : _lastOrigin;
        _lastOrigin = origin;

        var before = _time;
        _time += delta;
        if (_time <= 0)
            return;
        if (before <= 0 && Emitting)
            Emit(Count);

        // New particles begin anywhere on the object's way since the last frame, so that a fast object leaves a line and not clumps.
        for (_owed += Emitting ? Rate * delta : 0; _owed >= 1; _owed--)
            Bear(Vector2.Lerp(from, origin, Random.Shared.NextSingle()));

        if (_time < Duration)
            return;
        if (!Loop)
            IsPlaying = false;
        else if (Duration > 0)
            _time = 0;
    }

    void Bear(Vector2 origin)
    {
        var unit = Unit;
        var heading = Vector2.FromDirection(Draw(Direction) + (WorldSpace ? Transform.Angle : 0));
        var inBox = Box * new Vector2(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f);
        _live.Add(new Particle
        {
            Position = origin + (inBox + heading * Draw(Radius)) * unit,
            Velocity = heading * Draw(Speed) * unit,
            Lifetime = Math.Max(Draw(Lifetime), 0.001f),
            Size = Draw(Size) * unit,
            Angle = Draw(Angle),
            Spin = Draw(Spin),
            Color = StartColors?.Evaluate(Random.Shared.NextSingle()) ?? Color.White,
        });
    }

    void Move(float delta)
    {
        if (_live.Count == 0)
            return;
        var fall = new Vector2(0, -Gravity * Unit * delta);
        var kept = MathF.Exp(-Drag * delta);
        var particles = CollectionsMarshal.AsSpan(_live);
        foreach (ref var particle in particles)
        {
            particle.Age += delta;
            particle.Angle += particle.Spin * delta;
            particle.Velocity = (particle.Velocity + fall) * kept;
            particle.Position += particle.Velocity * delta;
        }
        if (Magnet is { IsRunning: true } magnet)
            magnet.Pull(particles, (WorldSpace ? magnet.Transform.Position : Transform.ToLocal(magnet.Transform.Position)).XY, delta);
        _live.RemoveAll(static particle => particle.Age >= particle.Lifetime);
    }

    float Draw(Vector2 range) => float.Lerp(range.X, range.Y, Random.Shared.NextSingle());
}

public struct Particle
{
    public Vector2 Position;
    public Vector2 Velocity;
    public float Age;
    public float Lifetime;
    public float Size;
    public float Angle;
    public float Spin;
    public Color Color;

    /// <summary>
    /// How much of the particle's flight time to a magnet has passed, from 0 to 1. Negative while the particle waits for its turn to fly
    /// there.
    /// </summary>
    internal float? Pulled;

    internal Vector2 PulledFrom;
}
