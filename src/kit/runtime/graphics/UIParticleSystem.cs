namespace Zentro.Shapes;

/// <summary>Draws the particles of its object's particle system as part of the interface, at a scale of its own.</summary>
public sealed class UIParticleSystem : ShapeUIBehaviour
{
    static readonly Vector2[] uv = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];

    public float scale = 1;
    public bool clearOnEnable;

    float _ownAlpha;
    bool _wasAlive;

    public UIParticleSystem() => TakesTaps = false;

    Particles? particleSystem => field ??= Object.Get<Particles>();

    public override void FillMesh(MeshBuilder builder)
    {
        if (particleSystem is not { } system)
            return;

        foreach (ref readonly var particle in system.Live)
        {
            var centre = particle.Position * scale;
            if (float.IsNaN(centre.X + centre.Y))
                continue;

            var (life, first) = (particle.Age / particle.Lifetime, builder.currentVertCount);
            var size = particle.Size * (system.SizeOverLife?.Evaluate(life) ?? 1) * scale;
            var color = particle.Color * (system.ColorOverLife?.Evaluate(life) ?? Color.White) * system.Color.WithAlpha(_ownAlpha);
            foreach (var corner in uv)
                builder.AddVert(centre + ((corner - new Vector2(0.5f)) * size).Rotate(particle.Angle), color, corner);
            builder.AddQuad(first, first + 1, first + 2, first + 3);
        }
    }

    // The particle system goes on running, but is made transparent, so that its particles aren't drawn twice.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (particleSystem is not { } system)
            return;

        (_ownAlpha, system.Alpha) = (system.Alpha, 0);
        if (clearOnEnable)
            system.Clear();
    }

    protected override void OnDisabled() => particleSystem?.Alpha = _ownAlpha;

    // Redraws once more after the last particle has gone. Without this, that particle would stay on the screen.
    protected override void OnUpdate()
    {
        var alive = particleSystem is { IsAlive: true };
        if (alive || _wasAlive)
            SetDirty();
        _wasAlive = alive;
    }
}
