/*
 * Runs a shard effect as a coroutine: it passes the callbacks of its own type to the effect's
 * IShardParticles, starts the throw on the space's coroutine scheduler and then checks once per
 * frame whether the pieces are still playing. The callbacks go in before Play, so that their
 * impulse and collision handler are known when the throw starts.
 */
using System.Collections;

namespace Zentro.Effects;

/// <summary>A component that throws objects of the effect's template around as particles.</summary>
public interface IShardParticles
{
    void Play(CoroutineCore scheduler);

    bool IsPlaying();

    void Clear();

    void Callback(ShardParticelsEffectLogicProvider.Callback callback);
}

public sealed class ShardParticelsEffectLogicProvider : IEffectLogicProvider
{
    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<IShardParticles>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        var shards = effect.body.Get<IShardParticles>()!;
        try
        {
            callbacks.OfType<Callback>().ForEach(shards.Callback);
            shards.Play(context.GetArgument<Space>()!.coroutine);
            while (shards.IsPlaying())
                yield return null;
        }
        finally
        {
            // Also runs if the coroutine fails or is disposed early, so an interrupted effect
            // doesn't keep its pieces or handlers.
            shards.Clear();
        }
    }

    /// <param name="impulse">Added to the start velocity of every piece.</param>
    public sealed record Callback(Vector2 impulse, Action<Collision2D, PhysicParticles.Particle>? onParticleCollision = null)
        : IEffectCallback;
}
