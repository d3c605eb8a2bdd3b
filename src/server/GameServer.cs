using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>
/// The game's server: configuration, downloads, commands and the socket, all on one port, which only this computer can reach.
/// </summary>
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

        // The database and the features are loaded in the background: the first requests of a starting client need neither.
        _api = Task.Run(CreateApi);
        _bundles = new BundleFiles(Path.Combine(options.ContentFolder, "bundles"));
        _config = new RemoteConfig(_content, _bundles);
        _listener = new WebListener(options.Port, ServeAsync, options.OnFailure);
    }

    public Uri Address => _listener.Address;

    public IReadOnlyList<ClientEvent> ClientEvents => ClientReports.Events(Api.Database);

    public IReadOnlyList<RemoteLogLine> RemoteLog => ClientReports.Log(Api.Database);

    public IReadOnlyList<PromoHit> PromoHits => Api.Map.Find<Promotions>().Hits;

    /// <summary>
    /// How many messages the server has pushed to clients since its start. A command's pushes are counted before the command is answered.
    /// </summary>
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

    /// <summary>
    /// Returns a copy of the stored player. Without an id, this and the methods below take the player who was created last.
    /// </summary>
    public PlayerState ReadPlayer(long? id = null) => Api.Read(id ?? Api.Players.NewestId());

    /// <summary>Changes a stored player. The client isn't told, and sees the change only when a later answer includes it.</summary>
    public void ChangePlayer(Action<PlayerState> change, long? id = null) => Run(call => change(call.Player), id);

    /// <summary>Runs code that may change the player. The changes are stored together, or not at all if the code throws.</summary>
    public void Run(Action<Call> work, long? id = null) => Api.Change(id ?? Api.Players.NewestId(), work);

    /// <summary>Runs a command for the player, as if their client had sent a new request with these fields.</summary>
    public JsonNode Ask(string path, object? fields = null, long? id = null) =>
        JsonNode.Parse(Api.Answer(path, new Fields(JsonSerializer.SerializeToElement(fields)), id ?? Api.Players.NewestId()))!;

    /// <summary>
    /// Grants a reward and pushes it to the client. <paramref name="couponSource"/> names the client's feature that shows the reward.
    /// </summary>
    public void PushReward(Gift gift, long amount, string? couponSource = null, long? id = null) =>
        Run(call => call.Grant(new Prize(gift, amount), couponSource, Delivery.Pushed), id);

    public bool IsConnected(long? id = null) => _sockets.IsConnected(id ?? Api.Players.NewestId());

    public async ValueTask DisposeAsync()
    {
        _sockets.CloseAll();
        await _listener.DisposeAsync().ConfigureAwait(false);

        // A failure of CreateApi is ignored here, because the requests that needed its result have already reported the failure.
        await ((Task)_api).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_api.IsCompletedSuccessfully)
            Api.Dispose();
    }

    GameApi CreateApi() => new(_options, _content, _sockets, () => Address);

    // If the data folder couldn't be used, each request tries again, because the player may have removed the cause meanwhile.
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

            // After status 500 the client may send the request again. With status 200 it would take this answer for the final one.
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
