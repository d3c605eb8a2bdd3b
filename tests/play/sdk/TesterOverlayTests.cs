/*
 * Tests the tester overlay on top of the running game: how it opens, what it keeps from the board,
 * what its recording contains and what its deleting tools leave alone. The tests open it by a drag
 * through the corners, through DevOptions or directly, and then work its controls by name through
 * Use. BoardTakesASwipe shows from the coins on the server whether a swipe got through.
 */
using Pelagon.TesterGUI;
using VexoCore.Providers.Login;
using ZMatchThree.Meta;
using Core = Pelagon.Core;

namespace Gemtide.Play.Tests;

public class TesterOverlayTests
{
    static TesterGUIService Overlay => Core.GetService<TesterGUIService>()!;

    [Fact]
    public void The_corner_drag_presses_nothing_and_the_open_overlay_lets_no_swipe_through() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Resize(720, 960);

        // The whole path is one press that begins and ends on the plus sign, which would be a
        // click if the drag were not told apart. The idle popup manager below shows that the sign
        // opened nothing.
        game.Press(game.PixelOf(game.Find("signs/plus")));
        foreach (var corner in new Vector2[] { new(0.1f, 0.9f), new(0.1f, 0.1f), new(0.9f, 0.1f), new(0.9f, 0.9f), new(0.1f, 0.95f) })
            game.Move(corner * Screen.Size);
        game.Move(game.PixelOf(game.Find("signs/plus")));
        game.Release();
        Assert.True(Overlay.IsVisible);
        Assert.False(game.BoardTakesASwipe());
        game.Picture("tester-over-the-game");
        Assert.Equal(Vexo.UI.PopupManager.State.Idle, Vexo.UI.PopupManager.Instance.CurrentState);

        Use(game, "FPS Counter/header", "Show Fps Counter");
        game.Strike(Key.Escape);
        Assert.True(game.BoardTakesASwipe());
        game.Picture("tester-graph-over-the-game");
    });

    [Fact]
    public void A_recording_of_a_sign_in_and_a_move_holds_no_secret() => Isolated.Run(() =>
    {
        Device.IsDebugBuild = true;
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.PlayBestMove();
        DevOptions.Current.ShowTarvokDebugger();
        // Recording starts before the sign-in and stops before the file is read, so the sign-in
        // lies within it.
        Use(game, "Console Log Files/header", "Save current and record", "Facebook/header", "Login/header", "Login/content/Login");
        game.Pass(0.5f);
        game.Type("Tester");
        game.Tap("panel/confirm");
        game.Pass(0.5f);
        Use(game, "Stop and back to live");

        // Single also fails if there is no log file or more than one.
        var recording = File.ReadAllText(Directory.GetFiles(Folders.Data, "*.log").Single());
        Assert.Contains("FACEBOOK LOGGED IN? :: True", recording);
        Assert.Contains("login/finish_login", recording);
        // The account is made with the name typed above, so that its token is the one to look for.
        string[] secrets = [Device.Id, Settings.GetString("GUEST_SOCKET_GUID"), new TestAccount(LoginType.Facebook, "Tester").Token];
        Assert.All(secrets, secret => Assert.DoesNotContain(secret, recording));
    });

    [Fact]
    public void Neither_of_the_tools_that_delete_data_costs_any_progress()
    {
        using var home = new ScratchFolder();
        var path = home.Path;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(PlayedGame.OnIsland(2, 123_456, 1, 2, 3, 0, 0), path);
            game.UntilBoard();
            game.DownloadAll();
            // The shells are earned and saved before the tools run, so that there is progress to
            // lose.
            PlayerData.inventory.EarnItems("Shells", 77);
            Zentro.App.data.Save();
            Overlay.Show();
            // Recording is switched on first, so that the clean-up meets a recording in use.
            // Afterwards it must be off and its file gone.
            Use(game, "Console Log Files/header", "Record from now on", "Cleanup/header");
            Use(game, "Clear Persistent Data Path/header", "Confirm", "Clear Stored Prefs/header", "Confirm");
            Assert.False(Overlay.Console.IsRecording || Directory.GetFiles(Folders.Data, "*.log").Length > 0);

            game.Tap("CloseButton");
            game.UntilLoaded();
            Assert.True(game.BoardTakesASwipe());
            game.UntilBoard();
            game.InMenu("open-settings", "sign-in");
            game.Shows("TestAccountWindow");
            game.Type("Coralie\r");
            game.CollectPrizes();
            game.UntilBoard();
            game.OpenVillage();
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            game.UntilBoard();
            // A new process on the same folder must find island 2 and the 77 shells again. The
            // coins must exceed the starting amount, so keeping just that is not enough.
            Assert.Equal((2, 77), (DataLayer.Instance.GetCurrentUserLevel(), PlayerData.inventory.GetItemCount("Shells")));
            Assert.True(game.Server.ReadPlayer().Coins.Total > 123_456);
        });
    }

    internal static void Use(PlayedGame game, params string[] controls)
    {
        foreach (var name in controls)
        {
            // Gives the control tapped before time to take effect, as a header may first have to
            // unfold what comes next. Scrolling then brings the control into view for the tap.
            game.Step(2);
            game.Find("ToolbarPanel").Get<ScrollView>()!.ScrollTo(game.Find(name).Rect);
            game.Tap(name);
        }
    }
}
