namespace Gemtide.Engine;

/// <summary>While it is active, the particles of a system fly to it on a curve, one after another, and end there.</summary>
public sealed class ParticleMagnet : Component
{
    /// <summary>If left out, the first system on or below the parent.</summary>
    public Particles? Particles { get; set; }

    /// <summary>One particle's flight.</summary>
    public float Seconds { get; set; } = 0.5f;

    /// <summary>Seconds between the first and the last to leave.</summary>
    public float Spread { get; set; } = 0.25f;

    /// <summary>How far the way bends sideways, as a share of its length.</summary>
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
