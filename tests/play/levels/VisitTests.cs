/*
 * Checks the way from the live board to the level map, into levels and back, including logins,
 * lost lives and destroyed boards on the way. Most tests start as a developer, because the map is
 * opened through the debug panel, then enter a level and play it by gestures or with a LevelRobot.
 * Goals and remaining moves are set directly on the level's context, so that it ends when the test
 * needs it. The live board must come back unchanged, which is checked against the server's player
 * and the pixel position of a corner cell.
 */
using Zentro;
using ZMatchThree.Core;
using ZMatchThree.Meta;
using ZMatchThree.Seasons;

namespace Gemtide.Play.Tests;

public sealed class VisitTests
{
    [Fact]
    public void A_level_can_open_before_the_login_and_leaving_the_map_leads_to_the_servers_board() => Isolated.Run(() =>
    {
        // Launch is used without waiting for the board, so the level runs while no finish_login
        // request has been sent yet.
        using var game = PlayedGame.Launch(level: "isles3");
        Assert.True(game.UntilTurn());
        Assert.Equal("isles3", game.LevelField!.space.context.GetArgument<LevelScriptBase>()!.ID);
        Assert.Empty(game.Network.To("finish_login"));

        game.Tap("pause");
        game.UntilPage("Pause");
        game.Tap("paused/panel/leave");
        game.UntilPage("Map");
        Assert.Contains(Audio.Sounding, sound => sound.Name == "GemtideMainTheme");

        // Purchases in the map's store work even before the login.
        game.Tap("map/top/shells");
        game.UntilPage("Store");
        game.Tap("ShellChest/buy");
        game.AnswerPurchase();
        game.Until(() => PlayerData.inventory.GetItemCount("Shells") == 2000);
        game.Tap("store/panel/close");
        game.UntilPage("Map");
        game.Tap("map/top/close");

        game.UntilLoaded();
        game.UntilBoard();
        // The login that was put off by the level is completed once, and only after the map is
        // closed.
        Assert.Single(game.Network.To("finish_login"));
    });

    [Fact]
    public void Two_visits_to_the_map_leave_the_live_board_as_it_was() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.PlayBestMove();
        game.UntilBoard();
        game.Pass(3);
        // The place of cell (0, 0) on the screen shows later whether the camera of the live board
        // came back to where it was.
        var corner = game.PixelOf(int2.zero);

        for (var visit = 1; visit <= 2; visit++)
        {
            // Read anew on each visit, because the robot at the end of the loop plays on and
            // changes the board, coins and moves.
            var before = game.Server.ReadPlayer();
            game.OpenLevelMap();
            game.Picture($"levels-map-{visit}");
            // Level 3 must not open on either visit: level 1 gets won, but level 2 is only lost.
            game.TapLevelButton(3);
            game.Pass(0.5f);
            Assert.Equal("Map", Page.GetCurrent()!.ID);

            game.TapLevelButton(1);
            game.UntilPage("LevelSelected");
            game.Pass(0.6f);
            game.Picture("levels-selected");
            game.Tap("play");
            game.Shows("tap-to-continue");
            game.Pass(1);
            Assert.StartsWith("Welcome", game.Find("SpeachBubble/label").Get<Label>()!.Text);
            game.Tap("tap-to-continue");
            game.Pass(1.5f);
            Assert.StartsWith("Gather", game.Find("SpeachBubble/label").Get<Label>()!.Text);
            game.Picture("levels-dialogue");
            game.UntilTurn();
            game.Shows("HelperHand");

            Assert.True(new LevelRobot(game, seed: 0, tries: true).PlayToEnd());
            game.Pass(1.6f);
            game.Picture("levels-complete");
            game.Tap("next");
            game.UntilPage("LevelSelected");
            Assert.Equal("LEVEL 2", game.Find("selected/panel/title/label").Get<Label>()!.Text);
            // The single mallet is spent on cell (0, 6). UntilMoved(0) shows that using it doesn't
            // count as a move.
            PlayerData.inventory.EarnItems("Mallet", 1);
            game.Tap("play");
            game.Until(() => game.IsPlayersTurn);
            game.Pass(0.6f);
            game.Tap(game.PixelOf(game.Find("tray/list").Transform.GetInChildren<BoosterButton>()!.Object));
            game.Pass(1);
            game.TapCell(0, 6);
            game.UntilMoved(0);
            Assert.Equal(0, PlayerData.inventory.GetItemCount("Mallet"));
            Fail(game);
            game.Tap("failed/panel/restart");
            game.Until(() => game.LevelField is not null);
            Fail(game);
            game.Tap("failed/panel/leave");
            game.UntilPage("Map");

            // The position is taken before the first tap, so the second one, 0.1 seconds later,
            // hits the same pixel whether or not the button is still there. Two quick taps must
            // close the map once and not open the menu.
            var close = game.PixelOf(game.Find("top/close"));
            game.Tap(close);
            game.Pass(0.1f);
            game.Tap(close);
            game.UntilGone("Screens");
            game.UntilBoard();
            Assert.Null(game.Shown("Menu"));
            var after = game.Server.ReadPlayer();
            Assert.Equal((before.Coins.Total, before.Moves.Total), (after.Coins.Total, after.Moves.Total));
            // Compares what is on the screen with what the server held before the visit, so a
            // board that was altered or loaded wrongly would show up.
            Assert.Equal(Boards.Picture(before.Board), Boards.Picture(game.ShownBoard()));
            Assert.True(Vector2.Distance(corner, game.PixelOf(int2.zero)) < 0.5f);
            game.Picture("levels-back");
            new Robot(game).Play(1);
        }
    });

    [Fact]
    public void In_the_tutorial_the_level_map_says_why_it_does_not_open() => Isolated.Run(() =>
    {
        // StartAsDeveloper sets this itself before it starts the game. Pupil.Start takes its place
        // here, so the test has to do it, in the same order.
        Device.IsDebugBuild = true;
        using var game = Pupil.Start();
        game.Pass(3);

        game.RunDebugAction("Levels", "Open Test Levels Map");
        game.Pass(1);
        game.Picture("levels-in-tutorial");

        Assert.True(game.ShowsText("after the tutorial"));
        Assert.Null(game.Shown("Screens"));
    });

    [Fact]
    public void A_login_in_the_middle_of_a_dialogue_brings_the_live_board_back_whole() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        var corner = game.PixelOf(int2.zero);
        game.OpenLevelMap();
        PuzzleSpace.Start(PlayedGame.IsleLevel(1));
        game.Shows("tap-to-continue");
        Behaviour.GetByID<Button>("Bind.Settings")!.Click();
        game.Shows("ComposedButtonGrey");

        // The login is forced while both the dialogue and the settings are open, and both have to
        // be gone before the board returns.
        VexoEventSystem.AppEvents.ForceReloginEvent.Invoke();
        game.UntilGone("tap-to-continue");
        game.UntilGone("Sidebar");
        game.UntilLoaded();
        game.UntilBoard();

        // The live board is a PuzzleSpace too, so a single space means that the map and the level
        // were both removed.
        Assert.IsType<PuzzleSpace>(Assert.Single(Space.all));
        Assert.True(Vector2.Distance(corner, game.PixelOf(int2.zero)) < 0.5f);
        game.PlayBestMove();
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_bonus_spends_every_move_and_next_leads_on_to_the_next_island(bool hurry) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.OpenLevelMap();
        // Scores for levels 1 and 2 put level 3 next in line, so that winning it leads on to level
        // 4.
        PlayedGame.IsleLevel(1).RecordScore(1);
        PlayedGame.IsleLevel(2).RecordScore(1);
        var field = game.EnterLevel(3);
        var moves = field.space.context.Get<LevelMovements>()!;
        moves.movesLeft = 20;
        // With nothing left to collect, the hit on all chips is enough to reach the goal while 20
        // moves remain for the bonus.
        field.fieldContext.Get<CollectionGoal>()!.count = 0;
        game.RunDebugAction("Gameplay", "Hit All Chips");
        DebugPanelUI.Hide();

        game.Shows("cheer");
        game.Pass(0.8f);
        game.Picture("levels-goals-reached");
        game.Shows("fast-forward");
        game.Pass(0.6f);
        game.Picture("levels-bonus");
        var start = Time.Now;
        if (hurry)
            game.Tap("fast-forward");
        game.UntilPage("LevelComplete", 180);

        // The bonus counts each remaining move as a turn: 20 left and 0 played become 0 left and
        // 20 played.
        Assert.Equal((0, 20), (moves.movesLeft, field.gameplay.Turns));
        // Checks both cases: with the tap the bonus takes under 5 seconds, and without it at least
        // 5.
        Assert.Equal(hurry, Time.Now - start < 5);
        game.Tap("next");
        game.UntilPage("LevelSelected");
        Assert.Equal("LEVEL 4", game.Find("selected/panel/title/label").Get<Label>()!.Text);
    });

    [Fact]
    public void A_goal_that_the_last_move_meets_wins_while_its_chips_still_fly() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.OpenLevelMap();
        var field = game.EnterLevel(1);
        field.space.context.Get<LevelMovements>()!.movesLeft = 1;
        field.fieldContext.Get<CollectionGoal>()!.count = 3;
        field.fieldContext.Get<CombinationsGoal>()!.count = 1;
        // Moving the chip from (3, 5) to (2, 5) makes one row of three, which has to meet both
        // goals with the only move left.
        var red = game.LayRed((0, 5), (1, 5), (3, 5));

        game.DrawThrough(red[2], red[2][Side.Left]!);

        game.UntilPage("LevelComplete");
    });

    [Fact]
    public void The_map_scrolls_from_end_to_end_and_leaving_with_a_life_at_stake_asks_first() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.Resize(1440, 1920);
        game.RunDebugAction("Levels", "Unlock All Levels");
        game.OpenLevelMap();
        var map = Space.all.OfType<LevelMapSpace>().Single().context;
        Assert.Equal(0, map.Get<SpaceCamera>()!.Bottom, 0.01f);
        // Each drag covers 1400 pixels, and three of them must bring the camera to the upper end
        // at 30 and no further.
        for (var i = 0; i < 3; i++)
            game.Drag(new Vector2(100, 1500), new Vector2(100, 100), frames: 20);
        Assert.Equal(30, map.Get<SpaceCamera>()!.Top, 0.01f);
        Assert.DoesNotContain(map.GetAll<LevelButton>(), button => button.level.order == 1 || button.locked);
        game.Picture("levels-map-top");

        game.EnterLevel(6);
        // Puts a life at stake, so that leaving has to ask first. ComposedButton goes back to the
        // pause with 5 lives, and ComposedButtonGrey leaves with 4.
        Integration.Get<LifeSystem>()!.LockLife();
        game.Picture("levels-wide");
        game.Tap("tray/pause");
        game.UntilPage("Pause");
        game.Picture("levels-pause");
        game.Tap("paused/panel/leave");
        game.Shows("ComposedButtonGrey");
        game.Pass(0.5f);
        game.Picture("levels-lose-life");
        game.Tap("ComposedButton");
        game.Pass(1);
        Assert.Equal(("Pause", 5), (Page.GetCurrent()!.ID, PlayerData.life.count));

        game.Tap("paused/panel/leave");
        game.Shows("ComposedButtonGrey");
        game.Pass(0.5f);
        game.Tap("ComposedButtonGrey");
        game.UntilPage("Map");
        game.Pass(1.1f);
        Assert.Equal(4, PlayerData.life.count);
        // The prefix accepts 19:50 to 19:59, so the time that has passed since the life was lost
        // doesn't matter to the second.
        Assert.StartsWith("19:5", game.Find("lives/progress").Get<Label>()!.Text);
    });

    /// <summary>
    /// This case names no errors, so the array is empty and none is announced to Expect.
    /// </summary>
    [Theory]
    [InlineData("Destroy Space")]
    [InlineData("Hit All Chips", "'generatedSymbolsByColumn' is empty")]
    public void A_destroyed_board_is_replaced_by_the_servers(string action, params string[] errors) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.Expect(errors);

        game.RunDebugAction("Gameplay", action);
        DebugPanelUI.Hide();
        game.Pass(1);
        game.UntilBoard();

        Assert.Equal(Boards.Picture(game.Server.ReadPlayer().Board), Boards.Picture(game.ShownBoard()));
        game.PlayBestMove();
    });

    [Fact]
    public void A_level_that_is_destroyed_in_mid_cascade_leaves_the_map_and_the_next_one_plays() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(2);
        // No wait follows the move, so the space is destroyed while the field is still busy with
        // it.
        new LevelRobot(game, seed: 0, tries: true).PlayMove();

        game.RunDebugAction("Gameplay", "Destroy Space");
        DebugPanelUI.Hide();
        game.UntilPage("Map");

        game.EnterLevel(4);
        new LevelRobot(game, seed: 0, tries: true).PlayMove();
    });

    /// <summary>
    /// Loses the running level on purpose: it waits for the player's turn, leaves one move and lets
    /// the robot spend it. It ends on the LevelFailed page, where the caller chooses between
    /// restart and leave.
    /// </summary>
    static void Fail(PlayedGame game)
    {
        game.Until(() => game.IsPlayersTurn);
        game.LevelField!.space.context.Get<LevelMovements>()!.movesLeft = 1;
        Assert.False(new LevelRobot(game, seed: 0, tries: false).PlayToEnd());
        game.UntilPage("LevelFailed");
        Assert.Equal("Out of moves!", game.Find("reason").Get<Label>()!.Text);
        game.Picture("levels-failed");
    }
}
