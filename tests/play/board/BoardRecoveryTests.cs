/*
 * Checks that the board recovers when the server's answers are late, wrong or missing. Each test
 * makes a swap or requests the board while a fault is active, then heals the network or waits, and
 * looks at the resets, requests or notices that resulted. A Robot compares the board with the
 * server's and counts resets from the moment it is created, so it is made only after the board is
 * laid or loaded.
 */
using Vexo.Play;
using Zentro;

namespace Gemtide.Play.Tests;

public sealed class BoardRecoveryTests
{
    const string MovePath = "game/move";
    const string BoardPath = "get_board";

    /// <summary>
    /// The number tells whether the server made the move. It is 50 if the request was lost or
    /// answered in the server's place, and 49 if the server played the move and only its answer was
    /// lost or spoiled.
    /// </summary>
    [Theory]
    [InlineData("never arrives", 50)]
    [InlineData("refused", 50)]
    [InlineData("server error", 50)]
    [InlineData("unauthorised", 50)]
    [InlineData("empty answer", 50)]
    [InlineData("foreign answer", 50)]
    [InlineData("never answered", 49)]
    [InlineData("half an answer", 49)]
    [InlineData("no new chips", 49)]
    [InlineData("another board", 49)]
    [InlineData("a step too many", 49)]
    public void A_move_that_goes_wrong_ends_in_one_reset_and_play_goes_on(string trouble, int movesLeft) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("HTTP ERROR", "Newtonsoft.Json", "MatchManager:");
        game.SetBoard("..r", "rr.");
        var robot = new Robot(game);
        game.Network.Always(MovePath, trouble switch
        {
            "never arrives" => Faults.Silence,
            "refused" => Faults.Answer("""{"error":"Invalid move."}"""),
            "server error" => Faults.Status(500),
            "unauthorised" => Faults.Status(401),
            "empty answer" => Faults.Answer("OK"),
            "foreign answer" => Faults.Answer("""{"hello":"world"}"""),
            "never answered" => Faults.Dropped,
            "half an answer" => Faults.Cut,
            "no new chips" => Faults.Replaced(("generatedSymbolsByColumn", "other")),
            "another board" => Faults.Replaced(("\"board\":[[", "\"board\":[[8,")),
            _ => Faults.Replaced(("\"steps\":[", "\"steps\":[{},")),
        });

        // Brings the r down from the upper row to complete three in the lower one, so the move is
        // valid and only the answer can go wrong.
        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Until(() => robot.Resets > 0, 60);
        game.Network.Heal();

        robot.AssertAgreement();
        // Must be read before PlayBestMove, which spends another move.
        Assert.Equal(movesLeft, DataLayer.Instance.Winnings!.moves);
        game.PlayBestMove();
        // Half a minute gives a delayed second reset time to show itself; the count must still be
        // 1.
        game.Pass(30);
        robot.AssertAgreement();
        Assert.Equal(1, robot.Resets);
    });

    [Fact]
    public void A_server_that_keeps_refusing_the_board_is_asked_ever_more_rarely() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("OnReceivedBoardData");
        game.UntilBoard();
        // Drops the requests made while the game was starting, which would distort the first gaps.
        game.Network.Requests.Clear();
        game.Network.Always(BoardPath, Faults.Answer("""{"error":"No."}"""));

        for (var second = 0; second < 100; second++)
        {
            MatchManager.Instance.BoardReset();
            game.Pass(1);
        }

        var times = game.Network.To(BoardPath).Select(request => request.At).ToList();
        // The gaps double up to a limit of 30 seconds. Requests fall at about 0, 1, 3, 7, 15, 31,
        // 61 and 91 seconds, so a hundred resets cause only eight requests and seven gaps.
        Assert.Equal([1, 2, 4, 8, 16, 30, 30], times.Zip(times.Skip(1), (earlier, later) => (int)MathF.Round(later - earlier)));
        game.Network.Heal();
        game.PlayBestMove();
    });

    [Fact]
    public void The_player_is_told_of_an_outage_once_a_minute_however_often_the_board_is_requested() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("cant reach host");
        game.SetBoard("..r", "rr.");
        game.Network.Always("", Faults.Refused);
        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Pass(60);
        Assert.Equal([ConnectionNotice.SlowConnection, ConnectionNotice.ConnectionLost], game.Notices);
        game.Pass(60);
        // The first two notices belong to the first minute, so the second minute may add only one
        // more ConnectionLost.
        Assert.Single(game.Notices.Skip(2), ConnectionNotice.ConnectionLost);

        game.Network.Heal();
        // Slightly more than the longest gap of 30 seconds between two requests, so the next
        // attempt falls within it.
        game.UntilBoard(seconds: 35);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_answer_to_a_move_from_before_a_reset_or_relogin_is_not_played(bool relogin) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.");
        // Only the first move is delayed. Its answer is still on the way when the reset or relogin
        // comes a second later.
        game.Network.Next(MovePath, Faults.Late(12));
        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Pass(1);

        if (relogin)
            GameManager.Instance.InvokeRelogin();
        else
            MatchManager.Instance.BoardReset();
        game.UntilBoard();
        game.UntilLoaded();
        var robot = new Robot(game);
        robot.Play(1);
        // Outlasts the twelve seconds, so the old answer arrives between the robot's two moves. If
        // it were played, the board would no longer agree and a reset would follow.
        game.Pass(20);
        robot.Play(1);

        Assert.Equal(0, robot.Resets);
        // The delayed swap and the robot's two moves; a fourth request would mean that a move was
        // sent again.
        Assert.Equal(3, game.Network.To(MovePath).Count);
    });
}
