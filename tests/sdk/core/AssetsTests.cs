/*
 * Checks the downloading, caching and loading of assets, and plain web requests, against an HTTP
 * handler inside the process. A test starts a host, then creates a Server, which puts itself in
 * place of the network and serves one body or one fault. The test steps the host until a request
 * is done and compares status codes, files in the data folder and the addresses that the server
 * was asked for. Restarting the host within a test shows what the cache keeps and what it clears
 * away.
 */
using System.Net;
using Pelagon.Assets;
using Pelagon.Web;
using WebRequest = Pelagon.Web.WebRequest;

namespace Pelagon.Tests;

public class AssetsTests
{
    const string Page = "/promo/page.html";

    static readonly byte[] Dot = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    /// <summary>
    /// Bare names in sorted order, and an empty list while the data folder doesn't exist yet.
    /// </summary>
    static string[] Files => Directory.Exists(Folders.Data)
        ? [.. Directory.GetFiles(Folders.Data, "*", SearchOption.AllDirectories).Select(Path.GetFileName).Order()!]
        : [];

    [Fact]
    public void A_file_is_fetched_once_whatever_the_port_until_its_version_rises_or_it_lies_unused() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        // The capitals and the charset parameter must not matter: the file still has to end in
        // .html.
        var server = new Server("Text/HTML; charset=utf-8", [1]);
        var first = Download(sdk, $"http://127.0.0.1:1{Page}");
        Assert.EndsWith(".html", first.DestinationPath);

        // Six days are within the retention, and just the port differs, so the same file comes
        // back and the server has still been asked once.
        sdk.Clock.Advance(TimeSpan.FromDays(6));
        sdk.Restart();
        Assert.Equal((first.DestinationPath, 1), (Download(sdk, $"http://127.0.0.1:2{Page}").DestinationPath, server.Asked.Count));

        // A higher version overwrites the same path. The two files are the download and its .meta
        // file.
        server.Body = [2];
        Download(sdk, $"http://127.0.0.1:2{Page}", version: 2);
        Assert.Equal([2], File.ReadAllBytes(first.DestinationPath!));
        Assert.Equal(2, Files.Length);

        // Old files are cleared during a restart, so each patch has to come before one. After 14
        // days in all, and 8 since the second download, the largest int still keeps both files,
        // while a retention of 7 removes them.
        sdk.Clock.Advance(TimeSpan.FromDays(8));
        ConfigTools.ApplyPatch("""{"CoreAssets":{"temporaryResourcesRetention":2147483647}}""", permanent: false);
        sdk.Restart();
        Assert.Equal(2, Files.Length);

        ConfigTools.ApplyPatch("""{"CoreAssets":{"temporaryResourcesRetention":7}}""", permanent: false);
        sdk.Restart();
        Assert.Empty(Files);
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void Each_way_to_fail_calls_back_once_with_its_code_and_leaves_no_file() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(patch: """{"CoreAssets":{"timeout":2000}}""");
        var server = new Server("image/png", Dot);
        // Statuses 304 and 404 come out as 400, and 503 as 500. Silence runs into the timeout
        // patched above, and a cut body ends with the same code 1.
        foreach (var (fault, code) in new[] { ("304", 400), ("404", 400), ("503", 500), ("refused", 400), ("silence", 1), ("cut", 1) })
        {
            server.Fault = fault;
            // The fault stands on both sides so that a failing assertion names the case.
            Assert.Equal((fault, code), (fault, Download(sdk, Page).StatusCode));
            Assert.Empty(Files);
        }

        // The server answers properly again, but a file named Temp occupies the folder's place, so
        // storing fails and gives 100.
        server.Fault = null;
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Folders.Data).FullName, "Temp"), "where the folder should be");
        Assert.Equal(100, Download(sdk, Page).StatusCode);
        Assert.Equal("Request failed during processing.", Download(sdk, "").Error);
        sdk.Restart();
        Assert.True(Core.IsInitialized);
    });

    [Fact]
    public void A_damaged_metadata_file_costs_only_the_file_that_it_describes() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var server = new Server("image/png", Dot);
        var damaged = Download(sdk, "/damaged.png").DestinationPath!;
        Download(sdk, "/sound.png");
        // Breaks off the JSON of one metadata file; the picture next to it stays whole.
        File.WriteAllText(Path.ChangeExtension(damaged, ".meta"), """{"fileVersion":1,"mimeT""");

        sdk.Restart();

        // This would also pass with no files at all, so the next two assertions prove that
        // sound.png is still cached.
        Assert.All(Files, file => Assert.StartsWith("sound_", file));
        Assert.Equal(1, Core.Assets!.LoadTemporaryTexture("/sound.png", 1).LoadedTexture!.Width);
        // Three requests: the two first downloads and a new one for damaged.png. Loading sound.png
        // asked for nothing.
        Assert.Equal((true, 3), (Download(sdk, "/damaged.png").IsSuccessful, server.Asked.Count));
    });

    [Fact]
    public void A_configured_picture_is_downloaded_by_one_request_and_survives_the_cleaning() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(patch: """
            {"CoreAssets":{"resources":[{"identifier":"logo","variants":[
              {"identifier":"hd","requiredVersion":1,"serverRelativePath":"/hd"},{"identifier":"sd","serverRelativePath":"sd"}]}]}}
            """);
        var server = new Server("image/png", Dot);
        // With two variants, none named and no default added, there is nothing to choose by.
        Assert.Throws<ArgumentException>(() => Core.Assets!.LoadTexture("logo"));
        Core.Assets!.AddDefaultVariant("hd");

        // The second load is requested while the first is still running and fails with 402 instead
        // of sending a request of its own.
        var (first, second) = (Core.Assets.LoadTexture("logo"), Core.Assets.LoadTexture("logo"));
        sdk.Until(() => first.IsDone);
        sdk.Restart();
        // From here on the server sends bytes that are no picture. The hd variant still loads,
        // because it comes from the cache, whereas sd has to be fetched and fails with 200.
        server.Body = [1, 2, 3];
        var (again, broken) = (Core.Assets.LoadTexture("logo", "hd"), Core.Assets.LoadTexture("logo", "sd"));
        sdk.Until(() => broken.IsDone);

        Assert.Equal([(true, 0), (false, 402), (true, 0), (false, 200)],
            new[] { first, second, again, broken }.Select(request => (request.IsSuccessful, request.StatusCode)));
        // One request for each variant; the path "sd" is given its missing slash.
        Assert.Equal(["http://127.0.0.1:9/hd", "http://127.0.0.1:9/sd"], server.Asked);
    });

    [Fact]
    public void What_an_earlier_release_cached_is_moved_and_a_cancelled_load_ends_as_cancelled() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(patch: """
            {"CoreAssets":{"resources":[{"identifier":"logo","defaultVariant":{"requiredVersion":1,"serverRelativePath":"/old/logo"}}]}}
            """);
        var server = new Server("image/png", Dot);
        var first = Core.Assets!.LoadTexture("logo");
        sdk.Until(() => first.IsDone);
        // Moves the cached file to the path that contains the server's folder. The load after the
        // restart must find it there without a second request.
        Cache.MoveFile("AssetBundles/logo", "AssetBundles/old/logo");

        sdk.Restart();
        Assert.Equal((true, 1), (Core.Assets.LoadTexture("logo").IsSuccessful, server.Asked.Count));

        // An address that never arrives keeps the load pending, so the cancellation surely meets
        // it unfinished.
        ContentHost.Address = new TaskCompletionSource<Uri>().Task;
        List<int> codes = [];
        Core.Assets.LoadTemporaryTexture("/slow.png", 1, ended => codes.Add(ended.StatusCode)).CancelDownload();
        sdk.Step(3);
        // Both codes come through the one callback, 499 first, and three steps bring no further
        // call.
        Assert.Equal([499, 401], codes);
    });

    [Fact]
    public void A_bundle_is_shared_once_it_is_open_and_a_stop_cuts_its_loading_off() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(patch: """
            {"CoreAssets":{"resources":[{"identifier":"pack","defaultVariant":{"resourceName":"test","serverRelativePath":"pack"}}]}}
            """);
        _ = new Server("application/octet-stream", Written.Packed(("thing", "<object />")));
        var download = Core.Assets!.DownloadBundle("pack");
        sdk.Until(() => download.IsDone);

        // No step lies between this load and the restart, so it is cut off with 499 and no bundle,
        // and the next load has to open the bundle afresh.
        var cutOff = Core.Assets.LoadBundle("pack");
        sdk.Restart();
        var loaded = Core.Assets.LoadBundle("pack");
        sdk.Until(() => loaded.IsDone);

        Assert.Equal((499, null), (cutOff.StatusCode, cutOff.Bundle));
        Assert.NotNull(loaded.Bundle!.Load<SceneObject>("thing"));
        // Read without a step in between: a bundle that is already open is handed out at once, as
        // the same object.
        Assert.Same(loaded.Bundle, Core.Assets.LoadBundle("pack").Bundle);
    });

    /// <summary>
    /// Each story is the order of the calls: the outcome event, Executed, then the callback of Send
    /// with the code. Silence gives code 0.
    /// </summary>
    [Theory]
    [InlineData(null, "Succeeded Executed 200")]
    [InlineData("404", "Failed Executed 404")]
    [InlineData("silence", "Failed Executed 0")]
    public void A_web_request_tells_how_it_ended(string? fault, string story) => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var server = new Server("text/plain", "answer"u8.ToArray()) { Fault = fault };
        var request = new WebRequest("/find", UrlEncodedPayload.CreateFromDictionary([new("a", "1"), new("b", "x y")]));
        var told = "";
        request.Succeeded += () => told += "Succeeded ";
        request.Failed += () => told += "Failed ";
        request.Executed += () => told += "Executed ";

        request.Send(() => told += request.Response!.code);
        host.Until(() => request.HasResponse);

        // The relative path is resolved against the content address, and the payload becomes the
        // query, with the space as %20.
        Assert.Equal((story, "http://127.0.0.1:9/find?a=1&b=x%20y"), (told, server.Asked.Single()));
        // A 404 still carries its body; a request without an answer has no text.
        Assert.Equal(fault == "silence" ? null : "answer", request.Response!.Text);
    });

    /// <summary>
    /// Runs a download to its end and checks that exactly one of its two callbacks was called, the
    /// one that matches the outcome.
    /// </summary>
    static IAssetFileDownloadRequest Download(SdkHost sdk, string url, uint version = 1)
    {
        var calls = new List<bool>();
        var download = Core.Assets!.DownloadTemporaryResource(url, version, null, _ => calls.Add(true), _ => calls.Add(false));
        sdk.Until(() => download.IsDone);
        // Gives a second, mistaken callback the time to show up.
        sdk.Step(3);
        Assert.Equal([download.IsSuccessful], calls);
        return download;
    }

    /// <summary>
    /// Creating an instance is enough to install it, since the constructor sets both the handler
    /// and the content address. Fault is read while a request is being answered, so a test can
    /// change it between requests.
    /// </summary>
    sealed class Server : HttpMessageHandler
    {
        readonly string _contentType;

        public Server(string contentType, byte[] body)
        {
            (_contentType, Body, Http.Handler) = (contentType, body, this);
            ContentHost.Address = Task.FromResult(new Uri("http://127.0.0.1:9"));
        }

        public byte[] Body { get; set; }
        public string? Fault { get; set; }
        public List<string> Asked { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            // Recorded before any fault takes effect, so failed requests count too.
            Asked.Add(request.RequestUri!.AbsoluteUri);
            // Silence holds the request until it is cancelled or Fault changes.
            await Until.True(() => Fault != "silence", cancellation);
            if (Fault == "refused")
                throw new HttpRequestException("Connection refused");
            // A cut answer announces one byte more than it delivers.
            var content = new ByteArrayContent(Body) { Headers = { ContentLength = Body.Length + (Fault == "cut" ? 1 : 0) } };
            // Added unparsed, so that the header keeps the exact spelling the test chose.
            content.Headers.TryAddWithoutValidation("Content-Type", _contentType);
            // A numeric Fault becomes the status; null and "cut" give 200.
            return new HttpResponseMessage((HttpStatusCode)(int.TryParse(Fault, out var status) ? status : 200)) { Content = content };
        }
    }
}
