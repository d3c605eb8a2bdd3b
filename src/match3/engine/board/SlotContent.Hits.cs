using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

public abstract partial class SlotContent
{
    /// <returns>The score that the hit earns.</returns>
    public int Hit(HitContext? hitContext)
    {
        if (!IsAlive() || this is not IDestroyable destroyable || destroying || destroyed)
            return 0;

        // A bomb that a match has just made survives the current round of hits, unless the player sets it off.
        if (birthDate >= gameplay.matchDate && hitContext?.reason != HitReason.Player)
            return 0;

        if (!CanBeHit(hitContext))
            return 0;

        this.hitContext = hitContext;
        if (this is ILayered layered && --layered.layer > 0)
        {
            if (body)
                LayerTrigger.Trigger(body.Object, layered.layer);
            if (simulation.AllowEffects())
                Effect.Emit(field, layered.layerDownEffect, position, new RepaintEffectLogicProvider.Callback(colorInfo));
            layered.OnChangeLayer(layered.layer);
            return layered.layerScoreReward;
        }

        DestroyingBase().Run(field.coroutine);
        return destroyable.scoreReward;
    }

    public void HitAndScore(HitContext? hitContext)
    {
        var points = Hit(hitContext);
        if (points > 0)
            gameplay.score.AddScore(points);
    }

    void OnNearHit(HitContext hitContext)
    {
        if (visible && hitContext.reason == HitReason.Matching && hitContext.group.Any(IsChipBeside))
            HitAndScore(null);
    }

    bool IsChipBeside(Slot slot) =>
        slot.GetCurrentContent() is Chip
        && !slotModule.Has(slot)
        && slotModule.Slots().Any(own => own.coordinate.FourSideDistanceTo(slot.coordinate) == 1);

    public IEnumerator DestroyingBase()
    {
        if (this is not IDestroyable destroyable || destroying || destroyed)
            yield break;

        // The ticket is taken before the content is marked as destroyed. Outside of a matching phase Use() throws, and a marked content
        // would then stay on the board forever.
        using var ticket = MatchingPool.Get(context).Use();
        destroying = destroyed = true;
        if (lcAnimator.HasClip(struckClip))
        {
            lcAnimator.StopAllImmediate();
            lcAnimator.PlayClip(struckClip);
        }

        if (destroyingDelay > 0)
            yield return simulation.AllowToWait() ? time.Wait(destroyingDelay) : null;
        while (IsAlive() && !IsReadyToGo)
            yield return null;
        if (!IsAlive())
            yield break;

        // These calls are guarded. Otherwise an exception would leave the content on the board, marked as destroyed, and no hit could
        // remove it.
        Guarded.Each(BeginDestroying);
        yield return null;
        if (!IsAlive())
            yield break;

        Guarded.Each(() => events.onStartDestroying(this, hitContext));
        Guarded.Each(EmitDestroyingEffect);
        lcAnimator.StopAllImmediate();
        IEnumerator? ownDestroying = null;
        Guarded.Each(() => ownDestroying = destroyable.Destroying());
        yield return ownDestroying;

        Guarded.Each(OnEndDestroying);
        BreakParent();
        Guarded.Each(() => events.onSlotContentDestroyed(this));
        Guarded.Each(events.onSomeContentDestroyed);
        Kill();
    }

    void BeginDestroying()
    {
        lcAnimator.StopAllImmediate();
        OnStartDestroying();
        lcAnimator.PlaySound("Destroying");
    }

    void EmitDestroyingEffect()
    {
        if (!simulation.AllowEffects() || string.IsNullOrEmpty(destroyingEffect))
            return;

        var effect = Effect.Emit(field, destroyingEffect, position, [.. GetDestroyingEffectCallbacks()]);
        if (effect is not null && effect.IsAlive())
            OnCreateDestroyingEffect(effect);
    }
}
