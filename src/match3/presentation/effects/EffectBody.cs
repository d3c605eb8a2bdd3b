/*
 * Decides which logic plays an effect, by asking every known provider whether it suits the
 * components of this body. Effect fetches the result when it enters a space.
 */
using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>The component at the root of every effect template.</summary>
public sealed class EffectBody : SpaceObject, IReserved
{
    /// <summary>
    /// A new kind of logic takes part only once it is listed here.
    /// </summary>
    static readonly IEffectLogicProvider[] allLogicProviders =
    [
        new RainbowBombColorEffect(),
        new ChipDestroyEffectRecolor.Provider(),
        new FeedLineEffect(),
        new AnimationEffectLogicProvider(),
        new SoundEffectLogicProvider(),
        new NodeEffect(),
        new ParticlesEffectLogicProvider(),
        new RepaintEffectLogicProvider(),
        new ShardParticelsEffectLogicProvider(),
        new LinedExplosionLogicProvider(),
        new SlotHighlighterLogicProvider(),
        new FlyEffectLogicProvider(),
        new TransitionEffectLogicProvider(),
    ];

    IEffectLogicProvider[]? logicProviders;

    /// <summary>
    /// Chosen on the first call and then kept, so components added later don't change the choice.
    /// </summary>
    public IEffectLogicProvider[] GetLogicProviders() =>
        logicProviders ??= Array.FindAll(allLogicProviders, provider => provider.IsSuitable(this));

    public void Rollout()
    {
    }
}
