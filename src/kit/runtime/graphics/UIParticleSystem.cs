namespace Zentro.Shapes;

/// <summary>Draws the particles on its object in their place, as a graphic and at a scale of its own.</summary>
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

    // The system must go on running, but not draw its particles a second time.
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

    // Once more after the last particle, or it would stay on the screen.
    protected override void OnUpdate()
    {
        var alive = particleSystem is { IsAlive: true };
        if (alive || _wasAlive)
            SetDirty();
        _wasAlive = alive;
    }
}
