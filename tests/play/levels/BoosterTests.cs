/*
 * Checks what boosters do to the board and what they cost, both those used during a level and
 * those ticked before it. InLevel hands out items and enters a level; Choose and ButtonOf then
 * find a booster's row in the scrolled lists by its ID. The tests compare item counts, hit cells
 * and chips before and after, and several end with a robot's move to show that the board can still
 * be played.
 */
using Zentro;
using ZMatchThree.Core;
using ZMatchThree.Meta;

namespace Gemtide.Play.Tests;

public sealed class BoosterTests
{
    [Fact]
    public void Each_booster_of_the_tray_hits_its_cells_for_one_item_and_no_move() => Isolated.Run(() =>
    {
        using var game = InLevel(6, "Mallet", "Harpoon", "Keg", "Shuffle");
        var field = game.LevelField!;
        // With goals of 1000 no strike can complete the level and end the test early.
        field.fieldContext.GetAll<CollectionGoal>().ToList().ForEach(goal => goal.count = 1000);
        // A bomb that went off would add its own cells to a strike, and the Mallet must hit
        // exactly one. Gravity then fills the gaps.
        field.slots.all.Values.Select(cell => cell.GetCurrentContent()).OfType<BombChipBase>().ToList().ForEach(bomb => bomb.HideAndKill());
        field.gameplay.NextTask<GravityTask>();
        game.Pass(0.1f);
        game.UntilTurn();

        Assert.Equal([new int2(3, 5)], Strike("Mallet", 3, 5));
        // Superset lets further cells be hit but demands these seven, (0, 6) to (6, 6).
        Assert.Superset(Enumerable.Range(0, 7).Select(x => new int2(x, 6)).ToHashSet(), Strike("Harpoon", 0, 6));
        Assert.Superset(Sides.all.Select(side => new int2(3, 5) + side).Append(new int2(3, 5)).ToHashSet(), Strike("Keg", 3, 5));
        var before = Chips(field);
        // The shuffle must hit no cell and still leave the chips in other places, which the two
        // snapshots show.
        Assert.Empty(Strike("Shuffle", 3, 5));
        Assert.NotEqual(before, Chips(field));
        Assert.Equal(0, field.gameplay.Turns);
        new LevelRobot(game, seed: 0, tries: true).PlayMove();

        // Uses up the single item of a booster on one cell. The returned set is filled while the
        // strike runs, so watching has to start before the tap and the set is complete only after
        // the waits.
        HashSet<int2> Strike(string booster, int x, int y)
        {
            Choose(game, booster);
            game.Picture($"booster-{booster}-chosen");
            var hit = game.WatchHits();
            game.TapCell(x, y);
            game.Pass(booster == "Shuffle" ? 1.2f : 0.3f);
            game.Picture($"booster-{booster}");
            // The booster has to finish its work first; only then does waiting for the turn say
            // that the board is at rest.
            game.Until(() => ButtonOf(booster).booster is FieldBooster { IsWorking: false });
            game.UntilTurn();
            Assert.Equal(0, Count(booster));
            return hit;
        }
    });

    [Fact]
    public void A_booster_that_is_put_back_or_finds_no_target_costs_nothing() => Isolated.Run(() =>
    {
        using var game = InLevel(3, "Mallet", "Keg");
        var field = game.LevelField!;
        // The Ingredient in this cell is no target for the Mallet, so the tap on it must cost
        // nothing.
        var pearl = field.slots.all.Values.First(cell => cell.GetCurrentContent() is Ingredient);
        var hit = game.WatchHits();

        Choose(game, "Mallet");
        game.Tap(game.PixelOf(pearl));
        game.Pass(1);
        Choose(game, "Keg");
        Assert.StartsWith("Tap a gem: the keg", game.Find("booster-panel/description").Get<Label>()!.Text);
        game.Tap("booster-panel/cancel");
        game.Pass(1);
        // The Keg has been cancelled by now, so this is a tap with no booster in hand.
        game.TapCell(3, 1);
        game.Pass(1);
        Assert.Empty(hit);

        new LevelRobot(game, seed: 0, tries: true).PlayMove();
        // PlayMove returns as soon as the board stops waiting for the player, so the Mallet is
        // tapped while the move is still being worked out. That must not cost an item either.
        game.Tap(game.PixelOf(ButtonOf("Mallet").Object));
        game.Step(2);
        game.TapCell(3, 1);
        game.UntilTurn();
        Assert.Equal((1, 1), (Count("Mallet"), Count("Keg")));
    });

    [Fact]
    public void A_booster_that_has_run_out_is_bought_without_leaving_the_level() => Isolated.Run(() =>
    {
        // No Shuffle is handed out here, so the tap on its button leads to the store instead of
        // choosing it.
        using var game = InLevel(2);
        var field = game.LevelField!;
        PlayerData.inventory.EarnItems("Shells", 100);

        game.Tap(game.PixelOf(ButtonOf("Shuffle").Object));
        game.UntilPage("Store");
        game.Pass(1);
        game.Picture("levels-store");
        game.Tap(game.PixelOf(BuyButton("3 Shuffles")));
        game.Pass(1);
        game.Tap("store/panel/close");
        game.UntilPage("Field");

        // The same field object proves that the level was neither left nor restarted for the
        // purchase.
        Assert.Same(field, game.LevelField);
        Assert.Equal((55, "3"), (Count("Shells"), ButtonOf("Shuffle").count!.Text));
        new LevelRobot(game, seed: 0, tries: true).PlayMove();
    });

    [Fact]
    public void Only_the_boosters_ticked_before_a_level_are_laid_and_spent() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.OpenLevelMap();
        PlayerData.inventory.EarnItems("Rockets", 2);
        PlayerData.inventory.EarnItems("Coconuts", 2);
        PuzzleSpace.Start(PlayedGame.IsleLevel(6));
        game.UntilPage("Boosters");

        // No Jumpers are owned yet, so the tap opens the store, and closing it must lead back to
        // the booster page.
        game.Tap(game.PixelOf(ButtonOf("Jumpers").Object));
        game.UntilPage("Store");
        game.Tap("store/panel/close");
        game.UntilPage("Boosters");
        // The second tap on Rockets unticks them. Only Coconuts stay ticked, so they drop from 2
        // to 1 while Rockets stay at 2.
        foreach (var booster in new[] { "Rockets", "Coconuts", "Rockets" })
            Choose(game, booster);
        game.Picture("levels-boosters");
        game.Tap("boosters/panel/start");
        game.Until(() => Count("Coconuts") == 1);
        game.UntilTurn();

        Assert.Equal(2, Count("Rockets"));
        Assert.Equal(2, Chips(game.LevelField!).Count(chip => chip?.ID == "SimpleBomb"));

        PlayerData.inventory.EarnItems("Jumpers", 1);
        PuzzleSpace.Start(PlayedGame.IsleLevel(6));
        game.UntilPage("Boosters");
        Choose(game, "Rockets");
        Choose(game, "Jumpers");
        game.Tap("boosters/panel/start");
        game.Until(() => (Count("Rockets"), Count("Jumpers")) == (1, 0));

        Assert.Equal(1, Count("Coconuts"));
        // Rockets and Jumpers together lay seven bombs; the Coconuts, which were not ticked this
        // time, add none.
        Assert.Equal(3 + 4, Chips(game.LevelField!).Count(chip => chip is BombChipBase));
    });

    /// <summary>
    /// Items are handed out on the map, before the level is entered. The caller owns the game and
    /// has to dispose of it.
    /// </summary>
    static PlayedGame InLevel(int number, params string[] owned)
    {
        var game = PlayedGame.StartAsDeveloper();
        game.OpenLevelMap();
        foreach (var booster in owned)
            PlayerData.inventory.EarnItems(booster, 1);
        game.EnterLevel(number);
        game.Pass(0.6f);
        return game;
    }

    static void Choose(PlayedGame game, string booster)
    {
        game.Tap(game.PixelOf(ButtonOf(booster).Object));
        game.Pass(1);
    }

    static IEnumerable<T> Rows<T>() where T : VirtualizedScrollItemBody =>
        Zentro.Behaviour.GetAll<VirtualizedScroll>().SelectMany(list => list.GetAllInChildren<T>());

    /// <summary>
    /// Single throws if no row or more than one has this ID, so the list with the booster must be
    /// on screen.
    /// </summary>
    static BoosterButton ButtonOf(string booster) => Rows<BoosterButton>().Single(button => button.booster?.ID == booster);

    static SceneObject BuyButton(string title) => Rows<Zentro.Store.StoreGoodButton>().Single(row => row.title?.Text == title).buy!.Object;

    static int Count(string item) => PlayerData.inventory.GetItemCount(item);

    /// <summary>
    /// Gives one entry for each cell in the order of the slots, with null where there is no chip,
    /// so two snapshots can be compared cell by cell.
    /// </summary>
    static Chip?[] Chips(Field field) => [.. field.slots.all.Values.Select(cell => cell.GetContent<Chip>())];
}
