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
internal sealed class WebListener : IHttpApplication<HttpContext>, IAsyncDisposable
{
    private const int LargestRequest = 1 << 20;

    private static readonly TimeSpan TimeToFinish = TimeSpan.FromSeconds(1);

    private readonly KestrelServer kestrel;
    private readonly WebSocketMiddleware pipeline;
    private readonly Action<Exception> onFailure;
    private ListenOptions? endpoint;

    public WebListener(int port, RequestDelegate serve, Action<Exception> onFailure)
    {
        this.onFailure = onFailure;
        var logs = NullLoggerFactory.Instance;
        var options = new KestrelServerOptions { AddServerHeader = false, Limits = { MaxRequestBodySize = LargestRequest } };
        options.Listen(IPAddress.Loopback, port, listen => endpoint = listen);
        var transport = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), logs);
        kestrel = new KestrelServer(Options.Create(options), transport, logs);
        pipeline = new WebSocketMiddleware(serve, Options.Create(new WebSocketOptions()), logs);
    }

    public Uri Address => new($"http://{endpoint!.IPEndPoint}/");

    public Task StartAsync() => kestrel.StartAsync(this, CancellationToken.None);

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public Task ProcessRequestAsync(HttpContext http) => pipeline.Invoke(http);

    // Kestrel has answered a failure with status 500 by now. A client that left or spoke badly is no failure of ours.
    public void DisposeContext(HttpContext http, Exception? failure)
    {
        if (failure is not (null or OperationCanceledException or Microsoft.AspNetCore.Http.BadHttpRequestException
            or Microsoft.AspNetCore.Connections.ConnectionResetException))
            onFailure(failure);
    }

    public async ValueTask DisposeAsync()
    {
        using var patience = new CancellationTokenSource(TimeToFinish);
        await kestrel.StopAsync(patience.Token).ConfigureAwait(false);
        kestrel.Dispose();
    }
}
