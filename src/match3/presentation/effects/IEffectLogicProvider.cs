using System.Collections;

namespace Zentro.Effects;

/// <summary>One kind of behaviour of an effect. One instance serves all effects, so a run keeps its state in its routine.</summary>
public interface IEffectLogicProvider
{
    bool IsSuitable(EffectBody effectBody);

    IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect);
}

/// <summary>A record with which the emitter steers one of the effect's providers.</summary>
public interface IEffectCallback;

public sealed record CompleteCallback(Action? onComplete) : IEffectCallback;

public static class EffectCallbacks
{
    public static T? Find<T>(this IEffectCallback[] callbacks) where T : class, IEffectCallback
    {
        foreach (var callback in callbacks)
            if (callback is T found)
                return found;
        return null;
    }
}
