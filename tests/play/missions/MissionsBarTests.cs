/*
 * Checks the missions bar over the live board: its progress, its prizes, its popup, and what it
 * does when requests fail or come late. Start launches the game against a server with two short
 * missions of its own, unless a test wants the standard ones, and returns once the bar is shown.
 * Tests then set Progress on the server to one below the goal and play a prepared match, which
 * ends the mission and brings the prize popup. In the server's MissionState, Paid counts the
 * missions already paid out and so selects the current one, while Progress belongs to that one.
 * Collecting the prize moves the bar on.
 */
using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.Play;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed class MissionsBarTests
{
    const string Bar = "GameplayMissionsBarPrefab";
    const string Prize = PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE;

    [Fact]
    public void Chips_fly_to_the_bar_which_gives_its_prize_and_goes_on_to_the_next_mission() => Isolated.Run(() =>
    {
        using var game = Start();
        // Swapping the two cells of column 2 completes a row of three red chips, the colour that
        // the first mission counts.
        game.SetBoard("..r", "rr.");
        game.Swap(new(2, 1), new(2, 0));
        game.Shows("GameplayMissionsBarCollection_Red", 3);
        // While the chips are still flying, the bar must show the old number, although the match
        // has been made.
        Assert.Equal("0 / 20", game.TextOf("track/label"));
        game.UntilBoard();
        game.Pass(0.5f);
        game.Picture("missions-bar");
        Assert.Equal($"{game.State<MissionState>().Progress} / 20", game.TextOf("track/label"));
        // Chips that fall in afterwards may match as well, so the progress is at least 3, and the
        // label is compared with the server's number instead of a fixed one.
        Assert.True(game.State<MissionState>().Progress >= 3);

        game.PraiseNextMove();
        Finish(game);
        game.ShowsPopup(Prize);
        game.Pass(0.5f);
        game.Picture("missions-prize");
        Assert.Equal("20 / 20", game.TextOf("track/label"));
        Assert.Contains("Match 20", game.TextOf("list/goal"));
        Assert.Contains(game.Heard, sound => sound.Name == "MissionDoneEffect");
        // Praise was requested for this move, but the move also ends the mission, and then only
        // the sound of the mission may be heard.
        Assert.DoesNotContain(game.Heard, sound => sound.Name.StartsWith("Praise"));
        game.Tap("list/collect");

        game.AssertCountersAgree();
        // The second mission of Start has begun: 30 blue chips for 9 extra moves.
        Assert.Equal(("0 / 30", "9"), (game.TextOf("track/label"), game.TextOf("reward/single/amount")));
        Assert.NotNull(game.Shown("symbol/Blue"));
        Assert.Single(game.Network.To("complete_bar_task"));
    });

    [Fact]
    public void Automatic_play_can_be_stopped_while_a_prize_is_on_show() => Isolated.Run(() =>
    {
        using var game = Start();
        game.SetBoard("..r", "rr.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 19);
        // Holding the button starts automatic play, whose first match takes the progress from 19
        // to the goal of 20.
        game.Hold("best-move", 1.2f);
        game.ShowsPopup(Prize);
        game.Pass(1);
        game.Picture("missions-prize-in-automatic-play");
        game.Tap("stop");
        game.UntilNoPopup();
        game.Pass(10);
        // Ten seconds after the stop, the move that won the prize must still be the only one sent.
        Assert.Single(game.Network.To("/move"));
    });

    [Fact]
    public void A_prize_that_comes_while_the_menu_is_open_is_seen() => Isolated.Run(() =>
    {
        using var game = Start();
        game.SetBoard("..r", "rr.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 19);
        game.Swap(new(2, 1), new(2, 0));
        // The menu is opened right after the swap, before the prize arrives, so the popup has to
        // appear over it.
        game.Tap("counters/menu");

        game.ShowsPopup(Prize);
        game.Pass(0.5f);
        game.Picture("missions-prize-over-menu");
        game.Tap("list/collect");
        // The button is locked as soon as it is tapped, so a second tap can't collect again.
        Assert.False(game.Find("list/collect").Get<VexoButton>()!.IsInteractable);
        game.UntilNoPopup();
        game.Tap("Menu/panel/close");
        game.AssertCountersAgree();
    });

    [Fact]
    public void The_bubble_of_a_chest_does_not_cover_the_counters() => Isolated.Run(() =>
    {
        // With four missions paid out, the standard list stands at its fifth, whose prize is a
        // bundle with a bubble.
        using var game = Start(player => player.State<MissionState>().Paid = 4, usesOwnMissions: false);
        game.UntilBoard();
        game.Tap("reward/bundle");
        game.Pass(0.5f);
        game.Picture("missions-chest");
        Assert.True(game.Find("bundle/tooltip/side/bubble").Rect.WorldArea.YMax <= game.Find("counters/coins").Rect.WorldArea.Y);
    });

    [Fact]
    public void Praise_that_waits_too_long_for_a_popup_is_dropped() => Isolated.Run(() =>
    {
        using var game = Start();
        game.SetBoard("..r", "rr.");
        game.PraiseNextMove();
        game.Swap(new(2, 1), new(2, 0));
        // The popup is opened straight after the swap and holds the praise back for 4 seconds.
        // After it closes, the praise must not be made up for.
        new GetPopupCommand(PopupsNames.NO_POSSIBLE_MOVES_POPUP).WithAutoShowPopup().Execute();
        game.ShowsPopup(PopupsNames.NO_POSSIBLE_MOVES_POPUP);
        game.Pass(4);
        game.CloseBy("panel/button");
        game.Pass(1);

        Assert.DoesNotContain(game.Heard, sound => sound.Name.StartsWith("Praise"));
    });

    [Fact]
    public void Automatic_play_waits_for_the_prize_which_collects_itself_and_goes_on_with_the_moves_in_it() => Isolated.Run(() =>
    {
        // The player has one move and stands at the second mission, whose prize is 9 moves. The
        // delay for the prize popup is set in beforeLogin so that it applies before the game has
        // loaded.
        using var game = Start(
            player => { player.Moves.Set(1); player.State<MissionState>().Paid = 1; },
            beforeLogin: game => game.Network.Always("generic_collect_prizes_experience", Faults.Late(4)));
        game.SetBoard("..b", "bb.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 29);

        game.Hold("best-move", 1.3f);
        game.Until(() => PopupManager.Instance.CurrentPopup?.popupName == Prize, 120);

        Assert.True(MatchManager.Instance.IsWaitingForPlayerTurn);
        // The server has already paid the second mission and reset the progress, although the
        // popup has only just come.
        Assert.Equal((2, 0), (game.State<MissionState>().Paid, game.State<MissionState>().Progress));
        // Taken before the wait, so a move made while the prize is on show would count too. The
        // next turn needs the moves from the prize, as the player's only one is spent.
        var turns = game.Gameplay.Turns;
        game.Pass(4);
        game.ShowsPopup(Prize);
        game.Until(() => game.Gameplay.Turns > turns, seconds: 8);
    });

    [Fact]
    public void A_player_who_swaps_without_moves_gets_a_late_prize_instead_of_an_offer() => Isolated.Run(() =>
    {
        using var game = Start(player => { player.Moves.Set(1); player.State<MissionState>().Paid = 1; });
        game.SetBoard("..b", "bb.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 29);
        // The answer that brings the prize is late, which leaves time to swap without any moves.
        game.Network.Next("complete_bar_task", Faults.Late(4));
        game.PlayMove(new(2, 1), new(2, 0));
        // Tries a swap whenever the board can be played, until some popup is queued. That first
        // popup has to be the prize, not an offer of moves.
        game.Until(() =>
        {
            if (game.IsBoardPlayable)
                game.Swap(new(4, 4), new(5, 4));
            return PopupManager.IsAnyPopupInQueue();
        });

        game.ShowsPopup(Prize);
    });

    [Fact]
    public void A_prize_whose_request_was_cut_off_comes_once_after_the_next_login() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("OnCompleteTask");
        // The server refuses to close the mission, so Paid stays at 0 until the network is healed
        // and a new login brings the prize.
        game.Network.Always("complete_bar_task", Faults.Answer("""{ "error": "Not now." }"""));
        Finish(game);
        game.Pass(2);
        Assert.Equal(0, game.State<MissionState>().Paid);
        game.Network.Heal();

        game.Relogin();
        game.ShowsPopup(Prize);
        game.Pass(0.5f);
        game.Tap("list/collect");

        game.AssertCountersAgree();
        // Paid is 1 and not 2: the login makes up for the lost request without paying twice.
        Assert.Equal((1, "0 / 30"), (game.State<MissionState>().Paid, game.TextOf("track/label")));
    });

    [Fact]
    public void A_mission_that_ends_in_an_outage_is_replaced_by_the_next_one_afterwards() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("cant reach host");
        game.Network.Always("complete_bar_task", Faults.Refused);
        game.Network.Always("get_village_data", Faults.Refused);
        Finish(game);
        // After a minute of outage the finished mission is still on the bar. Once the network
        // heals, the prize has to come without a new login.
        game.Pass(60);
        Assert.Equal("20 / 20", game.TextOf("track/label"));

        game.Network.Heal();
        game.ShowsPopup(Prize);
        game.Pass(0.5f);
        game.Tap("list/collect");

        game.AssertCountersAgree();
        Assert.Equal("0 / 30", game.TextOf("track/label"));
    });

    [Fact]
    public void A_prize_that_waits_for_the_board_is_counted_when_it_is_collected_and_not_before() => Isolated.Run(() =>
    {
        using var game = Start();
        game.SetBoard("..r", "rr.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 19);
        game.Swap(new(2, 1), new(2, 0));
        // Waits until the server has paid the prize and answered, while the chips still move and
        // the popup can't open yet.
        game.Until(() => game.Network.To("complete_bar_task").Count > 0 && game.Network.Unanswered == 0);
        Assert.False(MatchManager.Instance.IsAtRest);
        var coins = game.Server.ReadPlayer().Coins;
        // Hands the game the server's total, which already includes the prize, as an update that
        // arrives before the prize is collected.
        DataLayer.Instance.UpdateCoinsAmount(coins.Total, coins.UpdateCount);

        List<long> shown = [];
        // Notes the coin counter at each check until the popup opens. The list must equal its
        // sorted copy, so the counter may rise or stand still but not drop.
        game.Until(() =>
        {
            shown.Add(game.Counters.Coins);
            return PopupManager.Instance.CurrentPopup?.popupName == Prize;
        });
        Assert.Equal(shown.Order(), shown);
        game.AssertCountersAgree();
    });

    [Fact]
    public void A_request_that_always_fails_is_not_repeated_without_end() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("HTTP ERROR", "OnCompleteTask");
        game.Network.Always("complete_bar_task", Faults.Status(500));
        Finish(game);
        game.Pass(30);
        // An answer with an error status is tried 3 times at most within 30 seconds, so the game
        // doesn't flood a server that is failing.
        Assert.InRange(game.Network.To("complete_bar_task").Count, 1, 3);
    });

    [Fact]
    public void A_task_that_does_not_arrive_is_requested_ever_more_rarely_and_without_a_notice() => Isolated.Run(() =>
    {
        const string Path = "get_current_bar_task";
        using var game = Start();
        game.Expect("cant reach host");
        game.Network.Always(Path, Faults.Refused);
        var prizesGrow = VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent;
        prizesGrow.Invoke();
        game.Pass(300);
        // At most 15 requests in 300 seconds means 20 seconds or more between them on average, so
        // the waits must grow. At least 5 shows that the game doesn't give up.
        Assert.InRange(game.Network.To(Path).Count, 5, 15);

        game.Network.Heal();
        // Leaves time for the waiting request to succeed, so that the count below starts from a
        // clean state.
        game.Pass(100);
        game.Network.Requests.Clear();
        game.Network.Next(Path, Faults.Refused, Faults.Refused);
        prizesGrow.Invoke();
        game.Pass(7);
        // Two refusals and one success make 3 requests. That they fit into 7 seconds shows that
        // the waits are short again after a success.
        Assert.Equal(3, game.Network.To(Path).Count);
        Assert.Empty(game.Notices);
    });

    [Fact]
    public void The_popup_explains_itself_once_and_closes_when_the_round_ends_and_the_next_begins() => Isolated.Run(() =>
    {
        using var game = Start(player => player.State<MissionState>().Paid = 2, usesOwnMissions: false);
        game.Expect("OnReceivedEventData");
        // The first request for the event's data is answered with an error, so the bar is tapped a
        // second time, and the popup has to come then.
        game.Network.Next("get_bar_challenges_data", Faults.Answer("""{ "error": "Not now." }"""));
        game.UntilBoard();
        game.Tap(Bar);
        game.Pass(1);

        game.Tap(Bar);
        game.ShowsPopup(PopupsNames.GAMEPLAY_EVENT_BAR_POPUP);
        game.Picture("missions-information");
        game.Tap("MissionsInformation/panel/close");
        game.UntilGone("MissionsInformation");
        game.Tap("5/prize/bundle");
        game.Pass(0.5f);
        game.Picture("missions-popup");
        Assert.Equal("Round 1/3", game.TextOf("round/label"));
        // With Paid at 2, the first two missions are claimed, the boat stands at the third, and
        // the fourth is locked.
        Assert.All(["2/claimed", "3/boat", "4/locked"], name => Assert.NotNull(game.Shown(name)));
        game.CloseBy("panel/close");
        game.Tap(Bar);
        game.ShowsPopup(PopupsNames.GAMEPLAY_EVENT_BAR_POPUP);
        Assert.Null(game.Shown("MissionsInformation"));

        // A day later the round is over: the popup closes by itself and the bar starts again with
        // a red mission.
        game.Clock.Advance(TimeSpan.FromHours(24));
        game.UntilNoPopup();
        game.Shows("symbol/Red");
        // The label may still show a full day or already count down from it. The replacement makes
        // both texts begin with 23:59.
        Assert.StartsWith("23:59", game.TextOf($"{Bar}/timer/label").Replace("01d 00h", "23:59"));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_the_last_mission_the_bar_rests_until_the_next_event(bool asksInVain) => Isolated.Run(() =>
    {
        // One blue chip is missing to the end of the second and last mission.
        using var game = Start(player => (player.State<MissionState>().Paid, player.State<MissionState>().Progress) = (1, 29));
        game.SetBoard("..b", "bb.");
        game.Swap(new(2, 1), new(2, 0));
        game.Shows("GameplayMissionsBarCollection_Blue", 3);
        game.ShowsPopup(Prize);
        game.Pass(0.5f);
        // The bar must not show that it is done until the last prize has been collected.
        Assert.Null(game.Shown("track/done"));
        game.Tap("list/collect");
        game.Shows("track/done");
        game.UntilBoard();
        game.Tap(Bar);
        game.Pass(1);
        game.Picture("missions-done");
        Assert.False(PopupManager.IsAnyPopupInQueue());
        Assert.Null(game.Shown("reward/single"));

        if (asksInVain)
        {
            // In this case the request for the next event's data fails once, and the move further
            // down gives the game another occasion to learn of it.
            game.Expect("HTTP ERROR", "OnReceivedEventData");
            game.Network.Next("get_bar_challenges_data", Faults.Status(500));
        }
        game.Clock.Advance(TimeSpan.FromHours(24));
        if (asksInVain)
        {
            // The move below matches green chips, which the new mission doesn't count. If it counted them, the server would report
            // progress, and so tell the game about the new mission.
            game.Pass(3);
            game.SetBoard("..g", "gg.");
            game.PlayMove(new(2, 1), new(2, 0));
        }

        game.UntilGone("track/done");
        Assert.Equal("0 / 20", game.TextOf("track/label"));
        Assert.All(["reward/single", $"{Bar}/timer"], name => Assert.NotNull(game.Shown(name)));
    });

    [Fact]
    public void A_picture_that_the_event_names_by_address_comes_behind_the_bar() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(server: Edits.Server(Edits.In("missions", json => json["barPicture"] = "regatta/points")));

        // The size of the sprite shows that the picture itself was loaded, not just that the
        // backdrop is there.
        Assert.Equal(new Vector2(128), game.Shows($"{Bar}/backdrop").Get<Image>()!.Sprite!.Size);
    });

    [Fact]
    public void The_bar_shows_the_larger_prize_of_the_next_island() => Isolated.Run(() =>
    {
        using var game = Start();
        Assert.StartsWith("5", game.TextOf("reward/single/amount"));

        game.Server.ChangePlayer(player => player.Level = 3);
        // The change on the server alone doesn't reach the bar. This event makes it request the
        // current mission again, now with the prize for level 3.
        VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent.Invoke();

        game.Until(() => !game.TextOf("reward/single/amount").StartsWith('5'));
    });

    [Fact]
    public void On_the_last_island_the_bar_shows_what_replaces_coins_once_nothing_is_left_to_build() => Isolated.Run(() =>
    {
        // The two actions are added into one delegate, which runs them in this order on the same
        // player. Four buildings are at 5 and the last at 4, so one upgrade of build4 leaves
        // nothing to build.
        using var game = Start(PlayedGame.OnIsland(8, 10_000_000, 5, 5, 5, 5, 4)
            + (player => player.State<VillageState>().IsLastIslandFinished = true));
        Assert.StartsWith("30", game.TextOf("reward/single/amount"));

        game.OpenVillage();
        game.Tap("build4/upgrade");
        game.Shows("build4/finished");
        game.LeaveVillage();

        game.Until(() => game.TextOf("reward/single/amount") == "2");
    });

    /// <summary>
    /// Ends the first mission of Start with one match: progress 19 plus at least three red chips
    /// reaches 20. It works only while that mission is the current one, and it doesn't wait for the
    /// prize.
    /// </summary>
    static void Finish(PlayedGame game)
    {
        game.SetBoard("..r", "rr.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 19);
        game.PlayMove(new(2, 1), new(2, 0));
    }

    /// <summary>
    /// Launches the game with the given changes to the player and returns when it is loaded and the
    /// bar is shown. beforeLogin runs between launch and loading, which is the place for faults
    /// that must be there from the start.
    /// </summary>
    static PlayedGame Start(Action<PlayerState>? player = null, bool usesOwnMissions = true, Action<PlayedGame>? beforeLogin = null)
    {
        var game = PlayedGame.Launch(player, server: Edits.Server(Edits.NoPacks + TwoMissions));
        beforeLogin?.Invoke(game);
        game.UntilLoaded();
        game.Shows(Bar);
        return game;

        void TwoMissions(string name, JsonObject json)
        {
            // The edit is offered files by name, and those other than the missions are left as
            // they are.
            if (name != "missions" || !usesOwnMissions)
                return;
            // One round with two missions. The tests rely on these goals and prizes, as in "0 /
            // 20", "0 / 30" and the 9 moves, so they have to change together.
            json["rounds"] = JsonNode.Parse("""
                [[{ "symbol": "Red", "count": 20, "prizes": [{ "gift": "Coins", "amount": 5000 }] },
                  { "symbol": "Blue", "count": 30, "prizes": [{ "gift": "ExtraMoves", "amount": 9 }] }]]
                """);
        }
    }
}
