/*
 * Lets ladybirds walk over the board after a move and fly off when they are collected. Each one
 * registers a LadybirdMoveReaction when it joins the field, and that reaction picks the walkers
 * and runs their Move coroutines side by side. The walkers share one list of target cells, and
 * lastCoord tells the reaction which of them have kept their cell since the last turn.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// An ingredient that walks to a neighbouring cell after each move and removes the chip there. At an <see cref="IngredientTarget"/>, it
/// flies away.
/// </summary>
public sealed class Ladybird : Ingredient
{
    const int ClipLayer = 10;
    const int BoardOrder = 5;
    const int FlightOrder = 1000;
    const float TurnSeconds = 0.3f;
    const float WalkSeconds = 0.8f;
    const float FlightSeconds = 4;
    const float FlightSpeed = 3;

    public readonly ExplosionParameters moveExplosion = new();
    public int2? lastCoord;
    public Side side;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        Reactions.Get(field).Emit<LadybirdMoveReaction>();
        side = Sides.straight.GetRandom(random, "InitialSide");
        direction = side.ToAngle();
        body.Get<DrawGroup>()?.Order = BoardOrder;
    }

    public override void OnChangeSlot()
    {
        base.OnChangeSlot();
        // Only the first cell is recorded here. Later falls leave lastCoord as it was, which is
        // how Answer notices them.
        lastCoord ??= slotModule.Center;
    }

    /// <param name="targets">
    /// The cells that can still be walked to. All ladybirds of a turn share this list, and each removes the cell that it chooses.
    /// </param>
    public IEnumerator Move(List<Slot> targets)
    {
        var from = GetParent()!;
        if (Neighbours().Where(targets.Contains).GetRandom(random) is not { } to)
            yield break;

        // The choice is taken off the shared list before the first yield, so no later walker can
        // pick the same cell.
        targets.Remove(to);
        field.Explode(position, moveExplosion);
        var legs = lcAnimator.PlayOpenLoopClose(null, "Move", null, ClipLayer);
        side = Sides.straight.First(way => from[way] == to);
        yield return Turn(side.ToAngle());
        to.GetCurrentContent()?.HideAndKill();
        yield return Animate(WalkSeconds, t => position = Vector2.Lerp(from.position, to.position, EasingFunctions.OutCubic(t)));

        to.AddContent(this);
        // Without this, the walk itself would count as a change of cell and the ladybird would sit
        // out the next turn.
        lastCoord = to.coordinate;
        yield return lcAnimator.StopAndWait(legs);
        lcAnimator.RewindEnd("Awake");
    }

    public override IEnumerator Collecting()
    {
        var legs = lcAnimator.PlayOpenLoopClose(null, "Move", null, ClipLayer);
        // The result is 30 to 60 degrees to either side of straight up, for example 90 - 45 = 45.
        var heading = 90 + random.Sign() * random.Range(30f, 60f);
        yield return Turn(heading);
        field.Explode(position, moveExplosion);
        BreakParent();
        yield return lcAnimator.StopAndWait(legs);

        var wings = lcAnimator.PlayOpenLoopClose(null, "Fly", null, ClipLayer);
        body.Get<DrawGroup>()?.Order = FlightOrder;

        field.SetFlying(this, true);
        yield return Animate(FlightSeconds, t =>
        {
            direction = heading + 30 * MathF.Sin(8 * t * FlightSeconds);
            // The path bends with the sway, so the position is summed up frame by frame instead of
            // being computed from t. At speed 3 for 4 seconds, the path is about 12 units long.
            position += new Vector2(FlightSpeed * time.Delta, 0).Rotate(direction);
        });
        yield return lcAnimator.StopAndWait(wings);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("moveExplosion", moveExplosion);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("moveExplosion", moveExplosion);
    }

    IEnumerable<Slot> Neighbours() => GetParent()!.StraightNeighbours();

    IEnumerator Turn(float angle)
    {
        // The remainder lies between -180 and 180, so the turn takes the short way round. From 270
        // to 0 it is 90, and direction runs from -90 up to 0.
        var turn = MathF.IEEERemainder(angle - direction, 360);
        return Animate(TurnSeconds, t => direction = angle - turn * (1 - EasingFunctions.InCubic(t)));
    }

    public sealed class LadybirdMoveReaction : MoveReaction
    {
        public override int GetPriority() => 3;

        protected override IEnumerator Answer()
        {
            var all = context.GetAll<Ladybird>(ladybird => ladybird.slotModule.HasSlot()).ToList();
            if (all.Count == 0)
                Kill();

            // A ladybird that has changed its cell since its last turn, for example by falling, doesn't walk in this turn.
            var walkers = all.FindAll(ladybird => ladybird.visible && ladybird.lastCoord == ladybird.slotModule.Center);
            // The walkers are already chosen, so this only lets a ladybird that sat out walk next
            // turn if it stays put.
            foreach (var ladybird in all)
                ladybird.lastCoord = ladybird.slotModule.Center;
            if (walkers.Count == 0)
                yield break;

            var targets = walkers.SelectMany(ladybird => ladybird.Neighbours()).Distinct()
                .Where(slot => slot.GetCurrentContent() is Chip and IDestroyable and not Ladybird)
                .ToList();
            yield return walkers.ConvertAll(ladybird => ladybird.Move(targets)).Parallel();
            yield return Reactor.Result.CompleteToGravity;
        }
    }
}
