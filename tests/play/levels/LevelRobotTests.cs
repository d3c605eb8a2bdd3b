/*
 * Plays each level of the map with robots, first aiming at the goals and then at random, and
 * relies on LevelRobot to check the board before each move.
 */
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class LevelRobotTests
{
    /// <summary>
    /// The levels are numbered from 1 to the number of files found, so the numbers must have no
    /// gaps, and a new file becomes a test case by itself.
    /// </summary>
    public static TheoryData<int> Levels =>
        [.. Enumerable.Range(1, Directory.GetFiles(Path.Combine(Folders.Shipped, nameof(LevelScriptOrdered)), "level_isles*").Length)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Every_level_ends_and_a_player_who_aims_at_its_goals_can_win(int number) => Isolated.Run(() =>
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
        // The first robot used seed 0. Up to three more attempts follow, with seeds 1 to 3, and
        // they stop at the first win.
        for (var seed = 1; seed < 4 && !won; seed++)
        {
            game.EnterLevel(number);
            won = new LevelRobot(game, seed, tries: true).PlayToEnd();
        }

        Assert.True(won);
        for (var seed = 1; seed <= 2; seed++)
        {
            // Moves the level's own seeds on, so that the random robots meet other boards. Their
            // result is ignored: the levels only have to end and keep a sound board.
            foreach (var build in PlayedGame.IsleLevel(number).nodes.OfType<BuildLevelNode>())
                build.level.randomSeed += 1000;
            game.EnterLevel(number);
            new LevelRobot(game, seed, tries: false).PlayToEnd();
        }
    });
}
