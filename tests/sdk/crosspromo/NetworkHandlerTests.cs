/*
 * Checks when cross-promotion requests are repeated, given up or sent once. Each test makes a
 * Server, which puts itself in place as the HTTP handler, answers from a list of status codes and
 * notes the time of each request. The host is then stepped until the request ends, and the noted
 * times show the waits between attempts.
 */
using System.Net;
using Pelagon.CrossPromo.WaterfallSource;

namespace Pelagon.Tests;

public class NetworkHandlerTests
{
    const string Host = "http://127.0.0.1:9";

    // The second value lists the status codes of the server's answers, with 0 for no connection. The last code is repeated for ever.
    [Theory]
    [InlineData("POST", "404", false, "0")]
    [InlineData("POST", "204", false, "0")]
    [InlineData("POST", "0 0 0 0 0 0 0 200", true, "0 1 2 4 8 16 62 62")]
    [InlineData("POST", "503", false, "0 1 2 4 8 16 32 64 128 256 512 1024")]
    [InlineData("GET", "503 200", true, "0 1")]
    [InlineData("GET", "500 200", true, "0")]
    [InlineData("GET", "403", false, "0")]
    public void A_request_is_repeated_only_while_that_can_help(string method, string statuses, bool succeeds, string seconds) =>
        Isolated.Run(() =>
        {
            using var host = new TestHost();
            var server = new Server([.. statuses.Split(' ').Select(int.Parse)]);
            var handler = new NetworkHandler();
            Task request = method == "GET"
                ? handler.SendGetAsync(Host, "")
                : handler.SendJsonPostAsync(Host, "/queue", new QueueItem(), "");
            // The limit lies beyond 2048, where one more doubling after 1024 would fall. The 503
            // case therefore also shows that no twelfth request is made.
            host.Until(() => request.IsCompleted, 2100);

            // A GET yields a bool and a POST the text of the answer, or something other than
            // "answer" on failure. The pattern covers both types in one check.
            Assert.Equal(succeeds, request is Task<bool> { Result: true } or Task<string?> { Result: "answer" });
            Assert.Equal(seconds, string.Join(' ', server.AskedAt.Select(second => Math.Round(second))));
        });

    [Fact]
    public void An_impression_is_not_tried_for_ever() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var server = new Server([0]);
        // Result is read without stepping the host, so an unusable address must be turned down at
        // once, without waits.
        Assert.False(new NetworkHandler().SendGetAsync("no address", "").Result);

        var request = new NetworkHandler().SendGetAsync(Host, "");
        host.Until(() => request.IsCompleted, 1801);
        Assert.False(request.Result);
        Assert.InRange(server.AskedAt[^1], 1700, 1800);
    });

    [Fact]
    public void A_plain_request_fills_in_its_route_and_is_sent_once() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var (server, codes) = (new Server([200]), new List<long>());
        var route = new Route(CrossPromoWaterfallSourceConfigNode.WhitelistsApiRoute, new() { ["{productId}"] = "game" });
        var request = new ApiGetRequest(Host, route);

        request.Send(done => codes.Add(done.ResponseCode));
        // The second Send on the same request must neither reach the server nor call its callback,
        // hence one code and one recorded time.
        request.Send(done => codes.Add(done.ResponseCode));
        host.Step(3);

        Assert.Equal([200], codes);
        Assert.Equal((1, "/api/Whitelists/game"), (server.AskedAt.Count, server.LastPath));
    });

    sealed class Server : HttpMessageHandler
    {
        readonly int[] _statuses;

        /// <summary>
        /// Making a Server is enough to redirect the traffic, so it has to be made before the first
        /// request is sent.
        /// </summary>
        public Server(int[] statuses) => (_statuses, Http.Handler) = (statuses, this);

        public List<float> AskedAt { get; } = [];
        public string? LastPath { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            // Count is read before the new time is added, so it is the index of this request. With
            // "503 200" the indexes are 0, 1, 1 and so on, which repeats the last code.
            var status = _statuses[Math.Min(AskedAt.Count, _statuses.Length - 1)];
            AskedAt.Add(Time.UnscaledNow);
            LastPath = request.RequestUri!.AbsolutePath;
            return status == 0
                ? throw new HttpRequestException("Connection refused.")
                : Task.FromResult(new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent("answer") });
        }
    }
}
