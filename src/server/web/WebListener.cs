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

/// <summary>The web server Kestrel without the generic host, which would slow the game's start and take over its process signals.</summary>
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

    // Refuses commands that web pages send through the player's browser. Such requests have an Origin header, or a foreign Host if a
    // hostile name server has pointed the page's host name at this computer.
    public Task ProcessRequestAsync(HttpContext http)
    {
        if (http.Request.Headers.Origin.Count == 0 && http.Request.Host.Host is "127.0.0.1" or "localhost")
            return _pipeline.Invoke(http);
        http.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    // Failures are only reported here: the web server answers them with status 500 by itself. If the client has left or has sent a
    // malformed request, nothing is reported.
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
