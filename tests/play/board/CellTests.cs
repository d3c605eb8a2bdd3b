/*
 * Checks how single cells and their contents react to hits, find a way down and answer a touch.
 * Each test starts its own PlayedGame inside Isolated.Run, waits for a resting board through
 * UntilBoard or SetBoard, and then changes slots and contents directly, found through At, instead
 * of playing moves. Crate gives the first two tests an obstacle that is wider than one cell.
 */
using System.Collections;
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public class CellTests
{
    [Fact]
    public void Hits_reach_the_top_layer_but_not_new_contents_and_damage_blocks_beside_a_match() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var (field, gameplay) = (game.Field, game.Gameplay);
        using var pool = MatchingPool.Get(field.fieldContext).Open();
        var crate = new Crate();
        field.FillSlot(At(game, 5, 0), crate);
        Assert.Equal([At(game, 5, 0), At(game, 6, 0)], crate.slotModule.Slots());

        var covered = At(game, 6, 0).GetContent<Chip>()!;
        // A hit on either cell of the crate takes one layer, from 3 to 2, and returns the layer
        // reward of 5. The chip underneath stays whole.
        Assert.Equal((crate.layerScoreReward, 2, false), (At(game, 6, 0).Hit(null), crate.layer, covered.destroyed));

        // Neither context may change the crate: an explosion beside it has the wrong reason, and
        // the match at (4, 1) touches its cell (5, 0) only diagonally.
        _ = new HitContext(field.fieldContext, [At(game, 5, 1), At(game, 6, 1)], HitReason.BombExplosion);
        _ = new HitContext(field.fieldContext, At(game, 4, 1), HitReason.Matching);
        Assert.Equal(2, crate.layer);
        // Both matched cells lie directly above the crate, yet it loses one layer for the whole
        // context, not one for each cell.
        _ = new HitContext(field.fieldContext, [At(game, 5, 1), At(game, 6, 1)], HitReason.Matching);
        Assert.Equal(1, crate.layer);

        // The tuple is evaluated from left to right. The first hit takes the last layer and
        // returns the full reward of 50, the second finds the crate already hit and returns 0.
        Assert.Equal((crate.scoreReward, 0), (crate.Hit(null), crate.Hit(null)));
        game.Until(pool.IsEmpty);
        Assert.Same(covered, At(game, 6, 0).GetCurrentContent());

        var newborn = At(game, 0, 0).GetCurrentContent()!;
        // A content born at the current match date survives an explosion, but a hit by the player
        // still destroys it.
        newborn.birthDate = gameplay.matchDate;
        newborn.Hit(new HitContext(field.fieldContext, At(game, 0, 0), HitReason.BombExplosion));
        Assert.False(newborn.destroying);
        newborn.Hit(new HitContext(field.fieldContext, At(game, 0, 0), HitReason.Player));
        Assert.True(newborn.destroying);
    });

    [Fact]
    public void Chips_fall_through_holes_but_not_through_obstacles_or_off_a_missing_cell() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var slots = game.Field.slots;
        // A crate covers its own cell and the one to its right, so the hole lies at (0, 3) and (1,
        // 3), and the solid one at (2, 3) and (3, 3).
        game.Field.FillSlot(At(game, 0, 3), new Crate { blockingType = Block.BlockingType.Hole });
        game.Field.FillSlot(At(game, 2, 3), new Crate());
        slots.all.Remove(new int2(1, 2));
        slots.all.Remove(new int2(5, 3));

        // Bake works out the falling targets again, so it has to follow every change to the slots
        // or to the blocking type.
        slots.Bake();
        Assert.Equal(["(0, 2)", "", "", "", "", "(6, 3)"], TargetsOfRow4());
        // This changes column 1 alone: from (1, 4) the way leads through the hole and the missing
        // (1, 2) to (1, 1). In column 5 the missing cell lies directly below, and the chip still
        // has no target.
        game.Gameplay.nullSlotBlockingType = Block.BlockingType.Hole;
        slots.Bake();
        Assert.Equal(["(0, 2)", "(1, 1)", "", "", "", "(6, 3)"], TargetsOfRow4());

        IEnumerable<string> TargetsOfRow4() => new[] { 0, 1, 2, 3, 5, 6 }.Select(x => $"{At(game, x, 4).falling[Side.Bottom]?.coordinate}");
    });

    [Fact]
    public void A_selection_interrupts_the_hint_at_once_and_the_hint_comes_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.");
        var chip = At(game, 6, 8).GetCurrentContent()!;
        var clips = chip.body.Get<ContentAnimator>()!;
        chip.Flashing();
        var landing = chip.lcAnimator.PlayClip("Landing")!;
        game.Step(3);

        chip.OnSelect();
        game.Step(8);
        Assert.True(clips.IsPlaying("OnSelect"));
        game.Pass(0.5f);
        chip.OnUnselect();
        game.Pass(0.5f);
        // Landing was started during the hint and is still waiting here. It completes after
        // StopFlashing has ended the hint.
        Assert.Equal((true, 1, false), (clips.IsPlaying("Flashing"), clips.TimeScale, landing.isComplete));

        chip.StopFlashing();
        game.Pass(0.5f);
        Assert.Equal((true, false), (landing.isComplete, chip.lcAnimator.IsPlaying()));
    });

    [Fact]
    public void A_touch_cuts_the_gleam_of_a_special_short() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.", "o");
        var bomb = At(game, 0, 0).GetCurrentContent()!;
        var gleam = bomb.body!.Transform.Find("Gleam")!.Object;
        game.Pass(0.5f);
        bomb.lcAnimator.PlayIfIdle("Blink");
        game.Step(3);
        Assert.True(gleam.ActiveSelf);

        bomb.OnSelect();
        game.Step(2);
        Assert.Equal((false, true), (gleam.ActiveSelf, bomb.body.Get<ContentAnimator>()!.IsPlaying("OnSelect")));
    });

    static Slot At(PlayedGame game, int x, int y) => game.Field.slots.all[new int2(x, y)];

    /// <summary>An obstacle that covers two cells and takes three hits.</summary>
    sealed class Crate : Block, IDestroyable, ILayered, INearHitDestroyable, IBigSlotContent
    {
        public Crate() => symbolType = Vexo.Play.SymbolsType.Empty;

        public int scoreReward { get; set; } = 50;
        public int layersCount { get; set; } = 3;
        public int layer { get; set; } = 3;
        public int layerScoreReward { get; set; } = 5;
        public string? layerDownEffect { get; set; }

        /// <summary>
        /// A routine without steps, so the crate's destruction takes no time of its own.
        /// </summary>
        public IEnumerator Destroying() => Array.Empty<object>().GetEnumerator();

        public void OnChangeLayer(int layer) { }

        public BigShape GetBigShape() => new Domino();

        sealed class Domino : BigShape
        {
            /// <summary>
            /// Offsets from the cell that the crate is put into.
            /// </summary>
            public override IEnumerable<int2> GetCoords() => [int2.zero, int2.right];
        }
    }
}
