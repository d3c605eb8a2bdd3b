namespace Gemtide.Play.Tests;

/// <summary>Runs while no other test does, so that it stays within the time limit of <see cref="Isolated.Run"/>.</summary>
[CollectionDefinition(nameof(LongRobotTest), DisableParallelization = true)]
[Collection(nameof(LongRobotTest))]
public sealed class LongRobotTest
{
    [Fact]
    public void Client_and_server_agree_over_two_thousand_random_moves() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(50_000));
        game.FastForward();
        game.SetBoard("**");
        var robot = new Robot(game);

        robot.Play(2000);

        Assert.Equal(0, robot.Resets);
        Assert.Equal(2000, game.Network.To("game/move").Count);
    });
}
