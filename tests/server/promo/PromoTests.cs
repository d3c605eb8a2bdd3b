/*
 * Tests the promo service over HTTP. One test sends known, unknown and malformed requests and
 * checks the status, the text and that no hit was counted. The other collects the addresses of the
 * banners and the page, restarts the server first with the same content and then with changed
 * content, and compares the addresses by position.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class PromoTests : ServerFixture
{
    [Theory]
    [InlineData("api/runtime/queue", """{"queueName":"default","adUnits":["banner",7,"banner","unknown"]}""", 200)]
    [InlineData("api/runtime/queue", """{"queueName":"other"}""", 204)]
    [InlineData("api/runtime/queue", "[", 400)]
    [InlineData("api/runtime/queue", null, 404)]
    [InlineData("promo/seen?id=nobody", null, 404)]
    [InlineData("promo/click?id=nobody&redirect=true", null, 404)]
    [InlineData("promo/..%2F..%2Fgame.json", null, 404)]
    [InlineData("store/apps/details?id=%3Cscript%3E", null, 404)]
    [InlineData("store/apps/details?id=example.vexo.yodelyak&utm_source=%3Cscript%3E", null, 200)]
    public async Task The_service_answers_only_for_what_it_knows_and_echoes_nothing(string path, string? body, int status)
    {
        var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, new Uri(Server.Address, path))
        {
            Content = body is null ? null : new StringContent(body, Encoding.UTF8),
        };
        var answer = await Http.SendAsync(request, TestContext.Current.CancellationToken);

        Assert.Equal(status, (int)answer.StatusCode);
        // The inputs above carry "script" and "unknown", so finding either in the answer would
        // mean that input was echoed.
        Assert.DoesNotMatch("script|rewarded|unknown", await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
        Assert.Empty(Server.PromoHits);
    }

    [Fact]
    public async Task What_has_changed_has_another_address_and_all_else_may_be_kept()
    {
        foreach (var game in new[] { "teapot-rally", "yodel-yak", "sock-orbit", "cactus-barber" })
            WriteContent($"server/pictures/promo/{game}-icon.png", "a drawing");
        var before = await Addresses();
        await Restart();
        Assert.Equal(before, await Addresses());

        WriteContent("server/pictures/promo/sock-orbit-banner.png", "a new drawing");
        await Restart(options => options with { EditContent = Rename });
        // The first four are the banners in queue order, the last is the page. Only the third
        // banner's picture was redrawn, and the page changes with the renamed game, although that
        // game's banner keeps its address.
        Assert.Equal([true, true, false, true, false], before.Zip(await Addresses(), (old, now) => old == now));

        async Task<string[]> Addresses()
        {
            var answer = await Post("api/runtime/queue", new { queueName = "default", adUnits = new[] { "banner" } });
            var banners = answer["queues"]![0]!["queue"]!.AsArray().Select(item => item!["assets"]![0]!["url"]);
            var page = (await Post("api/runtime/MoreGamesQueue"))["htmlUrl"];
            // Only path and query are compared, so the host and port of a restarted server play no
            // part.
            return [.. banners.Append(page).Select(url => new Uri((string)url!).PathAndQuery)];
        }

        static void Rename(string file, JsonObject json)
        {
            if (file == "promo")
                json["games"]![0]!["name"] = "Kettle Rally";
        }
    }
}
