/*
 * Checks that automatic play carries a raid through by itself, and that a player who presses one
 * of the raid's buttons takes it over. Both tests start from PlayAutomatically, which sets up a
 * board one move away from bursting a pack and then holds the best-move button.
 */
namespace Gemtide.Play.Tests;

public sealed class AutoRaidTests
{
    [Theory]
    [InlineData('A', 1, "attack_random_target")]
    [InlineData('T', 1, "village/steal")]
    [InlineData('T', 5, "village/steal")]
    public void Automatic_play_goes_through_a_raid_and_on_with_the_board(char pack, int level, string path) => Isolated.Run(() =>
    {
        using var game = PlayAutomatically(pack, level);
        game.Shows("AutoPlay");
        game.Pass(1.5f);
        game.Picture($"auto-{pack}{level}");
        game.Shows("summary");
        // Still one move: the board has to wait while the raid and its summary are shown.
        Assert.Single(game.Network.To("/move"));

        // In one case the summary is closed by hand, a second before it closes by itself.
        game.Pass(3.5f);
        if (level == 5)
            game.Tap("panel/collect");
        // Nothing here asks for the second move, so it shows that automatic play went on.
        game.Until(() => game.Network.To("/move").Count == 2, 3);

        Assert.Single(game.Network.To(path));
        Assert.Single(game.Log, line => line.Contains("flying delta"));
    });

    [Theory]
    [InlineData('A', "AutoPlay/skip")]
    [InlineData('A', "header/revenge")]
    [InlineData('T', "cache2")]
    public void The_player_can_choose_the_target_during_automatic_play(char pack, string button) => Isolated.Run(() =>
    {
        using var game = PlayAutomatically(pack, level: 1);
        game.TapWhenReady(button);
        game.Pass(15);

        Assert.NotNull(game.Raid);
        Assert.Null(game.Shown("AutoPlay") ?? game.Shown("summary"));
        // The server still holds the raid, so automatic play didn't spend it in those 15 s.
        Assert.True(game.Server.ReadPlayer() is { Attacks: 1 } or { Steals: 1 });
    });

    static PlayedGame PlayAutomatically(char pack, int level)
    {
        var game = PlayedGame.Start(player => player.Level = level);
        game.SetBoard($"{pack}.r", "rr.");
        game.Hold("best-move", 1.2f);
        return game;
    }
}
