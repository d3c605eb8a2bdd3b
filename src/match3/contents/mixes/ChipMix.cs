/*
 * Runs the merging of two swapped chips from start to end. SetChips has to come before the mix
 * enters the space, because that starts Living. Living calls Prepare, waits for the matching task,
 * shows the effect, waits for the server's answer and then runs Logic. Subclasses fill in Prepare
 * and Logic, and the mix kills itself at the end.
 */
using System.Collections;
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>What two specials merge into when they are swapped with each other. It plays their common blast and disappears.</summary>
public abstract class ChipMix : LevelContent
{
    public Slot slot = null!;
    public string? effectName;
    public ItemColorInfo colorInfo = ItemColorInfo.None;

    Chip[] mixedChips = [];

    protected GameFeatures MixType { get; private set; }

    public override Type GetContentBaseType() => typeof(ChipMix);

    public void SetChips(Chip centerChip, Chip secondChip) => mixedChips = [centerChip, secondChip];

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        Living().Run(field.coroutine);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        // The two chips are killed only when the mix itself leaves, so Logic can still use them.
        foreach (var chip in mixedChips)
            chip.Kill();
    }

    /// <summary>
    /// The first known colour wins. If neither is known, the result is Unknown rather than the
    /// initial None.
    /// </summary>
    public void ApplyColor(ItemColorInfo first, ItemColorInfo second) =>
        colorInfo = first.IsKnown() ? first : second.IsKnown() ? second : ItemColorInfo.Unknown;

    public abstract void Prepare(Chip centerChip, Chip secondChip);

    /// <summary>The blast of the mix. On the server's board, it begins only after the server has answered the move.</summary>
    public abstract IEnumerator Logic();

    public virtual void OnCreateEffect(Effect effect)
    {
    }

    /// <summary>
    /// The callback takes colorInfo as it is at the time of the call, so Prepare has to set the
    /// colour before the effect is emitted.
    /// </summary>
    public virtual IEnumerable<IEffectCallback> GetEffectCallbacks() => [new RepaintEffectLogicProvider.Callback(colorInfo)];

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("effectName", effectName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("effectName", ref effectName);
    }

    protected void TakeScoreAndColor(Chip centerChip, Chip secondChip)
    {
        gameplay.score?.AddScore(RewardOf(centerChip) + RewardOf(secondChip));
        ApplyColor(centerChip.colorInfo, secondChip.colorInfo);

        // A chip that isn't destroyable adds 0 points.
        static int RewardOf(Chip chip) => (chip as IDestroyable)?.scoreReward ?? 0;
    }

    protected Effect? EmitEffect(string? name, Vector2 place) => Effect.Emit(field, name, place, [.. GetEffectCallbacks()]);

    IEnumerator Living()
    {
        // Without a call to SetChips the array is empty, so the mix removes itself without a
        // blast.
        if (mixedChips is not [var center, var second])
        {
            Kill();
            yield break;
        }

        // MixType has to be known before Prepare, because an override may choose its effect by it.
        MixType = field.referee.MixTypeOf(center, second);
        Prepare(center, second);
        while (gameplay.GetCurrentTask() is not MatchingTask)
            yield return null;

        // The ticket is held until this coroutine ends, so it covers the effect, the wait for the
        // server and the whole blast.
        using var ticket = MatchingPool.Get(context).Use();
        if (!string.IsNullOrEmpty(effectName))
        {
            if (EmitEffect(effectName, position) is { } effect)
                OnCreateEffect(effect);
            PlaySound("SpecialSymbolsMixEffect");
        }

        // The wait comes after the effect has started, so the player sees something happen while
        // the answer is on its way.
        while (field.referee.IsAnswerMissing)
            yield return null;

        yield return Logic();
        ShowCoinsEffect(field.referee.CoinsOf(MixType));
        Kill();
    }
}
