using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

public sealed class SlotHighlighterEffectTag : Component
{
    // The first shape takes long to build, so a small one is built and removed in advance, when this effect is created for the pool.
    protected override void OnCreated()
    {
        if (this.GetInChildren<SlotRenderer>() is not { } shape)
            return;
        Object.Repaint(Color.White);
        shape.RebuildImmediate([int2.zero, int2.right]);
        shape.RebuildImmediate([]);
        _ = shape.InstanceMaterial;
    }
}

/// <summary>
/// Lights up the cells of a match or a blast, from their centre outwards. The matching phase waits until the light has faded.
/// </summary>
public sealed class SlotHighlighterLogicProvider : IEffectLogicProvider
{
    const float Duration = 0.4f;

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<SlotHighlighterEffectTag>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        if (effect.body.GetInChildren<SlotRenderer>() is not { } shape || callbacks.Find<Callback>() is not { center: { } center } callback)
            yield break;

        var fieldContext = center.field.fieldContext;
        if (fieldContext.GetArgument<Highlighted>() is not { } lit)
            fieldContext.SetArgument(lit = new Highlighted());

        using var ticket = MatchingPool.Get(context).Use();
        var cells = Array.FindAll(callback.slots, lit.slots.Add);
        var colorInfo = callback.colorInfo.IsKnown() ? callback.colorInfo : center.GetCurrentColor();
        effect.body!.Object.Repaint(colorInfo.IsKnown() ? center.gameplay.colorPalette.Get(colorInfo.ID) : Color.White);
        shape.RebuildImmediate(Array.ConvertAll(cells, cell => cell.coordinate - center.coordinate));

        var material = shape.InstanceMaterial;
        try
        {
            for (var t = 0f; t < 1; t += effect.time.Delta / Duration)
            {
                material.Scale = new Vector2(1 / float.Lerp(0.01f, 2, t));
                material.Tint = Color.White with { A = EasingFunctions.OutCubic(1 - t) };
                yield return null;
            }
        }
        finally
        {
            lit.slots.ExceptWith(cells);
        }

        shape.Clear();
    }

    public sealed record Callback(Slot[] slots, Slot? center, ItemColorInfo colorInfo) : IEffectCallback;

    /// <summary>The cells of one field that are lit at the moment. Another highlight leaves them out.</summary>
    sealed class Highlighted
    {
        public readonly HashSet<Slot> slots = [];
    }
}
