/*
 * Keeps the open sockets so that a player can be reached by id. ServeAsync holds each connection
 * in the set for as long as it runs, and Push and IsConnected search that set.
 */
using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>The open Socket.IO connections. Only the WebSocket transport is offered.</summary>
sealed class SocketHub(TimeSpan loginTime)
{
    /// <summary>
    /// Used as a set; the values mean nothing.
    /// </summary>
    readonly ConcurrentDictionary<SocketConnection, bool> _connections = [];
    readonly CancellationTokenSource _closing = new();
    int _pushesSent;

    public int PushesSent => Volatile.Read(ref _pushesSent);

    public async Task ServeAsync(HttpContext http, Action<SocketConnection, string, Fields> hear)
    {
        if (!http.WebSockets.IsWebSocketRequest)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            await http.Response.SendJsonAsync("""{"code":0,"message":"Transport unknown"}""");
            return;
        }

        using var socket = await http.WebSockets.AcceptWebSocketAsync();
        var connection = new SocketConnection(socket, hear);
        _connections[connection] = true;
        try
        {
            await connection.RunAsync(loginTime, _closing.Token);
        }
        finally
        {
            _connections.TryRemove(connection, out _);
        }
    }

    public bool IsConnected(long player) => Of(player).Any();

    public void Push(long player, Push push)
    {
        // A player may have several connections, and each gets the push. Only packets that were
        // queued are counted.
        foreach (var connection in Of(player).Where(connection => connection.Emit(push.Name, push.Data)))
            Interlocked.Increment(ref _pushesSent);
    }

    /// <summary>
    /// The token stays cancelled, so a connection accepted later ends at once too.
    /// </summary>
    public void CloseAll() => _closing.Cancel();

    IEnumerable<SocketConnection> Of(long player) => _connections.Keys.Where(connection => connection.PlayerId == player);
}
