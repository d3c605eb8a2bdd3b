/*
 * Plays the light-stopping game behind the wake-up button through a PlayedGame, from its rules
 * popup to the paid prize, with each scenario run inside Isolated.Run. Start seeds the player,
 * Open reaches the popup from the board, Begin starts a fresh round, StopOn stops one light and
 * CollectSummary checks and takes the coins. A test that seeds Hits finds a round already under
 * way and goes from Open straight to StopOn. Network faults are set after the popup has opened, so
 * they strike the stops and the collecting.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class WakeUpTests
{
    const string Popup = PopupsNames.DONT_WAKE_TUMBO_POPUP;

    [Fact]
    public void A_game_is_lost_on_a_horn_and_the_next_is_won_with_the_key() => Isolated.Run(() =>
    {
        using var game = Start();
        Open(game);
        game.Picture("wake-up-rules");
        game.Tap("rulesPanel/panel/close");
        game.Pass(1);
        game.Picture("wake-up-intro");
        Begin(game);
        Array.ForEach([2, 5, 1], light => StopOn(game, light));
        game.Pass(0.2f);
        game.Picture("wake-up-stop");
        // Light 5 was already stopped above, so this second stop on it ends the round.
        StopOn(game, 5);
        game.Pass(1.5f);
        game.Picture("wake-up-wakes");
        // Three different lights were stopped and the repeated one adds nothing: 3000 coins times
        // the multiplier 4 make 12,000.
        CollectSummary(game, coins: (1200 + 600 + 1200) * 4, "wake-up-lost");
        Assert.Null(game.Shown("wake-up/badge"));

        Open(game);
        // The cooldown is eight hours; the seconds are left out because a few have passed since
        // the round ended.
        Assert.StartsWith("07:59:", game.TextOf("cooldown/timer/label"));
        game.Picture("wake-up-cooldown");
        game.Clock.Advance(TimeSpan.FromHours(8));
        game.UntilGone(Popup, seconds: 1);
        game.Shows("wake-up/badge", seconds: 1);

        Open(game);
        game.Tap("skip");
        Begin(game);
        // Nine lights are stopped and light 0 is kept back, so that the picture shows the state
        // just before the last one.
        Array.ForEach([1, 3, 5, 7, 9, 2, 4, 6, 8], light => StopOn(game, light));
        game.Pass(1.5f);
        game.Picture("wake-up-key");
        StopOn(game, 0);
        game.CollectChest();
        // All ten lights pay 3600 + 4200 = 7800 coins, times 20 for a full ring, which makes
        // 156,000.
        CollectSummary(game, coins: (3 * 1200 + 7 * 600) * 20, "wake-up-won");
        game.Clock.Advance(TimeSpan.FromHours(8));
        game.Shows("wake-up/badge", seconds: 1);
    });

    [Fact]
    public void A_failed_stop_is_taken_back_and_closing_the_page_costs_no_prize() => Isolated.Run(() =>
    {
        long[] ring = [101, 102, 103, 104, 105, 106, 107, 108, 109, 110];
        // Eight of the ten lights are already hit, so only 8 and 9 are left to stop, and 1000
        // coins have been gathered so far.
        using var game = Start(state => (state.Ring, state.Hits, state.Coins) = (ring, [0, 1, 2, 3, 4, 5, 6, 7], 1000));
        game.Expect("click_tumbo", "TumboService: There was an http error Code-");
        Open(game);
        game.Tap("rulesPanel/panel/close");
        // Only the next click fails. The stop must then be undone on the screen, and light 8 can
        // be stopped again below.
        game.Network.Next("click_tumbo", Faults.Status(500));
        StopOn(game, 8);
        game.Pass(1);
        // An avatar scale of exactly 1 marks a light that isn't stopped; the later checks take any
        // other scale as the sign that the stop counts.
        Assert.Equal(("X12", 1f), (game.TextOf("pin/multiplier"), game.Find("8/lamp/face/avatar").Transform.LocalScale.X));

        game.Expect("TumboService: There was an error in the collect reward http, error: Closed");
        // Four dropped requests in a row make the client try for a while, which is why 21 seconds
        // pass before the light is checked.
        game.Network.Next("click_tumbo", [.. Enumerable.Repeat(Faults.Dropped, 4)]);
        game.Network.Next("collect_tumbo_rewards", Faults.Answer("""{ "error": "Closed" }"""));
        StopOn(game, 8);
        game.Pass(21);
        Assert.NotEqual(1f, game.Find("8/lamp/face/avatar").Transform.LocalScale.X);
        StopOn(game, 9);
        game.UntilGone(Popup, seconds: 4);
        // Collecting was answered with an error and the popup closed, so the chest has to be
        // offered again on reopening.
        Open(game);
        game.Shows("Chest");
        PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.Settle();
        var moves = new ContentFiles(Folders.Shipped).Numbers<WakeUpNumbers>("wake-up").Chest[0].Amount;
        // The seeded 1000 coins and 600 each for lights 8 and 9 make 2200, times 20 is 44,000, on
        // top of the 25,000 at the start. The chest's moves are read from the shipped content, so
        // a changed prize there doesn't break the test.
        Assert.Equal((25_000 + 2200 * 20, 50 + (int)moves), (game.Counters.Coins, game.Counters.Moves));
    });

    [Fact]
    public void The_popup_closes_if_it_cannot_find_out_whether_a_stop_has_counted() => Isolated.Run(() =>
    {
        using var game = Start(state => (state.Ring, state.Hits) = ([101, 102, 103, 104, 105, 106, 107, 108, 109, 110], [0]));
        game.Expect("cant reach host");
        Open(game);
        game.Tap("rulesPanel/panel/close");
        // The fault stays until Heal, so no repeated request can get an answer before the popup
        // gives up.
        game.Network.Always("tumbo", Faults.Dropped);
        StopOn(game, 8);
        game.UntilGone(Popup, seconds: 60);

        game.Network.Heal();
        Open(game);
        // The stop on light 8 must show as counted after reopening, although the popup closed
        // without having learned that.
        Assert.NotEqual(1f, game.Find("8/lamp/face/avatar").Transform.LocalScale.X);
    });

    [Fact]
    public void A_hand_shows_the_new_button_and_the_game_asks_for_friends_until_there_are_three() => Isolated.Run(() =>
    {
        // Start isn't used here because it seeds three friends, which would unlock the game at
        // once.
        using var game = PlayedGame.ArriveOnIsland(5);
        game.Tap("Location005/panel/close");
        game.ShowsPopup(PopupsNames.TUMBO_TUTORIAL);
        game.Tap("features/wake-up");
        game.ShowsPopup(Popup);
        game.Tap("rulesPanel/panel/close");
        game.Pass(0.3f);
        game.Picture("wake-up-locked");
        Assert.Equal("0/3", game.TextOf("locked/friends/label"));

        game.Tap("locked/invite");
        game.ShowsPopup(PopupsNames.FRIENDS_AND_PERKS_POPUP);
        Assert.Null(game.Shown("wake-up/badge"));
        // The requests are accepted without a tap in the popup, so the badge has to appear by
        // itself once the third friend is there.
        foreach (var friendUserId in game.State<FriendsState>().Requests)
            game.Server.Ask("player/accept_friend_request", new { friendUserId });
        game.Shows("wake-up/badge", seconds: 1);
    });

    /// <summary>
    /// The level and the three friends that unlock the game are set first, so a test's own changes
    /// come last and can override them.
    /// </summary>
    static PlayedGame Start(Action<WakeUpState>? state = null) => PlayedGame.Start(player =>
    {
        (player.Level, player.State<FriendsState>().Friends) = (5, [101, 102, 103]);
        state?.Invoke(player.State<WakeUpState>());
    });

    static void Open(PlayedGame game)
    {
        game.UntilNoPopup();
        game.UntilBoard();
        game.Tap("features/wake-up");
        game.ShowsPopup(Popup);
    }

    /// <summary>
    /// Needed only for a round without hits; bar/start has to be on the screen before it can be
    /// tapped.
    /// </summary>
    static void Begin(PlayedGame game)
    {
        game.Shows("bar/start");
        game.Pass(0.3f);
        game.Tap("bar/start");
    }

    // Stops the light like a real player, who reacts after 0.1 seconds, and lets go only when the next light would already be lit.
    static void StopOn(PlayedGame game, int light)
    {
        var stop = game.Shows("bar/stop");
        // Waits until the light is dark, so that the next line catches the moment it lights up. If
        // it were already lit, the 0.1 seconds of reaction could run past its end.
        game.Until(() => stop.Get<VexoButton>()!.Interactable && game.Shown($"lights/{light}/lamp/lit") == null);
        game.Shows($"lights/{light}/lamp/lit");
        game.Pass(0.1f);
        game.Press(game.PixelOf(stop));
        // Checked while the button is still held: the light stops on the press and not on the
        // release.
        Assert.Equal("TumboLight_LightStopped", game.Find($"lights/{light}").Get<Animator>()!.StateName);
        game.Pass(0.4f);
        game.Release();
    }

    static void CollectSummary(PlayedGame game, long coins, string picture)
    {
        var before = game.Counters.Coins;
        game.Shows("stage/summary");
        game.Pass(3.5f);
        game.Picture(picture);
        // The total is shown with group separators, as in 12,000 for the lost round.
        Assert.Equal($"{coins:N0}", game.TextOf("sum/total"));
        game.Tap("summary/panel/collect");
        game.Settle();
        Assert.Equal(before + coins, game.Counters.Coins);
    }
}
