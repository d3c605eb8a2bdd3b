/*
 * Plays the digging mini game by taps and checks that pick axes, stones, chests and stage numbers
 * stay right when answers are late, lost or refused. Open starts a player with a given number of
 * pick axes and leaves the board ready; Buried reads from the state which cells hold finds, and
 * Dig taps a cell. A fault has to be queued before the tap that sends its request.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class DigTests
{
    const string Popup = PopupsNames.DIG_MINI_GAME_POPUP;

    [Fact]
    public void A_hand_shows_the_dig_and_it_is_played_to_its_last_chest() => Isolated.Run(() =>
    {
        // Four days pass before the arrival, yet the timer below still shows almost three days, so
        // the time for the dig runs from the arrival and not from the login.
        using var game = PlayedGame.ArriveOnIsland(6, daysSinceLogin: 4);
        game.Tap("Location006/panel/close");
        game.ShowsPopup(PopupsNames.DIG_TUTORIAL);
        game.Picture("dig-tutorial");
        Assert.Equal("02d 23h", game.TextOf("Dig/timer/label"));
        // The five stages cost 8 + 11 + 14 + 17 + 19 = 69 pick axes, one for each buried cell, so
        // 70 leaves 1.
        game.Server.ChangePlayer(player => player.State<DigState>().PickAxes = 70);
        game.Tap("Holder/Dig");
        PassRules(game);

        for (var stage = 1; stage <= 5; stage++)
        {
            Assert.Equal($"Level {stage}/5", game.TextOf("stageText/label"));
            foreach (var (index, cell) in Buried(game).Index())
            {
                Dig(game, cell);
                Assert.NotEqual("Whole", Tile(game, cell).Get<Animator>()!.StateName);
                game.Pass(0.15f);
                if (index == 7)
                    game.Picture($"dig-{stage}");
            }

            game.CollectChest();
            game.Pass(2.2f);
        }

        game.Picture("dig-completed");
        game.Tap("hooray");
        game.Settle();
        Assert.Equal((5, 70 - 8 - 11 - 14 - 17 - 19), (game.State<DigState>().Stage, game.State<DigState>().PickAxes));
        SideButtonsManager.Instance.UpdateButtons();
        game.Step();
        Assert.Null(game.Shown("Holder/Dig"));
    });

    [Fact]
    public void Quick_clicks_with_their_answers_reversed_spend_each_pick_axe_once() => Isolated.Run(() =>
    {
        using var game = Open(pickAxes: 3);
        game.Expect("OpenDigMiniGameTileCommand: Error,  Code-");
        game.Tap(game.PixelOf(game.Find("chests").Transform.Child(0).Object));
        game.Pass(0.4f);
        game.Picture("dig-tooltip");
        Assert.True(game.ShowsText("60<"), "the chest tells its coins");
        game.Network.Next("dig/dig", Faults.Dropped);
        Dig(game, (3, 3));
        game.Pass(1);
        Assert.Equal(("2", 15), (game.TextOf("currency/label"), Stones(game)));

        game.Network.Next("dig/dig", Faults.Late(2), Faults.Late(1));
        // Two pick axes are left for five taps. The first tap on (0, 0) spends one, its repeat
        // spends none, (0, 1) takes the last, and the other two are refused. With the dropped
        // request that makes 3 requests and 16 - 3 = 13 stones.
        foreach (var cell in new[] { (0, 0), (0, 0), (0, 1), (0, 2), (0, 3) })
            Dig(game, cell);
        // The label is checked after each frame and not just at the end, since an answer that
        // arrives out of order could bring back an older count for a moment.
        for (var frame = 0; frame < 180; frame++)
        {
            game.Step();
            Assert.Equal("0", game.TextOf("currency/label"));
        }

        game.Picture("dig-empty");
        Assert.Equal((3, 13, 0), (game.Network.To("dig/dig").Count, Stones(game), game.State<DigState>().PickAxes));
        Assert.NotNull(game.Shown("OutOfPickaxesMessageViewPrefab"));
        Assert.Contains(game.Heard, sound => sound.Name == "RefusalEffect");
        game.CloseBy("stage/close");
        Assert.Null(game.Shown("Dig/badge"));

        game.Server.Run(call => call.Grant(new Prize(Gift.PickAxe, 4), "party_time", Delivery.Pushed));
        game.CollectPrizes();
        game.Shows("Dig/badge");
        game.OpenBySideButton("Dig", Popup);
        // The prize has brought four pick axes, so the tap below is refused because the dig has
        // ended and not because the count is empty. It must send no fourth request.
        game.Clock.Advance(TimeSpan.FromHours(72));
        game.UntilGone("Holder/Dig", seconds: 1);
        game.Pass(0.3f);
        Dig(game, (2, 2));
        Assert.True(game.ShowsText("FINISHED"));
        Assert.Equal(3, game.Network.To("dig/dig").Count);
    });

    [Theory]
    [InlineData("on the chest")]
    [InlineData("before the answer")]
    [InlineData("before the request")]
    [InlineData("by a relogin")]
    public void The_chest_of_a_cleared_stage_comes_once_though_the_page_is_closed(string when) => Isolated.Run(() =>
    {
        using var game = Open(pickAxes: 9);
        var buried = Buried(game);
        game.Network.Next("complete_dig_stage", Faults.Late(2));
        buried.ForEach(cell => Dig(game, cell));
        game.Pass(0.1f);
        // Tiles count by row, so tile 6 is (1, 2). This taps the first tile without a find once
        // the 8 buried cells are dug, and the ninth pick axe must remain unspent.
        Dig(game, Enumerable.Range(0, 16).Select(tile => (tile / 4, tile % 4)).Except(buried).First());
        if (when == "before the request")
        {
            // Only one tile breaks in each frame. The next second has only ten frames, so the page is closed before the last tiles have
            // broken.
            game.SecondsPerFrame = 0.1f;
            game.Pass(1);
            game.Tap("stage/close");
            game.OpenBySideButton("Dig", Popup);
        }

        // One case closes the page while the answer, two seconds late, is still on its way. The
        // other three wait until the chest is on the screen, and one of them then logs in again.
        game.Until(() => when == "before the answer" ? game.Network.To("complete_dig_stage").Count > 0 : game.Shown("Chest") != null);
        if (when == "by a relogin")
            game.Relogin();
        else
            PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.Settle();
        Assert.Equal((25_000 + 60_000, 1, 1), (game.Counters.Coins, game.State<DigState>().Stage, game.State<DigState>().PickAxes));
    });

    [Fact]
    public void A_flow_waits_for_the_dig_and_passes_over_one_that_fails_or_has_ended() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 6);
        game.Expect("GetDigMiniGameDataCommand: Error 'OnDigMiniGameDataReceived', ex -> Closed");
        game.UntilBoard();
        var ended = 0;
        RunFlow();
        PassRules(game);
        Assert.Equal(0, ended);
        game.Tap("stage/close");
        game.Until(() => ended == 1);

        game.Network.Next("get_dig_data", Faults.Answer("""{ "error": "Closed" }"""));
        RunFlow();
        game.Until(() => ended == 2);
        game.Clock.Advance(TimeSpan.FromHours(72));
        // The dig is over by now, so the flow skips it and calls back before Execute returns. The
        // two runs above have to wait for their callback.
        RunFlow();
        Assert.Equal(3, ended);

        void RunFlow() => new PopupsFlowCommand([PopupsFlowCommand.PopupType.DigMiniGame], SaleTriggerType.OutOfMovesPopups)
            .WithReachedEndOfFlowCallback(() => ended++).Execute();
    });

    [Fact]
    public void A_chest_that_comes_late_to_a_reopened_page_leaves_the_next_stage_in_play() => Isolated.Run(() =>
    {
        using var game = Open(pickAxes: 20);
        game.Expect("DigMiniGameService: There was an error in the response, error -> Closed");
        // The first request for the chest is refused, which closes the page. Reopening it asks
        // again, and that answer takes four seconds, so the page can be closed and opened once
        // more before the chest comes.
        game.Network.Next("complete_dig_stage", Faults.Answer("""{ "error": "Closed" }"""), Faults.Late(4));
        Buried(game).ForEach(cell => Dig(game, cell));
        game.UntilGone(Popup);
        game.OpenBySideButton("Dig", Popup);
        game.Until(() => game.Network.To("complete_dig_stage").Count > 1);
        game.Tap("stage/close");
        game.OpenBySideButton("Dig", Popup);
        game.CollectChest();
        game.Pass(2.2f);

        Dig(game, (0, 0));
        game.UntilOwns(25_000 + 60_000, 50);
        Assert.Equal(("Level 2/5", 20 - 8 - 1), (game.TextOf("stageText/label"), game.State<DigState>().PickAxes));
    });

    [Fact]
    public void A_dig_whose_answer_was_lost_in_an_outage_is_shown_afterwards() => Isolated.Run(() =>
    {
        using var game = Open(pickAxes: 5);
        game.Expect("cant reach host");
        // Both data paths fail as well, so the page cannot learn of the dig by loading its state
        // again until the network heals.
        foreach (var path in (string[])["dig/dig", "get_dig_data", "get_village_data"])
            game.Network.Always(path, Faults.Dropped);
        Dig(game, (3, 3));
        game.Pass(60);
        Assert.Equal("5", game.TextOf("currency/label"));

        game.Network.Heal();
        game.Pass(6);

        Assert.Equal(("4", 15), (game.TextOf("currency/label"), Stones(game)));
    });

    [Fact]
    public void A_claws_pick_axes_reach_the_side_button() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 6, server: Edits.Server(
            Edits.In("game", json => json["clawPrizes"]!.AsArray().RemoveAll(prize => (string?)prize!["gift"] != "PickAxe"))));
        game.WinPack('C', 1);

        game.Until(() => DevOptions.Current.PickAxes == 15 + 3);
        game.AssertCountersAgree();
    });

    static PlayedGame Open(int pickAxes)
    {
        var game = PlayedGame.Start(player => player.Level = 6);
        game.Server.ChangePlayer(player => player.State<DigState>().PickAxes = pickAxes);
        game.OpenBySideButton("Dig", Popup);
        PassRules(game);
        return game;
    }

    /// <summary>
    /// The rules cover the board when a game first opens the dig, so they must be closed before any
    /// tile is tapped. Later openings in the same game go straight to the board.
    /// </summary>
    static void PassRules(PlayedGame game)
    {
        game.ShowsPopup(Popup);
        game.Tap("rulesPanel/panel/close");
        game.Pass(0.3f);
    }

    static List<(int Row, int Column)> Buried(PlayedGame game) => [.. game.State<DigState>().Site.Finds.SelectMany(find => find.Cells())];

    static SceneObject Tile(PlayedGame game, (int Row, int Column) cell) => game.Find($"Tile_{cell.Row}x{cell.Column}");

    static void Dig(PlayedGame game, (int Row, int Column) cell) => game.Tap(game.PixelOf(Tile(game, cell)));

    /// <summary>
    /// A full board gives 16. A stone under a hidden parent is not active in the hierarchy, so the
    /// count means something only while the page is open.
    /// </summary>
    static int Stones(PlayedGame game) => game.Find("grid").Transform.Children.Count(tile => tile.Find("stone")!.Object.ActiveInHierarchy);
}
