using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// A special that jumps onto the cell where a hit helps most. Mixed with another special, it sets off a copy of that special where it
/// lands.
/// </summary>
public partial class JumpingBomb : BombChipBase, IMixableChip
{
    const float Crouch = 0.1f;

    public readonly ExplosionParameters startExplosion = new();
    public readonly ExplosionParameters endExplosion = new();
    public string? jumpingEffectName;

    BombChipBase? mixedChip;

    public int MixPriority { get; set; }

    public override IEnumerator Exploding()
    {
        if (simulation.AllowToWait())
            yield return time.Wait(Crouch);

        var leap = new Leap(field, random);
        yield return Jump(leap);
        field.Explode(position, endExplosion);
        leap.Strike();
    }

    public void PrepareMixWith(Chip secondChip)
    {
        colorInfo = Leap.ColorOf(this, secondChip);
        mixedChip = (secondChip as BombChipBase)?.Clone();
        mixedChip?.SetupVariable(new ColoredVariable { info = colorInfo });
        secondChip.UseUp();
    }

    public IEnumerator MixLogic()
    {
        // This bomb is killed while it still flies, and then has no field. So the field is kept here.
        var (board, leap) = (field, new Leap(field, random));
        var flight = Jump(leap);
        UseUp();
        yield return flight;
        if (leap.target is not { } target)
            yield break;

        // A copied bomb also hits the target cell itself. A copied rocket doesn't, so the cell is hit here.
        if (mixedChip is not Bomb)
            target.Hit(new HitContext(board.fieldContext, target, HitReason.BombExplosion));
        if (mixedChip is not { } copy)
            yield break;

        copy.emitType = EmitType.Matching;
        copy.bodyName = "";
        copy.destroyingDelay = 0;
        copy.position = target.position;
        board.AddContent(copy);

        // The goals have already counted the special that was copied. They don't listen to the new events, so the copy isn't counted again.
        copy.events = new LevelEvents();
        copy.slotModule.SetCenterSlot(target);
        copy.HitAndScore(new HitContext(board.fieldContext, target, HitReason.BombExplosion));
        while (copy.IsAlive())
            yield return null;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("jumpingEffectName", jumpingEffectName);
        writer.Write("startExplosion", startExplosion);
        writer.Write("endExplosion", endExplosion);
        writer.Write("MixPriority", MixPriority);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("jumpingEffectName", ref jumpingEffectName);
        reader.Deserialize("startExplosion", startExplosion);
        reader.Deserialize("endExplosion", endExplosion);
        MixPriority = reader.Read<int>("MixPriority");
    }

    IEnumerator? Jump(Leap leap)
    {
        if (!simulation.AllowAnimations())
            return null;

        var flight = leap.Start(jumpingEffectName, position, colorInfo, startExplosion);
        BreakParent();
        body?.active = false;
        return flight;
    }
}

public sealed class JumpingColoredBomb : JumpingBomb, IColored;
