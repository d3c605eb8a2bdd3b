namespace Gemtide.Play.Tests;

public sealed class MusicTests
{
    [Fact]
    public void The_theme_plays_after_the_login_and_a_match_is_heard_over_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Pass(2.1f);
        Assert.Equal(new Sound("GemtideMainTheme", 0.7f, 1, Loops: true), Assert.Single(Audio.Sounding));

        List<string> heard = [];
        Audio.Started += sound => heard.Add(sound.Name);
        game.PlayBestMove();
        Assert.Superset(new HashSet<string> { "SwapBegin", "Destroying_1", "Landing" }, heard.ToHashSet());
        Assert.Empty(game.Errors);
    });
}
