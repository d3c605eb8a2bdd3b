/*
 * Gives travelling effects a goal that may move, vanish or be replaced. HasTarget must be called
 * before GetPosition in each frame, because only HasTarget looks for a replacement when the old
 * target is gone. GetPosition returns zero if there is no target, which can't be told from a real
 * position.
 */
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>What an effect flies to, such as the chip that a rainbow's ray will hit.</summary>
public abstract class EffectTargetProvider : IEffectCallback
{
    /// <summary>
    /// NodeEffect.Travel calls this on arrival, but not if the target vanishes on the way.
    /// </summary>
    public Action? onReachTarget;

    public abstract Vector2 GetPosition();

    public abstract bool HasTarget();
}

public sealed class EffectVectorProvider(Vector2 position) : EffectTargetProvider
{
    public override Vector2 GetPosition() => position;

    public override bool HasTarget() => true;
}

public sealed class EffectTransformProvider(Transform? transform, Func<Transform?>? getNewTarget = null) : EffectTargetProvider
{
    public override Vector2 GetPosition() => transform ? transform!.Position.XY : Vector2.Zero;

    /// <summary>
    /// The single equals sign is intended: it stores the replacement, so that GetPosition uses it
    /// from then on.
    /// </summary>
    public override bool HasTarget() => transform || (transform = getNewTarget?.Invoke());
}

public sealed class NodeEffectItemProvider(SpacePhysicalItem? item, Func<SpacePhysicalItem?>? getNewTarget = null) : EffectTargetProvider
{
    bool IsAlive => item?.IsAlive() == true;

    public override Vector2 GetPosition() => IsAlive ? item!.position : Vector2.Zero;

    public override bool HasTarget()
    {
        if (!IsAlive)
            item = getNewTarget?.Invoke();
        // Tested again, because the replacement may be null or no longer alive.
        return IsAlive;
    }

    public SymbolsType GetTargetType() =>
        item is Slot slot && slot.HasBaseContent<Chip>() ? slot.GetCurrentContent()!.SymbolType : SymbolsType.NONE;
}
