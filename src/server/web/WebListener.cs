using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.AspNetCore.WebSockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Gemtide.Server;

/// <summary>Kestrel without a generic host, which would slow the game's start and take over its process signals.</summary>
sealed class WebListener : IHttpApplication<HttpContext>, IAsyncDisposable
{
    const int LargestRequest = 1 << 20;

    static readonly TimeSpan TimeToFinish = TimeSpan.FromSeconds(1);

    readonly KestrelServer _kestrel;
    readonly WebSocketMiddleware _pipeline;
    readonly Action<Exception> _onFailure;
    ListenOptions? _endpoint;

    public WebListener(int port, RequestDelegate serve, Action<Exception> onFailure)
    {
        _onFailure = onFailure;
        var logs = NullLoggerFactory.Instance;
        var options = new KestrelServerOptions { AddServerHeader = false, Limits = { MaxRequestBodySize = LargestRequest } };
        options.Listen(IPAddress.Loopback, port, listen => _endpoint = listen);
        var transport = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), logs);
        _kestrel = new KestrelServer(Options.Create(options), transport, logs);
        _pipeline = new WebSocketMiddleware(serve, Options.Create(new WebSocketOptions()), logs);
    }

    public Uri Address => new($"http://{_endpoint!.IPEndPoint}/");

    public Task StartAsync() => _kestrel.StartAsync(this, CancellationToken.None);

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    // A browser names the page that posts or opens a socket, and the host that a hostile name server has pointed here.
    public Task ProcessRequestAsync(HttpContext http)
    {
        if (http.Request.Headers.Origin.Count == 0 && http.Request.Host.Host is "127.0.0.1" or "localhost")
            return _pipeline.Invoke(http);
        http.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    // Kestrel has answered a failure with status 500 by now. A client that left or spoke badly is no failure of ours.
    public void DisposeContext(HttpContext http, Exception? failure)
    {
        if (failure is not (null or OperationCanceledException or Microsoft.AspNetCore.Http.BadHttpRequestException
            or Microsoft.AspNetCore.Connections.ConnectionResetException))
            _onFailure(failure);
    }

    public async ValueTask DisposeAsync()
    {
        using var patience = new CancellationTokenSource(TimeToFinish);
        await _kestrel.StopAsync(patience.Token).ConfigureAwait(false);
        _kestrel.Dispose();
    }
}
