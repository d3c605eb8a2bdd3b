/*
 * Follows a client's way to its downloads: the configuration names the host and the design
 * address, the design lists the bundles, and each listed path leads to a file. The tests write
 * small files into the content folder and compare what comes back over HTTP, including ranges and
 * versions. A second test asks for names that leave the bundles folder and expects them not to be
 * found.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text.Json.Nodes;
using System.Xml.Linq;

namespace Gemtide.Server.Tests;

public sealed class DownloadTests : ServerFixture
{
    [Fact]
    public async Task The_configuration_leads_to_the_design_and_its_bundles()
    {
        WriteContent("bundles/Core_Assets.pack", "0123456789");
        WriteContent("bundles/Leaderboard.pack", "x");
        WriteContent("bundles/edit_profile/avatars/1.pack", "x");
        var config = XElement.Parse(await Http.GetStringAsync($"{Server.Address}gtid/Production/1.0.0/config.xml"));
        var manifest = await Manifest();
        var listed = manifest["assetBundleDataList"]!.AsArray();
        // The path is lower-cased although the file was written as Core_Assets.pack, so the server
        // has to find it regardless of case.
        var url = $"{config.Element("cdnHost")!.Value}/Production/1.0.0/Android/{listed[0]!["packagePath"]!.ToString().ToLower()}";

        var head = await Http.SendAsync(new HttpRequestMessage(HttpMethod.Head, url));
        // The range ends far beyond the 10 bytes, so the answer stops at the last one: bytes 7 to
        // 9, which are "789".
        var part = await Http.SendAsync(new HttpRequestMessage(HttpMethod.Get, url) { Headers = { Range = new RangeHeaderValue(7, 99) } });

        // Leaderboard has no isMandatoryBundle at all. The null prints as nothing, which leaves
        // the trailing space. The avatar's pack is only counted, not listed.
        Assert.Equal(
            ["Core_Assets True", "Leaderboard "],
            listed.Select(entry => $"{entry!["bundleName"]} {(bool?)entry["isMandatoryBundle"]}"));
        Assert.Equal(1, (int)manifest["totalAvatarsCount"]!);
        Assert.Equal((10, "bytes"), (head.Content.Headers.ContentLength, head.Headers.AcceptRanges.Single()));
        Assert.Equal("0123456789", await Http.GetStringAsync(url));
        Assert.Equal("789", await part.Content.ReadAsStringAsync());

        // A newer write time alone must raise the version, as the file's content stays the same.
        File.SetLastWriteTimeUtc(Path.Combine(ContentFolder, "bundles", "Core_Assets.pack"), DateTime.UtcNow.AddMinutes(1));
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
    [InlineData("..%2Foutside")]
    [InlineData("..%5Coutside")]
    public async Task Nothing_but_bundles_is_served(string name)
    {
        WriteContent("bundles/Core_Assets.pack", "x");
        // This file exists one folder above the bundles, so a 404 for it shows a refusal and not
        // merely a missing file.
        WriteContent("outside.pack", "x");

        Assert.Equal(HttpStatusCode.NotFound, (await Http.GetAsync($"{Server.Address}cdn/Stage/1.0.0/Android/{name}")).StatusCode);
    }
}
