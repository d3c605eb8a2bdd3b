/*
 * Plays with the buttons under the board: the bet, the best-move button with its hold for
 * automatic play, and the village button. Most tests set a small board whose only purpose is a
 * known next move, act through taps and holds, and then count the requests sent to /move, since
 * these show what was really played. The length of a hold decides the outcome: 0.1 seconds is a
 * press, 0.5 seconds charges the dial but still plays one move, and 1.2 seconds starts automatic
 * play.
 */
using Feature.Location;
using Vexo.Play;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class ButtonTests
{
    [Fact]
    public void The_bet_steps_through_its_options_and_falls_to_the_next_one_that_the_moves_still_allow() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(21));
        game.SetBoard("..r", "rr.");
        // The bet starts at 1, so five taps go up to 3, wrap round to 1 and end on 3, which is the
        // bet of the move below.
        foreach (var bet in (int[])[2, 3, 1, 2, 3])
        {
            game.Tap("bet");
            game.Pass(1);
            Assert.Equal(($"x{bet}", $"X{bet}"), (game.TextOf("bet/amount"), game.TextOf("BetIndicator/amount")));
            Assert.Equal(bet == 3 ? "ui-button-coral" : "ui-button-blue", game.Find("bet").Get<Image>()!.Sprite!.Name);
        }

        // Five taps must leave one indicator and not a pile of them, and that one has to vanish
        // within a second.
        Assert.Single(Scene.FindAll<BetChangeIndicator>());
        game.UntilGone("BetIndicator", 1);

        game.PlayBestMove();
        // The move costs its bet: 21 - 3 = 18. With 21 moves x3 was on offer, with 18 it isn't, so
        // the bet falls to x2.
        Assert.Equal(18, game.Counters.Moves);
        Assert.Equal(("x2", 2), (game.TextOf("bet/amount"), DataLayer.Instance.CurrentMovesBet));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_bet_cannot_change_once_two_specials_are_merging_but_can_after_a_failed_swap() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("o|");
        game.Swap(new(0, 0), new(1, 0));
        game.Pass(0.5f);
        // The tap comes after the swap but before its request is sent; the request must still
        // carry the bet of 1 that held when the swap was made.
        game.Tap("bet");
        game.Until(() => game.Network.To("/move").Count > 0);
        Assert.Equal(1, Json.Read<MatchData.MoveData>(game.Network.To("/move")[0].Body)!.amountOfMoves);

        game.SetBoard("..r", "rr.");
        // This swap fails, and 0.6 seconds later the bet must be free again. A lock that only a
        // successful move releases would leave it at x1.
        game.Swap(new(4, 4), new(5, 4));
        game.Pass(0.6f);
        game.Tap("bet");
        Assert.Equal("x2", game.TextOf("bet/amount"));
    });

    [Fact]
    public void A_press_plays_one_move_and_a_long_one_plays_on_until_it_is_stopped() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The count is the running total of moves, so each of the two presses adds exactly one,
        // even the longer one that has begun to charge the dial.
        foreach (var (count, seconds) in new[] { (1, 0.1f), (2, 0.5f) })
        {
            game.UntilBoard();
            game.Pass(0.1f);
            game.Hold("best-move", seconds);
            game.Pass(15);
            Assert.Equal(count, game.Network.To("/move").Count);
        }

        game.Hold("best-move", 1.2f);
        // Two moves came from the presses, so 14 requests mean that twelve automatic ones have
        // been sent.
        game.Until(() => game.Network.To("/move").Count == 14, 200);
        game.Tap("stop");
        // Leaves time for a further automatic move to show up, which would make a thirteenth Auto
        // in the list below.
        game.Pass(20);
        game.Tap("best-move");
        game.Pass(15);

        var types = game.Network.To("/move").Select(request => Json.Read<MatchData.MoveData>(request.Body)!.moveType.ToString());
        Assert.Equal(["Match", "Match", .. Enumerable.Repeat("Auto", 12), "Match"], types);
        game.AssertCountersAgree();
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_hold_that_slides_off_or_loses_the_window_stops_the_charge_and_plays_nothing() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // The three times stand for no charge yet, a partial charge and one long enough for
        // automatic play. None may play when given up, so a full charge takes effect only on
        // release.
        foreach (var seconds in new[] { 0.1f, 0.5f, 1.2f })
            foreach (var giveUp in new Action[] { () => game.Focus(false), () => game.Move(game.PixelOf(game.Find("bet"))) })
            {
                game.Press(game.PixelOf(game.Find("best-move")));
                game.Pass(seconds);
                Assert.Equal(seconds > 0.25f, game.Find("dial/charge").Get<Image>()!.FillAmount > 0);

                giveUp();
                // The release comes after the hold was given up and must not count as a press.
                // Focus is then restored in both cases, so the next round starts alike.
                game.Release();
                game.Focus(true);
                game.Pass(2);
                Assert.Equal(0, game.Find("dial/charge").Get<Image>()!.FillAmount);
            }

        Assert.Null(game.Shown("stop"));
        Assert.Empty(game.Network.To("/move"));
    });

    [Theory]
    [InlineData("..r", "rr.")]
    [InlineData("..r", "rr.", "C..")]
    public void Automatic_play_ends_with_the_moves_and_the_button_works_again_after_a_refill(params string[] board) => Isolated.Run(() =>
    {
        // With a single move left, automatic play runs out right after it and has to end in the
        // popup for missing moves.
        using var game = PlayedGame.Start(player => player.Moves.Set(1));
        game.SetBoard(board);
        game.Hold("best-move", 1.2f);
        CloseOutOfMoves(game);
        Assert.Null(game.Shown("stop"));

        // With no moves left, a press brings the popup again instead of playing.
        game.Tap("best-move");
        CloseOutOfMoves(game);

        var played = game.Network.To("/move").Count;
        // Three minutes bring the next refill. Automatic play must not resume on it, because
        // closing the popup has ended it; only the tap below plays again.
        game.Clock.Advance(TimeSpan.FromMinutes(3));
        game.Pass(3);
        Assert.Equal(played, game.Network.To("/move").Count);
        game.Tap("best-move");
        game.Until(() => game.Network.To("/move").Count > played, 2);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Automatic_play_goes_on_with_a_refill_that_comes_right_after_the_last_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(1));
        game.SetBoard("..r", "rr.");
        game.Hold("best-move", 1.2f);
        game.Until(() => game.Network.To("/move").Count == 1 && MatchManager.Instance.IsAtRest);
        // The refill arrives half a second after the board has come to rest and before any popup
        // is closed, so automatic play is still on and the second move follows without a touch.
        game.Pass(0.5f);
        game.Clock.Advance(TimeSpan.FromMinutes(3));
        game.Until(() => game.Network.To("/move").Count == 2, 2);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Automatic_play_can_be_stopped_while_a_pack_is_open_or_its_gains_fly(bool skipped) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Shields.Set(3));
        game.SetBoard("..r", "rr.", "S..");
        game.Hold("best-move", 1.2f);
        game.Shows("pack/card");
        game.Pass(1);
        // A tap on the middle of the screen skips the pack, so stop is tapped while the gains fly;
        // otherwise the pack is still open.
        if (skipped)
            game.Tap(Screen.Size / 2);
        game.Pass(0.2f);

        game.Tap("stop");
        game.Pass(10);
        // Ten seconds have passed since the stop, enough for a second move if the tap had been
        // lost.
        Assert.Single(game.Network.To("/move"));
        game.Tap("best-move");
        game.Until(() => game.Network.To("/move").Count == 2, 2);
    });

    [Fact]
    public void The_stop_button_is_hidden_during_the_journey_to_a_raid() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.", "T..");
        game.Hold("best-move", 1.2f);
        game.Until(() => ExperiencesTransitionLoader.IsTravelling);
        game.Pass(0.4f);
        // The tap goes to the place of the hidden button; the state must stay AutoMove, as nothing
        // there may take it.
        game.Tap("stop");
        Assert.Equal(BestMoveButton.MoveButtonState.AutoMove, MatchManager.Instance.GetButtonState());
    });

    [Fact]
    public void A_higher_bet_is_announced_after_the_pack_that_earns_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(5));
        var rows = Boards.Draw("M.r", "rr.");
        // The drawn M pack holds one, so adding 7 makes it eight. Row 1 is the upper of the two
        // rows drawn.
        rows[1][0] += 7;
        game.SetBoard(rows);
        game.PlayBestMove();
        game.Until(() => game.Find("higher/note").Transform.LocalScale.X > 0, 5);
        // Of 5 moves one is spent and the pack brings 8: 5 - 1 + 8 = 12.
        Assert.Equal(12, game.Counters.Moves);
    });

    [Fact]
    public void The_buttons_stand_in_the_middle_with_or_without_the_village_and_a_locked_one_offers_no_auto_play() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var row = GameplayBottomUIManager.Instance;
        foreach (var (hasVillage, last) in new[] { (false, "best-move"), (true, "location/village") })
        {
            row.ToggleLocationButtonView(hasVillage);
            game.Pass(0.5f);
            // World x is 0 in the middle, so a centred row has edges that cancel out, such as -3
            // and 3. The last button differs with the village shown or hidden.
            Assert.Equal(0, game.Find("buttons/bet").Rect.WorldArea.X + game.Find(last).Rect.WorldArea.XMax, 0.01f);
        }

        row.SetMoveButtonAnimationState(GameplayBottomUIManager.MoveButtonAnimationState.Locked);
        game.SetBoard("..r", "rr.");
        Assert.Null(game.Shown("best-move/face/auto/hold"));
        row.PlayUnlockingMoveButtonAnimation();
        game.Pass(0.5f);
        Assert.NotNull(game.Shown("best-move/face/auto/hold"));
    });

    [Fact]
    public void The_hand_that_leads_to_the_village_leaves_its_name_readable() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(PlayedGame.OnIsland(2, coins: 900_000, 0, 0, 0, 0, 0));
        game.UntilBoard();
        game.PlayBestMove();
        var (hand, word) = (game.Shows("village/hand").Rect, game.Find("village/label").Rect.WorldArea);
        game.Picture("village-hand");
        // The corners are taken in the hand's own space and turned into world space one by one, so
        // the check also holds for a rotated hand, whose lowest corner may be any of the four.
        var (min, max) = (hand.Area.Min, hand.Area.Max);
        Assert.All(
            [min, max, new Vector2(min.X, max.Y), new Vector2(max.X, min.Y)],
            corner => Assert.True(hand.ToWorld(corner.XYZ).Y > word.Max.Y));
    });

    /// <summary>
    /// The wait of up to 300 seconds covers the moves that automatic play still makes and what they
    /// set off before the popup comes.
    /// </summary>
    static void CloseOutOfMoves(PlayedGame game)
    {
        game.Shows(PopupsNames.OUT_OF_MOVES_POPUP, 300);
        game.Pass(0.5f);
        game.Tap("panel/close");
        game.UntilGone(PopupsNames.OUT_OF_MOVES_POPUP);
        game.Pass(0.2f);
    }
}
