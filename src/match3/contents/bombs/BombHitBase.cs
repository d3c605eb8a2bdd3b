/*
 * Gives hit patterns their shared start: Initialize stores the cell and context, and Logic waits
 * for the server's answer before it runs the subclass's Hitting. Initialize must come first,
 * because Field is looked up in the context.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The pattern of cells that is hit by a bomb or by a mix of two specials.</summary>
public abstract class BombHitBase : ISerializable
{
    public SlotModule epicenter = null!;
    public LiveContext context = null!;
    public ExplosionParameters explosion = new();

    protected Field Field => context.GetArgument<Field>()!;

    public void Initialize(SlotModule epicenter, LiveContext context)
    {
        this.epicenter = epicenter;
        this.context = context;
    }

    public IEnumerator Logic()
    {
        // If no answer is missing, the loop yields nothing and Hitting follows at once.
        while (Field.referee.IsAnswerMissing)
            yield return null;
        yield return Hitting();
    }

    public virtual IEnumerable<IEffectCallback> GetDestroyingEffectCallbacks() => [];

    public abstract void Serialize(Writer writer);

    public abstract void Deserialize(Reader reader);

    protected abstract IEnumerator Hitting();
}
