using Pelagon.StandIns;
using Core = Pelagon.Core;

namespace Gemtide.Play.Tests;

public class SdkStartTests
{
    [Fact]
    public void The_consent_question_comes_once_and_the_game_loads_below_it()
    {
        using var home = new ScratchFolder();
        var path = home.Path;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Launch(home: path);
            LocalConsent.Answer = null;
            game.Shows("ConsentDialog");
            game.UntilLoaded();
            game.Pass(3);
            game.Picture("consent");
            var moves = game.Server.ReadPlayer().Moves.Count;
            game.Tap("BestMoveButton");
            game.Pass(1);
            Assert.Equal(moves, game.Server.ReadPlayer().Moves.Count);

            game.Tap("ConsentDialog/panel/no");
            game.UntilGone("ConsentDialog");
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            Assert.Equal((true, false, false), (Core.IsInitialized, LocalConsent.Answer, ConsentDialog.IsShown));
        });
    }
}
