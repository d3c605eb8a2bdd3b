/*
 * Sets a seeded robot loose on a started game and checks that client and server still agree
 * afterwards. Each test starts its own game, bends the speed, the network or the number of moves,
 * and lets the robot strew, play, rush or fidget. The robot compares boards and totals as it goes,
 * so the tests themselves add only the closing checks, such as the count of unasked resets or of
 * requests sent.
 */
using Vexo.Play;

namespace Gemtide.Play.Tests;

public sealed class RobotTests
{
    const string MovePath = "game/move";

    [Theory]
    [InlineData(true, 150)]
    [InlineData(false, 60)]
    public void Game_and_server_agree_on_boards_full_of_specials_and_packs(bool fastForward, int boards) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(50_000));
        if (fastForward)
            game.FastForward();
        var robot = new Robot(game);

        for (var i = 0; i < boards; i++)
        {
            robot.Strew();
            robot.Play(3);
        }

        Assert.Equal(0, robot.Resets);
        // Goes by the numeric order of the enum: a value added at or after BombToBomb fails this
        // case until the robot's moves bring it about.
        Assert.Empty(Enum.GetValues<GameFeatures>().Where(feature => feature >= GameFeatures.BombToBomb).Except(robot.Seen.Keys));
    });

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    public void Constant_touches_on_the_board_cause_no_difference_between_game_and_server(double delay) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(50_000));
        game.Network.Always(MovePath, Faults.Late(delay));
        var robot = new Robot(game);

        for (var i = 0; i < 30; i++)
        {
            robot.Strew();
            robot.Fidget(seconds: 20);
            robot.AssertAgreement();
        }

        Assert.Empty(game.Errors);
        Assert.Equal(0, robot.Resets);
        // Without this the test would also pass if the random touches hardly ever became moves.
        Assert.True(game.Network.To(MovePath).Count > 100);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(0.8)]
    public void An_impatient_player_with_few_moves_always_reads_the_true_totals(double delay) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(raids: true);
        game.Network.Always("", Faults.Late(delay));
        var robot = new Robot(game);

        for (var i = 0; i < 25; i++)
        {
            if (i % 3 == 0)
                robot.Strew();
            robot.Rush(6);
        }

        Assert.Empty(game.Errors);
        Assert.Equal(0, robot.Resets);
    });

    [Theory]
    [InlineData("late")]
    [InlineData("twice")]
    [InlineData("answer lost")]
    [InlineData("request lost")]
    public void Game_and_server_agree_over_a_bad_connection(string trouble) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(50_000));
        game.FastForward();
        var robot = new Robot(game, seed: trouble.Length);
        if (trouble == "late")
            game.Network.Always(MovePath, Faults.Late(0.3));

        // The delay for "twice" grows from 5.2 to 6.7 seconds, so the old answer meets a later
        // move at a different point in each round.
        for (var round = 0; round < 6; round++)
        {
            // After five seconds the game sends the request again, and the late answer to the first one arrives in the middle of a later
            // move.
            if (trouble == "twice")
                game.Network.Next(MovePath, Faults.Late(5.2 + round * 0.3));
            else if (trouble != "late")
                game.Network.Next(MovePath, trouble == "answer lost" ? Faults.Dropped : Faults.Silence);
            robot.Play(50);
        }

        Assert.Equal(0, robot.Resets);
        // Six rounds of 50 moves make 300 requests. One request per round is sent a second time,
        // which makes 306, except for "late": its 0.3 seconds stay below the resend time.
        Assert.Equal(trouble == "late" ? 300 : 306, game.Network.To(MovePath).Count);
    });
}
