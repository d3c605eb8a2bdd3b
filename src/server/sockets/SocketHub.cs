using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>The open Socket.IO connections. Only the WebSocket transport is offered.</summary>
internal sealed class SocketHub
{
    private readonly ConcurrentDictionary<SocketConnection, bool> connections = [];
    private readonly CancellationTokenSource closing = new();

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
        connections[connection] = true;
        try
        {
            await connection.RunAsync(closing.Token);
        }
        finally
        {
            connections.TryRemove(connection, out _);
        }
    }

    public bool IsConnected(long player) => Of(player).Any();

    /// <summary>Sends to every connection of the player; false when none took it.</summary>
    public bool Push(long player, string name, JsonObject data) => Of(player).Count(connection => connection.Emit(name, data)) > 0;

    public void CloseAll() => closing.Cancel();

    private IEnumerable<SocketConnection> Of(long player) => connections.Keys.Where(connection => connection.PlayerId == player);
}
