/*
 * Wraps a particle system and the magnet that pulls its particles to a target. A caller
 * instantiates it, sets position, target and count, and later starts the magnet; each arrival then
 * raises Landed.
 */
namespace Vexo.Play;

/// <summary>A group of items that fly to their counter. The counter's animator plays "Bump" for each one that lands.</summary>
public sealed class GenericCollectItem : Component
{
    const string BUMP = "Bump";

    ParticleMagnet _magnet = null!;
    Particles _particleSystem = null!;
    int _mostParticles = 30;
    Animator? _targetAnimator;

    /// <summary>Raised for each item that lands.</summary>
    public Signal Landed => _magnet.Arrived;

    public void SetPrizeIcon(Sprite icon) => (_particleSystem.Sprite, _particleSystem.Frames) = (icon, []);

    public void SetParticlesPosition(Vector3 position) => _particleSystem.Transform.Position = position;

    public void SetParticlesPosition(Transform source) => SetParticlesPosition(source.Position);

    /// <summary>
    /// Takes the target's position once, so the magnet does not follow a target that moves later. A
    /// target without an Animator still attracts items but plays no bump.
    /// </summary>
    public void SetParticlesMagnetPosition(Transform target)
    {
        _magnet.Transform.Position = target.Position;
        _targetAnimator = target.Get<Animator>();
    }

    /// <summary>
    /// Caps the request: with the initial limit of 30, asking for 50 gives 30.
    /// </summary>
    public void SetEmissionAmount(int emissionAmount) => _particleSystem.Count = Math.Min(emissionAmount, _mostParticles);

    public float GetParticleLifeTime() => _particleSystem.Lifetime.Y;

    public void StartParticlesMagnet() => _magnet.Object.SetActive(true);

    protected override void OnStart()
    {
        // Subscribes before the particles are switched on, so that the first landing also bumps
        // the target.
        Landed.Add(BumpTarget);
        _particleSystem.Object.SetActive(true);
    }

    void BumpTarget()
    {
        if (_targetAnimator != null)
            _targetAnimator.SetTrigger(BUMP);
    }
}
