/*
 * Lets ingredients be collected once they lie on a target cell. Each target emits a reaction into
 * the field's reactions. When it runs, it gathers the ingredients that have arrived, calls Collect
 * on them and waits until their cells are free. Then it reports a result that leads on to gravity.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A chip that can't be destroyed by hits. The player has to bring it to an <see cref="IngredientTarget"/>.</summary>
public class Ingredient : Chip, IDestroyable
{
    public int scoreReward { get; set; }

    public bool IsCollected() => slotModule.HasContent<IngredientTarget>();

    /// <summary>
    /// Hits count only on a target cell; anywhere else the ingredient can't be hit.
    /// </summary>
    public override bool CanBeHit(HitContext? hitContext) => IsCollected();

    public virtual IEnumerator Destroying() => Collecting();

    public virtual IEnumerator Collecting()
    {
        yield return lcAnimator.PlayClipAndWait("Destroying");
        // The slot is let go only after the clip, so nothing can fall into the cell while the
        // ingredient is still vanishing.
        BreakParent();
    }

    public void Collect()
    {
        // Marking comes first, because the reaction skips destroyed ingredients and so doesn't
        // collect this one twice.
        MarkAsDestroyed();
        if (scoreReward > 0)
        {
            gameplay.score.AddScore(scoreReward);
            ShowScoreEffect(scoreReward, colorInfo);
        }

        // The event needs the parent slot, so it has to be raised before Collecting breaks that
        // link.
        events.onStartDestroying(this, new HitContext(context, GetParent()!, HitReason.Reaction));
        Collecting().ContinueWith(Kill).Run(field.coroutine);
    }
}

public sealed class IngredientTarget : SlotModifier, ISlotRectModifier
{
    const float Reach = 0.75f * Slot.Offset;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        Reactions.Get(field).Emit<IngredientTargetReaction>();
    }

    /// <summary>
    /// Only the lower edge moves, down to 0.75 of a slot below the target's centre. A rect that
    /// already reaches lower stays as it is.
    /// </summary>
    public Rect ModifySlotRect(Rect rect) => Rect.Between(rect.Min with { Y = MathF.Min(rect.Min.Y, position.Y - Reach) }, rect.Max);

    public sealed class IngredientTargetReaction : Reaction
    {
        public override int GetPriority() => 2;

        public override Type GetReactionType() => Type.Match | Type.Gravity;

        public override IEnumerator React()
        {
            var targets = context.GetAll<IngredientTarget>().ToList();
            // With no targets left the reaction removes itself. The list below is then empty, so
            // the method ends there.
            if (targets.Count == 0)
                Kill();

            // ToList fixes the selection before Collect changes the destroyed state that it
            // filters by.
            var arrived = targets.SelectMany(target => target.slotModule.GetContent<Ingredient>()).Where(item => !item.destroyed).ToList();
            if (arrived.Count == 0)
                yield break;

            foreach (var ingredient in arrived)
                ingredient.Collect();
            // An ingredient stops holding things up once it is dead or has left its slot,
            // whichever comes first.
            while (arrived.Exists(ingredient => ingredient.IsAlive() && ingredient.slotModule.HasSlot()))
                yield return null;
            yield return Reactor.Result.CompleteToGravity;
        }
    }
}
