using System.Collections;

namespace Zentro.Effects;

/// <summary>
/// One kind of behaviour that effects can have. A single instance serves all effects, so each run keeps its state inside its Logic routine.
/// </summary>
public interface IEffectLogicProvider
{
    bool IsSuitable(EffectBody effectBody);

    IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect);
}

/// <summary>Parameters for an effect's logic providers, from the code that shows the effect.</summary>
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
