/*
 * Plays the chase challenges from the button on the board to the collected prize and on into the
 * next event. Start brings up a quiet game at level 2 with the event's button in view, and Open
 * taps that button and waits for the popup. The tests set progress or paid prizes directly in the
 * server's state, then play, collect or move the clock and compare what the board and the popup
 * show.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed class ChallengeTests
{
    const string Button = "ChaseChallenges";
    const string Popup = PopupsNames.CHASE_CHALLENGES_POPUP;

    [Fact]
    public void A_special_meets_the_challenge_whose_prize_is_collected_and_the_next_one_shows() => Isolated.Run(() =>
    {
        using var game = Start();
        // One short of the five that are asked for, so a single special completes the challenge.
        game.Server.ChangePlayer(player => player.State<ChallengeState>().Progress = 4);
        Open(game);
        game.Picture("challenge");
        Assert.Equal(("Make 5 rockets, bombs or rainbows", "4 / 5", null),
            (game.TextOf("description"), game.TextOf("task/bar/label"), game.Shown("collect")));
        game.Tap("panel/close");

        // The swap puts the r of one row into the gap of the other, which makes four in a line and
        // so creates a special.
        game.SetBoard("..r.", "rr.r");
        game.PlayMove(new(2, 1), new(2, 0));
        Assert.NotNull(game.Shown($"{Button}/badge"));
        Open(game);
        game.Picture("challenge-done");
        game.Tap("panel/collect");
        // A hasty second tap must not claim the prize again; the single request at the end proves
        // it.
        game.Tap("panel/collect");

        game.AssertCountersAgree();
        Assert.Equal(("0 / 10", null), (game.TextOf("progression/label"), game.Shown($"{Button}/badge")));
        Assert.Single(game.Network.To("complete_chase_task"));
    });

    [Fact]
    public void A_failed_fetch_leaves_the_board_playable_and_the_end_closes_the_popup_for_the_next_event() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("Not now.");
        game.Server.ChangePlayer(player => player.State<ChallengeState>().Paid = 5);
        game.Network.Next("get_chase_challenges_data", Faults.Answer("""{ "error": "Not now." }"""));
        game.Tap(Button);
        game.Pass(1);
        // The failed answer must release the board again, or the player would be stuck.
        Assert.True(game.IsBoardPlayable);

        Open(game);
        game.Picture("challenge-all");
        Assert.NotNull(game.Shown("all-done"));
        game.Clock.Advance(TimeSpan.FromHours(24));
        game.UntilNoPopup();

        game.Pass(1);
        Assert.Equal("0 / 5", game.TextOf("progression/label"));
        // The next event lasts 24 hours again, of which a second or so has passed.
        Assert.StartsWith("23:59", game.TextOf($"{Button}/timer/label"));
    });

    static PlayedGame Start()
    {
        var game = PlayedGame.Start(player => player.Level = 2, server: Edits.Server(Quiet.Play));
        game.UntilBoard();
        game.Shows($"{Button}/timer");
        return game;
    }

    static void Open(PlayedGame game)
    {
        game.Pass(0.3f);
        game.Tap(Button);
        // Returns only when the popup is up, so callers can read its labels straight away.
        game.ShowsPopup(Popup);
        game.Pass(0.5f);
    }
}
