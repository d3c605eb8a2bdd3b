using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>The game's other half: configuration, bundles, the game's API and its socket, all on one loopback port.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly ServerOptions _options;
    readonly SocketHub _sockets;
    readonly BundleFiles _bundles;
    readonly RemoteConfig _config;
    readonly WebListener _listener;
    readonly ContentFiles _content;
    readonly Lock _opening = new();
    Task<GameApi> _api;
    string? _reportedObstacle;

    GameServer(ServerOptions options)
    {
        _options = options;
        _sockets = new SocketHub(options.SocketLoginTime);
        _content = new ContentFiles(options.ContentFolder, options.EditContent);

        // Database and tuning open beside the listener; the first requests of a start need neither.
        _api = Task.Run(CreateApi);
        _bundles = new BundleFiles(Path.Combine(options.ContentFolder, "bundles"));
        _config = new RemoteConfig(_content, _bundles);
        _listener = new WebListener(options.Port, ServeAsync, options.OnFailure);
    }

    public Uri Address => _listener.Address;

    public IReadOnlyList<ClientEvent> ClientEvents => ClientReports.Events(Api.Database);

    public IReadOnlyList<RemoteLogLine> RemoteLog => ClientReports.Log(Api.Database);

    public IReadOnlyList<PromoHit> PromoHits => Api.Map.Find<Promotions>().Hits;

    /// <summary>Since the start, over all sockets. A command's pushes are counted before its answer leaves.</summary>
    public int PushesSent => _sockets.PushesSent;

    internal GameApi Api => OpenApi().GetAwaiter().GetResult();

    public static async Task<GameServer> StartAsync(ServerOptions options)
    {
        var server = new GameServer(options);
        try
        {
            await server._listener.StartAsync().ConfigureAwait(false);
            return server;
        }
        catch
        {
            await server.DisposeAsync().ConfigureAwait(false);
            throw;
        }
    }

    /// <summary>A copy of what is stored. Here and below, no id means the newest player.</summary>
    public PlayerState ReadPlayer(long? id = null) => Api.Read(id ?? Api.Players.NewestId());

    /// <summary>Changes a player without telling the client, which learns of it with its next answer.</summary>
    public void ChangePlayer(Action<PlayerState> change, long? id = null) => Run(call => change(call.Player), id);

    /// <summary>Does what a command could do, such as a grant, a push or news, without telling the features that time has passed.</summary>
    public void Run(Action<Call> work, long? id = null) => Api.Change(id ?? Api.Players.NewestId(), work);

    /// <summary>Runs a command in the player's name, as a fresh request with these fields would.</summary>
    public JsonNode Ask(string path, object? fields = null, long? id = null) =>
        JsonNode.Parse(Api.Answer(path, new Fields(JsonSerializer.SerializeToElement(fields)), id ?? Api.Players.NewestId()))!;

    /// <summary>Grants a reward and pushes it. Without a coupon source the client applies it at once.</summary>
    public void PushReward(Gift gift, long amount, string? couponSource = null, long? id = null) =>
        Run(call => call.Grant(new Prize(gift, amount), couponSource, Delivery.Pushed), id);

    public bool IsConnected(long? id = null) => _sockets.IsConnected(id ?? Api.Players.NewestId());

    public async ValueTask DisposeAsync()
    {
        _sockets.CloseAll();
        await _listener.DisposeAsync().ConfigureAwait(false);

        // A failed opening has been reported with every request that needed it.
        await ((Task)_api).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_api.IsCompletedSuccessfully)
            Api.Dispose();
    }

    GameApi CreateApi() => new(_options, _content, _sockets, () => Address);

    // The player may clear the way while the game waits, so each request tries again.
    Task<GameApi> OpenApi()
    {
        lock (_opening)
            return _api.Exception?.InnerException is ClosedFolder ? _api = Task.Run(CreateApi) : _api;
    }

    async Task ServeAsync(HttpContext http)
    {
        try
        {
            await RouteAsync(http);
        }
        catch (ClosedFolder closed)
        {
            if (Interlocked.Exchange(ref _reportedObstacle, closed.Message) != closed.Message)
                _options.OnFailure(closed);

            // No refusal of this request: it may be sent again.
            http.Response.StatusCode = StatusCodes.Status500InternalServerError;
            await http.Response.SendJsonAsync(closed.ToAnswer());
        }
    }

    Task RouteAsync(HttpContext http) => (http.Request.Path.Value ?? "").Split('/', StringSplitOptions.RemoveEmptyEntries) switch
    {
        ["gtid", _, _, "config.xml"] => http.Response.SendAsync("application/xml", RemoteConfig.Hosts(Address)),
        [RemoteConfig.DesignPath] => http.Response.SendJsonAsync(_config.Design(Address)),
        [RemoteConfig.BundlesPath, _, _, _, .. var name] => _bundles.ServeAsync(http, string.Join('/', name)),
        ["socket.io"] => ServeSocketAsync(http),
        [Pictures.Route, .. var name] => Pictures.ServeAsync(http, _options.ContentFolder, string.Join('/', name)),
        var path => ServeFeaturesAsync(http, path),
    };

    async Task ServeSocketAsync(HttpContext http) => await _sockets.ServeAsync(http, (await OpenApi()).Hear);

    async Task ServeFeaturesAsync(HttpContext http, string[] path)
    {
        if (path is [var name, .. var rest] && (await OpenApi()).Map.Routes.TryGetValue(name, out var serve))
            await serve(http, string.Join('/', rest));
        else
            await ServeCommandAsync(http, string.Join('/', path));
    }

    async Task ServeCommandAsync(HttpContext http, string path)
    {
        if (!HttpMethods.IsPost(http.Request.Method))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        if (await Fields.ReadBodyAsync(http) is not { } request)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        var answer = (await OpenApi()).Answer(path, request);
        await http.Response.SendJsonAsync(answer);
    }
}
