/*
 * Checks how bundles get from the server to the device and what happens when that goes wrong. Most
 * tests start the game through Served, with a handful of tiny bundles, then disturb the network,
 * the server's files or the device's files, and judge by the requests sent and by whether a
 * picture can still be loaded. A download counts as two requests, one for the size and one for the
 * file. Tests about restarts call Isolated.Run twice with the same home folder, so the second run
 * finds what the first has stored.
 */
using System.Diagnostics;
using System.IO.Pipelines;
using System.Text.Json.Nodes;
using Vexo.Assets;
using static Gemtide.Play.Tests.Served;

namespace Gemtide.Play.Tests;

public sealed class DownloadTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so no two cases share this folder, while
    /// the runs within one case do.
    /// </summary>
    readonly ScratchFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void The_loader_shows_what_has_arrived_and_outlasts_a_transfer_that_falls_silent() => Isolated.Run(() =>
    {
        using var game = Launch();
        game.Expect("Failed downloading", "OnFailedDownloading");
        Stall(game);

        // Both mandatory bundles are copies of one file and weigh the same. With the first
        // complete and the second at half, progress is (1 + 0.5) / 2 = 75%, or 74% when rounded
        // down from just below.
        game.Until(() => Scene.FindAll<Label>().Exists(label => label.Text is "74%" or "75%"));
        game.Picture("loader-downloading");
        Assert.Equal(0, game.Loadings);
        // A partly received bundle must not stand under its final name, where a later start would
        // take it for a whole one.
        Assert.False(File.Exists(OnDevice(Popups)));

        // The stall applies to one transfer, so a repeated one can finish. The player must have
        // been told of the lost connection exactly once by then.
        game.UntilLoaded();
        Assert.Equal([ConnectionNotice.ConnectionLost], game.Notices);
        Assert.NotNull(game.Fetch(Popups));
    });

    [Fact]
    public void The_shipped_game_waits_for_its_mandatory_bundles() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Network.Next("card_pack_experience", Faults.Late(5));

        // Four seconds is less than the five by which the bundle is late, so the loader must still
        // be waiting here.
        game.Pass(4);
        Assert.Equal(0, game.Loadings);
        Assert.DoesNotContain(Scene.FindAll<Label>(), label => label.Text == "100%");

        game.UntilLoaded();
        Assert.True(Manager.IsFeatureInStorage([.. Manager.GetMandatoryBundleNamesList()!]));
    });

    /// <summary>
    /// The numbers are requests in the second start: 0 means the stored bundle was used, 2 means it
    /// was downloaded once. An unreadable index or a lost folder costs both bundles, while damage
    /// to one bundle costs that one alone.
    /// </summary>
    [Theory]
    [InlineData("nothing", 0, 0)]
    [InlineData("app updated", 2, 2)]
    [InlineData("app downgraded", 0, 0)]
    [InlineData("bundle updated", 2, 0)]
    [InlineData("file gone", 2, 0)]
    [InlineData("folder gone", 2, 2)]
    [InlineData("index cut", 2, 2)]
    [InlineData("index empty", 2, 2)]
    [InlineData("index points outside", 2, 0)]
    public void A_second_start_downloads_only_what_is_missing_or_out_of_date(string change, int askedForCore, int askedForPopups)
    {
        var home = _folder.Path;
        Isolated.Run(() =>
        {
            using var game = Start(home);
            Assert.Empty(game.Errors);
            // Tumbo loads on demand, so the start must not have asked for it. It is fetched here
            // so that the second run also has a stored bundle that is not mandatory.
            Assert.Equal(0, game.Asked("Tumbo"));
            game.Fetch("Tumbo");
            var index = Path.Combine(Folders.Data, "AssetsData.json");
            // Stands outside the bundle folder and must outlive the second run, even when the
            // index names it as the place of a bundle.
            File.WriteAllText(Path.Combine(home, "precious"), "");
            switch (change)
            {
                case "app updated":
                    // This is the version that the last start has noted. An old one makes the next
                    // start look like an update, and 99.0 below makes it look like a downgrade.
                    Settings.SetString("APP_VERSION", "0.10.0");
                    break;
                case "app downgraded":
                    Settings.SetString("APP_VERSION", "99.0");
                    break;
                case "bundle updated":
                    // The server's copy becomes a day newer than the stored one, which is what
                    // marks the stored one as out of date.
                    File.SetLastWriteTime(OnServer(Core), DateTime.Now.AddDays(1));
                    break;
                case "file gone":
                    File.Delete(OnDevice(Core));
                    break;
                case "folder gone":
                    Directory.Delete(OnDevice(""), recursive: true);
                    break;
                case "index cut":
                    // Fifty characters end in the middle of the JSON, so the index can no longer
                    // be parsed.
                    File.WriteAllText(index, File.ReadAllText(index)[..50]);
                    break;
                case "index empty":
                    File.WriteAllText(index, "");
                    break;
                case "index points outside":
                    // The closing quote in the search text limits the change to Core_Assets;
                    // without it the entry of Core_Assets_Popups, which begins the same way, would
                    // change too.
                    File.WriteAllText(index, File.ReadAllText(index).Replace($"Assets/{Core}\"", "../precious\""));
                    break;
            }
        });

        Isolated.Run(() =>
        {
            using var game = Start(home);

            Assert.Equal((askedForCore, askedForPopups), (game.Asked(Core), game.Asked(Popups)));
            Assert.All([Core, "Tumbo"], name => Assert.NotNull(game.Fetch(name)));
            Assert.True(File.Exists(Path.Combine(home, "precious")));
            Assert.Empty(game.Errors);
        });
    }

    [Fact]
    public void A_kill_in_mid_download_leaves_nothing_that_the_next_run_would_load()
    {
        var home = _folder.Path;
        // The run kills its own process, which Isolated.Run reports as this exception. The game
        // has no using, since the point is that nothing gets a chance to tidy up.
        Assert.Throws<InvalidOperationException>(() => Isolated.Run(() =>
        {
            var game = Launch(home);
            Stall(game);
            // The first bundle alone makes 0.5 and the stall stops at 0.75, so above 0.7 the first
            // is complete and the second is certainly in mid-file.
            game.Until(() => Manager.GetMandatoryBundlesDownloadProgress() > 0.7f);
            Process.GetCurrentProcess().Kill();
        }));
        // Makes sure that the kill did leave a partial file; otherwise the second run would prove
        // nothing.
        Assert.NotEmpty(Directory.GetFiles(home, "*.part", SearchOption.AllDirectories));

        Isolated.Run(() =>
        {
            using var game = Start(home);

            // Core was complete and is kept. Popups starts over with a size request and a file
            // request.
            Assert.Equal((0, 2), (game.Asked(Core), game.Asked(Popups)));
            Assert.NotNull(game.Fetch(Popups));
            Assert.Empty(Directory.GetFiles(home, "*.part", SearchOption.AllDirectories));
        });
    }

    [Theory]
    [InlineData("server gone")]
    [InlineData("file cut on the server")]
    [InlineData("disk takes nothing")]
    public void A_download_that_fails_for_a_minute_reports_once_and_then_mends_itself(string trouble) => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("Failed downloading", "OnFailedDownloading", "VexoLog:", "Could not download asset");
        var (whole, arriving) = (File.ReadAllBytes(OnServer("Tumbo")), Path.Combine(Folders.Cache, "downloads"));
        var (reports, blocksDisk) = (new List<string>(), trouble == "disk takes nothing");
        if (trouble == "server gone")
            game.StopServer();
        if (trouble == "file cut on the server")
            File.WriteAllBytes(OnServer("Tumbo"), whole[..^9]);
        // A file takes the place of the folder for arriving downloads, so nothing can be created
        // in it. The folder must be empty at this point, because Directory.Delete without
        // recursion throws otherwise.
        if (blocksDisk)
        {
            Directory.Delete(arriving);
            File.WriteAllText(arriving, "");
        }

        new GetAssetBundleCommand().WithBundleName("tumbo")
            .WithCompleteCallback(_ => reports.Add("complete")).WithDownloadFailedCallback(_ => reports.Add("failed")).Execute();
        game.Pass(62);
        // At two requests a try, 24 to 26 requests are 12 or 13 tries in 62 seconds, which is one
        // about every five seconds.
        Assert.InRange(game.Asked("Tumbo"), 2 * 12, 2 * 13);
        Assert.False(File.Exists(OnDevice("Tumbo")));

        game.StartServer();
        File.WriteAllBytes(OnServer("Tumbo"), whole);
        if (blocksDisk)
            File.Delete(arriving);
        // Six seconds leave room for the next regular try, so the download must recover without a
        // new request from the caller.
        game.Until(() => Manager.IsBundleInStorage("Tumbo"), seconds: 6);
        // The caller heard of the first failure only: neither the later tries nor the late success
        // call it back.
        Assert.Equal(["failed"], reports);
        Assert.NotNull(game.Fetch("Tumbo"));
    });

    [Fact]
    public void A_stored_file_that_does_not_open_is_fetched_anew_at_the_next_try() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("could not open the bundle file");
        // One byte less keeps the file in its place, so the game still counts it as stored and
        // notices the damage only on opening it.
        File.WriteAllBytes(OnDevice(Core), File.ReadAllBytes(OnDevice(Core))[..^1]);

        Assert.Null(game.Fetch(Core));
        var sprite = game.Fetch(Core);
        Assert.NotNull(sprite);

        Manager.UnloadBundle(Core);
        // A destroyed sprite converts to false though the reference is not null, so this shows
        // that unloading the bundle destroyed its picture.
        Assert.False(sprite);
        Assert.True(game.Fetch(Core));
        // Two requests at the start and two for the replacement. The load after UnloadBundle came
        // from the stored file and added none.
        Assert.Equal(4, game.Asked(Core));
    });

    [Fact]
    public void A_bundle_that_is_deleted_during_play_is_downloaded_again_when_it_is_needed() => Isolated.Run(() =>
    {
        using var game = Start();
        File.Delete(OnDevice(Core));

        Assert.NotNull(game.Fetch(Core));
    });

    [Fact]
    public void Odd_catalogue_entries_fail_their_requests_and_hold_up_nothing() => Isolated.Run(() =>
    {
        // The bad entries are a mandatory bundle whose name leaves the folder, a null name, a null
        // entry, a bundle that the server lacks, and one whose own URL overrides the server's.
        using var game = Launch(manifest: manifest => manifest["overrideAssetBundleDataList"] = JsonNode.Parse("""
            [ { "bundleName": "../escaped", "isMandatoryBundle": true, "bundleUrl": "http://127.0.0.1:1/" }, { "bundleName": null }, null,
              { "bundleName": "Nowhere" }, { "bundleName": "Tumbo", "canBeRemovedFromCache": true, "bundleUrl": "http://127.0.0.1:1/" } ]
            """));
        game.Expect("is no file name", "could not find asset bundle", "'Nowhere'");

        // Requested before the loader has finished, so the bad entries must not hold up other
        // downloads either.
        Assert.NotNull(game.Fetch("Party_Time"));
        game.UntilLoaded();

        // Nowhere is asked for twice, because a request that failed must not leave the next one
        // for the same name waiting for ever.
        Assert.All(["../escaped", "Nowhere", "Nowhere", "Tumbo", "Unknown"], name => Assert.Null(game.Fetch(name)));
        // Party_Time has caching disabled, so it may be used but must not enter the index of
        // stored bundles.
        Assert.DoesNotContain("Party_Time", File.ReadAllText(Path.Combine(Folders.Data, "AssetsData.json")));
    });

    [Fact]
    public void Two_bundles_download_at_a_time_urgent_ones_at_once_and_a_relogin_cancels_all() => Isolated.Run(() =>
    {
        using var game = Start();
        // Range takes a start and a count, so these are the bundles of avatars 2 to 5.
        string[] names = [.. Enumerable.Range(2, 4).Select(GetAvatarSpriteCommand.GetBundleName)];
        var failed = new List<string>();
        foreach (var name in names)
        {
            game.Network.Next(name, Faults.Silence);
            Manager.GetBundleByName(name, forceDownload: name == names[3], onDownloadFailedCallback: _ => failed.Add(name));
        }
        game.Pass(1);
        // The first two fill the two places, the third waits in the queue, and the forced fourth
        // starts beyond the limit. Each one that runs has sent its size request and hears nothing
        // back.
        Assert.Equal([1, 1, 0, 1], names.Select(game.Asked));

        GameManager.Instance.InvokeRelogin();
        game.Until(() => game.Loadings == 2);
        // Long enough for several of the usual tries, so that a download which survived the
        // relogin would show up in the counts below.
        game.Pass(30);

        // The three that were under way report a failure; the third was still queued and reports
        // nothing.
        Assert.Equal([names[0], names[1], names[3]], failed.Order());
        Assert.Equal([1, 1, 0, 1], names.Select(game.Asked));
        Assert.Equal(2, game.Asked(Core));
    });

    [Fact]
    public void Requests_share_one_download_even_if_a_caller_throws() => Isolated.Run(() =>
    {
        using var game = Start();
        game.Expect("InvalidOperationException");
        Manager.GetBundleByName("Tumbo", _ => throw new InvalidOperationException());

        Assert.NotNull(game.Fetch("Tumbo"));
        // Longer than two intervals between tries, so a second download caused by the exception
        // would have been counted.
        game.Pass(11);

        Assert.Equal(2, game.Asked("Tumbo"));
    });

    [Fact]
    public void The_remaining_bundles_are_downloaded_in_batches_until_a_relogin() => Isolated.Run(() =>
    {
        using var game = Start();
        var missing = Manager.GetAssetBundlesNames().FindAll(name => !Manager.IsBundleInStorage(name));

        new AssetBundlesRemainingDownloader().Init();
        game.Pass(4);
        // One batch holds three bundles. The next 4 seconds bring the second batch, and the
        // relogin must prevent a third.
        Assert.Equal(3, missing.Count(name => game.Asked(name) > 0));
        game.Pass(4);
        GameManager.Instance.InvokeRelogin();
        game.Pass(20);

        // Filtering keeps the order of the list, so this checks both that six were asked for and
        // that they were the first six.
        Assert.Equal(missing[..6], missing.Where(name => game.Asked(name) > 0));
    });

    [Fact]
    public void A_stored_island_replaces_one_that_downloads_slowly_and_only_one_is_reported() => Isolated.Run(() =>
    {
        using var game = Start();
        var (reported, job) = (new List<string>(), new JobHandle());
        game.Fetch("locations/locations_bundles/002");
        // The game gives up waiting after 2 seconds while the new island is 5 seconds late, so the
        // stored 002 has to step in.
        GameManager.GetLocationsDesign()!.downloadLocationTimeout = 2;
        game.Network.Next("locations_bundles/003", Faults.Late(5));

        new GetLocationBundleCommand("003").WithCompleteLocationCallback((_, id) => reported.Add(id))
            .WithActiveJobCallback(handle => job = handle).Execute();
        game.Until(() => job.IsCompleted);

        Assert.Equal(["002"], reported);
        // The job goes on after the substitute was reported: 003 still ends up in storage, but the
        // callback is not called again for it.
        Assert.True(Manager.IsBundleInStorage("locations/locations_bundles/003"));
    });

    /// <summary>Lets the download of the second mandatory bundle stop after half of the file.</summary>
    static void Stall(PlayedGame game)
    {
        // The first handler lets the size request through, the second answers the request for the
        // file.
        game.Network.Next("core_assets_popups", (ask, _) => ask(), async (ask, _) =>
        {
            var (response, pipe, bytes) = (await ask(), new Pipe(), File.ReadAllBytes(OnServer(Popups)));
            // The writer is never completed, so after half the bytes the reader waits instead of
            // seeing an end. The full length in the header tells the game that more is due.
            await pipe.Writer.WriteAsync(bytes.AsMemory(0, bytes.Length / 2));
            response.Content = new StreamContent(pipe.Reader.AsStream()) { Headers = { ContentLength = bytes.Length } };

            // Each frame waits for background work, and this download never ends, so the frames must not wait for long.
            game.Patience = TimeSpan.FromMilliseconds(2);
            return response;
        });
    }
}
