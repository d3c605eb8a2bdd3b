/*
 * Plays adverts for promoted games and checks which ones are counted as seen or clicked and which
 * pages they open. Full-screen adverts are shown through Install, AskForAdvert or the tester
 * overlay and then closed by WatchAdvert, while Stage and Place put squares and icons on a canvas
 * of their own. Results are read from PromoHits and OpenedAddresses, which gather entries over the
 * whole game, so the expected values depend on the order of the steps. Tests that alter the
 * promotion queue set up the change before UntilLoaded, because the queue is requested during
 * loading.
 */
using System.Text.Json.Nodes;
using Pelagon.CrossPromo;
using Pelagon.CrossPromo.InteractiveIconsUI;
using Pelagon.CrossPromo.WaterfallSource;
using Pelagon.StandIns;
using Core = Pelagon.Core;

namespace Gemtide.Play.Tests;

public sealed class PromotionTests
{
    /// <summary>
    /// Lacks the end of the package name, which the tests append. It is compared with PathAndQuery,
    /// so the host plays no part.
    /// </summary>
    const string StorePage = "/store/apps/details?id=example.vexo.";

    /// <summary>
    /// Looked up on each use rather than kept, so that after a restart of the SDK a test asks the
    /// service that is registered then.
    /// </summary>
    static CrossPromoService Service => Core.GetService<CrossPromoService>()!;

    [Fact]
    public void Every_kind_of_click_opens_one_existing_page_and_no_link_contains_a_login_secret() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // Install shows the next promoted game each time, so four rounds reach the four games
        // whose pages are listed below.
        for (var i = 0; i < 4; i++)
            Install(game, times: 2);

        string[] pages =
        [
            $"{StorePage}teapotrally", "/promo/site?id=example.vexo.yodelyak", $"{StorePage}sockorbit",
            $"{StorePage}cactusbarber&utm_source=tarvok_crosspromo",
        ];
        // Each page is expected twice in a row. Install made four taps per game for these two
        // openings, so a double click has to count as one click.
        Assert.Equal(pages.SelectMany(page => new[] { page, page }), game.OpenedAddresses.Select(address => address.PathAndQuery));
        // The store page is only handed on to be opened; the game itself must not have requested
        // it.
        Assert.Empty(game.Network.To("details"));

        // Each promoted game was clicked twice. On the second click, only links that redirect to the store are requested again, and only
        // the first game has such a link.
        Assert.Equal(
            ["teapot-rally", "teapot-rally", "yodel-yak", "sock-orbit", "cactus-barber"], game.PromoHits("click").Select(hit => hit[9..]));
        // Requests each distinct page to prove that it exists. The game has to keep running while
        // the answer is on its way, hence the wait through Until.
        foreach (var address in game.OpenedAddresses.Distinct())
        {
            var page = Http.Send(new HttpRequest(address.AbsoluteUri));
            game.Until(() => page.IsCompleted);
            Assert.Contains("This game is made up.", page.Result!.Text);
        }
        // Gathers what was sent to the promotion server: the query of each hit and the body of the
        // queue request. Single also fails the test if the queue was requested more than once.
        var sent = string.Concat([.. game.Server.PromoHits.Select(hit => hit.Query), game.Network.To("runtime/queue").Single().Body]);
        Assert.All([Device.Id, Settings.GetString("GUEST_SOCKET_GUID")], secret => Assert.DoesNotContain(secret, sent));
    });

    [Fact]
    public void Only_web_addresses_are_opened_and_special_characters_in_a_name_are_escaped() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // Alters the first rewarded promotion in the real answer, so that its name needs escaping
        // and its links lead to file and mail addresses.
        game.Network.Next("runtime/queue", Faults.Changed(text =>
        {
            var answer = JsonNode.Parse(text)!;
            var first = answer["queues"]!.AsArray().Single(queue => (string?)queue!["adUnit"] == "rewarded")!["queue"]![0]!;
            // Unescaped, the # would end the query and the & would start another parameter. The
            // name has to arrive as Tea%20%231%20%26%20id%3D2.
            first["creativeName"] = "Tea #1 & id=2";
            first["clickTargets"]!["web"] = new JsonObject { ["url"] = "file:///bin/sh" };
            first["clickTargets"]!["googlePlay"]!["url"] = "mailto:someone@example.com";
            first["analytics"]!["onClick"]!.AsArray().Insert(0, new JsonObject { ["uri"] = "file:///etc/passwd?redirect=true" });
            return answer.ToJsonString();
        }));
        // Answers the next click request with a redirect to a market address, which is no web
        // address either. Only the https or http store page may be opened in the end.
        game.Network.Next("promo/click", (_, _) => Task.FromResult(
            new HttpResponseMessage(System.Net.HttpStatusCode.Found) { Headers = { Location = new Uri("market://details?id=x") } }));
        game.UntilLoaded();

        Install(game, times: 1);

        Assert.Equal($"{StorePage}teapotrally&utm_source=tarvok_crosspromo", game.OpenedAddresses.Single().PathAndQuery);
        Assert.Contains("&name=Tea%20%231%20%26%20id%3D2&", game.Server.PromoHits.Single().Query);
    });

    [Fact]
    public void A_wide_window_and_another_store_get_their_own_picture_and_page_and_videos_are_no_banners() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // Resized before loading, so that the adverts are chosen for a window that is wider than
        // it is high.
        game.Resize(1280, 720);
        Device.IsDebugBuild = true;
        // The configuration is fetched once the core is initialized, and the other store is set
        // before the queue arrives.
        game.Until(() => Core.IsInitialized);
        var config = Core.Config.GetConfigNode<CrossPromoWaterfallSourceConfigNode>(nameof(CrossPromoWaterfallSourceConfigNode));
        (config.emulateTargetStore, config.emulatedTargetStore) = (true, EmulatedStore.AmazonApps);
        game.Network.Next("runtime/queue", Faults.Changed(text =>
        {
            var answer = JsonNode.Parse(text)!;
            // Cloned because a JsonNode can have only one parent; adding the embedded asset itself
            // to a second array would throw. The clone keeps its other values, so the
            // teapot-rally-square in the query below shows that this picture was used.
            var wide = First("embedded")["assets"]![0]!.DeepClone();
            wide["adUnitFormat"] = "videoRewardedFormatLandscape";
            First("rewarded")["assets"]!.AsArray().Add(wide);
            First("rewarded")["clickTargets"]!["amazonStore"] = new JsonObject { ["bundleId"] = "own", ["url"] = "http://127.0.0.1/own" };
            // Leaves the promotion without click links, so the opened page has to come from the
            // store target set above.
            First("rewarded")["analytics"]!["onClick"] = null;
            // Turns the first game's banner into a video. The banner advert must then pass over
            // that game and offer Yodel Yak.
            First("banner")["assets"]![0]!["url"] = "http://127.0.0.1/film.mp4";
            return answer.ToJsonString();

            // Returns the node inside the answer, not a copy, so assignments to it end up in the
            // text that is returned.
            JsonNode First(string unit) => answer["queues"]!.AsArray().Single(queue => (string?)queue!["adUnit"] == unit)!["queue"]![0]!;
        }));
        game.UntilLoaded();

        Install(game, times: 1);

        Assert.Contains("&af_ad_id=teapot-rally-square&", game.Server.PromoHits.Single().Query);
        Assert.Equal("/own", game.OpenedAddresses.Single().PathAndQuery);
        Assert.Equal("Yodel Yak", Service.GetAd(AdUnit.Banner)!.DisplayedAdInfo.promotedAppName);
    });

    [Fact]
    public void A_tester_can_show_and_close_every_kind_of_advert_even_after_a_restart_of_the_SDK() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Resize(1440, 1920);
        DevOptions.Current.ShowTarvokDebugger();
        Use("Advertisements Tester/header", "Rewarded/header", "Rewarded/content/Show()");
        Assert.Equal("Sample", game.WatchAdvert(() => game.Picture("advert-wide")));
        Assert.True(game.ShowsText("← ShowResult Callback: Rewarded WasRewarded:True"));
        Use("Status Rewarded/header");
        game.Pass(1);
        // The status lies further down the panel and has to be scrolled into view for the picture.
        game.Find("ToolbarPanel").Get<ScrollView>()!.ScrollTo(game.Find("Status Rewarded").Rect);
        game.Picture("advert-tester");

        Use("Rewarded/header", "Interstitial/header", "Interstitial/content/Show()");
        Assert.Equal("Sample", game.WatchAdvert());
        Use("Banner/header", "Banner/content/Show()");
        game.Shows("Strip/banner");
        Use("Hide()");
        game.UntilGone("Strip/banner");
        Use("CrossPromoMoreGames/header", "CrossPromoMoreGames/content/Show()");
        game.WatchAdvert(() => game.Picture("advert-more-games"));

        Use("Advertisements Tester/header", "Cross-Promotion/header", "Show MoreGames");
        // The tap on install happens while the advert is still open, because WatchAdvert runs this
        // action before it closes the card.
        game.WatchAdvert(() => game.Tap("Sock Orbit/install"));
        Use("Show Interstitial");
        Assert.Equal("Poster", game.WatchAdvert());
        Use("Show Interstitial");
        Assert.Equal("Games", game.WatchAdvert(() => game.Tap("Cactus Barber/install")));
        Use("Show Banner");
        game.Shows("Strip/banner");
        game.Pass(0.5f);
        game.Picture("advert-tester-promotion");
        // The order in which games are counted is not checked, so the hits are sorted: by first
        // letter downwards, which gives m, i, b, and then alphabetically.
        Assert.Equal(
        [
            "moreGames cactus-barber", "moreGames sock-orbit", "moreGames teapot-rally", "moreGames yodel-yak",
            "interstitial cactus-barber", "interstitial sock-orbit", "interstitial teapot-rally", "banner teapot-rally",
        ], game.PromoHits("seen").OrderByDescending(hit => hit[0]).ThenBy(hit => hit));
        // Clicks are compared unsorted, since the two installs were tapped one after the other.
        Assert.Equal(["moreGames sock-orbit", "interstitial cactus-barber"], game.PromoHits("click"));
        Assert.Equal(2, game.OpenedAddresses.Count);

        Use("HideBanner");
        game.UntilGone("Strip/banner");
        // These buttons are switches: this call shows the icons and the square, and the same call
        // further down hides them again.
        Use("Show or hide Icons", "Show or hide Square");
        game.Shows("Icons/first");
        game.Pass(2);
        game.Picture("advert-tester-icons");
        Use("Show or hide Icons", "Show or hide Square");
        Assert.True(game.Shown("shown Icons") == null && game.Shown("shown Square") == null);
        // Leaves a banner and the icons switched on, so that the restart below has something to
        // clear away.
        Use("Show Banner", "Show or hide Icons");
        game.Shows("Strip/banner");
        Use("Cross-Promotion/header", "Cleanup/header", "Core Reinit");
        game.UntilGone("Strip/banner");
        var answers = game.AskForAdvert();
        game.WatchAdvert();
        Assert.Equal([true], answers);
        DevOptions.Current.ShowTarvokDebugger();
        // The icons were switched on before the restart, so this single press switches them off.
        Use("Cross-Promotion/header", "Show or hide Icons");
        Assert.Null(game.Shown("shown Icons"));
        Use("Cross-Promotion/header", "Advertisements NVSDK/header", "Show Interstitial");
        game.WatchAdvert();
        Assert.True(Service.IsAdAvailable(AdUnit.Rewarded) && Service.IsAdAvailable(AdUnit.MoreGames));

        void Use(params string[] controls) => TesterOverlayTests.Use(game, controls);
    });

    [Fact]
    public void A_banner_gives_way_to_a_full_screen_advert_and_is_swapped_for_a_promotion() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // With a failing load there is no banner to show, and no empty strip may appear in its
        // place.
        LocalMediation.Banner.FailsLoads = true;
        Tarvok.NVSDK.ShowBanner();
        Assert.Equal(0, StripsAfter(1));

        LocalMediation.Banner.FailsLoads = false;
        // Hides the banner before it had time to appear. A second later it must not turn up late.
        Tarvok.NVSDK.ShowBanner();
        Tarvok.NVSDK.HideBanner();
        Assert.Equal(0, StripsAfter(1));

        // Two calls in a row must still give one strip.
        Tarvok.NVSDK.ShowBanner();
        Tarvok.NVSDK.ShowBanner();
        Assert.Equal(1, StripsAfter(1));
        game.Picture("advert-banner");
        // The strip has to be gone while the full-screen advert runs and back one second after it
        // is closed.
        game.AskForAdvert();
        Assert.Equal(0, StripsAfter(1));
        game.WatchAdvert();
        Assert.Equal(1, StripsAfter(1));

        // Every third banner is a promotion, and this is one. The next promotion comes after three changes, each after 25 seconds. It would
        // come earlier if two timers were running.
        Assert.Equal(1, StripsAfter(70));
        Assert.Single(game.PromoHits("seen"));
        // With the second waited after the advert, about 71 seconds have passed, short of three
        // times 25. These five make it 76, so the next promotion is due.
        Assert.Equal(1, StripsAfter(5));
        Assert.Equal(2, game.PromoHits("seen").Length);
        game.Picture("advert-banner-promotion");
        // Two taps at once are a double click and may open just one page.
        game.Tap("Strip/banner");
        game.Tap("Strip/banner");
        // Hidden before the advert, the banner must not return when the advert ends. Waiting 30
        // seconds outlasts the 25 second change, so a timer left running would show up too.
        Tarvok.NVSDK.HideBanner();
        game.AskForAdvert();
        game.WatchAdvert();
        Assert.Equal(0, StripsAfter(30));
        Assert.Single(game.OpenedAddresses);

        // Lets game time pass and then counts the strips in the scene, so a duplicate would give 2
        // rather than pass as shown.
        int StripsAfter(float seconds)
        {
            game.Pass(seconds);
            return Scene.FindAll<AdvertStrip>().Count;
        }
    });

    [Fact]
    public void The_square_plays_one_game_after_another_and_stops_with_its_screen() => Isolated.Run(() =>
    {
        // An installed game is not promoted, which is why yodel-yak is missing from the expected
        // hits. It has to be listed before the game starts.
        LocalApps.Installed.Add("example.vexo.yodelyak");
        using var game = PlayedGame.Start();
        var square = Place("Square", Stage(), 0);
        // After six seconds the second game is playing, so the first tap counts for sock-orbit.
        // One second later the third has taken over, and the next tap counts for cactus-barber.
        game.Pass(6);
        game.Tap("Square");
        game.Pass(1);
        game.Tap("Square");
        // In the ten seconds that follow, a square that went on playing would add a fourth hit.
        square.Destroy();
        game.Pass(10);

        Assert.Equal(["embedded teapot-rally", "embedded sock-orbit", "embedded cactus-barber"], game.PromoHits("seen"));
        Assert.Equal(["embedded sock-orbit", "embedded cactus-barber"], game.PromoHits("click"));
    });

    [Fact]
    public void Icons_show_different_games_leave_out_a_broken_one_and_take_no_tap_while_hidden() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // Answers with text where a picture is expected, and does so each time, so this game can
        // never get an icon.
        game.Network.Always("cactus-barber-icon.png", Faults.Answer("no picture"));
        game.UntilLoaded();
        game.UntilBoard();
        game.Pass(1);
        var stage = Stage();
        Place("Icon", stage, -560);
        game.Pass(0.5f);
        var icons = Place("Icons", stage, -280).Get<InteractiveIconsUiOverlay>()!;
        Place("Square", stage, 200);
        game.Pass(1);
        game.Picture("advert-square-and-icons");
        // Sorted, because which icon gets which game is not checked. What counts is three
        // different games and no cactus-barber.
        Assert.Equal(["sock-orbit", "teapot-rally", "yodel-yak"], Icons("seen").Order());

        game.Tap("Icons/second");
        // The tap after HideAll must not count. The separate single icon is untouched by HideAll
        // and UnloadAll, so its tap gives the second click.
        icons.HideAll();
        game.Tap("Icons/first");
        icons.UnloadAll();
        game.Tap("Icon/icon");
        game.Pass(1);
        Assert.Equal(["sock-orbit", "teapot-rally"], Icons("click"));
        // The first three hits were checked above. The fourth belongs to an icon shown after them
        // and must not repeat teapot-rally, the game clicked last.
        Assert.NotEqual("teapot-rally", Icons("seen").ElementAt(3));

        IEnumerable<string> Icons(string kind) =>
            game.PromoHits(kind).Where(hit => hit.StartsWith("interactive")).Select(hit => hit.Split(' ')[1]);
    });

    /// <summary>Watches the advert of the next promoted game, and double-clicks its install button this many times.</summary>
    static void Install(PlayedGame game, int times)
    {
        // Shows the advert through the promotion service itself, so it is a promotion each time
        // and not just every third one.
        game.Until(() => Service.IsAdAvailable(AdUnit.Rewarded));
        Service.GetAd(AdUnit.Rewarded)!.Show();
        game.WatchAdvert(() =>
        {
            for (var i = 0; i < times; i++)
            {
                // Two taps with no time between them make one double click; the pause afterwards
                // keeps the next pair a separate click.
                game.Tap("stage/install");
                game.Tap("stage/install");
                game.Pass(1.5f);
            }
        });
    }

    /// <summary>
    /// Makes a canvas on the tutorial layer with a dimmed backdrop, and returns its transform as
    /// the parent for Place.
    /// </summary>
    static Transform Stage()
    {
        var canvas = new SceneObject("a screen").Add<Canvas>();
        canvas.SortingLayer = SortingLayer.Tutorial;
        Resources.Load<SceneObject>("shared/dim")!.Instantiate(canvas.Transform);
        return canvas.Transform;
    }

    /// <summary>
    /// Puts a copy of an advert template on the stage, centred sideways and shifted by y. Templates
    /// on the same stage need different heights so that taps hit the right one.
    /// </summary>
    static SceneObject Place(string template, Transform stage, float y)
    {
        var placed = Resources.Load<SceneObject>($"sdk/adverts/{template}")!.Instantiate(stage);
        placed.Rect.AnchoredPosition = new(0, y);
        return placed;
    }
}
