/*
 * Plays rewarded adverts from the local network and from promoted games, and checks that each
 * request is answered once and each prize given once, even when something goes wrong meanwhile.
 * AskForAdvert returns a list that stays empty until the advert ends, WatchAdvert plays and closes
 * the card, and then the list holds the answer. The card's name tells the source: "Sample" is the
 * network's, "Poster" a promotion. Sale tests begin with StartAtASale and compare the player's
 * goods with those read from the server beforehand. Switches on LocalMediation hold until a test
 * sets them back.
 */
using Pelagon.StandIns;
using Vexo.Services.Ads;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class RewardedTests
{
    /// <summary>
    /// Has to match the text on screen, including its curly apostrophe.
    /// </summary>
    const string Toast = "Ad isn’t available";

    [Fact]
    public void Every_third_advert_is_another_promoted_game_and_the_server_counts_it_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // Gives the adverts time to load unasked. Loading alone must neither show a card nor count
        // a promotion as seen.
        game.Pass(30);
        Assert.Empty(Scene.FindAll<AdvertCard>());
        Assert.Empty(game.Server.PromoHits);

        var cards = new List<string>();
        // Six adverts make two full rounds of three, so two different promotions come up.
        for (var i = 0; i < 6; i++)
        {
            var answers = game.AskForAdvert();
            game.Pass(1.5f);
            if (i is 1 or 2)
                game.Picture($"advert-{i}-running");
            // The number is capped at 3, so the last three adverts share one picture name.
            cards.Add(game.WatchAdvert(() => game.Picture($"advert-{Math.Min(i, 3)}-ended")));
            Assert.Equal([true], answers);
        }

        Assert.Equal(["Sample", "Sample", "Poster", "Sample", "Sample", "Poster"], cards);
        Assert.Equal(["rewarded teapot-rally", "rewarded yodel-yak"], game.PromoHits("seen"));
        Assert.All(game.Server.PromoHits, hit =>
        {
            Assert.EndsWith("&af_sub3=internal-fill", hit.Query);
            // A brace, plain or encoded as %7B, would mean that a placeholder in the link was not
            // filled in.
            Assert.DoesNotMatch("[{}]|%7B", hit.Query);
        });
        Assert.Empty(game.OpenedAddresses);
        // All six adverts count as videos, but only the four from the network count as
        // impressions.
        Assert.Equal((6, 4), (Events("ad_video"), Events("ad_impression")));

        // The space after the name keeps longer event names with the same beginning out of the
        // count.
        int Events(string name) => game.Log.Count(line => line.StartsWith($"Analytics stand-in: event {name} "));
    });

    [Fact]
    public void Adverts_bring_their_prize_without_consent_to_tracking_and_no_ID_leaves_the_game() => Isolated.Run(() =>
    {
        // Null means that the player has not answered the question about consent yet. Until then
        // the network must not start and the queue must not be requested.
        using var game = PlayedGame.Launch(consent: null);
        game.UntilLoaded();
        game.Pass(30);
        Assert.False(LocalMediation.IsInitialized);
        Assert.Empty(game.Network.To("runtime/queue"));

        game.Tap("panel/no");
        game.Until(AdsService.Instance.IsAdReady, seconds: 15);
        game.Pass(1);
        // After the refusal, adverts are still loaded, once, with the network told that there is
        // no consent.
        Assert.Equal((1, false), (LocalMediation.Rewarded.Loads, LocalMediation.HasConsent));
        Assert.Contains($"\"idfa\":\"{Guid.Empty}\"", game.Network.To("runtime/queue").Single().Body);
        var answers = game.AskForAdvert();
        game.WatchAdvert();
        Assert.Equal([true], answers);

        // Not awaited, because the window it opens is answered by the tap further down.
        Pelagon.Core.GetService<Pelagon.Privacy.IConsentService>()!.OpenConsentManagementAsync().Forget();
        game.Pass(1);
        game.Tap("panel/yes");
        game.Until(() => LocalMediation.HasConsent == true);
    });

    [Fact]
    public void Nothing_that_happens_during_an_advert_ends_it_early_or_doubles_its_prize() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // The third round brings a promotion, so both sources go through the same disturbances.
        for (var i = 0; i < 3; i++)
        {
            var (answers, second) = (game.AskForAdvert(), new List<bool>());
            game.Step();
            // Prepares, shows and requests adverts again while one is already running. None of
            // this may replace the card or add another.
            Pelagon.Core.GetService<Pelagon.Advertisements.IAdvertisementsService>()!
                .GetAdUnitController<Pelagon.Advertisements.IRewardedAdResult>()!.Prepare();
            // Delegates for the same method on the same list are equal, so this repeats the
            // running request and must not add a second answer. The other list is a different
            // request and is told false.
            AdsService.Instance.ShowAd(answers.Add);
            AdsService.Instance.ShowAd(second.Add);
            Tarvok.NVSDK.ShowRewarded("default");
            game.Pass(0.5f);
            // Taps the advert's countdown, its picture and the coins behind it. None of them may
            // open a page or end the advert.
            foreach (var covered in new[] { "stage/countdown", "frame/picture", "counters/coins" })
                game.Tap(covered);
            Assert.False(game.BoardTakesASwipe());
            Assert.Single(Scene.FindAll<AdvertCard>());
            Assert.Empty(answers);

            // With game time stopped, the advert must still run to its end and close. The scale is
            // restored before the answers are checked.
            Time.Scale = 0;
            game.WatchAdvert();
            Time.Scale = 1;
            game.Pass(1);
            Assert.Equal([true], answers);
            Assert.Equal([false], second);
        }
        Assert.Empty(game.OpenedAddresses);
        Assert.False(game.ShowsText(Toast));
        Assert.Equal(PopupManager.State.Idle, PopupManager.Instance.CurrentState);
    });

    [Fact]
    public void A_double_click_on_a_sale_brings_its_goods_once_and_the_button_works_after_a_broken_advert() => Isolated.Run(() =>
    {
        using var game = StartAtASale();
        var player = game.Server.ReadPlayer();
        var heard = new List<string>();
        Tarvok.NVSDK.StartNVSDK();
        Tarvok.NVSDK.VideoFailEvent += () => heard.Add("failed");
        Tarvok.NVSDK.VideoSuccessEvent += () => heard.Add("rewarded");
        // The first attempt fails when the advert is to be shown, not when it is loaded, so the
        // button looks usable until it is tapped.
        LocalMediation.Rewarded.FailsShows = true;
        SaleTests.TapOption(game, 0);
        game.Until(() => game.ShowsText(Toast));
        game.Pass(1);
        game.Picture("advert-not-available");

        LocalMediation.Rewarded.FailsShows = false;
        // The second tap must not start another advert or collect the goods again.
        SaleTests.TapOption(game, 0);
        SaleTests.TapOption(game, 0);
        game.WatchAdvert();
        game.UntilNoPopup();
        // Measured from the player read before the first tap: exactly 5000 coins and 5 moves more,
        // so the failed attempt gave nothing.
        game.UntilOwns(player.Coins.Total + 5000, player.Moves.Total + 5);
        Assert.Single(game.Network.To("collect_sale_option"));
        Assert.Equal(["failed", "rewarded"], heard);
        Assert.Single(game.Log, line => line.Contains("event ad_fail "));
    });

    [Fact]
    public void An_advert_brings_its_prize_although_the_clock_is_set_back_and_then_the_game_logs_in_anew() => Isolated.Run(() =>
    {
        using var game = StartAtASale();
        var player = game.Server.ReadPlayer();
        SaleTests.TapOption(game, 0);
        game.Pass(1);
        // The clock jumps back two days while the advert is running. The prize has to survive both
        // this and the login that follows.
        game.Clock.Shift(TimeSpan.FromDays(-2));
        game.WatchAdvert();

        // The first loading was the start of the game, so a count of two means that it has logged
        // in again.
        game.Until(() => game.Loadings == 2);
        game.UntilOwns(player.Coins.Total + 5000, player.Moves.Total + 5);
    });

    [Theory]
    [InlineData("the sale ends")]
    [InlineData("a relogin")]
    public void A_sale_that_is_gone_when_its_advert_ends_gets_nothing_from_the_next_advert(string meanwhile) => Isolated.Run(() =>
    {
        using var game = StartAtASale();
        // Collecting a sale that has ended may be logged as an error, which is allowed here.
        game.Expect("CollectSaleCommand: Error");
        SaleTests.TapOption(game, 0);
        game.Pass(1);
        if (meanwhile == "a relogin")
            VexoEventSystem.AppEvents.ForceReloginEvent.Invoke();
        else
            game.Clock.Advance(TimeSpan.FromDays(1));
        game.UntilGone("SalePopup_id:tide");
        game.WatchAdvert();
        game.Pass(5);
        var asked = game.Network.To("collect_sale_option").Count;
        // After a relogin the old sale must not be collected at all. If it merely ended, one
        // attempt is allowed.
        Assert.InRange(asked, 0, meanwhile == "a relogin" ? 0 : 1);

        // This advert belongs to another request. A callback left over from the sale would show up
        // as one more collect request.
        var answers = game.AskForAdvert();
        game.WatchAdvert();
        Assert.Equal([true], answers);
        Assert.Equal(asked, game.Network.To("collect_sale_option").Count);
    });

    /// <summary>
    /// Each row gives what is broken, how, and what the third and fourth adverts are. Without a
    /// usable queue both come from the network. A poster that cannot be downloaded is replaced in
    /// time by yodel-yak, but one that arrives and proves unreadable costs the third advert, and
    /// yodel-yak comes fourth. Deleted files are no obstacle to teapot-rally.
    /// </summary>
    [Theory]
    [InlineData("runtime/queue", "refused", "Sample Sample")]
    [InlineData("runtime/queue", "204", "Sample Sample")]
    [InlineData("runtime/queue", "404", "Sample Sample")]
    [InlineData("runtime/queue", "<html>Hotel network</html>", "Sample Sample")]
    [InlineData("runtime/queue", """{"queues":[null,{"adUnit":"rewarded","queue":[null,{"assets":[null]},7]}]}""", "Sample Sample")]
    [InlineData("teapot-rally-poster.png", "404", "yodel-yak Sample")]
    [InlineData("teapot-rally-poster.png", "no picture", "failed yodel-yak")]
    [InlineData("poster.html", "<no page", "failed yodel-yak")]
    [InlineData("the cache", "deleted", "teapot-rally Sample")]
    public void A_broken_promotion_fails_at_most_one_advert(string path, string fault, string thirdAndFourth) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("[CP", "Can't deserialize", "Can't parse");
        // Turns the word into a fault: "refused" breaks the connection, a number such as "404"
        // becomes a status, and other text is sent as the answer's body.
        var failure = fault == "refused" ? Faults.Refused
            : int.TryParse(fault, out var status) ? Faults.Status(status)
            : Faults.Answer(fault);
        // Unlike a picture, poster.html is not named after one game, so it is broken just once and
        // leaves the fourth advert intact.
        if (path == "poster.html")
            game.Network.Next(path, failure);
        else
            game.Network.Always(path, failure);
        game.UntilLoaded();
        game.Pass(1);
        // Deleted only after loading, when the files have had time to be stored. For this row the
        // fault set above is not what does the damage.
        if (fault == "deleted")
            Directory.Delete(Path.Combine(Folders.Data, "Temp"), recursive: true);

        // Join draws the results one by one, so each advert is finished before the next is asked
        // for.
        Assert.Equal($"Sample Sample {thirdAndFourth}", string.Join(' ', Enumerable.Range(0, 4).Select(_ => Watch())));

        // Counts as failed only if the answer was false, the message is shown and no card is open.
        // Otherwise it watches the advert and names the promoted game from the newest hit, or else
        // the card.
        string Watch()
        {
            var answers = game.AskForAdvert();
            game.Pass(1);
            if (answers is [false] && game.ShowsText(Toast) && !Scene.Find<AdvertCard>())
                return "failed";
            var card = game.WatchAdvert();
            Assert.Equal([true], answers);
            return card == "Poster" ? game.Server.PromoHits[^1].Game : card;
        }
    });

    [Fact]
    public void A_ready_promotion_that_loses_its_file_gives_way_to_another_advert() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("[CP");
        // Uses up the two network adverts, so that the next one is a promotion.
        for (var i = 0; i < 2; i++)
        {
            game.AskForAdvert();
            game.WatchAdvert();
        }
        game.Until(AdsService.Instance.IsAdReady);
        // Takes the pictures away from both places once the advert is ready: the stored files are
        // deleted and new downloads get 404.
        game.Network.Always(".png", Faults.Status(404));
        Directory.Delete(Path.Combine(Folders.Data, "Temp"), recursive: true);
        // Shown directly and without a callback, since readiness was awaited before the files
        // vanished. Whether this advert appears is not checked, only that a later one can be
        // watched.
        AdsService.Instance.ShowAd(null);
        game.Pass(15);

        game.AskForAdvert();
        game.WatchAdvert();
    });

    [Fact]
    public void A_promotion_fills_in_for_an_empty_network_and_is_counted_when_the_server_is_back() => Isolated.Run(() =>
    {
        // Set before the start, so the network never has an advert and the first one is already a
        // promotion.
        LocalMediation.Rewarded.FailsLoads = true;
        using var game = PlayedGame.Start();
        game.Until(AdsService.Instance.IsAdReady);
        game.Network.Always("promo/seen", Faults.Refused);
        // Drops earlier sounds, so that the single click sound checked below belongs to this
        // advert, although WatchAdvert taps its close button twice.
        game.Heard.Clear();

        var answers = game.AskForAdvert();
        Assert.Equal("Poster", game.WatchAdvert());
        Assert.Equal([true], answers);
        Assert.Single(game.Heard, sound => sound.Name == VexoButton.DefaultClickSound);
        game.Network.Heal();
        // Leaves time for the refused report to be sent again. It must arrive, and only once.
        game.Pass(60);
        Assert.Equal(["rewarded teapot-rally"], game.PromoHits("seen"));
    });

    [Fact]
    public void The_consoles_actions_show_adverts_of_both_sources_and_outlive_a_forced_readiness() => Isolated.Run(() =>
    {
        using var game = DeveloperTests.OpenConsole();
        game.Resize(540, 960);
        foreach (var (placement, card) in new[] { ("Default", "Sample"), ("Empty", "Sample"), ("Empty", "Poster") })
        {
            game.Until(AdsService.Instance.IsAdReady);
            // Switched after an advert is ready. It stays on after the third round, which leaves
            // the network empty for the steps below.
            LocalMediation.Rewarded.FailsLoads = card == "Poster";
            DeveloperTests.Run(game, "Ads", $"PrepareAdForShowing{placement}Placement");
            Assert.Equal(card, game.WatchAdvert(() => game.Picture($"advert-small-{card}")));
        }
        Assert.Equal(["rewarded teapot-rally"], game.PromoHits("seen"));

        // With the four promoted games installed there is nothing to promote, and the network is
        // still failing, so neither source has an advert.
        LocalApps.Installed.UnionWith(["example.vexo.teapotrally", "example.vexo.yodelyak", "example.vexo.sockorbit"]);
        LocalApps.Installed.Add("example.vexo.cactusbarber");
        DeveloperTests.Run(game, "Ads", "ToggleAdsStatus");
        DeveloperTests.Run(game, "Ads", "PrepareAdForShowingDefaultPlacement");
        // The forced readiness cannot conjure up an advert, so the action has to end with the
        // message. Once the network loads again, the same action works.
        game.Until(() => game.ShowsText(Toast), seconds: 30);
        LocalMediation.Rewarded.FailsLoads = false;
        DeveloperTests.Run(game, "Ads", "PrepareAdForShowingDefaultPlacement");
        Assert.Equal("Sample", game.WatchAdvert());
    });

    /// <summary>
    /// Starts a game with the tide sale open. It waits for an advert first, so that the sale's
    /// option can show one at once. The caller has to dispose of the game.
    /// </summary>
    static PlayedGame StartAtASale()
    {
        var game = PlayedGame.StartWithOffers();
        game.Until(AdsService.Instance.IsAdReady);
        new OutOfMovesPopupsFlowCommand().Execute();
        game.ShowsPopup("SalePopup_id:tide");
        return game;
    }
}
