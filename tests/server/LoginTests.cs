/*
 * Covers who a request belongs to and what the server does with requests and reports it can't take
 * at face value. Players are found by their device, and every later request carries the id and
 * secret from Sender, which a login replaces. Other tests send malformed bodies, oversized reports
 * and a broken content file, then look at the status, the stored records or the files on disk.
 * Where files or failures are read at the end, the server is disposed first.
 */
using System.Net;

namespace Gemtide.Server.Tests;

public sealed class LoginTests : ServerFixture
{
    [Fact]
    public async Task A_device_finds_its_own_player_after_a_restart()
    {
        var played = await PlayMatch();
        // A second device must get a new player, while the first device later gets its old one
        // with the same winnings and board.
        var stranger = await LogIn("another device");
        await Restart();

        var user = await LogIn();

        Assert.NotEqual((long)stranger["guid"]!, (long)user["guid"]!);
        Assert.Equal("true false", $"{Pick(stranger, "isNewUser")} {Pick(user, "isNewUser")}");
        Assert.Equal(Pick(played, "winnings"), Pick(user, "winnings"));
        Assert.Equal(Pick(played, "boardUI", "bestMove"), Pick(await Post("match_three_game/get_board"), "boardUI", "bestMove"));
    }

    [Theory]
    [InlineData("userGuid")]
    [InlineData("socket_guid")]
    public async Task A_sender_needs_id_and_secret_of_the_same_player(string borrowed)
    {
        // The login below gives Sender a new object, so the victim's fields stay available here.
        var victim = Sender;
        await LogIn("another device");
        // A JSON node can have only one parent, so the borrowed field has to be cloned before it
        // is put into another object.
        Sender[borrowed] = victim[borrowed]!.DeepClone();

        Assert.NotNull((await Post("match_three_game/get_board"))["error"]);
        await Connect();
        // A socket opened with the mixed identity must count for neither the sender nor the
        // victim.
        Assert.False(Server.IsConnected() || Server.IsConnected((long)victim["userGuid"]!));
    }

    /// <summary>
    /// A body that is a readable JSON object gets status 200 with an error inside, even if its
    /// command or fields make no sense. Broken JSON, an array and a text with half a surrogate pair
    /// get 400 without an error field.
    /// </summary>
    [Theory]
    [InlineData("login/login_as_guest", "{}", HttpStatusCode.OK)]
    [InlineData("login/login_as_guest", """{"mobileGuest":{"uid":7}}""", HttpStatusCode.OK)]
    [InlineData("login/finish_login", """{"applicationInfo":[]}""", HttpStatusCode.OK)]
    [InlineData("login/login_as_guest", """{"mobileGuest":{"uid":"\ud800"}}""", HttpStatusCode.BadRequest)]
    [InlineData("no/such_command", "{}", HttpStatusCode.OK)]
    [InlineData("match_three_game/move", """{"tse":""", HttpStatusCode.BadRequest)]
    [InlineData("match_three_game/move", "[]", HttpStatusCode.BadRequest)]
    public async Task Bad_requests_are_turned_down(string path, string body, HttpStatusCode status)
    {
        var answer = await SendRaw(path, body);

        Assert.Equal(status, answer.StatusCode);
        Assert.Equal(status == HttpStatusCode.OK, (await answer.Content.ReadAsStringAsync()).Contains("\"error\""));
    }

    [Fact]
    public async Task No_secret_reaches_the_disk()
    {
        var secret = (string)Sender["socket_guid"]!;
        await PlayMatch();
        await Post("player/log_debug", new { errorMsg = $"cannot read {secret} of {Device}", logLevel = 4 });
        await Post("player/client_events_by_mobile_uuid", new { events = new[] { new { name = "first_open", m_info = Device } } });
        // The server is stopped first, so that everything it still held is written and its files
        // can be read.
        await Server.DisposeAsync();

        var stored = string.Concat(Directory.GetFiles(DataFolder).Select(File.ReadAllText));

        // These two show that both reports were really stored. Without them, the absence of the
        // secrets would prove nothing.
        Assert.Contains("cannot read *** of ***", stored);
        Assert.Contains("first_open", stored);
        Assert.DoesNotContain(secret, stored);
        Assert.DoesNotContain(Device, stored);
    }

    [Fact]
    public async Task Reports_are_kept_as_plain_data_and_bounded()
    {
        // The quote would end an SQL text if the message were pasted into a statement. The long
        // tail checks that messages are cut, to at most 10,000 characters.
        await Post("player/log_debug_before_login", new { errorMsg = "'); DROP TABLE players; --" + new string('x', 100_000) });
        await Post("player/client_events", new { events = Enumerable.Range(0, 900).Select(value => new { name = "early", value }) });
        await Post("player/client_events", new { events = Enumerable.Range(0, 900).Select(value => new { name = "late", value }) });

        Assert.StartsWith("'); DROP", Assert.Single(Server.RemoteLog).Message);
        Assert.InRange(Server.RemoteLog[0].Message.Length, 100, 10_000);
        // Together 1800 events are sent, so the upper bound of 1799 demands that some are dropped.
        // The last one kept must be the newest, with value 899.
        Assert.InRange(Server.ClientEvents.Count, 900, 1799);
        Assert.Equal(new ClientEvent(Server.ReadPlayer().Id, "late", null, null, null, 899), Server.ClientEvents[^1]);
    }

    [Fact]
    public async Task A_mistake_in_the_tuning_is_reported_with_its_file()
    {
        WriteContent("server/cast.json", """{ "avatrs": {} }""");
        await Restart();

        // The server starts in spite of the misspelt entry. Only the request fails, and the
        // reported failure names both the file and the entry.
        Assert.Equal(HttpStatusCode.InternalServerError, (await SendRaw("login/finish_login", Request())).StatusCode);
        await Server.DisposeAsync();
        Assert.Matches("cast.json.*avatrs", Assert.Single(Failures).Message);
        Failures.Clear();
    }
}
