/*
 * Breaks the network or the server under a running game and checks that the player is told, is not
 * stuck and can go on afterwards. The tests first list the errors they expect, then set a fault,
 * act through the buttons a player would use, and heal the fault. What counts is both the
 * behaviour during the trouble and the first try after it, since a failed load could leave a
 * button, popup or download blocked.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class TroubleTests
{
    /// <summary>Each case is a button of the menu, the end of the address that its popup needs, and what goes wrong there.</summary>
    [Theory]
    [InlineData("to-news", "get_history", "refused")]
    [InlineData("to-friends", "get_friends_and_perks", "refused")]
    [InlineData("to-treats", "get_retention_data", "refused")]
    [InlineData("to-tumbo", "get_tumbo", "refused")]
    [InlineData("to-tumbo", "get_tumbo", "silent")]
    [InlineData("to-album", "collections_album", "refused")]
    [InlineData("to-album", "collections_album", "silent")]
    [InlineData("edit-profile", "edit_profile_popup", "refused")]
    public void A_popup_that_fails_is_reported_and_opens_the_next_time(string button, string path, string trouble) => Isolated.Run(() =>
    {
        // The requests must fail from the first frame on, because the game downloads some of the buttons' data during its start.
        using var game = PlayedGame.Launch(player => player.Level = 8);
        game.Expect("HTTP ERROR", "Error", "Code-500", "ownloading", "Command failed!");
        game.Network.Always(path, trouble == "silent" ? Faults.Silence : Faults.Status(500));
        game.UntilLoaded();
        game.UntilBoard();
        game.UntilNoPopup();

        // The second press shows that the first failure was not swallowed or remembered as still
        // loading. Notices are cleared each time, so that a notice from the first press cannot
        // satisfy the check for the second.
        for (var press = 0; press < 2; press++)
        {
            game.Notices.Clear();
            game.InMenu(button);
            game.Pass(7);
            Assert.NotEmpty(game.Notices);
            Assert.Null(PopupManager.Instance.CurrentPopup);
            game.Pass(15);
            // The menu may still be open after the failure. It is closed so that the next round
            // starts from the same state.
            if (game.Shown("Menu/panel/close") != null)
                game.Tap("Menu/panel/close");
        }

        game.Network.Heal();
        game.InMenu(button);
        game.Until(() => PopupManager.Instance.CurrentPopup != null);
    });

    [Theory]
    [InlineData("PartyTime", PopupsNames.PARTY_TIME_POPUP, "left/gift")]
    [InlineData("TreatStreak", PopupsNames.TREAT_STREAK_POPUP, "stage/collect")]
    [InlineData("ChaseChallenges", PopupsNames.CHASE_CHALLENGES_POPUP, "panel/collect")]
    public void A_gift_taken_in_an_outage_is_offered_no_more(string button, string popup, string gift) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => (player.Level, player.State<ChallengeState>().Progress) = (4, 5));
        game.Expect("cant reach host");
        game.UntilBoard();
        game.Shows($"{button}/badge");
        game.OpenBySideButton(button, popup);
        game.Pass(2);

        // The outage starts after the popup is open, so it hits the taking of the gift and not the
        // loading of the popup.
        game.Network.Always("", Faults.Dropped);
        game.Tap(gift);
        game.Pass(50);
        // The whole list is compared, so each notice must come once and the slow one before the
        // lost one, even over 50 seconds.
        Assert.Equal([ConnectionNotice.SlowConnection, ConnectionNotice.ConnectionLost], game.Notices);
        game.Network.Heal();
        // The badge has to vanish without another tap: once the network is back, the gift counts
        // as taken.
        game.UntilGone($"{button}/badge", seconds: 45);
    });

    [Fact]
    public void A_missing_bundle_is_reported_once_and_downloaded_once_as_soon_as_the_server_has_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(player => player.Level = 8);
        game.Expect("Failed downloading", "OnFailedDownloading", "Command failed!");
        game.Network.Always("collections_album", Faults.Status(404));
        game.UntilLoaded();
        game.UntilBoard();
        game.UntilNoPopup();
        for (var press = 0; press < 3; press++)
        {
            game.InMenu("to-album");
            game.Pass(12);
        }
        Assert.Single(game.Errors, error => error.Contains("Failed downloading"));
        Assert.Single(game.Errors, error => error.Contains("OnFailedDownloading"));

        game.Network.Heal();
        // Earlier failed attempts are dropped from the record, so the count below covers just the
        // requests made after healing.
        game.Network.Requests.Clear();
        game.Pass(30);
        Assert.Single(game.Log, line => line.Contains("has arrived after all"));
        Assert.Equal(2, game.Network.To("collections_album").Count);
        game.InMenu("to-album");
        game.Until(() => PopupManager.Instance.CurrentPopup != null);
    });

    [Fact]
    public void A_player_whom_the_server_no_longer_knows_is_logged_in_anew_and_plays_on() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Expect("Unknown sender.");
        // Loading again is the visible sign of the new login, so the count is kept from before the
        // server forgets the player.
        var before = game.Loadings;

        // The server is stopped before its folder is deleted and started afterwards, so it comes
        // up without the player's data. The next move is the request that reveals this.
        game.StopServer();
        Directory.Delete(Folders.Server, recursive: true);
        game.StartServer();
        game.PlayBestMove();
        game.Until(() => game.Loadings > before);
        game.UntilLoaded();
        game.UntilBoard();

        // Read after the new login, because the new account has its own number of moves. A lower
        // number later proves that moves reach the server again.
        var moves = game.Server.ReadPlayer().Moves.Total;
        game.PlayBestMove();
        game.Until(() => game.Server.ReadPlayer().Moves.Total < moves);
    });
}
