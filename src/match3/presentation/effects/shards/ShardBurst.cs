/*
 * Plays a burst by switching on a fixed set of pieces, throwing each with random speed, lifetime
 * and scale, and ageing them every frame until none is alive. Play starts the Bursting routine,
 * which gets its pieces from the subclass through Throw and moves them in Update. Clear stops the
 * routine and also resets the impulse, so Callback has to come after Clear and before Play.
 */
using System.Collections;

namespace Zentro.Effects;

/// <summary>Throws pieces of a broken chip around. The pieces are copied from the template once and used again in every burst.</summary>
public abstract class ShardBurst : BaseBehaviour, IShardParticles, SpaceTime.ISensitiveComponent
{
    public sealed class ParticleInfo
    {
        public Transform? transform;
        public int count;

        /// <summary>
        /// The template itself is the first piece: a count of 3 gives it and two copies, and a
        /// count of 0 gives nothing.
        /// </summary>
        public IEnumerable<Transform> Emit()
        {
            for (var i = 0; i < count && transform; i++)
            {
                var piece = i == 0 ? transform : transform.Object.Instantiate(transform.Parent).Transform;
                piece.Object.Name = transform.Object.Name;
                yield return piece;
            }
        }
    }

    public abstract class Piece(Transform transform)
    {
        public readonly Transform transform = transform;
        public float lifetime;
        public float time;
        public float scale;

        /// <summary>
        /// A piece whose object was switched off elsewhere counts as dead too, and Update doesn't
        /// switch it on again.
        /// </summary>
        public bool IsAlive => lifetime >= time && transform.Object.ActiveSelf;

        public virtual void Move(float delta) { }
    }

    public ParticleInfo[] particleInfos = [];
    public FloatRange lifetime = new(1);
    public FloatRange initialScale = new(1);
    /// <summary>
    /// Read at the elapsed share of the lifetime, from 0 to 1, and multiplied by the initial scale.
    /// </summary>
    public Curve scaleOverLivetime = new(new CurveKey(0, 0), new CurveKey(1, 1));
    public FloatRange rotation = new(-360, 360);
    public FloatRange initialSpeedX = new(-1, 1);
    public FloatRange initialSpeedY = new(-1, 1);

    protected Vector2 impulse;

    readonly List<Piece> liveParticles = [];
    Transform[]? particles;
    SpaceTime? time;
    CoroutineCore.Routine? _burst;

    protected static ZRandom Random => ZRandom.main;

    protected Transform[] Particles => particles ??= [.. particleInfos.SelectMany(info => info.Emit()).Where(TakesPart)];

    public void OnChangeTime(SpaceTime? time) => this.time = time;

    public bool IsPlaying() => liveParticles.Count > 0;

    public virtual void Callback(ShardParticelsEffectLogicProvider.Callback callback) => impulse = callback.impulse;

    public void Play(CoroutineCore scheduler) => _burst = Bursting().Run(scheduler);

    public virtual void Clear()
    {
        _burst?.Destroy();
        liveParticles.Clear();
        impulse = Vector2.Zero;
        foreach (var piece in Particles)
            piece.Object.SetActive(false);
    }

    protected virtual bool TakesPart(Transform piece) => true;

    protected abstract Piece Throw(Transform piece, Vector2 speed);

    protected virtual void OnAge(float seconds) { }

    IEnumerator Bursting()
    {
        liveParticles.Clear();
        foreach (var transform in Particles)
        {
            transform.Object.SetActive(true);
            // Lifetime and scale are set only after Throw returns, so a subclass can't use them
            // there.
            var piece = Throw(transform, new Vector2(Random.Range(initialSpeedX), Random.Range(initialSpeedY)));
            (piece.lifetime, piece.scale) = (Random.Range(lifetime), Random.Range(initialScale));
            liveParticles.Add(piece);
        }

        // The first pass has age 0 and delta 0, so the pieces get their starting scale before they
        // move. With frames of 0.02 the ages are 0, 0.02, 0.04.
        for (float age = 0, delta = 0; IsPlaying(); age += delta = time?.Delta ?? Time.Delta)
        {
            OnAge(age);
            foreach (var piece in liveParticles)
                Update(piece, delta);
            // Dead pieces are removed after the loop, since a list can't be changed while it is
            // enumerated.
            liveParticles.RemoveAll(static piece => !piece.IsAlive);
            yield return null;
        }
    }

    void Update(Piece piece, float delta)
    {
        piece.time += delta;
        piece.transform.Object.SetActive(piece.IsAlive);
        if (!piece.IsAlive)
            return;

        piece.Move(delta);
        // A lifetime of 0 still lives through the first pass, where dividing would give NaN. A
        // lifetime of 2 at time 0.5 gives 0.25.
        var age = piece.lifetime > 0 ? piece.time / piece.lifetime : 0;
        piece.transform.LocalScale = new Vector3(piece.scale * scaleOverLivetime.Evaluate(age));
    }
}
