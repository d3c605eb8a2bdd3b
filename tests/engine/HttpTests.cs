/*
 * Sends each raw answer over a local socket to a plain request and to a download, and checks the
 * status and the file on disk. Serve plays the server; without a wire text nobody accepts, so the
 * requests have to time out.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Gemtide.Engine.Tests;

public class HttpTests
{
    [Theory]
    [InlineData("200 OK\r\nContent-Length: 5\r\n\r\nwhole", 200, "whole")]
    [InlineData("404 Not Found\r\nContent-Length: 5\r\n\r\nsorry", 404, "old")]
    [InlineData("200 OK\r\nContent-Length: 50\r\n\r\nhalf", null, "old")]
    [InlineData("nonsense", null, "old")]
    [InlineData(null, null, "old")]
    public void Only_a_whole_answer_counts_or_replaces_a_file(string? wire, int? status, string fileAfterwards)
    {
        using var host = new TestHost();

        // If no answer comes, the requests end by their time-out. It counts game time, so the frames needn't wait for an answer in real
        // time.
        if (wire is null)
            host.Patience = TimeSpan.Zero;
        // Port 0 lets the system pick a free port, which LocalEndpoint then tells.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        if (wire is not null)
            _ = Task.Run(() => Serve(listener, wire));
        var url = $"http://{listener.LocalEndpoint}/";
        var path = Path.Combine(Folders.Home, "file");
        File.WriteAllText(path, "old");

        var timeOut = wire is null ? 0.2f : 20;
        var requests = new[] { Http.Send(new HttpRequest(url) { TimeOut = timeOut }), Http.Download(url, path, timeOut: timeOut) };
        host.Until(() => requests.All(request => request.IsCompleted));

        Assert.All(requests, request => Assert.Equal(status, request.Result?.Status));
        // A 404 has a status but must not replace the file. Single also makes sure that no partial
        // download is left beside it.
        Assert.Equal(fileAfterwards, File.ReadAllText(Assert.Single(Directory.GetFiles(Folders.Home))));
    }

    static async Task Serve(TcpListener listener, string wire)
    {
        // Loops because two requests come. Each connection closes after its answer, which is how
        // "half" ends short of its announced 50 bytes.
        while (true)
        {
            using var client = await listener.AcceptSocketAsync();
            await client.ReceiveAsync(new byte[4096]);
            client.Send(Encoding.ASCII.GetBytes("HTTP/1.1 " + wire));
        }
    }
}
