/*
 * Checks how the game's requests and its socket behave when the server fails, stalls or answers
 * nonsense. A request test starts a PlayedGame, plans faults for a path in its Network, sends
 * through HttpProvider and lets game time pass. It then compares the recorded attempts, the
 * notices to the player and what the callers heard. Faults must be planned before the request is
 * sent, because they apply to attempts that come after.
 */
namespace Gemtide.Play.Tests;

public class RequestTests
{
    const string Probe = "probe";
    /// <summary>
    /// These are constants because the attribute InlineData below accepts nothing else.
    /// </summary>
    const HttpRequestType Regular = HttpRequestType.Regular;
    const HttpRequestType Cached = HttpRequestType.Cached;

    /// <summary>
    /// The list Tries says what happens to each attempt of a request. The text Expected has three parts: the seconds at which attempts are
    /// sent | the notices to the player | what the caller gets.
    /// </summary>
    static readonly (HttpRequestType Type, Fault[] Tries, string Expected)[] Plans =
    [
        (Regular, [Faults.Silence], "0 | ConnectionLost | ErrorNotFound at 10"),
        (Regular, [Faults.Status(400), Faults.Status(404), Faults.Status(418)], "0 4 8 | SlowConnection ConnectionLost | 418 at 8"),
        (Regular, [.. Enumerable.Repeat(Faults.Status(503), 7), Ok()], "0 0 0 0 1 2 4 8 | SlowConnection | answer at 8"),
        (Regular, [Faults.Status(555)], "0 | ConnectionLost | DeprecatedAppVersion at 0"),
        (Regular, [Faults.Status(401)], "0 |  | "),
        (Regular, [Faults.Answer("OK")], "0 |  | nothing at 0"),
        (Regular, [Faults.Answer("""{"error":""")], "0 | ConnectionLost | 0 at 0"),
        (Cached, [.. Enumerable.Repeat(Faults.Silence, 4)], "0 5 10 15 | SlowConnection ConnectionLost | ErrorNotFound at 20"),
        (Cached, [Faults.Status(500)], "0 | ConnectionLost | InternalServerError at 0"),
        (Cached, [Ok(after: 3)], "0 | SlowConnection | answer at 3"),
        (Cached, [Ok(after: 8), Ok(after: 1)], "0 5 | SlowConnection ConnectionLost | answer at 6"),
        (Cached, [Ok(after: 8), Faults.Status(500)], "0 5 | SlowConnection ConnectionLost | InternalServerError at 5, answer at 8"),
    ];

    [Fact]
    public void Repeated_requests_notices_and_results_fit_what_the_server_does() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("HTTP ERROR", "Error parsing JSON", "JsonSerializationException");
        foreach (var (type, tries, expected) in Plans)
        {
            // All plans share one game, so what the previous plan left behind has to go before the
            // next one starts.
            HttpProvider.KillPopups();
            game.Notices.Clear();
            game.Network.Requests.Clear();
            game.Network.Next(Probe, tries);
            var start = Time.UnscaledNow;
            List<string> heard = [];

            HttpProvider.PostData<EmptyRequest>(Probe, null, type)
                .OnResultReceived((answer, error) =>
                    heard.Add($"{error?.code.ToString() ?? (answer == null ? "nothing" : "answer")} at {Since(Time.UnscaledNow)}"))
                .Send();
            // The longest plan, four silent attempts of 5 seconds, ends at second 20, so 22
            // seconds leave room for its result.
            game.Pass(22);

            var sent = game.Network.To(Probe);
            var times = string.Join(' ', sent.Select(request => Since(request.At)));
            Assert.Equal(expected, $"{times} | {string.Join(' ', game.Notices)} | {string.Join(", ", heard)}");
            // The server recognises a repeat by the time of sending, so all attempts of one
            // request must carry the same body.
            Assert.Single(sent.DistinctBy(request => request.Body));
            Assert.False(HttpProvider.IsRequestInQueue(Probe));

            // Cuts to whole seconds but forgives 0.3 seconds of earliness: 4.8 gives 5, and so
            // does 5.6.
            int Since(float moment) => (int)(moment - start + 0.3f);
        }
    });

    [Fact]
    public void A_second_caller_joins_the_request_in_flight_and_no_answer_changes_who_the_player_is() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Network.Next(Probe, Faults.Answer("""{"applicationInfo":{"userGuid":666}}"""));
        // The callers add different amounts, so 11 shows that both were told, while 1 or 10 would
        // mean that one was left out.
        var answers = 0;

        HttpProvider.PostData<EmptyRequest>(Probe, null).OnResultReceived((_, _) => answers += 1).Send();
        HttpProvider.PostData<EmptyRequest>(Probe, null).OnResultReceived((_, _) => answers += 10).Send();
        game.Pass(1);

        Assert.Equal((11, 1), (answers, game.Network.To(Probe).Count));
        Assert.Equal(GameManager.GetUserId(), ApplicationInfo.GetApplicationInfo().userGuid);
    });

    /// <summary>
    /// At 1.5 seconds both requests still have attempts ahead: by the plans above, the next one is
    /// due near second 2 for Regular with 503 and near second 5 for Cached in silence. The relogin
    /// must cancel these and give the caller one ErrorNotFound.
    /// </summary>
    [Theory]
    [InlineData(Regular, 503)]
    [InlineData(Cached, 0)]
    public void After_a_relogin_earlier_requests_are_not_repeated(HttpRequestType type, int status) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("HTTP ERROR");
        game.Network.Always(Probe, status == 0 ? Faults.Silence : Faults.Status(status));
        List<string> heard = [];
        HttpProvider.PostData<EmptyRequest>(Probe, null, type).OnResultReceived((_, error) => heard.Add($"{error?.code}")).Send();
        game.Pass(1.5f);
        var sent = game.Network.To(Probe).Count;

        GameManager.Instance.InvokeRelogin();
        game.Pass(22);

        Assert.Equal(["ErrorNotFound"], heard);
        Assert.Equal(sent, game.Network.To(Probe).Count);
    });

    [Fact]
    public void A_remote_log_that_fails_tells_the_player_nothing_and_causes_no_further_logs() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Error parsing JSON", "VexoLog:", "lost");
        // Lets the log lines of the start go out first, so that they don't use up the three faults
        // or add to the count.
        game.Pass(5);
        game.Network.Requests.Clear();
        game.Network.Next("log_debug", Faults.Answer("<cut"), Faults.Refused, Faults.Status(500));

        for (var line = 0; line < 3; line++)
            VexoLog.LogError("lost");
        game.Pass(20);

        // Three lines make three requests. A fourth would mean that a failed log was repeated or
        // was itself logged remotely.
        Assert.Equal(3, game.Network.To("log_debug").Count);
        Assert.Empty(game.Notices);
    });

    [Fact]
    public void A_ping_is_answered_repeats_at_its_time_out_and_is_never_in_flight_twice() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();

        // The second call comes while the first ping is still unanswered, so it must not send
        // another.
        SocketProvider.Ping();
        SocketProvider.Ping();
        game.Pass(9);

        Assert.Equal(3, game.Log.Count(line => line.Contains("CMD: ping")));
        game.Until(() => game.Log.Count(line => line == "Ping") >= 3);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_socket_whose_announcement_fails_comes_back_once_the_server_can_write() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("readonly database");
        game.StopServer();
        game.StartServer();
        // SQLite now refuses to write, which makes the socket's announcement fail. This must
        // follow StartServer, because the restarted server has a new database connection, and must
        // precede the next frame, in which the game could announce itself.
        game.Server.Api.Database.Execute("PRAGMA query_only = ON");
        game.Until(() => game.Errors.Any(error => error.Contains("SocketConnection.Handle")));

        game.Server.Api.Database.Execute("PRAGMA query_only = OFF");
        game.Until(() => game.Server.IsConnected());
    });

    /// <summary>
    /// Answers with an empty object after so many seconds. With 8, a Cached request is repeated at
    /// second 5, before this answer arrives.
    /// </summary>
    static Fault Ok(double after = 0) => async (ask, timeOut) =>
    {
        await Until.Passed(after * 1000, timeOut);
        return await Faults.Answer("{}")(ask, timeOut);
    };
}
