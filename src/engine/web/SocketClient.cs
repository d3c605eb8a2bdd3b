using System.Text.Json;
using SocketIOClient;
using SocketIOClient.Common;

namespace Gemtide.Engine;

/// <summary>
/// A Socket.IO connection that is restored automatically until <see cref="Close"/> is called. Listeners are called on the main thread.
/// </summary>
public sealed class SocketClient(string host)
{
    const double FirstPause = 500;
    const double LongestPause = 5000;

    readonly Dictionary<string, Action<string>?> _listeners = [];
    CancellationTokenSource? _wanted;
    SocketIO? _connection;
    Task _sending = Task.CompletedTask;

    /// <summary>Raised for the first connection and for each one that replaces it.</summary>
    public event Action? Connected;
    public event Action? Disconnected;

    /// <summary>
    /// Raised on the socket's thread with the name of each event that the server sends. The listeners added by <see cref="On"/> are called
    /// on the main thread.
    /// </summary>
    public static event Action<string>? Received;

    public bool IsOpen => _connection is not null;

    /// <summary>The listener gets the event's first argument as JSON text, or an empty text if there is none.</summary>
    public void On(string eventName, Action<string> listener) => _listeners[eventName] = _listeners.GetValueOrDefault(eventName) + listener;

    public void Open()
    {
        if (_wanted is null)
            StayConnected((_wanted = new CancellationTokenSource()).Token).Forget();
    }

    public void Close()
    {
        _wanted?.Cancel();
        (_wanted, _connection) = (null, null);
    }

    /// <summary>
    /// Events are sent in the order of the calls. An event is lost if there is no connection, or if the connection breaks before the event
    /// is sent.
    /// </summary>
    public void Emit(string eventName, string json)
    {
        if (_connection is not { } connection)
            return;
        var (earlier, data) = (_sending, JsonElement.Parse(json));
        _sending = Background.Track(Task.Run(async () =>
        {
            await earlier;
            try
            {
                await connection.EmitAsync(eventName, [data]);
            }
            catch (Exception failure)
            {
                // The connection has just broken. StayConnected restores it.
                Log.Info($"The socket event {eventName} was not sent: {failure.Message}");
            }
        }));
    }

    // Used instead of the socket library's own reconnection, which gives up after some tries, and does nothing if the server closes the
    // connection.
    async Task StayConnected(CancellationToken wanted)
    {
        for (var pause = FirstPause; ; pause = Math.Min(pause * 2, LongestPause))
        {
            var dropped = new TaskCompletionSource();
            if (await Background.RunAsync(() => Connect(dropped, wanted)) is { } connection)
            {
                pause = FirstPause;
                await Use(connection, dropped.Task, wanted);
            }
            await Until.Passed(pause, wanted);
        }
    }

    async Task Use(SocketIO connection, Task dropped, CancellationToken wanted)
    {
        try
        {
            wanted.ThrowIfCancellationRequested();
            _connection = connection;
            Guarded.Each(Connected);
            await dropped.WaitAsync(wanted);
            _connection = null;
            Guarded.Each(Disconnected);
        }
        finally
        {
            _ = _sending.ContinueWith(_ => Leave(connection), TaskScheduler.Default);
        }
    }

    async Task<SocketIO?> Connect(TaskCompletionSource dropped, CancellationToken wanted)
    {
        SocketIO? connection = null;
        try
        {
            var options = new SocketIOOptions
            {
                Transport = TransportProtocol.WebSocket,
                Reconnection = false,
                ConnectionTimeout = TimeSpan.FromSeconds(10),
            };
            connection = new SocketIO(new Uri(host), options);
            connection.OnDisconnected += (_, _) => MainThread.Post(() => dropped.TrySetResult());
            connection.OnAny((eventName, context) => Receive(eventName, context.RawText, wanted));
            await connection.ConnectAsync(wanted);
            return connection;
        }
        catch (Exception failure)
        {
            if (!wanted.IsCancellationRequested)
                Log.Info($"No socket connection to {host}: {failure.GetBaseException().Message}");
            connection?.Dispose();
            return null;
        }
    }

    Task Receive(string eventName, string packet, CancellationToken wanted)
    {
        var parts = JsonElement.Parse(packet, new JsonDocumentOptions { MaxDepth = 128 });
        var payload = parts.GetArrayLength() > 1 ? parts[1].GetRawText() : "";
        MainThread.Post(() =>
        {
            if (!wanted.IsCancellationRequested)
                _listeners.GetValueOrDefault(eventName)?.Invoke(payload);
        });
        Received?.Invoke(eventName);
        return Task.CompletedTask;
    }

    static async Task Leave(SocketIO connection)
    {
        using (connection)
            if (connection.Connected)
                await connection.DisconnectAsync().ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }
}
