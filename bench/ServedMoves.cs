/*
 * Starts the real server, a bare listener and a separate database, then times one operation on
 * each in turn. The player is logged in and connected by web socket before the measurement, so
 * set-up stays out of it. Each move's answer contains the proposal for the next move, which makes
 * the requests a chain: the text in best must come from the latest answer. The yardstick is the
 * sum of an empty request and a database write, and a move may take five times as long.
 */
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Gemtide.Server;

namespace Gemtide.Bench;

/// <summary>
/// Measures how long the whole server takes for a move while all in-game events are running. Compares this with an empty HTTP request and
/// with one database write.
/// </summary>
public sealed class ServedMoves : Figure
{
    const int LevelWithAllEvents = 6;

    readonly HttpClient _http = new(new SocketsHttpHandler { UseProxy = false });

    public override IEnumerable<Row> Measure()
    {
        using var folder = new ScratchFolder();
        var options = new ServerOptions { DataFolder = folder.Path, ContentFolder = Folders.Shipped, Seed = 1 };
        var server = GameServer.StartAsync(options).Result;
        var bare = new WebListener(0, http => http.Response.SendJsonAsync("{}"), failure => Console.Error.WriteLine(failure));
        bare.StartAsync().Wait();
        using var database = new Database(Path.Combine(folder.Path, "bare.db"));
        // The timed update needs a row to change; on an empty table it would write nothing.
        database.Execute("INSERT INTO players VALUES (1, '', '')");

        var sender = LogIn(server);
        var socket = Listen(server, sender);
        // The move raises sent before the update in the same round stores it, so each update
        // writes a new value.
        var (best, sent) = (server.Ask("match_three_game/get_board").ToJsonString(), 0);
        var costs = Compare(
            () => best = Post(server.Address + BoardPlay.MovePath, MoveRequest(best, sender, ++sent)),
            () => Post($"{bare.Address}", "{}"),
            () => database.Execute("UPDATE players SET state = ?1", $"{sent}"));

        // Ends the endless receive loop that Listen started, before the server goes down.
        socket.Abort();
        server.DisposeAsync().AsTask().Wait();
        bare.DisposeAsync().AsTask().Wait();
        var (move, least) = (1000 * costs[0].Milliseconds, 1000 * (costs[1].Milliseconds + costs[2].Milliseconds));
        return [new Row("Server: a move over HTTP, all events counting", "µs", move, "an empty POST and a commit", least, 5)];
    }

    // Finds the server's proposal for the next move ("bestMove") in the answer's text. Parsing the whole answer would add the client's work
    // to the measurement.
    static string MoveRequest(string answer, string sender, int sent)
    {
        var (from, to) = (Cell("fromUI"), Cell("toUI"));
        return $$"""{"applicationInfo":{{sender}},"tse":{{sent}},"amountOfMoves":1,"fromCell":{{from}},"toCell":{{to}}}""";

        // Reads one digit for each coordinate, row first. With the key fromUI, the match starts at
        // its opening quote, the first digit is 10 characters on and the second 12, as in
        // "fromUI":[3,4]. This holds only while rows and columns stay below 10 and the JSON has no
        // spaces.
        string Cell(string key) => answer.IndexOf($"\"{key}\":[", StringComparison.Ordinal) is > 0 and var at
            ? $$"""{"rowIndex":{{answer[at + key.Length + 4]}},"colIndex":{{answer[at + key.Length + 6]}}}"""
            : throw new InvalidOperationException(answer);
    }

    static ClientWebSocket Listen(GameServer server, string sender)
    {
        var socket = new ClientWebSocket { Options = { Proxy = null } };
        socket.ConnectAsync(new Uri($"ws://{server.Address.Authority}/socket.io/"), default).Wait();
        var hello = Encoding.UTF8.GetBytes($$"""42["socket_connect",{"applicationInfo":{{sender}}}]""");
        socket.SendAsync(hello, WebSocketMessageType.Text, endOfMessage: true, default).Wait();
        // Moves are timed only once the server counts the player as connected.
        SpinWait.SpinUntil(() => server.IsConnected());
        // Reads and discards what the server sends, so that messages don't pile up unread during
        // the measurement.
        _ = Task.Run(async () =>
        {
            for (var buffer = new byte[8192]; ;)
                await socket.ReceiveAsync(buffer, default);
        });
        return socket;
    }

    /// <summary>
    /// Returns the JSON object that identifies the player in later requests. The socket_guid gets
    /// its quotes here, because a JsonNode string is formatted without them.
    /// </summary>
    string LogIn(GameServer server)
    {
        var issued = JsonNode.Parse(Post(server.Address + "login/login_as_guest", """{"mobileGuest":{"uid":"bench"}}"""))!;
        server.ChangePlayer(player =>
        {
            player.Level = LevelWithAllEvents;
            // Enough moves that the player doesn't run out while Compare repeats the request.
            player.Moves.Set(1_000_000);
        });
        server.Ask("login/finish_login");
        server.Ask("challenges/get_current_bar_task");

        // The mission and the challenge start so far below zero that they are never completed and go on counting.
        server.ChangePlayer(player => player.State<MissionState>().Progress = player.State<ChallengeState>().Progress = -1_000_000);
        return $$"""{"userGuid":{{issued["guid"]}},"socket_guid":"{{issued["socket_guid"]}}"}""";
    }

    /// <summary>
    /// Blocks until the whole body has been read, so the measured time covers the complete round
    /// trip.
    /// </summary>
    string Post(string address, string body) => _http.PostAsync(address, new StringContent(body)).Result.Content.ReadAsStringAsync().Result;
}
