/*
 * Tests the developer console: that players can't use it, that its rows are complete and that its
 * actions reach both game and server. OpenConsole starts a game in which all are developers and
 * opens the console with the backquote key; Run then picks a page and works one control of an
 * option. Results are read from the server's player, the stored settings or the texts on the
 * screen, mostly after a wait, since actions take effect some frames later.
 */
using System.ComponentModel;
using System.Reflection;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class DeveloperTests
{
    [Fact]
    public void A_player_has_no_console_and_may_not_use_the_board_tools() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The refusal is an error in the log, so it is announced before the tool is used.
        game.Expect("Only developers");
        game.UntilBoard();

        game.Type("`");
        DevOptions.Current.AddAttackCard();
        game.Until(() => game.Errors.Length > 0);

        Assert.Null(game.Shown("Console"));
    });

    [Fact]
    public void The_log_of_sounds_names_those_of_the_board() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        DevOptions.Current.ShowSoundLog = true;
        game.PlayBestMove();
        Assert.Contains(game.Log, line => line.Contains("CoinsEffect"));
    });

    [Fact]
    public void Every_option_has_its_row_and_the_switches_are_kept() => Isolated.Run(() =>
    {
        using var game = OpenConsole();
        // The options are found by reflection, so a new one with a category is tested without a
        // change here. Its category must be the name of a tab and its member name that of a row.
        var options = typeof(DevOptions).GetMembers().Where(member => member.IsDefined(typeof(CategoryAttribute)));
        foreach (var page in options.GroupBy(option => option.GetCustomAttribute<CategoryAttribute>()!.Category))
        {
            game.Tap($"tabs/{page.Key}");
            game.Pass(0.3f);
            game.Picture($"console-{page.Key}");
            // Nothing is compared here: a missing row fails the test only through an exception
            // from Find.
            Assert.All(page, option => game.Find($"rows/{option.Name}"));
        }

        Run(game, "Switches", "ShowGuid", "toggle");
        Run(game, "Ads", "ToggleAdsStatus");

        Assert.True(ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_GUID_PREF));
        Assert.Equal("Active", game.TextOf("DebugAdsStatus/value"));
    });

    [Fact]
    public void The_board_tools_change_the_servers_board_and_the_shown_one_alike() => Isolated.Run(() =>
    {
        using var game = OpenConsole();
        // Waits until the player may move, because during a move the two boards can differ. It
        // then compares the server's board with the shown one and returns the server's.
        int[][] Board()
        {
            game.Pass(1);
            game.Until(() => MatchManager.Instance.IsWaitingForPlayerTurn);
            Assert.Equal(game.Server.ReadPlayer().Board, DataLayer.Instance.BoardData!.boardUI.Select(row => row.ToArray()));
            return game.Server.ReadPlayer().Board;
        }

        game.Tap("buttons/test");
        var test = Board();
        Assert.Equal(8, test[8][0]);

        Run(game, "Board", "Multiplier", "field");
        // The backspace removes one character of the old value before 3 is typed and confirmed.
        game.Type("\b3\r");
        Run(game, "Board", "AddStealCard");
        (test[0][0], test[1][0], test[2][0]) = (8, 110003, 110003);
        // The expected board is the earlier one with the first cell of three rows overwritten, so
        // every other cell must have stayed as it was.
        Assert.Equal(test, Board());

        game.Tap("buttons/random");
        Assert.NotEqual(test, Board());
        // The board stays locked as long as the console is open, and closing it must unlock it.
        Assert.False(game.Gameplay.allowInteraction);
        game.Tap("Console/panel/close");
        Assert.True(game.Gameplay.allowInteraction);
    });

    [Fact]
    public void The_menu_leads_to_the_console_and_its_actions_do_what_they_say() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3, server: options => options with { AllAreDevelopers = true });
        game.InMenu("open-settings");
        game.Picture("console-in-menu");
        game.Tap("debug/console");
        game.Pass(0.2f);

        NotificationPermission.Grant();
        Run(game, "Reminders", "CreateNoShieldsLocalPushNotification");
        Assert.Contains("no shields", game.Shows("SystemMessageViewPrefab").GetInChildren<Label>()!.Text);
        game.Pass(0.5f);
        game.Picture("console-reminder");

        game.DownloadAll();
        Run(game, "Session", "DeleteCachedAssetBundles");
        Run(game, "Push", "TapPushWithCoupon");
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        Run(game, "Popups", "ResetPopupManager");
        // The console's own text is awaited, as it may change some frames after the reset.
        game.Until(() => game.TextOf("CurrentPopupName/value") == "No Popup");

        var first = GameManager.GetUserId();
        Run(game, "Player", "UserLookup", "field");
        game.Type("somebody else\r");
        Run(game, "Player", "UpdateUser");
        // The new user counts only after a login. That also closes the console, so it is opened
        // again below.
        game.Relogin();
        Assert.NotEqual(first, GameManager.GetUserId());
        Assert.Null(game.Shown("Console"));

        game.Type("`");
        Run(game, "Session", "EnvironmentType");
        Run(game, "Session", "ChangeEnvironment");
        // The change of environment must also remove the stored user ID that overrides the local
        // one.
        Assert.Equal(
            ((int)ConfigurationProvider.Environment.Stage, false),
            (Settings.GetInt("Environment"), Settings.Has(ConstStoredPrefs.OVERRIDE_LOCAL_ID_KEY)));
    });

    /// <summary>
    /// The caller owns the returned game and must dispose of it.
    /// </summary>
    internal static PlayedGame OpenConsole()
    {
        var game = PlayedGame.Start(server: options => options with { AllAreDevelopers = true });
        game.UntilBoard();
        game.Type("`");
        game.Pass(0.2f);
        return game;
    }

    /// <summary>
    /// The console must be open. The page is tapped every time, so it doesn't matter which one was
    /// shown before, and the waits let the page appear and the action work.
    /// </summary>
    internal static void Run(PlayedGame game, string page, string option, string control = "button")
    {
        game.Step();
        game.Tap($"tabs/{page}");
        game.Pass(0.2f);
        game.Tap($"{option}/{control}");
        game.Pass(0.3f);
    }
}
