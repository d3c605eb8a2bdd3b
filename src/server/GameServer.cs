using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>The game's other half: configuration, bundles, the game's API and its socket, all on one loopback port.</summary>
public sealed class GameServer : IAsyncDisposable
{
    private readonly ServerOptions options;
    private readonly SocketHub sockets = new();
    private readonly BundleFiles bundles;
    private readonly RemoteConfig config;
    private readonly WebListener listener;
    private readonly Task<GameApi> api;

    private GameServer(ServerOptions options)
    {
        this.options = options;

        // Database and tuning open beside the listener; the first requests of a start need neither.
        api = Task.Run(() => new GameApi(options, sockets, () => Address));
        bundles = new BundleFiles(Path.Combine(options.ContentFolder, "bundles"));
        config = new RemoteConfig(options.ContentFolder, bundles);
        listener = new WebListener(options.Port, ServeAsync, options.OnFailure);
    }

    public Uri Address => listener.Address;

    public IReadOnlyList<ClientEvent> ClientEvents => Api.Reports.Events();

    public IReadOnlyList<RemoteLogLine> RemoteLog => Api.Reports.Log();

    private GameApi Api => api.GetAwaiter().GetResult();

    public static async Task<GameServer> StartAsync(ServerOptions options)
    {
        var server = new GameServer(options);
        try
        {
            await server.listener.StartAsync().ConfigureAwait(false);
            return server;
        }
        catch
        {
            await server.DisposeAsync().ConfigureAwait(false);
            throw;
        }
    }

    /// <summary>A copy of what is stored. Here and below, no id means the newest player.</summary>
    public PlayerState ReadPlayer(long? id = null) => Api.Players.Load(id ?? Api.Players.NewestId());

    /// <summary>Changes a player without telling the client, which learns of it with its next answer.</summary>
    public void ChangePlayer(Action<PlayerState> change, long? id = null) => Api.Change(id ?? Api.Players.NewestId(), change);

    /// <summary>Grants a reward and pushes it. Without a coupon source the client applies it at once.</summary>
    public void PushReward(Gift gift, long amount, string? couponSource = null, long? id = null) =>
        ChangePlayer(player => player.Outbox.AddRange(Api.Rewards.Grant(player, gift, amount, couponSource)), id);

    public bool IsConnected(long? id = null) => sockets.IsConnected(id ?? Api.Players.NewestId());

    public async ValueTask DisposeAsync()
    {
        sockets.CloseAll();
        await listener.DisposeAsync().ConfigureAwait(false);

        // A failed opening has been reported with every request that needed it.
        await ((Task)api).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (api.IsCompletedSuccessfully)
            Api.Dispose();
    }

    private Task ServeAsync(HttpContext http) => (http.Request.Path.Value ?? "").Split('/', StringSplitOptions.RemoveEmptyEntries) switch
    {
        ["gtid", _, _, "config.xml"] => http.Response.SendAsync("application/xml", RemoteConfig.Hosts(Address)),
        [RemoteConfig.DesignPath] => http.Response.SendJsonAsync(config.Design()),
        [RemoteConfig.BundlesPath, _, _, _, .. var name] => bundles.ServeAsync(http, string.Join('/', name)),
        ["socket.io"] => ServeSocketAsync(http),
        var path => ServeApiAsync(http, string.Join('/', path)),
    };

    private async Task ServeSocketAsync(HttpContext http) => await sockets.ServeAsync(http, (await api).Hear);

    private async Task ServeApiAsync(HttpContext http, string path)
    {
        if (!HttpMethods.IsPost(http.Request.Method))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body, http.RequestAborted);
        if (Fields.Parse(body.ToArray()) is not { IsObject: true } request)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        var answer = (await api).Answer(path, request);
        if (path == GameApi.MovePath)
            await Task.Delay(options.MoveDelay, http.RequestAborted);
        await http.Response.SendJsonAsync(answer);
    }
}
