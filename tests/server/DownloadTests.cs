using System.Net;
using System.Net.Http.Headers;
using System.Text.Json.Nodes;
using System.Xml.Linq;

namespace Gemtide.Server.Tests;

public sealed class DownloadTests : ServerFixture
{
    [Fact]
    public async Task TheConfigurationLeadsToTheDesignAndItsBundles()
    {
        WriteContent("bundles/Core_Assets", "0123456789");
        WriteContent("bundles/Leaderboard", "x");
        WriteContent("bundles/edit_profile/avatars/1", "x");
        var config = XElement.Parse(await Http.GetStringAsync($"{Server.Address}gtid/Production/1.0.0/config.xml"));
        var manifest = await Manifest();
        var listed = manifest["assetBundleDataList"]!.AsArray();
        var url = $"{config.Element("cdnHost")!.Value}/Production/1.0.0/Android/{listed[0]!["packagePath"]!.ToString().ToLower()}";

        var head = await Http.SendAsync(new HttpRequestMessage(HttpMethod.Head, url));
        var part = await Http.SendAsync(new HttpRequestMessage(HttpMethod.Get, url) { Headers = { Range = new RangeHeaderValue(7, 99) } });

        Assert.Equal(["\"Core_Assets\" true", "\"Leaderboard\" null"], listed.Select(entry => Pick(entry, "bundleName", "isMandatoryBundle")));
        Assert.Equal(1, (int)manifest["totalAvatarsCount"]!);
        Assert.Equal((10, "bytes"), (head.Content.Headers.ContentLength, head.Headers.AcceptRanges.Single()));
        Assert.Equal("0123456789", await Http.GetStringAsync(url));
        Assert.Equal("789", await part.Content.ReadAsStringAsync());

        File.SetLastWriteTimeUtc(Path.Combine(ContentFolder, "bundles", "Core_Assets"), DateTime.UtcNow.AddMinutes(1));
        Assert.True((int)(await Manifest())["assetBundleDataList"]![0]!["androidVersion"]! > (int)listed[0]!["androidVersion"]!);

        async Task<JsonNode> Manifest()
        {
            var form = new FormUrlEncodedContent([new("managerAssetsBundle", "managerAssetBundles1.0.0")]);
            var design = await Http.PostAsync(config.Element("appResourceURL")!.Value, form);
            return JsonNode.Parse(await design.Content.ReadAsStringAsync())!["managerAssetsBundle"]!;
        }
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("..%2Fserver%2Fgame.json")]
    [InlineData("..%5Cserver%5Cgame.json")]
    public async Task NothingButBundlesIsServed(string name)
    {
        WriteContent("bundles/Core_Assets", "x");

        Assert.Equal(HttpStatusCode.NotFound, (await Http.GetAsync($"{Server.Address}cdn/Stage/1.0.0/Android/{name}")).StatusCode);
    }
}
