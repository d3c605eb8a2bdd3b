using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Threading.Channels;
using Gemtide.Server.Rules;
using SocketIOClient;

namespace Gemtide.Server.Tests;

/// <summary>A real server with a folder of its own, and a guest who is logged in over HTTP.</summary>
public abstract class ServerFixture : IAsyncLifetime
{
    protected const string Device = "device-4f1c9a7e";

    readonly string _folder = Directory.CreateTempSubdirectory("gemtide-server-").FullName;
    readonly List<IDisposable> _sockets = [];
    readonly Channel<JsonNode> _pushes = Channel.CreateUnbounded<JsonNode>();
    long _lastSendTime;

    protected HttpClient Http { get; } = new();
    protected HandClock Clock { get; } = new();
    protected List<Exception> Failures { get; } = [];
    protected GameServer Server { get; private set; } = null!;
    protected JsonNode Sender { get; set; } = new JsonObject();
    protected string DataFolder => Path.Combine(_folder, "data");
    protected string ContentFolder => Path.Combine(_folder, "content");

    /// <summary>Whether attack and steal packs drop and the player is raided, as in the real game.</summary>
    protected virtual bool HasRaids => false;

    public async ValueTask InitializeAsync()
    {
        foreach (var file in Directory.GetFiles(Boards.Content, "*.json", SearchOption.AllDirectories))
            WriteContent(Path.GetRelativePath(Boards.Content, file), File.ReadAllText(file));
        await Restart();
        await LogIn();
    }

    public async ValueTask DisposeAsync()
    {
        await Server.DisposeAsync();
        _sockets.ForEach(socket => socket.Dispose());
        Http.Dispose();
        Directory.Delete(_folder, recursive: true);
        Assert.Empty(Failures);
    }

    /// <summary>Lets a test class change the content that the server reads.</summary>
    protected virtual void EditContent(string file, JsonObject json)
    {
    }

    protected T State<T>() where T : class => Server.ReadPlayer().State<T>();

    protected T Numbers<T>(string file) => new ContentFiles(ContentFolder, EditContent).Numbers<T>(file);

    /// <summary>Takes the pushes of one name out of the outbox, where they wait as long as no socket is connected.</summary>
    protected List<JsonObject> TakePushes(string name = "read_multiple_message")
    {
        var taken = Server.ReadPlayer().Outbox.Where(push => push.Name == name).Select(push => push.Data).ToList();
        Server.ChangePlayer(player => player.Outbox.RemoveAll(push => push.Name == name));
        return taken;
    }

    /// <summary>Sends a command that must be refused and must leave the player unchanged.</summary>
    protected async Task<JsonNode> AssertRefused(string path, object? fields = null)
    {
        var before = JsonSerializer.Serialize(Server.ReadPlayer());
        var answer = await Post(path, fields);
        Assert.NotNull(answer["error"]);
        Assert.Equal(before, JsonSerializer.Serialize(Server.ReadPlayer()));
        return answer;
    }

    protected void WriteContent(string name, string text)
    {
        var path = Path.Combine(ContentFolder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    protected async Task Restart(Func<ServerOptions, ServerOptions>? change = null)
    {
        if (Server is not null)
            await Server.DisposeAsync();
        var options = new ServerOptions
        {
            DataFolder = DataFolder,
            ContentFolder = ContentFolder,
            Time = Clock,
            Seed = 7,
            OnFailure = Failures.Add,
            EditContent = HasRaids ? EditContent : Testing.Peace.Keep + (Action<string, JsonObject>)EditContent,
        };
        Server = await GameServer.StartAsync(change?.Invoke(options) ?? options);
    }

    protected async Task<JsonNode> LogIn(string device = Device)
    {
        var issued = await Post("login/login_as_guest", new { mobileGuest = new { uid = device } });
        Sender = new JsonObject
        {
            ["userGuid"] = (long)issued["guid"]!,
            ["socket_guid"] = (string?)issued["socket_guid"],
            ["mobile_uuid"] = device,
        };
        return (await Post("login/finish_login"))["user"]!;
    }

    protected string Request(object? fields = null)
    {
        var request = JsonSerializer.SerializeToNode(fields ?? new { })!;
        request["applicationInfo"] = Sender.DeepClone();
        request["tse"] = ++_lastSendTime;
        return request.ToJsonString();
    }

    protected string MoveRequest(Move move, int bet = 1) => Request(new
    {
        amountOfMoves = bet,
        fromCell = new { rowIndex = move.From.Row, colIndex = move.From.Column },
        toCell = new { rowIndex = move.To.Row, colIndex = move.To.Column },
    });

    protected Task<HttpResponseMessage> SendRaw(string path, string body) =>
        Http.PostAsync(Server.Address + path, new StringContent(body, Encoding.UTF8, "application/json"));

    protected async Task<JsonNode> Send(string path, string body)
    {
        using var answer = await SendRaw(path, body);
        if (answer.IsSuccessStatusCode)
            return JsonNode.Parse(await answer.Content.ReadAsStringAsync())!;

        // The server reports the cause of a failure after its answer, but always before its shutdown ends. So it is shut down here.
        await Server.DisposeAsync();
        throw new HttpRequestException($"{path} was answered with {answer.StatusCode}.", Failures.LastOrDefault());
    }

    protected Task<JsonNode> Post(string path, object? fields = null) => Send(path, Request(fields));

    /// <summary>Plays a match of three in the corner, beside the given pack if there is one.</summary>
    protected Task<JsonNode> PlayMatch(int bet = 1, Chip? pack = null)
    {
        Server.ChangePlayer(player => player.Board = Boards.Draw(pack is null ? "..p/pp." : "..p./pp.#", pack).ToRows());
        return Send("match_three_game/move", MoveRequest(Boards.Move("12-02"), bet));
    }

    /// <summary>Connects a socket. The server handles messages in order, so after its "pong" it knows the socket's player.</summary>
    protected async Task<SocketIO> Connect()
    {
        var options = new SocketIOOptions { Transport = SocketIOClient.Common.TransportProtocol.WebSocket, Reconnection = false };
        var socket = new SocketIO(Server.Address, options);
        _sockets.Add(socket);
        var pong = new TaskCompletionSource();
        socket.On("pong", _ => Task.FromResult(pong.TrySetResult()));
        socket.On("read_multiple_message", push => _pushes.Writer.WriteAsync(push.GetValue<JsonNode>(0)!["readMessagesResult"]!).AsTask());
        await socket.ConnectAsync();
        await socket.EmitAsync("socket_connect", [JsonNode.Parse(Request())!]);
        await socket.EmitAsync("ping", [JsonNode.Parse(Request())!]);
        await pong.Task.WaitAsync(TimeSpan.FromSeconds(30));
        return socket;
    }

    protected Task<JsonNode> NextPush() => _pushes.Reader.ReadAsync().AsTask().WaitAsync(TimeSpan.FromSeconds(30));

    /// <summary>The values at dotted paths, as one line to compare.</summary>
    protected static string Pick(JsonNode? node, params string[] paths) => string.Join(' ', paths.Select(path =>
        path.Split('.').Aggregate(node, (at, key) => int.TryParse(key, out var index) ? at?[index] : at?[key])?.ToJsonString() ?? "null"));

    protected sealed class HandClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
