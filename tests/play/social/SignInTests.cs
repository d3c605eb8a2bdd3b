/*
 * Plays sign-ins through the game's own windows and then checks the login type, the user id and
 * what the server has stored. Each test starts a PlayedGame inside Isolated.Run. Some sign in by
 * hand from the settings menu; others use LaunchSigningIn, which stores a login kind first so that
 * the window comes up during loading. Network faults are set before the request they should hit.
 * The waits on game.Loadings use a running count, so adding or removing a login shifts the numbers
 * after it.
 */
using Gemtide.Server;
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Gemtide.Play.Tests;

public sealed class SignInTests
{
    const string Window = "TestAccountWindow";

    [Fact]
    public void A_guest_cancels_at_no_cost_then_signs_in_keeps_everything_and_gets_the_prize_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            (player.Level, player.Stars) = (2, 31);
            // Puts the last offer decades back, so that its date can't hold back the connect popup
            // expected below.
            player.State<AccountsState>().LastOffer = DateTime.UnixEpoch;
        });
        game.Expect("Facebook login cancelled");
        var before = game.Server.ReadPlayer();
        game.ShowsPopup(PopupsNames.CONNECT_TO_FACEBOOK_POPUP);
        game.Picture("connect");
        game.Tap("panel/button");
        game.Shows(Window);
        game.Pass(0.5f);
        game.Tap("cancel");
        // The start counts as loading 1, and cancelling leads to loading 2, with the same guest as
        // before.
        game.Until(() => game.Loadings == 2, seconds: 2);
        game.UntilBoard();
        Assert.Equal((LoginType.Guest, before.Id), (GameManager.GetLoginType(), GameManager.GetUserId()));

        game.InMenu("open-settings", "sign-in");
        game.Shows(Window);
        game.Pass(60);
        // The player first confirms a name that looks like markup, and the window must stay open
        // for another try. The server has to end up with exactly "Coralie", so nothing of this
        // entry may survive.
        game.Type("<b>");
        game.Tap("confirm");
        game.Pass(0.3f);
        game.Picture("test-account");
        game.TypeInto("account-name", "Coralie");
        game.Tap("confirm");
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        game.Pass(2);
        game.Picture("sign-in-prize");
        // Logs in again while the prize popup is open and uncollected. The total below still has
        // to rise by 100,000 exactly once.
        game.Relogin();
        game.Pass(3);

        var after = game.Server.ReadPlayer();
        Assert.Equal((LoginType.Facebook, before.Id, 31, "Coralie"), (GameManager.GetLoginType(), after.Id, after.Stars, after.Name));
        Assert.Equal(before.Coins.Total + 100_000, after.Coins.Total);
        game.AssertCountersAgree();
        game.InMenu("open-settings");
        Assert.Null(game.Shown("sign-in"));
        game.Tap("back");
        game.Pass(0.3f);
        game.Tap("edit-profile");
        game.ShowsPopup(PopupsNames.EDIT_PROFILE_POPUP);
        Assert.NotNull(game.Shown("avatar-0/tick"));
        AssertNothingLeaked(game, LoginType.Facebook);
    });

    [Theory]
    [InlineData(LoginType.Google)]
    [InlineData(LoginType.Apple)]
    public void A_stored_kind_of_account_signs_in_through_the_same_window_which_a_relogin_closes(LoginType kind) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var guest = GameManager.GetUserId();
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, kind.ToString());
        // The first relogin leaves a window waiting for a name. The second must replace it, so a
        // single window is left to type into.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            GameManager.Instance.InvokeRelogin();
            game.Pass(1);
        }

        Assert.Single(Scene.FindAll<TestAccountWindow>());
        // The trailing return confirms the name without a tap on the button.
        game.Type("Coralie\r");
        game.Until(() => game.Loadings == 2);

        Assert.Equal((kind, guest, false), (GameManager.GetLoginType(), GameManager.GetUserId(), GameManager.GetUserData()!.isGuest));
        AssertNothingLeaked(game, kind);
    });

    [Fact]
    public void No_lost_answer_or_mistyped_name_opens_another_game_unasked_and_signing_out_leads_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            player.Level = 4;
            player.Moves.Set(7);
        });
        game.Expect("FacebookLogin:", "BaseLogin:", "HTTP ERROR");
        var player = GameManager.GetUserId();

        // The answer is lost, not the request, so the server may have tied the name to this player
        // already. The sign-in must still end with the same user id.
        game.Network.Next("login_by_facebook", Faults.Dropped);
        SignIn("Coralie");
        game.Until(() => game.Loadings == 2, seconds: 20);
        Assert.Equal((LoginType.Facebook, player), (GameManager.GetLoginType(), GameManager.GetUserId()));

        // Each path fails once during a relogin. Falling back to a guest or to another id would
        // show in the check after it.
        foreach (var path in new[] { "login_by_facebook", "finish_login" })
        {
            game.Network.Next(path, Faults.Status(500));
            game.Relogin();
            Assert.Equal((LoginType.Facebook, player), (GameManager.GetLoginType(), GameManager.GetUserId()));
        }

        game.InMenu("open-settings");
        game.Picture("settings-signed-in");
        game.Tap("sign-out");
        // Loading 1 is the start, 2 the sign-in and 3 and 4 the relogins of the loop, so signing
        // out is loading 5.
        game.Until(() => game.Loadings == 5);
        Assert.Equal((LoginType.Guest, player), (GameManager.GetLoginType(), GameManager.GetUserId()));

        // One letter differs from the first name, so this is another account. The game has to ask
        // before it opens that account, and Escape leaves the guest's game in place.
        SignIn("Coralle");
        game.Shows("OtherGameWindow");
        game.Pass(60);
        game.Picture("other-game");
        game.Strike(Key.Escape);
        game.Until(() => game.Loadings == 6);
        Assert.Equal((LoginType.Guest, player), (GameManager.GetLoginType(), GameManager.GetUserId()));

        // The first account still waits for an answer with its moves. That answer must not change the counters of the second account.
        game.Network.Always("update_moves", Faults.Late(9));
        game.Clock.Advance(TimeSpan.FromMinutes(3));
        SignIn("Coralle");
        game.Shows("OtherGameWindow");
        game.Pass(0.5f);
        game.Tap("open");
        game.Until(() => game.Loadings == 7);
        Assert.NotEqual(player, GameManager.GetUserId());
        game.CollectPrizes();
        // Ten seconds outlast the delay of nine, so the late answer has arrived before the counter
        // is read. The first account began with 7 moves, while the second must keep its 50.
        game.Pass(10);
        Assert.Equal(50, game.Counters.Moves);

        game.InMenu("open-settings", "sign-out");
        game.Picture("guests-game");
        game.Tap("open");
        game.Until(() => game.Loadings == 8);
        Assert.Equal((LoginType.Guest, player), (GameManager.GetLoginType(), GameManager.GetUserId()));

        // Stops after the confirming tap, because callers expect different results: a new loading
        // or the window about another game.
        void SignIn(string name)
        {
            game.UntilBoard();
            game.InMenu("open-settings", "sign-in");
            game.Shows(Window);
            game.Pass(0.5f);
            game.TypeInto("account-name", name);
            game.Tap("confirm");
        }
    });

    [Fact]
    public void A_server_that_never_lets_an_account_in_lets_the_player_in_as_a_guest() => Isolated.Run(() =>
    {
        // Every attempt fails, so repeating the request can't help and the guest login is the way
        // out.
        using var game = LaunchSigningIn(network => network.Always("login_by_facebook", Faults.Status(500)));
        game.Expect("FacebookLogin:", "HTTP ERROR");

        game.UntilLoaded();

        Assert.Equal(LoginType.Guest, GameManager.GetLoginType());
        Assert.Contains("guest", game.TextOf("SystemMessageViewPrefab/text"));
    });

    [Fact]
    public void A_login_that_never_ends_signs_nobody_out() => Isolated.Run(() =>
    {
        // A single 401 leaves the login hanging instead of failing. Loading goes on only when the
        // game gives up waiting, hence the 60 seconds.
        using var game = LaunchSigningIn(network => network.Next("login_by_facebook", Faults.Status(401)));
        game.Expect("HTTP ERROR", "The server never answered!");

        game.UntilLoaded(seconds: 60);

        Assert.Equal(LoginType.Facebook, GameManager.GetLoginType());
    });

    [Fact]
    public void A_design_that_comes_late_signs_nobody_out() => Isolated.Run(() =>
    {
        using var game = LaunchSigningIn(network => network.Always("design", Faults.Refused));
        game.Expect("design");
        game.Pass(60);
        game.Network.Heal();

        game.UntilLoaded();

        Assert.Equal(LoginType.Facebook, GameManager.GetLoginType());
        // A second request here would mean that the login was repeated while the game waited for
        // the design.
        Assert.Single(game.Network.To("login_by_facebook"));
    });

    /// <summary>
    /// The preference and the fault have to be in place before the name is typed, since that sends
    /// the login request. It returns while the game is still loading, so callers wait with
    /// UntilLoaded, and they also dispose of the game.
    /// </summary>
    static PlayedGame LaunchSigningIn(Action<FaultyNetwork> trouble)
    {
        var game = PlayedGame.Launch();
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, nameof(LoginType.Facebook));
        trouble(game.Network);
        game.Shows(Window);
        game.Type("Coralie\r");
        return game;
    }

    /// <summary>
    /// Searches the game's log together with the lines the server received. The token is rebuilt
    /// from the kind and the name "Coralie", so callers must have signed in under that name.
    /// </summary>
    static void AssertNothingLeaked(PlayedGame game, LoginType kind)
    {
        var lines = game.Log.Concat(game.Server.RemoteLog.Select(line => line.ToString())).ToList();
        // Proves that the login was logged at all; without such a line the search for secrets
        // would pass on an empty log.
        Assert.Contains(lines, line => line.Contains("id_token"));
        foreach (var secret in new[] { new TestAccount(kind, "Coralie").Token, ApplicationInfo.GetApplicationInfo().socket_guid! })
            Assert.DoesNotContain(lines, line => line.Contains(secret));
    }
}
