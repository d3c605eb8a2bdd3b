/*
 * Manages the picture of a chip: finding its icon, fading it, lifting it and making it bounce.
 * AddImpuls adds a push to impuls and starts Bouncing unless it already runs. That coroutine moves
 * the icon inside the body, so the chip's own position, which the falling code uses, is untouched.
 * Removal from the space undoes these changes, because bodies are reused.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A content that falls. It belongs to its new cell at once, and its picture follows through the cells in between.</summary>
[BaseContentOrder(1)]
public abstract partial class Chip : SlotContent
{
    const int LiftedOrders = 5;

    public bool falling;
    public bool isShufled;
    public bool lockPosition;
    public ChipPhysic? physic;
    public Transform? icon;

    bool _isLifted;
    Vector2 impuls;
    IEnumerator? bouncing;

    public override Type GetContentBaseType() => typeof(Chip);

    public override bool IsUniqueContent() => true;

    public override void OnAddToSpace(Space space)
    {
        physic = context.Get<ChipPhysic>();
        base.OnAddToSpace(space);
        icon = body ? body.Transform.Find("Icon") : null;
        // Chips reuse the bodies of earlier chips. This body may have faded when the earlier chip merged into a special one.
        if (icon.Get<SpriteRenderer>() is { } sprite)
            sprite.Color = sprite.Color with { A = 1 };
    }

    public override void OnRemoveFromSpace(Space space)
    {
        // This has to come before the icon is cleared, since Lift does nothing without an icon.
        // The reused body would otherwise keep its raised drawing order.
        Lift(false);
        base.OnRemoveFromSpace(space);
        impuls = Vector2.Zero;
        if (icon)
            icon.Reset();
        icon = null;
    }

    public virtual void SetIconAlpha(float alpha)
    {
        if (!icon)
            return;

        if (icon.Get<SpriteRenderer>() is { } sprite)
            sprite.Color = sprite.Color with { A = alpha };
        else
            Referee.Report($"Could not find spriteRenderer in symbol named -> {icon.Parent?.Name} of symbol type -> {SymbolType}");
    }

    /// <summary>Draws the chip above its neighbours while the player drags it.</summary>
    public void Lift(bool lifted)
    {
        // Ignoring a repeated state keeps the relative changes balanced: each +5 is followed by
        // one -5.
        if (_isLifted == lifted || !icon)
            return;

        _isLifted = lifted;
        foreach (var sprite in body.GetAllInChildren<SpriteRenderer>())
            sprite.Order += lifted ? LiftedOrders : -LiftedOrders;
    }

    public void AddImpuls(Vector2 value)
    {
        if (!IsAlive() || physic is not { bouncing: true } || !icon || !simulation.AllowAnimations())
            return;

        impuls += value;
        // The length is capped and the direction kept. With a maximum of 6, a push of (6, 8)
        // becomes (3.6, 4.8).
        if (impuls.Length() > physic.impulsMax)
            impuls = Vector2.Normalize(impuls) * physic.impulsMax;
        // The running coroutine reads impuls each frame, so it picks up the new push by itself.
        if (bouncing != null)
            return;

        bouncing = Bouncing();
        bouncing.Run(space.coroutine);
    }

    IEnumerator Bouncing()
    {
        while (impuls != Vector2.Zero && icon)
        {
            var delta = time.Delta;
            // A damped spring: the icon moves by the impulse, and its offset then pulls the
            // impulse back. From rest, with impulse 1 and a frame of 0.01, the offset becomes
            // 0.0099 and the impulse about 0.92. The clamps keep a long frame from reversing the
            // motion; from 1/6 second on, the impulse drops to zero and the bounce ends.
            var offset = (icon.LocalPosition.XY + impuls * delta) * Math.Clamp(1 - delta, 0, 1);
            impuls -= impuls * delta;
            impuls -= offset * 90 * delta;
            impuls *= Math.Clamp(1 - 6 * delta, 0, 1);
            // Both must be small. An icon that swings fast through the centre or stands still at
            // its farthest point goes on bouncing.
            if (offset.Length() <= 0.1f * delta && impuls.Length() <= physic!.impulsMin)
                impuls = Vector2.Zero;
            icon.LocalPosition = offset.XYZ;
            yield return null;
        }

        if (icon)
            icon.LocalPosition = Vector3.Zero;
        // Allows the next AddImpuls to start a new bounce.
        bouncing = null;
    }
}
