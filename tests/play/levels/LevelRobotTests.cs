using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class LevelRobotTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    public void Every_game_of_a_level_comes_to_an_end_and_one_who_tries_can_win(int number) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.OpenLevelMap();
        game.EnterLevel(number);
        game.Pass(0.6f);
        game.Picture($"level-{number}");
        var first = new LevelRobot(game, seed: 0, tries: true);
        for (var move = 0; move < 3 && game.UntilTurn(); move++)
            first.PlayMove();
        if (game.UntilTurn())
            game.Picture($"level-{number}-hit");

        var won = first.PlayToEnd();
        for (var seed = 1; seed < 4 && !won; seed++)
        {
            game.EnterLevel(number);
            won = new LevelRobot(game, seed, tries: true).PlayToEnd();
        }

        Assert.True(won);
        for (var seed = 1; seed <= 2; seed++)
        {
            foreach (var build in PlayedGame.IsleLevel(number).nodes.OfType<BuildLevelNode>())
                build.level.randomSeed += 1000;
            game.EnterLevel(number);
            new LevelRobot(game, seed, tries: false).PlayToEnd();
        }
    });
}
