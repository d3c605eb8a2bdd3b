using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>
/// A short visual effect on the board. Its template decides which logic providers play it. It ends when the last of them has finished.
/// </summary>
public sealed class Effect : LevelContent
{
    IEffectCallback[] callbacks = [];
    CoroutineCore.Routine? _playing;

    public EffectBody? effectBody => body as EffectBody;

    public static Effect? Emit(string? name, Vector2 position, params IEffectCallback[]? callbacks)
    {
        if (string.IsNullOrEmpty(name) || AssetManager.GetPrefab<EffectBody>(name) is null)
            return null;
        return new Effect { bodyName = name, position = position, callbacks = callbacks ?? [] };
    }

    /// <summary>
    /// Shows an effect at a position within the field. Returns null if no template has this name, or if the field's simulation shows no
    /// effects.
    /// </summary>
    public static Effect? Emit(Field field, string? name, Vector2 position, params IEffectCallback[]? callbacks)
    {
        if (!field.simulation.AllowEffects() || Emit(name, position, callbacks) is not { } effect)
            return null;

        field.AddContent(effect);
        return effect;
    }

    public static Effect? Emit(Space space, string? name, Vector2 position, params IEffectCallback[]? callbacks)
    {
        if (Emit(name, position, callbacks) is not { } effect)
            return null;

        space.AddItem(effect);
        return effect;
    }

    public override Type GetContentBaseType() => typeof(Effect);

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        if (effectBody is not { } shown)
        {
            Kill();
            return;
        }

        var logics = Array.ConvertAll(shown.GetLogicProviders(), provider => provider.Logic(context, callbacks, this));
        _playing = logics.Parallel().ContinueWith(Kill).Run(space.coroutine);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        // Another effect may get this effect's body next, so the routine that animates the body must end first.
        _playing?.Destroy();
        base.OnRemoveFromSpace(space);
    }
}
