/*
 * Plays the real game against its server to see boosts from their grant to their end. Win grants a
 * boost prize on the server and waits for the button that bears the gift's name; the tests then
 * tap that button, read the popup or the village, and move the game's clock past the end of the
 * boost. Nothing here waits in real time for a boost to run out. Tests that need other ways in put
 * the boost into the player's state or let a relogin introduce it.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed class BoostTests
{
    [Theory]
    [InlineData(Gift.WinFrenzo, 0, null, null)]
    [InlineData(Gift.CoinFrenzo, 0, "burst/multiplier", "2")]
    [InlineData(Gift.BuildFrenzo, 25, "burst/discount", "25")]
    public void A_boost_won_twice_has_one_button_and_ends_under_its_open_popup(Gift gift, int percent, string? label, string? value) =>
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start();
            game.UntilBoard();
            Win(game, new Prize(gift, 10, Percent: percent));
            Win(game, new Prize(gift, 5, Percent: percent));
            // The amounts are minutes and add up: 10 + 5 = 15. Win lets a second pass after each
            // grant, so the label stands a few seconds below 15 minutes, within 14:50 to 14:59.
            Assert.StartsWith("00:14:5", game.TextOf($"{gift}/timer/label"));

            game.Tap($"{gift}");
            game.ShowsPopup($"{gift}Popup");
            game.Picture($"boost-{gift}");
            // Rows without a label also have a null value, so for them this compares null with
            // null.
            Assert.Equal(value, label is null ? null : game.TextOf(label));

            // The popup is still open when the time runs out, so it has to close by itself before
            // the button goes.
            game.Clock.Advance(TimeSpan.FromMinutes(15));
            game.UntilNoPopup();
            game.UntilGone($"{gift}", 1);
        });

    [Fact]
    public void The_build_boosts_button_leads_to_the_lower_prices_and_its_end_is_seen_from_the_board() => Isolated.Run(() =>
    {
        // The coins lie between the two price levels: at full prices the village has no badge, and
        // at 25 percent off it counts 1.
        using var game = PlayedGame.Start(PlayedGame.OnIsland(1, coins: 5_900, 0, 5, 5, 3, 5));
        game.UntilBoard();
        Assert.Null(game.Shown("village/badge"));
        Win(game, new Prize(Gift.BuildFrenzo, 10, Percent: 25));
        Assert.Equal("1", game.TextOf("village/badge/label"));
        game.Tap("BuildFrenzo");
        game.ShowsPopup(PopupsNames.BUILD_FRENZO_POPUP);

        game.Tap("panel/button");

        game.Shows("build0/discount");
        game.UntilNoPopup();
        game.Pass(1);
        game.Picture("boost-village");

        game.LeaveVillage();
        Assert.Equal("1", game.TextOf("village/badge/label"));
        game.Clock.Advance(TimeSpan.FromMinutes(10));
        game.UntilGone("village/badge");
    });

    [Fact]
    public void No_offer_of_the_login_follows_the_boosts_button_to_the_village() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(
            player => player.State<BoostState>().Running[Gift.BuildFrenzo] = new(player.Created, player.Created.AddHours(1), 25, false),
            Edits.AtLogin("BuildFrenzo", "Sales"));
        game.ShowsPopup(PopupsNames.BUILD_FRENZO_POPUP);

        game.Tap("panel/button");

        game.Shows("build0/discount");
        game.Pass(2);
        // The login was also allowed to offer sales. Had that popup stayed in the queue, it would
        // now cover the village that the button led to.
        Assert.False(PopupManager.IsAnyPopupInQueue());
        game.UntilAllIsDownloaded();
    });

    [Fact]
    public void The_boosts_bet_pays_doubled_coins_and_falls_back_after_the_end() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.");
        Win(game, new Prize(Gift.WinFrenzo, 10));
        Win(game, new Prize(Gift.CoinFrenzo, 10));
        for (var tap = 0; tap < 3; tap++)
            game.Tap("bet");
        Assert.Equal(("x6", "bet-boost"), (game.TextOf("bet/amount"), game.Find("bet").Get<Image>()!.Sprite!.Name));

        game.Swap(new(2, 1), new(2, 0));
        game.Shows("CoinFrenzoScoreEffect", 3);
        game.Pass(0.4f);
        game.Picture("boost-board");
        // The bet of 6 and the doubled coins multiply: 3 * 100 * 6 * 2 = 3,600, where the bet
        // alone would give 1,800.
        Assert.Equal(3 * 100 * 6 * 2, DataLayer.Instance.BoardData!.steps[0].gameFeaturesData[0].value);
        game.UntilBoard();

        game.Clock.Advance(TimeSpan.FromMinutes(10));
        game.UntilGone("WinFrenzo");
        Assert.NotEqual("bet-boost", game.Find("bet").Get<Image>()!.Sprite!.Name);
        game.PlayBestMove();
        // The label and the bet that the move really used are compared together, so they cannot
        // drift apart after the end.
        Assert.Equal(("x3", 3), (game.TextOf("bet/amount"), DataLayer.Instance.CurrentMovesBet));
        game.AssertCountersAgree();
    });

    [Fact]
    public void A_running_boost_is_introduced_at_one_login_only_and_an_ended_one_at_none() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(server: Edits.Server(Edits.AtLogin("CoinFrenzo")));
        game.Server.Run(call => call.Grant(new Prize(Gift.CoinFrenzo, 10), null, Delivery.Answered));

        game.Relogin();
        game.ShowsPopup(PopupsNames.COIN_FRENZO_POPUP);
        game.Tap("panel/button");
        game.UntilNoPopup();

        game.Relogin();
        game.Pass(2);
        Assert.False(PopupManager.IsAnyPopupInQueueByName(PopupsNames.COIN_FRENZO_POPUP));
        // The button proves that the boost is still running, so the popup stayed away because it
        // was shown before and not because the boost was over.
        Assert.NotNull(game.Shown("CoinFrenzo"));

        game.Server.ChangePlayer(player => player.State<BoostState>().Running.Clear());
        game.Relogin();
        game.Pass(2);
        Assert.Null(game.Shown("CoinFrenzo"));
    });

    /// <summary>
    /// Needs a board that is already in view, because it waits for the button to appear there. The
    /// second that passes at the end counts against the boost's time.
    /// </summary>
    static void Win(PlayedGame game, Prize prize)
    {
        game.Expect("NO ONE handled");
        game.Server.Run(call => call.Grant(prize, null, Delivery.Pushed));
        game.Shows($"{prize.Gift}");
        game.Pass(1);
    }
}
