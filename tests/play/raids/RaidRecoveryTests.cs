/*
 * Checks that raids survive trouble such as refused or late requests, missing bundles, a relogin
 * or a popup in front, and that raids against the player are reported. A typical test wins a pack
 * or starts with a raid stored on the server, disturbs it, and then plays it with Open or Finish.
 * Tests end by comparing counters or by playing a move, since a raid that hangs would block the
 * board.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class RaidRecoveryTests
{
    /// <summary>
    /// The game logs this text, so tests that use the refusal also pass it to Expect.
    /// </summary>
    static readonly Fault Refusal = Faults.Answer("""{"error":"Not today."}""");

    [Theory]
    [InlineData('A', "bundle", false)]
    [InlineData('T', "bundle", true)]
    [InlineData('A', "refused", true)]
    [InlineData('T', "refused", false)]
    [InlineData('A', "empty", false)]
    [InlineData('A', "no buildings", false)]
    public void A_raid_that_cannot_open_frees_the_board_and_comes_back(char pack, string trouble, bool skipsPack) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("Not today.", "no building");
        game.Expect("_experience_view", "_Experience_View", "HTTP ERROR", "Command failed!", "Failed downloading");
        // The bundle has to be missing before the game loads, which is why this test uses Launch
        // and calls UntilLoaded itself.
        if (trouble == "bundle")
            game.Network.Always("_experience_view", Faults.Status(404));
        game.UntilLoaded();
        // The cases "bundle" and "refused" both take the last arm, so the request is refused in
        // either of them.
        game.Network.Next(pack == 'A' ? "before_attack" : "before_steal", trouble switch
        {
            "empty" => Faults.Answer("OK"),
            "no buildings" => Faults.Replaced(("\"buildings\"", "\"others\"")),
            _ => Refusal,
        });
        game.WinPack(pack, 2);
        game.Shows("pack/card");
        // A tap in the middle of the screen skips the pack's card, so the failure is met both with
        // and without that animation.
        if (skipsPack)
            game.Tap(Screen.Size / 2);
        AssertBoardIsFree(game);

        // The missing bundle was set with Always and would also stop the raid after the login, so
        // the network is healed first.
        game.Network.Heal();
        game.Relogin();
        Finish(game, pack);
        // The amount of 2 from WinPack has to survive the failure and the relogin.
        Assert.Equal("2", game.TextOf("sum/bet/value"));
        game.CollectRaid();
        game.AssertCountersAgree();
    });

    [Theory]
    [InlineData('A', "refused")]
    [InlineData('A', "late")]
    [InlineData('T', "late")]
    public void A_raid_whose_booking_fails_closes_and_late_coins_are_counted(char pack, string trouble) => Isolated.Run(() =>
    {
        // A raid that the server already holds opens at the start, without a move.
        using var game = PlayedGame.Start(player => (player.Attacks, player.Steals) = pack == 'A' ? (1, 0) : (0, 1));
        game.Expect("Not today.", "HTTP ERROR", "InternalServerError");
        var coins = game.Server.ReadPlayer().Coins.Total;
        // In the late case two faults are queued: an answer that takes 9 s, then a status of 500.
        // The raid closes without its result, although the server may have paid the coins.
        game.Network.Next(BookingOf(pack), trouble == "late" ? [Faults.Late(9), Faults.Status(500)] : [Refusal]);
        Open(game, pack);
        game.Until(() => game.Raid == null);
        Assert.Equal(trouble == "refused", game.ShowsText("That didn't work."));
        game.Pass(5);

        game.AssertCountersAgree();
        // Works in both directions: late coins must arrive, and a refused raid must not bring any.
        Assert.Equal(trouble == "late", game.Counters.Coins > coins);
        AssertBoardIsFree(game);
    });

    [Theory]
    [InlineData('A')]
    [InlineData('T')]
    public void A_raid_whose_move_was_cut_off_opens_when_the_village_is_closed(char pack) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.WinPack(pack);
        // Goes on as soon as the server has stored the raid. Opening the village and resetting the
        // board right then cuts off the move before the game shows the raid.
        game.Until(() => game.Server.ReadPlayer() is { Attacks: > 0 } or { Steals: > 0 });
        Feature.Location.LocationController.Instance.ShowLocationView();
        Vexo.Play.MatchManager.Instance.BoardReset();
        game.Pass(5);
        Assert.Null(game.Raid);

        game.Tap("Location001/panel/close");
        Finish(game, pack);
        game.CollectRaid();
        game.AssertCountersAgree();
    });

    [Fact]
    public void A_refused_revenge_frees_the_board() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Attacks = 1);
        game.Expect("Not today.");
        game.TapWhenReady("header/revenge");
        // Late gets the refusal in place of the real request, so the refusal comes after 3 s. That
        // leaves time for the journey to appear, which the refusal must then take away.
        game.Network.Next("random_target_before_attack", (ask, timeOut) => Faults.Late(3)(() => Refusal(ask, timeOut), timeOut));
        game.TapWhenReady("RandomTargetRow/action");
        game.Shows("journey");
        AssertBoardIsFree(game);
    });

    [Theory]
    [InlineData('A', "journey")]
    [InlineData('A', "coconut")]
    [InlineData('T', "summary")]
    public void A_relogin_during_a_raid_neither_loses_nor_doubles_anything(char pack, string moment) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.WinPack(pack);
        // At the journey nothing is booked yet, so the raid is played after the relogin. In the
        // other cases it is played before, and must not come back.
        if (moment != "journey")
            Open(game, pack);
        game.Shows(moment);
        game.Relogin();
        if (moment == "journey")
        {
            Open(game, pack);
            game.CollectRaid();
        }

        game.AssertCountersAgree();
        // One booking in all three cases: none would mean a lost raid, two a doubled one.
        Assert.Single(game.Network.To(BookingOf(pack)));

        // A raid that starts at a login doesn't show the journey to its target. It must not cut short the journey that the next raid shows.
        game.WinPack('T');
        game.Shows("journey");
        game.Pass(3);
        Assert.NotNull(game.Shown("journey"));
    });

    [Fact]
    public void A_popup_that_gets_ahead_of_a_slow_raid_can_be_closed() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Network.Always("attack_experience_view", Faults.Late(8));
        game.UntilLoaded();
        game.WinPack('A');
        game.Shows("pack/card");
        // The raid's view needs 8 s to load, so this popup gets in front of it. Closing the popup
        // must let the raid follow.
        new ShowOutOfCoinsPopupCommand().WithAutoShowPopup().Execute();
        game.Pass(0.2f);
        game.Tap(Screen.Size / 2);
        game.TapWhenReady("panel/close");
        Finish(game, 'A');
    });

    [Fact]
    public void Both_raids_that_wait_at_the_start_are_played_in_turn() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => (player.Attacks, player.Steals) = (1, 1));
        for (var left = 2; left > 0; left--)
        {
            game.Until(() => game.Raid != null);
            // Either raid may come first, so the view that is open decides how to play it.
            Open(game, game.Raid is Feature.Location.AttackExperienceView ? 'A' : 'T');
            game.CollectRaid();
        }

        game.AssertCountersAgree();
        AssertBoardIsFree(game);
    });

    [Fact]
    public void After_a_night_away_the_news_and_a_ruin_are_shown_and_a_raid_during_play_brings_a_toast() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(
            player => player.State<VillageState>().Buildings[2].Level = 3, server: Edits.Server(Edits.AtLogin("NewsFeed")), raids: true);
        game.Clock.Advance(TimeSpan.FromHours(9));
        game.Relogin();
        game.ShowsPopup(PopupsNames.NEWS_FEED_POPUP);
        game.Pass(1);
        game.Picture("raided-news");
        game.Tap("panel/close");
        game.AssertCountersAgree();
        game.OpenVillage();
        game.Shows("building2/stage3/Ruin");
        game.Pass(1);
        game.Picture("raided-village");
        game.Tap("RepairMarker/build");
        game.Shows("building2/stage3/Structure");
        game.Pass(2);
        game.LeaveVillage();

        game.Server.ChangePlayer(player => player.State<RaiderState>().Grudge = new Grudge(105, default));
        // The raid during play must cost one of these two shields, which leaves the 1 that the
        // last line expects.
        game.Server.ChangePlayer(player => player.Shields.Set(2));
        game.SetBoard("..r", "rr.");
        game.PlayBestMove();
        game.Shows("NewsFeedMessageViewPrefab");
        game.Pass(1);
        game.Picture("raided-toast");
        game.AssertCountersAgree();
        Assert.Equal(1, game.Counters.Shields);
    });

    [Fact]
    public void A_theft_is_reported_at_the_next_login_whatever_else_is_shown_there() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithPopups(player =>
        {
            player.Level = 4;
            player.State<RaiderState>().HasNews = true;
            player.State<WheelState>().LastDailySpin = default;
            player.State<TournamentState>().Results = [new("regatta", 1, 6000, [new Prize(Gift.CardDeck, 1, Deck.Black)])];
        });
        // Popups are counted by name, so one that opens twice doesn't end the loop early. Their
        // order doesn't matter, only that the news is among the first three.
        HashSet<string> seen = [];
        for (; seen.Count < 3; game.Pass(0.5f))
        {
            game.Until(() => PopupManager.Instance.CurrentPopup != null);
            seen.Add(PopupManager.Instance.CurrentPopup!.popupName);
            PopupManager.Instance.CurrentPopup.ClosePopup();
        }

        Assert.Contains(PopupsNames.NEWS_FEED_POPUP, seen);
    });

    /// <summary>
    /// The request that books a raid's result on the server, by the letter of its pack.
    /// </summary>
    static string BookingOf(char pack) => pack == 'A' ? "attack_random_target" : "village/steal";

    /// <summary>
    /// Plays the raid up to its last press: one shot for an attack, three caches for a theft. It
    /// doesn't wait for the summary, so callers can step in before that.
    /// </summary>
    static void Open(PlayedGame game, char pack)
    {
        if (pack == 'A')
            game.Shoot(1);
        for (var cache = 1; pack == 'T' && cache <= 3; cache++)
            game.TapWhenReady($"cache{cache}");
    }

    static void Finish(PlayedGame game, char pack)
    {
        Open(game, pack);
        game.Shows("summary");
    }

    /// <summary>
    /// Playing a move is the real proof, because a board can look free and still take no input. The
    /// journey gets only 0.1 s to vanish once the board is back.
    /// </summary>
    static void AssertBoardIsFree(PlayedGame game)
    {
        game.UntilBoard();
        game.UntilGone("journey", 0.1f);
        game.SetBoard("..r", "rr.");
        game.PlayBestMove();
    }
}
