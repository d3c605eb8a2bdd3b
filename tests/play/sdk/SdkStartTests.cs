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
            game.Swap(new(0, 0), new(1, 0));
            Assert.True(game.IsBoardPlayable);

            game.Tap("ConsentDialog/panel/no");
            game.UntilGone("ConsentDialog");
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            Assert.Equal((true, false, false), (Core.IsInitialized, LocalConsent.Answer, ConsentDialog.IsShown));
        });
    }

    [Theory]
    [InlineData("service", false, "FirebaseService")]
    [InlineData("slot", false, "Missing required services")]
    [InlineData("files", true, "lastPatch.json can't be read")]
    public void Whatever_spoils_the_start_of_the_SDK_the_game_is_played(string fault, bool starts, string error) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        var (host, patch) = (fault == "slot" ? "Gone" : "", Path.Combine(Folders.Data, "lastPatch.json"));
        Pelagon.ConfigTools.ApplyPatch($$"""{"servicesFacade":{"servicesConfig":{"sceneComponentHostServiceType":"{{host}}"} } }""", true);
        Pelagon.ConfigTools.ResetConfigCache();
        LocalAnalytics.Dependencies = fault == "service" ? DependencyStatus.Unavailable : DependencyStatus.Available;
        if (fault == "files")
        {
            File.WriteAllText(patch, File.ReadAllText(patch)[..20]);
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folders.Data, "Temp")).FullName, "page.meta"), "{\"file");
        }
        game.Expect(error);
        if (fault == "slot")
            game.Expect("The reflected type Gone");

        game.UntilLoaded();
        game.UntilBoard();
        game.PlayBestMove();

        Assert.Equal(starts, Core.IsInitialized);
        Assert.Contains(game.Errors, line => line.Contains(error));
    });
}
