/*
 * Plays whole game sessions against a test server and checks two things that reach the player from
 * outside the board: the reminder that moves are full, and gifts that come by link or push. Time
 * is driven by hand, with Advance moving the clock and Pass, Step and Until running the game, so a
 * state must be allowed to settle before it is asserted. Expected errors are named with Expect
 * before the step that provokes them, and network faults are set before the request they hit. The
 * restart test alone spans two isolated runs, joined by a shared home folder.
 */
using Gemtide.Server;
using Vexo.Analytics;
using Vexo.Services;
using Vexo.UI;
using static Vexo.App.AppDesignDataObjects;

namespace Gemtide.Play.Tests;

public sealed class ReminderTests
{
    const string Toast = "SystemMessageViewPrefab";

    /// <summary>
    /// Looked up on every access, so it follows the instance of the game that is running instead of
    /// keeping one from an earlier moment.
    /// </summary>
    static LocalPushNotificationsService Reminders => LocalPushNotificationsService.Instance;

    [Fact]
    public void The_player_is_asked_again_only_after_days_and_reminded_once_they_have_allowed_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(player => player.Level = 3);
        game.AsksForReminders = true;

        // The player was last asked to allow reminders while the clock was far in the future.
        Settings.SetString(ShowAllowNotificationsPopupCommand.LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY, "9000/01/01 00:00:00");
        // Login normally may bring popups of its own. Replacing loginPopups keeps the queue free
        // for the one popup under test.
        game.Network.Always("finish_login", Faults.Replaced(("loginPopups", "noPopups")));
        game.ShowsPopup(PopupsNames.ALLOW_NOTIFICATION_POPUP);
        game.Picture("popup-reminders");
        game.CloseBy("panel/close");
        game.Relogin();
        game.Pass(1);
        // The first showing must have replaced the stamp from the year 9000 with the current time.
        // The relogin follows at once, so no second question may be queued, while three days later
        // it may.
        Assert.False(PopupManager.IsAnyPopupInQueueByName(PopupsNames.ALLOW_NOTIFICATION_POPUP));

        game.Clock.Advance(TimeSpan.FromDays(3));
        game.Relogin();
        game.ShowsPopup(PopupsNames.ALLOW_NOTIFICATION_POPUP);
        game.Tap("panel/button");
        game.Until(() => game.State<NotificationState>().IsSubscribed);

        DataLayer.Instance.UpdateMovesAmount(49, 0);
        DataLayer.Instance.UpdateMovesAmount(39, 0);
        // Read after both updates, so the interval must fit the latest amount of moves, 39, and
        // not the 49 reported before it.
        Assert.Equal(TimeSpan.FromMinutes(6), Reminders.GetNotificationByType(NotificationType.UpdateMoves)!.interval);
        game.Clock.Advance(TimeSpan.FromMinutes(6));
        Assert.Contains("New moves", game.Shows(Toast).GetInChildren<Label>()!.Text);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    public void A_player_with_reminders_on_is_told_once_that_their_moves_are_full(double latency) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            player.Level = 3;
            player.Moves.Set(39);
        });
        // The theory runs with an immediate and with a late answer, because a late one leaves time
        // in which the same full state could be announced twice.
        game.Network.Always("update_moves", Faults.Late(latency));
        game.InMenu("open-settings");
        Assert.Equal("ui-toggle-off", game.Find("notifications/toggle").Get<Image>()!.Sprite!.Name);
        game.Tap("notifications/toggle");

        // A switch goes back to its old state if the server can't store the change.
        game.Expect("change the notification status", "HTTP ERROR");
        game.Network.Next("toggle_notification_setting", Faults.Status(500));
        game.Pass(0.5f);
        // The switch is on by now and this tap would turn it off. The 500 makes the server refuse,
        // so the sprite checked below must be back at on.
        game.Tap("notifications/toggle");
        game.Pass(1);
        Assert.Equal("ui-toggle-on", game.Find("notifications/toggle").Get<Image>()!.Sprite!.Name);
        game.Tap("Menu/panel/close");
        game.Pass(1);
        // Forgets the sounds of the menu and its switches, so that the count at the end covers the
        // time from here on.
        game.Heard.Clear();
        game.SecondsPerFrame = 0.05f;

        game.Until(() => DataLayer.Instance.Winnings!.moves == 50, seconds: 400);
        Assert.Contains("The tide is in!", game.Shows(Toast, seconds: 1).GetInChildren<Label>()!.Text);
        game.Pass(0.5f);
        game.Picture("reminder");
        // Five more minutes with full moves give a repeated reminder the chance to show itself.
        // One ToastEffect in all that time proves that it was told once.
        game.Pass(300);
        Assert.Single(game.Heard, sound => sound.Name == "ToastEffect");
    });

    [Theory]
    [InlineData(20)]
    [InlineData(120)]
    public void A_reminder_asks_for_attention_and_waits_until_the_player_looks_at_the_window(int minutes) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            player.Level = 3;
            player.Moves.Set(45);
        });
        NotificationPermission.Grant();
        // Pause and focus are set apart here because they also come back apart: below, the game
        // resumes first and gets the focus later.
        game.Pause(true);
        game.Focus(false);
        game.SecondsPerFrame = 0.1f;
        game.Until(() => DataLayer.Instance.Winnings!.moves == 50, seconds: 200);
        game.Pass(10);
        // With nobody looking, the reminder turns into exactly one call for attention, and the
        // toast itself is held back.
        Assert.Equal((1, null), (game.CallsForAttention, game.Shown(Toast)));

        // After a pause of more than an hour, the game logs in again. The reminder must wait until the loading screen is gone, or nobody
        // would read it.
        game.Clock.Advance(TimeSpan.FromMinutes(minutes));
        game.Pause(false);
        game.Step(5);
        // Resuming is not enough. The toast must still be missing while the window has no focus.
        Assert.Null(game.Shown(Toast));
        game.Focus(true);
        game.Step();
        game.UntilLoaded();
        Assert.NotNull(game.Shown(Toast));
        // After 20 minutes the expected pair is (1, 1), as the first loading is the only one.
        // After 120 minutes it is (2, 1): a second loading, but no second call for attention.
        Assert.Equal((minutes > 60 ? 2 : 1, 1), (game.Loadings, game.CallsForAttention));
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Full_moves_or_the_switch_in_the_menu_cancel_the_reminder(bool isSwitchedOff) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3);
        NotificationPermission.Grant();
        DataLayer.Instance.UpdateMovesAmount(49, 0);
        Assert.True(Reminders.IsNotificationScheduled(NotificationType.UpdateMoves));

        // Each case leaves one possible cause. With true the reminders are disabled and the moves
        // stay at 48, below full; with false they stay enabled and the moves reach 50. Either way
        // the reminder that was scheduled at 49 moves must not appear.
        Reminders.SetDisabled(isSwitchedOff);
        DataLayer.Instance.UpdateMovesAmount(isSwitchedOff ? 48 : 50, 0);
        game.Clock.Advance(TimeSpan.FromMinutes(4));
        game.Step(2);

        Assert.Null(game.Shown(Toast));
    });

    [Fact]
    public void A_link_opened_before_the_login_brings_its_gift_after_the_loader_and_its_code_stays_out_of_the_log() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(server: Edits.Server(Edits.In("coupons", json => json["coupons"]![0]!["code"] = "K7Q2X")));
        game.Expect("Failed to parse Query string", "A coupon needs");
        game.Step();
        // Links that must not lead to a request: among them one without a coupon, one whose coupon
        // key has no value, and one that names two coupons.
        string[] broken = ["", "?coupon_type=gift", "?vc_coupon&coupon_type=gift", "?vc_coupon=A&vc_coupon=B&coupon_type=gift"];
        foreach (var query in broken)
            LocalLinks.Open(new Uri("gemtide://gift" + query));
        // A push carries objects and not text, so the coupon may have the wrong type, here a
        // number. It must be turned down like the broken links.
        LocalPush.Click(new Dictionary<string, object?> { ["vc_coupon"] = 7, ["coupon_type"] = "gift" });
        LocalLinks.Open(new Uri("gemtide://gift?vc_coupon=K7Q2X&coupon_type=gift"));

        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        PopupManager.Instance.CurrentPopup!.DestroyPopup();
        game.Until(() => DataLayer.Instance.Winnings!.moves == 75);

        // One request for six links and pushes shows that the malformed ones were stopped before
        // the network.
        Assert.Single(game.Network.To("collect_notification_gift"));
        LocalLinks.Open(new Uri("gemtide://gift?vc_coupon=K7Q2X&coupon_type=gift"));
        game.Until(() => game.ShowsText("This coupon has been collected."));
        // Comes last, so that it covers the lines logged for the collected coupon as well as those
        // for the refused repeat.
        Assert.DoesNotContain(game.Log, line => line.Contains("K7Q2X"));
    });

    [Fact]
    public void A_gift_whose_request_has_failed_is_asked_for_again_at_the_next_login() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Code-", "HTTP ERROR");
        game.Network.Next("collect_notification_gift", Faults.Status(500));
        LocalLinks.Open(new Uri("gemtide://gift?vc_coupon=WELCOME&coupon_type=gift"));
        // Waits until the player has been told of the failure. A relogin before that could
        // overtake the first request, and the test would not show a retry.
        game.Until(() => game.Notices.Count > 0);
        game.Relogin();
        game.Until(() => game.State<CouponState>().Collected.Count == 1);
    });

    [Fact]
    public void A_gift_whose_answer_got_lost_is_not_refused_at_the_next_login() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("An error occurred while collect notification gift");
        game.Network.Always("collect_notification_gift", Faults.Dropped);
        LocalLinks.Open(new Uri("gemtide://gift?vc_coupon=WELCOME&coupon_type=gift"));
        game.CollectPrizes();
        game.Until(() => game.Errors.Length > 0, 40);

        game.Network.Heal();
        // Drops what was recorded so far, so that the count below covers the new login. There the
        // gift must be asked for once more, and the answer must not surface as a refusal.
        game.ForgetRecords();
        game.Relogin();
        // A missing text proves something only after it had time to appear, hence the wait before
        // the two checks.
        game.Pass(3);

        Assert.Single(game.Network.To("collect_notification_gift"));
        Assert.False(game.ShowsText("This coupon has been collected."));
    });

    [Fact]
    public void A_gift_that_comes_during_the_tutorial_waits_for_its_end_and_outlasts_a_restart()
    {
        // Declared outside both runs, so the folder outlives the first game and the second one
        // finds what was saved there.
        using var home = new ScratchFolder();
        var (path, link) = (home.Path, "gemtide://gift?vc_coupon=WELCOME&coupon_type=gift");
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(
                player => player.State<TutorialState>().Stage = 20, path, options => options with { NewPlayersGetTutorial = true });
            LocalLinks.Open(new Uri(link));
            game.Pass(1);
            // The link has been accepted but must stay unsent while the tutorial is at stage 20.
            // The second run then has to send it without the link being opened again.
            Assert.Empty(game.Network.To("collect_notification_gift"));
        });
        Isolated.Run(() =>
        {
            using var game = Pupil.Start(path);
            new Pupil(game).Finish();
            game.Until(() => game.State<CouponState>().Collected.Count == 1);
            Assert.Single(game.Network.To("collect_notification_gift"));
        });
    }
}
