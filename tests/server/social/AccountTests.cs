/*
 * Tests how accounts are tied to players. SignIn sends a token with its hash as the id, takes over
 * the identity that the server issues and finishes the login, so later requests act as that
 * player. The tests use this to check which player an account opens, what proof it needs and how
 * often a guest is asked to sign in.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class AccountTests : ServerFixture
{
    const string SignInPath = "login/login_by_facebook", Collect = "login/collect_facebook_login_prize";

    static readonly string Token = new('a', 64), OtherToken = new('b', 64);

    [Fact]
    public async Task An_account_joins_its_first_guest_and_then_opens_only_that_player()
    {
        var first = Server.ReadPlayer().Id;
        await AssertRefused(Collect);
        Assert.Equal($"{first} \"Coralie\" false", Pick(await SignIn(Token), "guid", "playerData.name", "isGuest"));

        // The prize is larger on later islands, like all prizes of coins.
        Server.ChangePlayer(player => (player.Level, player.Coins) = (8, new Tally()));
        await Post(Collect);
        // The coins were emptied just before, so the total is exactly the prize.
        Assert.Equal(600_000, Server.ReadPlayer().Coins.Total);
        await AssertRefused(Collect);

        // The guest can still log in by the device id. Signing in with another token leads to another player.
        Assert.Equal($"{first} []", Pick(await LogIn(), "guid", "loginPrizes.facebookLoginPrizes"));
        Assert.NotEqual(first, (long)(await SignIn(OtherToken))["guid"]!);

        var stranger = (long)(await LogIn("another-device"))["guid"]!;
        await Restart();
        Assert.Equal($"{first} false", Pick(await SignIn(Token), "guid", "isAvailableToCollectFacebookLoginPrize"));
        // The stranger logged in by device only, so no account may be tied to that player, even
        // after the restart.
        Assert.Empty(Server.ReadPlayer(stranger).State<AccountsState>().Kinds);
    }

    [Fact]
    public async Task A_claimed_id_opens_nothing_without_its_proof()
    {
        var guest = Server.ReadPlayer().Id;
        Sender["socket_guid"] = Guid.NewGuid().ToString();
        // The sender no longer holds the guest's own socket_guid, so the account must not join
        // that guest.
        Assert.NotEqual(guest, (long)(await SignIn(Token))["guid"]!);

        var id = Wire.Hash(Token);
        // The id is the hash of the token. No token, an empty one, the id itself and another token
        // all fail to match it, with each of the three sign-in commands.
        foreach (var id_token in new[] { null, "", id, OtherToken })
        {
            await AssertRefused(SignInPath, new { facebookProfile = new { id, id_token } });
            await AssertRefused("login/loginByGoogle", new { google_data = new { id, id_token } });
            await AssertRefused("login/login_by_apple", new { appleData = new { appleID = id, id_token } });
        }
    }

    [Fact]
    public async Task A_guest_is_asked_to_sign_in_only_now_and_then()
    {
        async Task<bool> IsAsked() => Pick(await LogIn(), "popupsFlowSettings.loginPopups").Contains("ConnectToFacebook");
        Server.ChangePlayer(player => player.Level = 2);
        Assert.False(await IsAsked());

        Clock.Now += TimeSpan.FromDays(Numbers<AccountNumbers>("accounts").DaysBetweenOffers);

        // The tuple is filled from left to right: the first login after the pause asks, and the
        // second one right after it doesn't.
        Assert.Equal((true, false), (await IsAsked(), await IsAsked()));
    }

    async Task<JsonNode> SignIn(string token)
    {
        var facebookProfile = new { id = Wire.Hash(token), id_token = token, first_name = "Coralie" };
        var issued = await Post(SignInPath, new { facebookProfile });
        // From here on, requests are sent as the player that the account opened, including
        // finish_login below.
        Sender = new JsonObject { ["userGuid"] = (long)issued["guid"]!, ["socket_guid"] = (string?)issued["socket_guid"] };
        return (await Post("login/finish_login"))["user"]!;
    }
}
