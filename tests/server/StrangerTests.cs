/*
 * Sends the server requests that it must turn away: foreign headers, an oversized field and
 * sockets that never log in. HTTP requests go through the fixture's helpers. Sockets are plain
 * ClientWebSockets connected by Open, so that a test decides on each header and byte itself.
 */
using System.Net;
using System.Net.WebSockets;

namespace Gemtide.Server.Tests;

/// <summary>Requests from strangers. Every program on the player's computer can send them, and so can a web page in the browser.</summary>
public sealed class StrangerTests : ServerFixture
{
    /// <summary>
    /// Each use makes a new token, so every single connect, send or receive gets 15 seconds.
    /// </summary>
    static CancellationToken Patience => new CancellationTokenSource(TimeSpan.FromSeconds(15)).Token;

    [Theory]
    [InlineData("Origin", "https://evil.example")]
    [InlineData("Origin", "null")]
    [InlineData("Host", "evil.example")]
    public async Task A_web_page_can_neither_post_nor_open_the_socket(string header, string value)
    {
        Http.DefaultRequestHeaders.Add(header, value);
        using var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader(header, value);

        Assert.Equal(HttpStatusCode.Forbidden, (await SendRaw("login/finish_login", Request())).StatusCode);
        await Assert.ThrowsAsync<WebSocketException>(() => Open(socket));
    }

    [Fact]
    public async Task A_report_with_a_huge_secret_is_refused()
    {
        Sender["socket_guid"] = new string('x', 900_000);

        await AssertRefused("player/client_events_by_mobile_uuid", new { events = Enumerable.Repeat(new { name = "x" }, 1000) });

        Assert.Empty(Server.ClientEvents);
    }

    /// <summary>
    /// With 600 seconds to log in, only the amount of data can close the first socket in time. The
    /// second sends just 10 bytes, so there the 0.3 seconds must do it.
    /// </summary>
    [Theory]
    [InlineData(100_000, 600)]
    [InlineData(10, 0.3)]
    public async Task A_socket_that_does_not_log_in_is_closed(int unfinishedBytes, double secondsToLogIn)
    {
        await Restart(options => options with { SocketLoginTime = TimeSpan.FromSeconds(secondsToLogIn) });
        using var socket = new ClientWebSocket();
        await Open(socket);

        var end = await Record.ExceptionAsync(async () =>
        {
            await socket.SendAsync(new byte[unfinishedBytes], WebSocketMessageType.Text, endOfMessage: false, Patience);
            while (socket.State == WebSocketState.Open)
                await socket.ReceiveAsync(new byte[1000], Patience);
        });

        // A cancellation would mean that Patience ran out while the socket was still open, so it
        // fails the test.
        Assert.True(end is null or WebSocketException, $"{end}");
    }

    Task Open(ClientWebSocket socket) => socket.ConnectAsync(new Uri($"ws://{Server.Address.Authority}/socket.io/"), Patience);
}
