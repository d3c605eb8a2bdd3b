/*
 * Defines the bonus round after a win and one form of it, BombsBonus. Its Logic passes one turn
 * per bonus unit and places a bomb on a plain chip each time, then starts HitBombs to set them
 * off. HitBombs and IsComplete share the DueBombs query, so the bonus isn't over while a bomb is
 * waiting to be hit.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// What happens with the moves that are left when a level is won. <see cref="Logic"/> is run again and again until <see cref="IsComplete"/>
/// is true.
/// </summary>
public abstract class CompleteBonus : LevelContent, ILocalized
{
    public readonly LocalizedText feedback = new();

    public override Type GetContentBaseType() => typeof(CompleteBonus);

    public IEnumerable GetLocalizationKeys() => new[] { feedback };

    public abstract bool IsComplete();

    public abstract IEnumerator Logic();

    /// <summary>
    /// Takes the largest offer among the level's limitations; DefaultIfEmpty makes it 0 when there
    /// are none, where Max alone would throw.
    /// </summary>
    public int GetBonusUnits(int max) =>
        space.context.GetAll<LevelLimitation>().Select(limitation => limitation.GetUnits(max)).DefaultIfEmpty().Max();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("feedback", feedback);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("feedback", feedback);
    }
}

/// <summary>Turns a plain chip into a bomb for each move that is left, but at most <c>count</c> chips. Then sets the bombs off.</summary>
public sealed class BombsBonus : CompleteBonus
{
    /// <summary>
    /// Has every bit set except Generated, so a bomb whose only emit flag is Generated isn't set
    /// off.
    /// </summary>
    const EmitType hitBombMask = ~EmitType.Generated;
    const float PlacingPause = 0.1f;
    const float HittingPause = 0.05f;

    public readonly ExplosionParameters explosion = new();
    public List<string> bombIDs = [];
    public int count = 8;

    BombChipBase[] bombs = [];

    /// <summary>
    /// Evaluated against the board on each use, never stored. The "this." matters: in a property
    /// body, current C# reads a bare "field" as the backing field.
    /// </summary>
    IEnumerable<BombChipBase> DueBombs => this.field.slots.all.Values
        .Select(slot => slot.GetCurrentContent())
        .OfType<BombChipBase>()
        .Where(bomb => bomb.visible && !bomb.destroyed && (bomb.emitType & hitBombMask) != 0);

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        bombs = BombChipBase.Prototypes(bombIDs);
    }

    /// <summary>
    /// Without bomb prototypes Logic would have nothing to place, so the bonus counts as done at
    /// once. Otherwise both the moves and the due bombs must be used up.
    /// </summary>
    public override bool IsComplete() => bombs.Length == 0 || (!gameplay.AllowToMove() && !DueBombs.Any());

    public override IEnumerator Logic()
    {
        var targets = field.slots.WithPlainChip();
        for (var units = GetBonusUnits(count); units > 0; units--)
        {
            // Comes before the search for a chip, so a run that finds no plain chip still passes a
            // turn.
            gameplay.OnNextTurn();
            if (targets.GrabRandom(random) is not { } slot)
                break;

            bombs.GetRandom(random)!.PlaceCopy(slot);
            field.Explode(slot.position, explosion);
            // When the simulation doesn't allow waiting, the whole loop runs without a pause.
            if (simulation.AllowToWait())
                yield return time.Wait(PlacingPause);
        }

        gameplay.matchDate++;
        if (simulation.AllowToWait())
            yield return time.Wait(PlacingPause);
        // Started on the field's coroutine and not yielded, so Logic can end while bombs are still
        // going off. IsComplete covers that time through DueBombs.
        gameplay.InMatchingPhase(HitBombs()).Run(field.coroutine);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("count", count);
        writer.Write("bombs", bombIDs);
        writer.Write("explosion", explosion);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("count", ref count);
        bombIDs = [.. reader.ReadCollection<string>("bombs").NotNull()];
        reader.Deserialize("explosion", explosion);
    }

    IEnumerator HitBombs()
    {
        // Queries again after each hit, because an explosion may have destroyed other bombs. The
        // loop ends only when hit bombs drop out of DueBombs.
        while (DueBombs.GetRandom(random) is { } bomb)
        {
            bomb.HitAndScore(new HitContext(context, bomb.GetParent()!, HitReason.Reaction));
            // Advances the date after each hit, so successive bombs go off under different dates.
            gameplay.matchDate++;
            yield return simulation.AllowToWait() ? time.Wait(HittingPause) : null;
        }
    }
}
