/*
 * Compares pictures of the loader, the agreement and the login screen at fixed moments, and checks
 * that these screens close once the player is connected or has tapped through them.
 */
namespace Gemtide.Play.Tests;

public class StartScreenTests
{
    [Fact]
    public void The_loader_covers_the_game_until_the_player_is_connected() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // The three passes below take 0.6 + 0.5 + 0.5 = 1.6 seconds, so an answer held back for
        // 1.9 keeps the loader up for all the pictures. Longer passes need a longer delay.
        game.Network.Next("finish_login", Faults.Late(1.9));

        game.Pass(0.6f);
        game.Picture("loader");
        game.Resize(900, 1200);
        game.Pass(0.5f);
        game.Picture("loader-wide");
        game.Resize(720, 1680);
        game.Pass(0.5f);
        game.Picture("loader-tall");
        Assert.Equal("100%", game.Find("bar/percent").Get<Label>()!.Text);
        Assert.Equal(0, game.Loadings);

        game.UntilLoaded(seconds: 1);
        Assert.Null(game.Shown("start/version"));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_agreement_opens_its_pages_and_the_login_screen_logs_a_guest_in() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();

        Scene.Find<EulaAgreementScreen>()!.OpenScreen();
        game.Pass(0.5f);
        game.Picture("agreement");
        game.Tap("terms");
        game.Tap("privacy");
        game.Tap("accept");
        Assert.Equal(["/terms", "/privacy"], game.OpenedAddresses.Select(address => address.AbsolutePath));
        Assert.True(ConstStoredPrefs.GetBool(ConstStoredPrefs.AGREED_TO_EULA_AGREEMENT));
        Assert.Null(game.Shown("agreement"));

        Scene.Find<LoginScreen>()!.OpenScreen();
        game.Pass(0.5f);
        game.Picture("login");
        game.Tap("guest");
        game.Until(GameManager.IsConnected);
        // One login comes from the start of the game and the other from the tap on the guest
        // button.
        Assert.Equal(2, game.Network.To("login_as_guest").Count);
        Assert.Null(game.Shown("login"));
        Assert.Empty(game.Errors);
    });
}
