/*
 * Plays the chase tournament: points from matches, the gifts they open, the ranking, the end with
 * its summary, and all of it together with the other events. Start launches a quiet game at level
 * 4, waits for the board and sets points and collected gifts on the server. Score then plays one
 * match that completes an easy task, Open leads to the tournament's popup, and CollectAll taps
 * away whatever follows and checks that client and server agree. Several tests count the requests
 * for a reward, since each may be claimed just once.
 */
using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.Play;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed class TournamentTests
{
    const string Button = "ChaseTournament";
    const string Popup = PopupsNames.CHASE_TOURNAMENT_POPUP;
    const string Gift = PopupsNames.CHASE_TOURNAMENT_GIFT_OPENING_EXPERIENCE_POPUP;
    const string Summary = PopupsNames.CHASE_TOURNAMENT_SUMMARY_POPUP;

    [Fact]
    public void Points_open_a_gift_and_the_ranking_in_which_the_player_then_climbs() => Isolated.Run(() =>
    {
        // Five points below the 100 that unlock the ranking, so one Score is enough to get there.
        using var game = Start(points: 95, collected: 2);
        game.Server.ChangePlayer(player => player.State<TournamentState>().Progress["Match 60 blue drops"] = 48);
        game.Clock.Advance(TimeSpan.FromHours(12));
        Assert.Equal("-", game.TextOf("rank/label"));
        Open(game);
        game.Picture("tournament-information");
        game.Tap("information/panel/close");
        game.Pass(1);
        game.Picture("tournament-locked");
        Assert.Equal(("95 / 100", "Collect 100 to unlock"), (game.TextOf("panel/bar/label"), game.TextOf("points-info")));
        // Start sets the count of this task to 60, and 48 are done, which leaves 12.
        Assert.True(game.ShowsText("Match 60 blue drops (12 left)"));
        game.Tap("stage/close");

        // The player has a single move left, and finds new ones in the gift.
        game.Server.ChangePlayer(player => player.Moves.Set(1));
        Score(game);
        // The board stays locked while the points travel, even though the game is not yet showing
        // the gift.
        Assert.False(game.IsBoardPlayable);
        game.Shows("widget/panel");
        game.Pass(1.3f);
        game.Picture("tournament-widget");
        game.ShowsPopup(Gift);
        game.Tap("panel/collect");
        game.Pass(0.5f);
        game.Picture("tournament-gift");
        game.Tap("panel/collect");
        CollectAll(game);

        var rank = int.Parse(game.TextOf("rank/label"));
        Open(game);
        game.Picture("tournament-ranking");
        // The information page belongs to a player without a rank and must no longer open by
        // itself.
        Assert.Equal(($"{rank}.", null), (game.TextOf("sticky/rank"), game.Shown("information")));
        game.Tap("stage/close");
        // The count of gifts is raised along with the points, so that the next Score moves the
        // rank and brings no further gift.
        Set(game, points: 1010, collected: 9);
        Score(game);
        // Rank 1 is the best, so climbing means a smaller number; the upper limit rules out an
        // unchanged rank.
        Assert.InRange(int.Parse(game.TextOf("rank/label")), 1, rank - 1);
        Assert.True(game.IsBoardPlayable);
        Assert.Single(game.Network.To("collect_chase_tournaments_rewards"));
    });

    [Fact]
    public void The_island_that_opens_tournaments_brings_their_button_and_a_tutorial_for_it() => Isolated.Run(() =>
    {
        // The island is one building level short of being finished. Its chest, at index 2 for
        // island 3, is reduced to extra moves, so that its other prizes play no part here.
        using var game = PlayedGame.Start(PlayedGame.OnIsland(3, 9_000_000, 5, 5, 5, 5, 4), server: Edits.Server(
            Quiet.Play + Edits.In("village", json => json["islands"]![2]!["chest"]!.AsArray().RemoveAll(prize =>
                (string?)prize!["gift"] != "ExtraMoves"))));
        game.UntilBoard();
        // The button must be absent on island 3, so that its appearance on island 4 is really due
        // to the new island.
        Assert.Null(game.Shown(Button));
        game.FinishIsland();
        game.ShowsPopup(PopupsNames.PARTY_TIME_POPUP);
        game.Tap("stage/close");
        game.AssertCountersAgree();

        game.Tap("Location004/panel/close");
        game.ShowsPopup(PopupsNames.CHASE_TUTORIAL);
        game.Pass(1);
        game.Picture("tournament-tutorial");
        game.Tap(Button);

        game.ShowsPopup(Popup);
        // A tournament lasts three days, and the seconds since its start already bring the label
        // down to 2 days and 23 hours.
        Assert.Equal("02d 23h", game.TextOf("stage/timer/label"));
    });

    /// <summary>
    /// The tournament ends either while the player is away, so that the login brings the result, or
    /// in front of the open popup.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_ranks_prize_comes_once_and_the_next_tournament_has_a_countdown(bool isAway) => Isolated.Run(() =>
    {
        using var game = Start(points: 6000, collected: 14);
        if (isAway)
        {
            game.Expect("Code-", "HTTP ERROR");
            // The first claim of the rank's prize fails, and the game has to try again on its own.
            game.Network.Next("ranking_rewards", Faults.Status(500));
            // One hour more than the 72 that a tournament lasts, so the relogin finds it over.
            game.Clock.Advance(TimeSpan.FromHours(73));
            game.Relogin();
        }
        else
        {
            Open(game);
            game.Tap("information/panel/close");
            game.Pass(0.3f);
            game.Picture("tournament-completed");
            game.Clock.Advance(TimeSpan.FromHours(72));
            game.Until(() => game.Shown(Popup) == null);
            game.Pass(1);
            // The summary may come by itself. If it has not, a move makes the client talk to the
            // server and learn the result.
            if (game.Shown(Summary) == null)
                game.PlayBestMove();
        }

        game.ShowsPopup(Summary);
        game.Pass(0.6f);
        game.Picture("tournament-summary");
        Assert.Equal("Rank #1", game.TextOf("panel/rank/label"));
        game.Tap("panel/collect");
        CollectAll(game);

        Assert.Equal(("-", "02d 23h"), (game.TextOf("rank/label"), game.TextOf($"{Button}/timer/label")));
        game.Relogin();
        game.Pass(2);
        // The relogin before this must not claim again. The count is 1 in play and 2 when away,
        // because the failed first request is counted too.
        Assert.Equal(isAway ? 2 : 1, game.Network.To("collect_chase_tournaments_ranking_rewards").Count);
    });

    [Fact]
    public void A_result_that_waits_behind_the_menu_is_shown_after_a_relogin_not_during_it() => Isolated.Run(() =>
    {
        using var game = Start(points: 6000, collected: 14);
        game.UntilBoard();
        game.Tap("counters/menu");
        game.Clock.Advance(TimeSpan.FromHours(72));
        // Makes the client receive an answer from the server while the menu is open, and the
        // result must not push itself over that menu.
        game.Server.Ask("match_three_game/update_moves");
        game.Pass(1);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        game.Relogin();

        // The result was held back and not lost: the relogin completes first and then the summary
        // shows.
        game.ShowsPopup(Summary);
        CollectAll(game);
    });

    [Fact]
    public void Points_that_wait_until_their_tournament_is_over_bring_no_rank_in_the_next() => Isolated.Run(() =>
    {
        using var game = Start(points: 3500, collected: 14);
        // The open store keeps the points that are pushed next from being shown, so they are still
        // waiting when their tournament ends.
        game.OpenStore();
        game.Server.Run(call => call.Push("update_complete_task_chase_tournaments", JsonNode.Parse("""
            { "totalPointsReceived": 5, "playerRank": { "rank": 4 } }
            """)!.AsObject()));
        game.Pass(1);
        game.Server.ChangePlayer(player => player.State<TournamentState>().Period = new EventPeriod(1, game.Clock.GetUtcNow().UtcDateTime));
        game.Server.Ask("match_three_game/update_moves");
        game.Pass(1);
        game.Tap("stage/close");

        game.ShowsPopup(Summary);
        CollectAll(game);

        // The waiting push carried rank 4. It belongs to the old tournament, and in the new one
        // the player has no rank yet.
        Assert.Equal("-", game.TextOf("rank/label"));
    });

    [Fact]
    public void More_points_before_the_gift_is_collected_do_not_bring_it_a_second_time() => Isolated.Run(() =>
    {
        using var game = Start(points: 40, collected: 0);
        game.OpenStore();
        // Both pushes announce the same gift while the store is open, so the game holds two
        // notices of one gift when the store closes.
        for (var raid = 0; raid < 2; raid++)
        {
            game.Server.Run(call => call.Push("update_complete_task_chase_tournaments", JsonNode.Parse("""
                { "totalPointsReceived": 5, "isAvailablePrizeToCollect": true, "chaseTournamentsRoundsListClientData": [
                  { "isLockedRound": true, "locationStartedTheRound": 30, "locationFinishedTheRound": 40, "rewardsMainBar": [] }] }
                """)!.AsObject()));
        }
        game.Tap("stage/close");

        game.ShowsPopup(Gift);
        CollectAll(game);

        Assert.Single(game.Network.To("collect_chase_tournaments_rewards"));
    });

    [Fact]
    public void The_village_hides_points_and_praise_that_the_last_move_has_left_on_the_board() => Isolated.Run(() =>
    {
        using var game = Start(points: 50, collected: 2);
        game.PraiseNextMove();
        Score(game);
        // The effect must be on the board before the player leaves it, or there would be nothing
        // to hide.
        game.Shows("ChaseTournamentCollectionEffect");
        game.Tap("location/village");
        game.Pass(0.7f);

        // The bytes are read before the second picture is taken under the same name. If the
        // effects were visible in the village, switching them off below would change the picture.
        var picture = File.ReadAllBytes(game.Picture("village-after-praise"));
        game.Find("ChaseTournamentCollectionEffect").SetActive(false);
        game.Find("praise/Gemtide").SetActive(false);
        Assert.Equal(picture, File.ReadAllBytes(game.Picture("village-after-praise")));
    });

    [Fact]
    public void A_gift_whose_popup_cannot_load_arrives_all_the_same() => Isolated.Run(() =>
    {
        // The points are just below the first gift. The fault is set before the login and for all
        // requests, so neither an early download nor a repeated one can bring the popup.
        using var game = Start(points: 35, collected: 0, game => game.Network.Always("chase_tournament/001", Faults.Status(404)));
        // Without its first letter the text matches names that begin with a small or a capital C.
        game.Expect("hase_", "GetPopupCommand", "404");

        Score(game);
        game.UntilBoard();

        game.AssertCountersAgree();
        // The server has booked the gift although the player never saw it.
        Assert.Equal(1, game.State<TournamentState>().GiftsCollected);
    });

    [Fact]
    public void A_relogin_while_the_points_fly_frees_the_board_and_the_next_points_bring_a_gift_that_collects_itself() => Isolated.Run(() =>
    {
        using var game = Start(points: 35, collected: 0);
        Score(game);
        Assert.False(game.IsBoardPlayable);

        // The relogin interrupts the flight of the points, whose end would normally free the
        // board.
        game.Relogin();
        game.UntilBoard();
        Score(game);

        game.ShowsPopup(Gift);
        // Nothing is tapped, so the popup has to collect the gift and close within these seconds.
        game.UntilGone(Gift, seconds: 7);
        game.AssertCountersAgree();
    });

    [Fact]
    public void With_all_events_running_automatic_play_is_never_covered_never_stuck_and_counts_like_the_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 4, server: Edits.Server(Quiet.Login), raids: true);
        game.Server.ChangePlayer(player => player.Moves.Set(200));
        // ChangePlayer works on the server's state, and the relogin brings the 200 moves to the
        // client.
        game.Relogin();
        game.UntilBoard();
        game.Resize(1440, 1920);
        for (var tap = 0; tap < 2; tap++)
            game.Tap("bet");
        // Holding the button, and not tapping it, starts the automatic play.
        game.Hold("best-move", 1.3f);
        var seen = new HashSet<string>();

        game.Until(() =>
        {
            if (PopupManager.Instance.CurrentPopup is { } popup)
            {
                seen.Add(popup.popupName);
                // A popup may open only between moves; over a running cascade it would hide the
                // board while pieces still fall.
                Assert.True(MatchManager.Instance.IsWaitingForPlayerTurn, $"{popup.popupName} covers a cascade.");
                TapOn(game);
            }
            // Goes on until gifts, prize collections and attacks have all been seen and a coin
            // boost is running, and then until the board is free and clear of raid packs.
            return seen.IsSupersetOf([Gift, PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE, PopupsNames.ATTACK_EXPERIENCE_VIEW_POPUP])
                && game.Shown("CoinFrenzo") && game.IsBoardPlayable
                && Boards.Picture(game.ShownBoard()).IndexOfAny(['A', 'T']) < 0;
        }, 900);

        // One more move may start before this tap ends the automatic play. A raid in that move would have to be played by hand, so the test
        // has waited for a board without raid packs. The tap is on the dial, where no popup was tapped just before: two taps at one place
        // would count as a double click.
        game.Tap("stop/control/dial");
        CollectAll(game);
        game.Picture("events-running");

        var player = game.Server.ReadPlayer();
        // The slash belongs to the comparison: a progress of 1 must not match a label that starts
        // with 12.
        Assert.StartsWith($"{player.State<MissionState>().Progress} /", game.TextOf("track/label"));
        Assert.StartsWith($"{player.State<ChallengeState>().Progress} /", game.TextOf("progression/label"));
    });

    static void TapOn(PlayedGame game)
    {
        // Meant to be called every frame, it taps in the first frame of each second, say at 7.0
        // and then at 8.0, so that the taps do not run together. Idle popups are left alone.
        // Without a collect button it taps near the corner of the screen.
        if (Time.Now % 1 < TestHost.FrameSeconds && PopupManager.Instance.CurrentPopup is not (null or Feature.IdlePopup.IdlePopup))
            game.Tap(game.Shown("collect") is { } collect ? game.PixelOf(collect) : new Vector2(4, 4));
    }

    /// <summary>Taps away everything that opens, such as a deck of cards, until the board has been free for two seconds.</summary>
    static void CollectAll(PlayedGame game)
    {
        var busyAt = Time.Now;
        game.Until(() =>
        {
            TapOn(game);
            // Holds the last moment at which the board was busy. If a popup closes at 10 s, the
            // wait ends just after 12 s; another one at 11 s starts the two seconds anew.
            busyAt = game.IsBoardPlayable ? busyAt : Time.Now;
            return Time.Now > busyAt + 2;
        }, 90);
        game.AssertCountersAgree();
    }

    static PlayedGame Start(int points, int collected, Action<PlayedGame>? beforeLogin = null)
    {
        // The first task needs just 3 pieces, so the one match in Score completes it and earns
        // points. The second needs 60 and stays open.
        var game = PlayedGame.Launch(player => player.Level = 4, server: Edits.Server(
            Quiet.Play + Edits.In("tournament", json => (json["tasks"]![0]![0]!["count"], json["tasks"]![0]![1]!["count"]) = (3, 60))));
        // Runs between launch and loading, the place for faults that must already be active during
        // the login.
        beforeLogin?.Invoke(game);
        game.UntilLoaded();
        game.UntilBoard();
        // Comes after the login, so the client still holds the values of a new player until the
        // server next tells it otherwise.
        Set(game, points, collected);
        return game;
    }

    /// <summary>
    /// Sets both values together, since a gift is due when the points have outrun the number of
    /// gifts collected.
    /// </summary>
    static void Set(PlayedGame game, int points, int collected) => game.Server.ChangePlayer(player =>
        (player.State<TournamentState>().Points, player.State<TournamentState>().GiftsCollected) = (points, collected));

    static void Score(PlayedGame game)
    {
        // The swap closes a row of three. The board is laid anew each time, so the match does not
        // depend on what earlier moves left behind.
        game.SetBoard("..r", "rr.");
        game.PlayMove(new(2, 1), new(2, 0));
    }

    static void Open(PlayedGame game)
    {
        game.Pass(0.3f);
        game.Tap(Button);
        game.ShowsPopup(Popup);
    }
}
