/*
 * Checks that the theme loops alone once the board is up and that a match adds its own sounds.
 */
namespace Gemtide.Play.Tests;

public sealed class MusicTests
{
    [Fact]
    public void The_theme_plays_after_the_login_and_a_match_is_heard_over_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Pass(2.1f);
        Assert.Equal(new Sound("GemtideMainTheme", 0.3375f, 1, Loops: true), Assert.Single(Audio.Sounding));

        game.PlayBestMove();
        string[] match = ["SwapBegin", "Destroying_1", "Landing_1"];
        Assert.Superset(match.ToHashSet(), game.Heard.Select(sound => sound.Name).ToHashSet());

        game.Pause(true);
        game.Pass(0.5f);
        game.PlayBestMove();
        // Pausing is judged by volume, not by silence: sounds may go on at zero, and the loop must
        // return to 0.3375 afterwards.
        Assert.All(Audio.Sounding, sound => Assert.Equal(0, sound.Volume));
        game.Pause(false);
        game.Pass(0.5f);
        Assert.Equal(0.3375f, Audio.Sounding.Single(sound => sound.Loops).Volume);
        Assert.Empty(game.Errors);
    });
}
