/*
 * Runs one WebSocket from the handshake to its end, with reading and writing in separate tasks.
 * Senders only put packets into a bounded queue, which WriteAsync empties, so the socket has one
 * writer at a time. ReadAsync joins the received parts into packets, and Handle answers a connect
 * or passes an event to the callback. One cancellation source, life, stops these tasks: it fires
 * when the server closes, the client stays silent or nobody logs in in time.
 */
using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using System.Threading.Channels;

namespace Gemtide.Server;

/// <summary>
/// One connection by Socket.IO 5 over Engine.IO 4, as far as the game uses these protocols. A packet starts with its type: 0 open, 1 close,
/// 2 ping, 3 pong, 40 connect, 41 disconnect, 42 event.
/// </summary>
sealed class SocketConnection(WebSocket socket, Action<SocketConnection, string, Fields> hear)
{
    const int PingIntervalMs = 25_000;
    const int PingTimeoutMs = 20_000;
    const int MaxPayload = 64_000;
    const int MostUnsentPackets = 1000;

    readonly string _id = Guid.NewGuid().ToString("N");
    readonly Channel<string> _outgoing = Channel.CreateBounded<string>(MostUnsentPackets);

    /// <summary>The id of the connected player; 0 until the client has proved its identity.</summary>
    public long PlayerId { get; set; }

    /// <summary>
    /// True means that the packet was queued, not that it arrived. It is false if 1000 packets are
    /// waiting or the connection is ending. The name goes into the JSON as it is, so it mustn't
    /// contain quotes or backslashes.
    /// </summary>
    public bool Emit(string name, JsonObject? data = null) =>
        Send(data is null ? $"42[\"{name}\"]" : $"42[\"{name}\",{data.ToJsonString()}]");

    public async Task RunAsync(TimeSpan loginTime, CancellationToken closing)
    {
        using var life = CancellationTokenSource.CreateLinkedTokenSource(closing);
#pragma warning disable RS0030 // The heartbeat follows the real time, not the game's clock.
        using var heartbeat = new Timer(_ => Send("2"), null, PingIntervalMs, PingIntervalMs);
#pragma warning restore RS0030
        var handshake = new JsonObject
        {
            ["sid"] = _id,
            ["upgrades"] = new JsonArray(),
            ["pingInterval"] = PingIntervalMs,
            ["pingTimeout"] = PingTimeoutMs,
            ["maxPayload"] = MaxPayload,
        };
        Send($"0{handshake.ToJsonString()}");
        var loginWatch = CloseStrangerAsync(loginTime, life);
        var writing = WriteAsync(life.Token);
        try
        {
            await ReadAsync(life);
        }
        catch (Exception end) when (end is WebSocketException or OperationCanceledException)
        {
            // The client is gone or silent, or the server stops. The client connects again by itself.
        }
        catch
        {
            // Cuts the connection without a closing message. If the client got such a message, it wouldn't connect again.
            await life.CancelAsync();
            throw;
        }
        finally
        {
            // Unless life is already cancelled, WriteAsync now sends what is still queued and then
            // closes its side. Cancelling life before that would cut it off.
            _outgoing.Writer.Complete();
            await writing.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            await life.CancelAsync();
            // The watch uses life, so it must end before life is disposed.
            await loginWatch.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    bool Send(string packet) => _outgoing.Writer.TryWrite(packet);

    async Task CloseStrangerAsync(TimeSpan loginTime, CancellationTokenSource life)
    {
        await Task.Delay(loginTime, life.Token);
        if (PlayerId == 0)
            await life.CancelAsync();
    }

    async Task WriteAsync(CancellationToken life)
    {
        await foreach (var packet in _outgoing.Reader.ReadAllAsync(life))
            await socket.SendAsync(Encoding.UTF8.GetBytes(packet), WebSocketMessageType.Text, endOfMessage: true, life);
        await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, life);
    }

    async Task ReadAsync(CancellationTokenSource life)
    {
        var packet = new ArrayBufferWriter<byte>();
        // A packet above the limit ends the loop, and with it the connection.
        while (packet.WrittenCount <= MaxPayload)
        {
            // Each received part renews the limit of 45 seconds: a ping goes out every 25, and the
            // client has 20 more to answer.
            life.CancelAfter(PingIntervalMs + PingTimeoutMs);
            var part = await socket.ReceiveAsync(packet.GetMemory(4096), life.Token);
            packet.Advance(part.Count);
            if (!part.EndOfMessage)
                continue;
            if (part.MessageType == WebSocketMessageType.Close || !Handle(packet.WrittenSpan))
                return;
            packet.ResetWrittenCount();
        }
    }

    /// <summary>
    /// Returns false if the client ends the connection. Other packets, such as a pong, need no
    /// answer. From 42["move",{"x":1}] the callback gets the name move and the object.
    /// </summary>
    bool Handle(ReadOnlySpan<byte> packet)
    {
        if (packet.StartsWith("40"u8))
            Send($$"""40{"sid":"{{_id}}"}""");
        else if (packet.StartsWith("42"u8) && Fields.Parse(packet[2..])?.Items is [{ Text: { } name }, .. var data])
            hear(this, name, data.FirstOrDefault());
        return !packet.StartsWith("1"u8) && !packet.StartsWith("41"u8);
    }
}
