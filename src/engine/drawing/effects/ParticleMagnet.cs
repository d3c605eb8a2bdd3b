namespace Gemtide.Engine;

/// <summary>
/// While active, pulls the particles of a system to the magnet's object, one after another. Each vanishes when it arrives.
/// </summary>
public sealed class ParticleMagnet : Component
{
    /// <summary>The system whose particles are pulled. If left out, it is the first system on or below the parent object.</summary>
    public Particles? Particles { get; set; }

    /// <summary>How long one particle flies.</summary>
    public float Seconds { get; set; } = 0.5f;

    /// <summary>The particles start to fly one after another within this time, in seconds.</summary>
    public float Spread { get; set; } = 0.25f;

    /// <summary>How far the flight bends sideways, as a share of its length.</summary>
    public float Bend { get; set; } = 0.15f;

    public Signal Arrived { get; } = new();

    protected override void OnEnabled()
    {
        Particles ??= Transform.Parent.GetInChildren<Particles>();
        Particles?.Magnet = this;
    }

    internal void Pull(Span<Particle> particles, Vector2 target, float delta)
    {
        var arrived = 0;
        for (var i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[i];
            var before = particle.Pulled ?? -Spread / Seconds * i / particles.Length;
            if (before <= 0)
                particle.PulledFrom = particle.Position;
            particle.Pulled = before + delta / Seconds;

            var share = Ease.InQuad.Apply(particle.Pulled.Value);
            var way = target - particle.PulledFrom;
            particle.Position = particle.PulledFrom + way * share + new Vector2(way.Y, -way.X) * (Bend * 4 * share * (1 - share));
            if (share < 1)
                continue;

            particle.Age = particle.Lifetime;
            arrived++;
        }
        for (; arrived > 0; arrived--)
            Arrived.Invoke();
    }
}
