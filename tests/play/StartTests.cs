/*
 * Plays the start of the game and its later logins against a real server, with faults in between:
 * lost or garbled answers, a stopped server, a folder that can't be written, a long absence. Tests
 * that disturb the start itself use Launch, plan their faults before the first frame and then call
 * UntilLoaded; the others begin with a loaded game. The checks compare what the game shows with
 * what the server has stored, and count logins, loadings and requests to detect work done twice.
 * Pushed, at the end, does the same for messages over the socket.
 */
using Gemtide.Server;
using Newtonsoft.Json;
using Vexo.Services;
using Zentro;

namespace Gemtide.Play.Tests;

public class StartTests
{
    [Fact]
    public void A_second_start_finds_the_same_player_and_no_file_or_log_holds_a_login_secret()
    {
        // The folder has to outlive both processes below, since finding it again is what makes the
        // second one a restart.
        using var folder = new ScratchFolder();
        var home = folder.Path;

        var firstLog = Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: home);
            game.Expect("JsonReaderException", "GuestLogin:");
            Assert.True(GameManager.GetUserData()!.isNewUser);
            // This amount doesn't fit into 32 bits, so it also shows that coins survive storage
            // and login as a 64-bit number.
            game.Server.ChangePlayer(player => player.Coins.Set(5_000_000_123));
            Assert.Empty(game.Errors);
        });

        Isolated.Run(() =>
        {
            using var game = PlayedGame.Launch(home: home);
            game.Expect("JsonReaderException", "GuestLogin:");
            // The extra bracket makes the login's answer unreadable, so the game logs a parsing
            // error at the point where a secret could slip into the log. The next attempt gets an
            // intact answer.
            game.Network.Next("login_as_guest", Faults.Changed(text => text + "]"));
            game.UntilLoaded();
            // Writes the settings out now, so that the search through the files below covers their
            // latest contents.
            Settings.Save();
            Assert.Equal(5_000_000_123, DataLayer.Instance.Winnings!.vexoCoins);

            var sent = game.Network.Requests.Where(request => request.Path.Contains("log_debug"));
            var written = string.Concat(
            [
                firstLog,
                .. game.Log,
                .. sent.Select(request => Json.Read<KibanaLogData>(request.Body).trcString),
                .. Directory.GetFiles(home, "*", SearchOption.AllDirectories).Select(File.ReadAllText),
            ]);
            // Proves that the parsing error was really logged. Without it, the two checks below
            // could pass because nothing had been written.
            Assert.Contains("Error parsing JSON", written);
            Assert.DoesNotContain(Device.Id, written);
            Assert.DoesNotContain(ConstStoredPrefs.GetString(ConstStoredPrefs.GUEST_SOCKET_GUID)!, written);
        });
    }

    [Fact]
    public void The_game_knows_every_field_of_its_login() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 8);
        // Collects the path of each field that the server sends and LoginCompletedData lacks. The
        // reverse, a field that the server leaves out, isn't noticed here.
        List<string> unknown = [];
        var strict = new JsonSerializerSettings
        {
            MissingMemberHandling = MissingMemberHandling.Error,
            Error = (_, fault) =>
            {
                unknown.Add(fault.ErrorContext.Path);
                // Marking the fault as handled lets the reader go on, so one run lists all unknown
                // fields instead of stopping at the first.
                fault.ErrorContext.Handled = true;
            },
        };
        JsonConvert.DeserializeObject<LoginCompletedData>(game.Server.Ask("login/finish_login").ToJsonString(), strict);
        Assert.Empty(unknown);
    });

    [Fact]
    public void The_start_asks_in_order_and_its_early_log_lines_reach_the_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();

        // Remote log lines are left out because they would shift the positions that are checked
        // below.
        var asked = game.Network.Requests.Select(request => request.Path).Where(path => !path.Contains("log_debug")).ToList();
        Assert.Equal($"/gtid/Production/{Device.Version}/config.xml", asked[0]);
        Assert.Equal(GameManager.GetAppResourceURL(), new Uri(game.Server.Address, asked[1]).ToString());
        Assert.Equal("/login/login_as_guest", asked[2]);
        // A line without a player id was sent before the login, so this finds one from the
        // earliest part of the start.
        Assert.Contains(game.Server.RemoteLog, line => line is { PlayerId: null, Level: 2 } && line.Trace.Contains("CurrentEnvironment"));
        Assert.Null(Scene.Find<Init>());
        Assert.Empty(game.Notices);
    });

    [Fact]
    public void On_a_machine_with_slow_frames_the_board_still_follows_the_loader_at_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();

        // Counts frames instead of calling UntilLoaded, which would run as many as the game needs.
        // The clock gains 30 extra milliseconds per frame, 900 in all, and the board must be
        // playable by then.
        for (var frame = 0; frame < 30; frame++)
        {
            game.Clock.Advance(TimeSpan.FromMilliseconds(30));
            game.Step();
        }

        Assert.Contains(game.Log, line => line.StartsWith("Playable after"));
    });

    /// <summary>
    /// Attributes can't hold a Fault, so a word stands for it and the switch below translates it.
    /// Any text that isn't such a word, like "OK" or the HTML page, becomes the body of the answer.
    /// A null notice means that the player must be told nothing.
    /// </summary>
    [Theory]
    [InlineData("config.xml", "refused", ConnectionNotice.ConnectionLost)]
    [InlineData("config.xml", "silence", ConnectionNotice.SlowConnection)]
    [InlineData("config.xml", "cut", ConnectionNotice.ConnectionLost)]
    [InlineData("config.xml", "<html><body>Hotel network: please sign in</body></html>", ConnectionNotice.ConnectionLost)]
    [InlineData("design", "cut", ConnectionNotice.ConnectionLost)]
    [InlineData("design", """{"managerDesignEngine":{}}""", ConnectionNotice.ConnectionLost)]
    [InlineData("design", """{"managerAssetsBundle":{}}""", ConnectionNotice.ConnectionLost)]
    [InlineData("login_as_guest", "silence", ConnectionNotice.ConnectionLost)]
    [InlineData("login_as_guest", "dropped", ConnectionNotice.ConnectionLost)]
    [InlineData("login_as_guest", "503", ConnectionNotice.SlowConnection)]
    [InlineData("login_as_guest", "401", null)]
    [InlineData("login_as_guest", "OK", null)]
    [InlineData("login_as_guest", """{"hello":"world"}""", null)]
    [InlineData("finish_login", "late", ConnectionNotice.SlowConnection)]
    [InlineData("finish_login", "cut", ConnectionNotice.ConnectionLost)]
    [InlineData("finish_login", """{"error":"not today"}""", null)]
    [InlineData("finish_login", """{"user":{"guid":7}}""", null)]
    [InlineData("get_board", """{"hello":"world"}""", null)]
    public void The_start_recovers_from_a_fault_by_itself_and_logs_in_once(string path, string fault, ConnectionNotice? notice)
    {
        var expected = $"{notice}";
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Launch(player => player.Coins.Set(777));
            game.Expect("Login:", "ConfigurationProvider:", "config.xml", "GameManager:",
                "no design record", "HTTP ERROR", "Newtonsoft.Json", "OnReceivedBoardData");
            var logins = 0;
            // Launch hasn't run a frame yet, so this handler is in place before the first login.
            VexoEventSystem.AppEvents.LoginCompleted += () => logins++;
            game.Network.Next(path, fault switch
            {
                "refused" => Faults.Refused,
                "silence" => Faults.Silence,
                "dropped" => Faults.Dropped,
                "cut" => Faults.Cut,
                "late" => Faults.Late(7),
                "401" or "503" => Faults.Status(int.Parse(fault)),
                _ => Faults.Answer(fault),
            });

            game.UntilLoaded();
            game.UntilBoard();
            // Gives late answers and needless repeats time to arrive, so that a second login would
            // show up in the counts.
            game.Pass(25);

            // The 777 coins were set before the start, so they prove that the game ended up with
            // the prepared player and not with data from a faulty answer.
            Assert.Equal((1, 1, 777), (logins, game.Loadings, DataLayer.Instance.Winnings!.vexoCoins));
            Assert.NotNull(GameManager.GetManagerSettingsEngine());
            // The first request met the fault and the second succeeded. The login that prepares
            // the player has its own HTTP client and isn't counted.
            Assert.Equal(2, game.Network.To(path).Count);
            // The cast to a nullable type matters: without it, an empty list would give the enum's
            // zero value instead of null, which prints as an empty text like the expected one.
            Assert.Equal(expected, $"{game.Notices.Cast<ConnectionNotice?>().FirstOrDefault()}");
        });
    }

    [Fact]
    public void A_server_that_is_down_at_the_login_is_asked_every_five_seconds() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("Failed downloading", "OnFailedDownloading", "Login:", "VexoLog:");
        // The configuration is let through first, so that the login is what fails and not an
        // earlier download.
        game.Until(() => GameManager.HasConfiguration);
        game.Network.Always("", Faults.Refused);

        game.Shows("ConnectionLostMessageViewPrefab");
        game.Pass(1);
        game.Picture("loader-offline");
        game.Pass(55);
        // About 56 seconds at one attempt per five seconds make 11 or 12, and the range leaves
        // some room on both sides.
        Assert.InRange(game.Network.To("login_as_guest").Count, 8, 13);
        // Limits all requests together, so that no other part of the game floods a server that is
        // down.
        Assert.InRange(game.Network.Requests.Count, 0, 100);

        game.Network.Heal();
        game.UntilLoaded(seconds: 8);
    });

    [Fact]
    public void If_the_players_folder_cannot_be_used_the_game_says_so_and_starts_once_it_can() => Isolated.Run(() =>
    {
        using var home = new ScratchFolder();
        var folder = Path.Combine(home.Path, "server");
        // A file that has the name of the server's data folder prevents that folder from being
        // created. Deleting the file later removes the obstacle without a restart.
        File.WriteAllText(folder, "");
        using var game = PlayedGame.Launch(home: home.Path);
        game.Expect("can't keep your game", "<<< HTTP ERROR <<<", "GuestLogin:", "SendClientEventCommand:", "OnResult", "device.key");

        game.Shows("SystemMessageViewPrefab");
        game.Pass(1);
        game.Picture("folder-closed");
        Assert.Contains(folder, game.TextOf("SystemMessageViewPrefab/text"));
        game.Pass(20);
        Assert.Null(game.Shown("ConnectionLostMessageViewPrefab"));
        // The game keeps trying during the 20 seconds, yet the server must report the failure once
        // and not at each attempt.
        Assert.Single(game.Errors, error => error.Contains("in the server"));

        File.Delete(folder);
        game.UntilLoaded(seconds: 8);
    });

    [Fact]
    public void A_move_that_cannot_be_saved_tells_the_player_why() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("can't keep your game", "<<< HTTP ERROR <<<", "MatchManager:");
        // Swapping the two cells of column 2 brings the single r down beside the other two, so the
        // second row becomes "rrr" and the move is valid.
        game.SetBoard("..r", "rr.");
        game.Server.Api.Database.Execute("PRAGMA query_only = ON");
        game.Swap(new int2(2, 1), new int2(2, 0));

        game.Shows("SystemMessageViewPrefab");
        Assert.Contains("readonly database", game.TextOf("SystemMessageViewPrefab/text"));
    });

    [Fact]
    public void After_a_long_absence_the_game_logs_in_again_and_ignores_answers_to_earlier_logins() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(1));
        game.Expect("NO ONE handled");
        // The limit is in minutes, so the two absences below end 6 seconds before it and 6 seconds
        // after it.
        var limit = GameManager.GetAppIdleTimeToRelogin();
        Away(limit - 0.1);
        Assert.True(GameManager.IsConnected());

        // Holds back the answer to the first relogin for 4 seconds. A second relogin starts after
        // 1 second, when the player has 2 coins, so two answers are under way.
        game.Network.Next("finish_login", Faults.Late(4));
        Away(limit + 0.1);
        Assert.NotNull(game.Shown("start/loader"));
        game.Pass(1);
        game.Server.ChangePlayer(player => player.Coins.Set(2));
        GameManager.Instance.InvokeRelogin();
        game.UntilLoaded();
        // Long enough for the delayed answer to arrive after the newer one. It must change
        // nothing: the coins stay at 2, and the loadings are the start plus one for both relogins.
        game.Pass(6);

        Assert.Equal((2, 2), (game.Loadings, DataLayer.Instance.Winnings!.vexoCoins));
        Assert.Equal([10], Pushed(game, () => game.Server.PushReward(Gift.Coins, 10)));

        // Moves the clock while the game has no focus and runs no frame, so the game sees the
        // whole absence as one leap when it returns.
        void Away(double minutes)
        {
            game.Focus(false);
            game.Clock.Advance(TimeSpan.FromMinutes(minutes));
            game.Focus(true);
        }
    });

    [Fact]
    public void A_login_while_the_loader_waits_for_the_board_starts_the_loader_again() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // The board takes 2 seconds and the relogin comes 0.5 seconds after the awaited log line,
        // so the loader is still waiting for the board at that moment. The interrupted loading
        // must not be counted.
        game.Network.Next("get_board", Faults.Late(2));
        game.Until(() => game.Log.Any(line => line.Contains("IAP READY!")));
        game.Pass(0.5f);

        GameManager.Instance.InvokeRelogin();
        game.UntilLoaded();

        Assert.Equal(1, game.Loadings);
    });

    [Fact]
    public void A_restart_of_the_server_loses_neither_a_request_nor_a_push() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Failed downloading", "OnFailedDownloading", "VexoLog:", "NO ONE handled", "[CP] Could not download");
        game.StopServer();
        var request = HttpProvider.PostData<ConvertableObject>(HttpAPICommands.UPDATE_MOVES, null, HttpRequestType.Cached);
        request.Send();
        game.Pass(7);
        Assert.Equal([ConnectionNotice.SlowConnection, ConnectionNotice.ConnectionLost], game.Notices);

        game.StartServer();
        // The push is made before the game has run a frame with the new server, so it has to be
        // kept until the socket is back.
        Assert.Equal([10], Pushed(game, () => game.Server.PushReward(Gift.Coins, 10)));
        // The pattern also demands that a result exists, so it doesn't match while the request is
        // still unanswered.
        game.Until(() => request.result is { error: null });
        Assert.Equal(1, game.Loadings);
    });

    [Fact]
    public void A_socket_that_breaks_before_it_is_announced_is_replaced_without_a_warning() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("NO ONE handled");

        // The socket opens and breaks between two frames, before the game can tell the server whose socket it is.
        game.Until(HasNamelessSocket);
        game.StopServer();
        game.StartServer();
        game.Until(() => game.Server.IsConnected());
        Assert.Contains(game.Log, line => line.Contains("socket_connect was not sent"));

        Assert.Equal([10], Pushed(game, () => game.Server.PushReward(Gift.Coins, 10)));
        Assert.Empty(game.Warnings);

        // Finishes the real work before asking, so that a socket opened during the last frame is
        // noticed before the next frame can announce it. Id 0 finds a socket that has no player
        // yet.
        bool HasNamelessSocket()
        {
            game.WaitForRealWork();
            return game.Server.IsConnected(id: 0);
        }
    });

    [Fact]
    public void The_game_waits_for_a_design_that_comes_after_the_login() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(server: options => options with { NewPlayersGetTutorial = true });
        // The design arrives after the login has been answered. Whatever reads it too early would
        // log an error, which the check at the end would find.
        game.Network.Next("design", Faults.Late(4));

        game.UntilLoaded();

        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_move_counts_once_although_the_server_restarts_before_it_answers() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(20));
        game.Expect("Failed downloading", "OnFailedDownloading", "VexoLog:");
        game.SetBoard("..r", "rr.");
        // The server plays the move but its answer is lost, so the game can't know that the move
        // counted and has to send it again.
        game.Network.Next("game/move", Faults.Dropped);
        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Until(() => game.Server.ReadPlayer().Moves.Total != 20);
        // The state after the first sending is the measure for the rest: two more sendings, one of
        // them to a restarted server, must change neither board nor moves.
        var played = game.Server.ReadPlayer();

        game.StopServer();
        game.Shows("SlowConnectionMessageViewPrefab", seconds: 3);
        game.Shows("ConnectionLostMessageViewPrefab", seconds: 4);
        game.Pass(0.5f);
        game.Picture("connection-lost");
        game.StartServer();
        game.Until(() => game.Gameplay.IsReadyForMove && DataLayer.Instance.Winnings!.vexoCoins == played.Coins.Total);

        Assert.Equal(played.Board, game.ShownBoard());
        Assert.Equal(played.Board, game.Server.ReadPlayer().Board);
        Assert.Equal(played.Moves.Total, game.Server.ReadPlayer().Moves.Total);
        Assert.Equal(3, game.Network.To("game/move").Count);
    });

    /// <summary>
    /// Returns the amounts of all rewards that the game hears of after the push. The handler is
    /// added first, so that a quick message isn't missed, and 5 more seconds pass after the first
    /// message to catch a second delivery. One push of 10 therefore gives [10], and a repeated one
    /// would give [10, 10].
    /// </summary>
    static List<long> Pushed(PlayedGame game, Action push)
    {
        List<long> amounts = [];
        SocketProvider.socketDelegates[(int)SocketDelegateEnum.READ_MULTIPLE_MESSAGES] += (record, _) =>
            amounts.AddRange(((MultipleMessageSocketResponse)record!).readMessagesResult!.Select(message => message.amount));
        push();
        game.Until(() => amounts.Count > 0);
        game.Pass(5);
        return amounts;
    }
}
