/*
 * Checks the rules of swapping, chaining and tapping, and what happens when specials are mixed.
 * Most tests lay a known pattern with LayRed or place copies of bombs, draw or tap it, and then
 * count moves or killed chips. Where the exact effect of one mix matters, they stop waiting at the
 * GravityTask, before falling chips can change the result.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class ModeTests
{
    [Fact]
    public void A_quick_chain_misses_no_link_and_its_rocket_goes_off_in_the_very_next_chain() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(8);
        var field = game.LevelField!;
        var red = game.LayRed((0, 5), (1, 5), (2, 5), (3, 5), (4, 5), (5, 5));
        var hit = game.WatchHits();

        game.Press(game.PixelOf(red[0]));
        // The pointer jumps from the first cell to the sixth in one step, so the chain must fill
        // in the four between. Going back to the fifth then takes the sixth out again, which
        // leaves five hits.
        game.Move(game.PixelOf(red[5]));
        game.Move(game.PixelOf(red[4]));
        game.Pass(0.4f);
        game.Picture("levels-chain");
        game.Release();
        game.UntilMoved(1);
        Assert.Equal(red[..5].Select(cell => cell.coordinate).ToHashSet(), hit);
        Assert.Equal("RingedHorizontalRocket", red[0].GetCurrentContent()!.ID);

        var partner = game.LayRed((0, 4))[0];
        // The chips are remembered before the chain is drawn, because the cells hold other chips
        // afterwards. All six must go, though the chain itself covers only one of them.
        var row = red.Select(cell => cell.GetCurrentContent()!).ToList();
        game.DrawThrough(red[0], partner);
        game.UntilMoved(2);
        Assert.All(row, chip => Assert.True(chip.isKilled));

        game.LayRed((0, 0));
        // The red gem has no match in the next cell, so the count of moves has to stay at 2.
        game.DrawThrough(field.slots.all[new int2(0, 0)], field.slots.all[new int2(1, 0)]);
        game.UntilMoved(2);
    });

    [Fact]
    public void A_tap_is_a_move_on_a_group_or_a_lone_bomb_but_not_on_a_lone_gem() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(9);
        game.LayRed((0, 4), (1, 4), (2, 4), (3, 4));

        // This gem has no equal beside it, so the tap must not count. The tap on the group of four
        // counts and leaves a rocket in the tapped cell, which then goes off alone as the second
        // move.
        game.TapCell(0, 0);
        game.UntilMoved(0);
        game.TapCell(1, 4);
        game.UntilMoved(1);
        var rocket = Assert.IsType<LinedBomb>(game.LevelField!.slots.all[new int2(1, 4)].GetCurrentContent());
        game.TapCell(1, 4);
        game.UntilMoved(2);

        Assert.True(rocket.isKilled);
    });

    [Theory]
    [InlineData(3, "Chip")]
    [InlineData(6, "Stone")]
    public void Jumpers_aim_at_the_goals_that_a_hit_can_take(int level, string target) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(level);
        var field = game.LevelField!;
        var rating = JumpingBomb.SlotRating.CreateOrFind(field.fieldContext);

        rating.Refresh();

        var cells = field.slots.all.Values.Where(cell => cell.GetCurrentContent()?.ID == target);
        Assert.Equal(cells, rating.GetTopRated());
    });

    [Theory]
    [InlineData("Jumper", "RingedJumper", 2)]
    [InlineData("RingedJumper", "HorizontalRocket", 2)]
    [InlineData("RingedJumper", "SimpleBomb", 1)]
    public void A_mix_with_a_jumper_takes_one_layer_of_the_far_stones(string first, string second, int cracked) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(6);
        var cells = new[] { 2, 3 }.Select(column => game.LevelField!.slots.all[new int2(column, 3)]).ToArray();
        foreach (var (cell, special) in cells.Zip([first, second]))
            BombChipBase.Prototypes([special])[0].PlaceCopy(cell);
        game.Pass(0.5f);
        // The stones are listed before the mix, so one that it destroys stays in the list and
        // cannot go unnoticed.
        var stones = game.LevelField!.fieldContext.GetAll<SimpleBlock>().ToList();
        var gameplay = game.LevelField.gameplay;

        game.DrawThrough(cells);
        // By now the mix has done its work, and nothing that falls afterwards can crack further
        // stones.
        game.Until(() => gameplay.GetCurrentTask() is GravityTask);

        Assert.Equal(cracked, stones.Count(stone => stone.layer == 1));
        game.UntilMoved(1);
    });

    [Fact]
    public void Every_gem_and_special_that_a_mix_takes_counts_once_for_the_goal() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(1);
        var field = game.LevelField!;
        var goal = field.fieldContext.Get<ColorCollectionGoal>()!;
        (goal.count, goal.collectingEffect) = (1000, null);
        List<string> counted = [];
        field.events.onStartDestroying += (content, _) => counted.Add(content.ID);
        string[][] mixes =
        [
            ["ColorBomb"],
            ["SimpleBomb", "HorizontalRocket"],
            ["Jumper", "VerticalRocket"],
            ["RingedJumper", "VerticalRocket"],
            ["RingedJumper", "RingedJumper"],
        ];
        foreach (var specials in mixes)
        {
            // The first two cells form the mix, and the other two put red gems further away. Zip
            // stops at the shorter list, so "ColorBomb" alone is mixed with the plain red gem in
            // (3, 2).
            var cells = game.LayRed((2, 2), (3, 2), (0, 0), (4, 4));
            foreach (var (cell, special) in cells.Zip(specials))
                BombChipBase.Prototypes([special])[0].PlaceCopy(cell);
            game.Pass(0.5f);
            // Listed after the specials are placed and before the mix, so that the killed ones can
            // be compared with what the goal has counted.
            var red = field.fieldContext.GetAll<SlotContent>(goal.ContentFilter).ToList();
            goal.collected = 0;
            counted.Clear();

            game.DrawThrough(cells[..2]);
            game.Until(() => field.gameplay.GetCurrentTask() is GravityTask);

            // Sorting leaves the order of destruction open but not the number: two RingedJumpers
            // must be reported exactly twice.
            Assert.Equal(specials.Order(), counted.Where(specials.Contains).Order());
            // The first special stands on both sides only so that a failure names the mix.
            Assert.Equal((specials[0], red.Count(chip => chip.isKilled)), (specials[0], goal.collected));
            game.UntilTurn();
        }
    });

    [Theory]
    [InlineData(8, "RingedVerticalRocket", 11)]
    [InlineData(9, "RingedBomb", 21)]
    public void Specials_of_two_colours_are_mixed_by_a_chain_or_a_tap(int level, string partner, int cleared) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(level);
        var cells = game.LayRed((1, 2), (2, 2));
        // Called without cells, it leaves no matching groups on the board, so that only the two
        // specials decide how many chips are cleared.
        game.LayRed();
        // Listed before the specials are placed, so they are not part of the expected number
        // themselves.
        var chips = game.LevelField!.fieldContext.GetAll<Chip>().ToList();
        var gameplay = game.LevelField.gameplay;
        LevelContent.GetItem<BombChipBase>("RingedHorizontalRocket")!.PlaceCopy(cells[0]);
        LevelContent.GetItem<BombChipBase>(partner)!.PlaceCopy(cells[1]);

        // A chain has to run over both cells, while a tap on the second one alone must set off the
        // mix.
        game.DrawThrough(gameplay is MatchChainGameplay ? cells : cells[1..]);
        game.Until(() => gameplay.GetCurrentTask() is GravityTask);

        Assert.Equal(cleared, chips.Count(chip => chip.isKilled));
        Assert.False(gameplay.context.Contains<BombChipBase>());
        Assert.Equal(1, gameplay.Turns);
    });

    [Theory]
    [InlineData(2)]
    [InlineData(8)]
    [InlineData(9)]
    public void A_board_without_a_move_is_shuffled_for_free_and_played_on(int level) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(level);
        var field = game.LevelField!;
        // Levels without a CoconutCandy skip this step. The assertion below makes sure that the
        // prepared board really has no move.
        field.fieldContext.Get<CoconutCandy>()?.GetParent()!.Replace(LevelContent.GetItem<SimpleChip>()!.Clone());
        game.LayRed();
        Assert.False(field.gameplay.IsThereAnyPotentialTurns());
        var chips = field.slots.WithPlainChip().Select(cell => cell.GetCurrentContent()).ToHashSet();

        // No move is made here; the GravityTask makes the board settle again and notice that it is
        // stuck.
        field.gameplay.NextTask<GravityTask>();
        game.UntilMoved(0);

        // The sets hold the chips themselves, so the shuffle may move them but neither add nor
        // replace any.
        Assert.Equal(chips, field.slots.WithPlainChip().Select(cell => cell.GetCurrentContent()).ToHashSet());
        new LevelRobot(game, seed: 0, tries: false).PlayMove();
    });

    [Fact]
    public void A_board_that_no_shuffle_can_help_fails_the_level() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(8);
        var field = game.LevelField!;
        // With a Pearl in every cell, no new order of the chips can produce a move.
        foreach (var cell in field.slots.all.Values)
            cell.Replace(LevelContent.GetItem<Chip>("Pearl")!.Clone());

        field.gameplay.NextTask<GravityTask>();
        game.UntilPage("LevelFailed");

        Assert.Equal("No more matches!", game.Find("reason").Get<Label>()!.Text);
    });
}
