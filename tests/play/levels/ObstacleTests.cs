/*
 * Plays single levels to check walls, viruses, ladybirds, pearls, fixed colours and shifting
 * layers. A test starts a level by its number, arranges the field with LayRed or through its
 * contents, and lets it settle before it looks. The number given to UntilMoved is itself an
 * assertion about the moves counted so far.
 */
using System.Collections;
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class ObstacleTests
{
    [Fact]
    public void Each_group_of_viruses_spreads_and_ladybirds_walk_after_a_move_and_at_no_other_rest() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(5);
        var field = game.LevelField!;
        var start = Places<Ladybird>();

        // This rest comes from gravity alone, without a move, so neither viruses nor ladybirds may
        // change.
        field.gameplay.NextTask<GravityTask>();
        game.UntilMoved(0);
        Assert.Equal(8, Places<Virus>().Length);
        Assert.Equal(start, Places<Ladybird>());

        // Raising the red chip from (5, 4) to (5, 5) completes the row with (3, 5) and (4, 5).
        var red = game.LayRed((3, 5), (4, 5), (5, 4));
        game.DrawThrough(red[2], red[2][Side.Top]!);
        // The wait ends at the first check that finds more than 8, so both new viruses must appear
        // together to make 10.
        game.Until(() => Places<Virus>().Length > 8);
        Assert.Equal(10, Places<Virus>().Length);
        game.UntilMoved(1);
        Assert.NotEqual(start, Places<Ladybird>());

        int2[] Places<T>() where T : SlotContent => [.. field.fieldContext.GetAll<T>().Select(content => content.slotModule.Center)];
    });

    [Fact]
    public void Nothing_is_swapped_or_matched_through_a_wall_and_the_current_feeds_the_cells_below_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(4);
        var cells = game.LevelField!.slots.all;
        var red = game.LayRed((3, 4), (1, 4), (0, 4));
        // At (2, 4) the red chip would complete a row with (0, 4) and (1, 4), but a wall parts
        // columns 2 and 3.
        game.DrawThrough(red[0], cells[new int2(2, 4)]);
        game.UntilMoved(0);

        red = game.LayRed((3, 4), (2, 4), (1, 5));
        game.DrawThrough(red[2], cells[new int2(1, 4)]);
        game.UntilMoved(0);

        var (above, upstream) = (cells[new int2(4, 3)].GetContent<Chip>()!, cells[new int2(3, 2)].GetContent<Chip>()!);
        cells[new int2(4, 2)].GetContent<Chip>()!.HideAndKill();
        game.LevelField.gameplay.NextTask<GravityTask>();
        // The gap at (4, 2) is filled from the side, by the chip of (3, 2), while the chip above
        // it stays.
        game.Until(cells[new int2(4, 2)].IsFilled);
        Assert.Equal((new int2(4, 3), new int2(4, 2)), (above.slotModule.Center, upstream.slotModule.Center));
    });

    [Fact]
    public void A_pearl_that_a_booster_lays_on_an_arrow_is_collected_without_a_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(3);
        var field = game.LevelField!;
        var pearl = LevelContent.GetItem<Ingredient>("Pearl")!.Clone();
        field.Borrow(Laying()).Run(field.coroutine);
        game.UntilMoved(0);
        Assert.False(pearl.IsAlive());

        // As an iterator, this does nothing until the field's coroutine runs it.
        IEnumerator Laying()
        {
            field.fieldContext.Get<IngredientTarget>()!.GetParent()!.Replace(pearl);
            field.gameplay.NextTask<GravityTask>();
            yield break;
        }
    });

    [Fact]
    public void A_gem_of_a_fixed_colour_comes_in_as_that_colour_of_its_level() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(3);
        var field = game.LevelField!;
        // Colour 0 now stands for 4 in this level, so a gem requested as 0 must come out as 4.
        field.fieldContext.GetArgument<LevelColorSettings>()!.dictionary[0] = 4;
        var dispenser = field.fieldContext.Get<ExtendedChipGenerator>()!;
        dispenser.GetParent()!.GetContent<Chip>()!.HideAndKill();
        var gem = new ContentInfo(LevelContent.GetItem<SimpleChip>(), [new ColoredVariable { info = ItemColorInfo.ByID(0) }]);

        Assert.Equal(ItemColorInfo.ByID(4), dispenser.Generate(gem)!.colorInfo);
    });

    [Fact]
    public void The_shifting_level_closes_and_opens_its_layers_move_by_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(7);
        // A goal out of reach keeps the level from being won within the four moves.
        game.LevelField!.fieldContext.Get<CollectionGoal>()!.count = 1000;
        var robot = new LevelRobot(game, seed: 0, tries: false);
        List<int> open = [];

        for (var move = 0; move < 4; move++)
        {
            game.Pass(2);
            game.UntilTurn();
            // Counted before each move, so the expected numbers are the cells after 0, 1, 2 and 3
            // moves.
            open.Add(game.LevelField.slots.all.Count);
            game.Picture($"levels-layers-{move}");
            robot.PlayMove();
            game.UntilTurn();
        }

        Assert.Equal([24, 24, 16, 36], open);
    });
}
