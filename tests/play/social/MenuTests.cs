/*
 * Exercises the in-game menu: its shortcuts, its settings, the pages it links to and the contact
 * form. InMenu opens the menu and taps through the buttons it is given, with a short wait after
 * each; without arguments it only opens the menu. The tests then look at popups, at the board
 * behind them or at the server's record of requests. Double clicks are made of raw taps without a
 * wait between them, since such waits would hide the race under test.
 */
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using Zentro;
using static Vexo.App.FeatureType;

namespace Gemtide.Play.Tests;

public sealed class MenuTests
{
    [Fact]
    public void Every_shortcut_opens_its_feature_and_the_board_waits_meanwhile() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 8);
        game.UntilBoard();
        game.UntilNoPopup();
        game.InMenu();
        Assert.False(MatchManager.Instance.IsInFront);
        // ToList must run while the menu is open. A lazy query would check IsActiveAndEnabled
        // during the loop below, after the menu has closed.
        var shortcuts = game.Find("shortcuts").GetAllInChildren<VexoSettingsButton>().Where(button => button.IsActiveAndEnabled).ToList();
        game.Tap("Menu/panel/close");

        // The village is shown as a location and not as a popup, so the wait below would fail for
        // it. It is opened separately at the end.
        foreach (var shortcut in shortcuts.Where(button => button.Name != "to-village"))
        {
            game.InMenu(shortcut.Name);
            game.Until(() => PopupManager.Instance.CurrentPopup != null, what: $"{shortcut.Name} opens a popup");
            game.Pass(1);
            game.Picture($"menu-{shortcut.Name}");
            PopupManager.Instance.CurrentPopup!.ClosePopup();
            game.UntilNoPopup();
        }

        // Shows that the board takes moves again after all those popups were opened and closed.
        game.PlayBestMove();
        game.Pass(3);
        game.InMenu("to-village");
        Assert.True(MatchManager.Instance.IsLocationShown);
        Assert.Null(game.Shown("Menu/panel"));
    });

    [Fact]
    public void Automatic_play_rests_under_the_menu_and_a_double_click_opens_one_popup() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // Holding the button, instead of tapping it, starts the automatic play.
        game.Hold("best-move", 1.2f);
        game.InMenu();
        // Counted once the menu is open, so moves made while it was opening don't disturb the
        // comparison eight seconds later.
        var moves = game.Network.To("/move").Count;
        game.Pass(8);
        game.Picture("menu-over-auto");
        Assert.Equal(moves, game.Network.To("/move").Count);

        // The position is taken once, before the first tap. Looking the button up again could fail
        // if that tap has already put the menu away.
        var shortcut = game.PixelOf(game.Find("to-news"));
        game.Tap(shortcut);
        game.Tap(shortcut);
        game.ShowsPopup(PopupsNames.NEWS_FEED_POPUP);
        Assert.Equal(1, PopupManager.TotalPopupsCountInQueue());

        game.Tap("NewsFeedPopup/panel/close");
        // At least two further moves are required, as a single one might be left over from before
        // the menu opened.
        game.Until(() => game.Network.To("/move").Count > moves + 1);
    });

    [Fact]
    public void A_click_beside_the_menu_closes_it_but_not_the_second_of_a_double_click() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var beside = new Vector2(4, 4);
        game.Tap("counters/menu");
        // Only a tenth of a second after the menu was tapped, so the next click counts as the
        // second half of a double click and must not close it. A second later the same click must.
        game.Pass(0.1f);
        game.Tap(beside);
        game.Pass(1);
        Assert.NotNull(game.Shown("Menu/panel"));

        game.Tap(beside);
        game.Pass(1);
        Assert.Null(game.Shown("Menu/panel"));
    });

    [Fact]
    public void The_design_orders_and_names_the_shortcuts_and_the_level_locks_them() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.InMenu();
        game.Picture("menu");
        game.Relogin();
        // Fetched after the relogin, so that the edits below reach the design that is now in use.
        var design = GameManager.GetGSettingsPopupDesign()!.FeatureButtonsDesign!;
        design.ButtonsOrderArray = [NewsFeed, Dig, TreatStreak, CoinStore];
        // The key matches TreatStreak although it is written in lower case. A key that fits no
        // feature must simply be ignored.
        design.ButtonsOverrideNameArray = [new() { Key = "treatstreak", Value = "Treats" }, new() { Key = "nothing", Value = "?" }];

        // The override renames the button too, hence "to-treats". It is still locked, so this tap
        // must open no popup.
        game.InMenu("to-treats");

        var rows = game.Find("shortcuts/view/rows").Transform.Children.Where(row => row.Object.ActiveSelf);
        // The order follows the array above, and Dig gets no row although the array names it.
        Assert.Equal(["News", "Treats", "Store"], rows.Select(row => row.GetInChildren<Label>()!.Text));
        Assert.EndsWith(">3</color>", game.TextOf("to-treats/lock/tag/level"));
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Fact]
    public void Switches_stay_off_after_a_restart()
    {
        using var home = new ScratchFolder();
        var path = home.Path;
        string[] switches = ["sound/toggle", "music/toggle", "notifications/toggle"];
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            NotificationPermission.Grant();
            // Taps each switch once. Notifications were allowed just before, so for them too the
            // tap means off.
            game.InMenu(["open-settings", .. switches, "id/copy"]);
            game.Picture("menu-settings");
            Assert.Equal($"{GameManager.GetUserId()}", Device.Clipboard);
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            // Checked before any menu is opened: the saved volumes must apply from the start and
            // not only when the settings are shown.
            Assert.Equal((0, 0), (SoundController.SoundVolume, SoundController.MusicVolume));
            game.InMenu("open-settings", "back", "open-settings");
            Assert.All(switches, name => Assert.Equal("ui-toggle-off", game.Find(name).Get<Image>()!.Sprite!.Name));

            game.Tap("notifications/toggle");
            // One tap is enough to turn notifications on again, without another grant in this run.
            Assert.True(LocalPushNotificationsService.IsNotificationsAuthorized());
        });
    }

    [Fact]
    public void Terms_and_privacy_open_pages_of_the_games_own_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.InMenu("open-settings", "terms", "privacy");

        using var browser = new HttpClient();
        // Task.Run moves the download to a pool thread, so that blocking on Result can't deadlock
        // with a synchronization context of this thread.
        var pages = game.OpenedAddresses.ConvertAll(address => Task.Run(() => browser.GetStringAsync(address)).Result);
        // Collection also demands exactly two pages, in the order in which the buttons were
        // tapped.
        Assert.Collection(
            pages,
            page => Assert.Contains("<h1>Terms of Service</h1>", page),
            page => Assert.Contains("<h1>Privacy Policy</h1>", page));
    });

    [Fact]
    public void A_note_to_the_support_is_checked_and_survives_a_refusal() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.InMenu("open-settings", "contact");
        game.ShowsPopup(PopupsNames.CONTACT_US_POPUP);

        game.TypeInto("email", "coralie");
        game.TypeInto("message", "Hi!");
        game.Tap("submit");
        Assert.Contains("at least 5 characters", game.TextOf("errors"));

        game.Network.Next("send_message_support", Faults.Answer("""{"error":"not today"}"""));
        // About 620 characters with markup inside. The text is not typed again after the refusal,
        // so it must still be in the field when the corrected address is submitted.
        game.TypeInto("message", string.Concat(Enumerable.Repeat("The <b>tide</b> took my coins. ", 20)));
        game.Tap("submit");
        game.Until(() => game.TextOf("errors").Contains("Not today"));
        game.Picture("contact");

        game.TypeInto("email", "coralie@gemtide.example");
        game.Tap("submit");
        game.UntilNoPopup();
        Assert.True(game.ShowsText("Message was sent successfully."));

        // A player who closes the popup before the answer comes is told about a failure too.
        var busy = Faults.Answer("""{"error":"not today"}""");
        // Two faults for the next two requests, in that order. The first request gets no answer.
        // For the second, Late is handed the refusal in place of the real call, so the refusal
        // comes two seconds late, after the popup has been closed.
        game.Network.Next("send_message_support", Faults.Silence, (ask, timeOut) => Faults.Late(2)(() => busy(ask, timeOut), timeOut));
        foreach (var note in new[] { "The first of two", "The second" })
        {
            game.InMenu("open-settings", "contact");
            game.ShowsPopup(PopupsNames.CONTACT_US_POPUP);
            game.TypeInto("email", "coralie@gemtide.example");
            game.TypeInto("message", note);
            game.Tap("submit");
            PopupManager.Instance.CurrentPopup!.ClosePopup();
            game.UntilNoPopup();
        }

        // Waits until the second note has really gone out, so that the message checked next
        // belongs to notes whose popup is long closed.
        game.Until(() => game.Network.To("send_message_support").Exists(request => request.Body.Contains("The second")));
        game.Until(() => game.ShowsText("could not be sent"));
    });
}
