/*
 * Checks how adverts and analytics choose among their adapters and what they report back.
 * FakeAdverts stands in for an advert service: a test sets Ready, lets the host step, and calls
 * Finish when the advert should end. BrokenBridge plays a third-party library that lacks one of
 * the calls made to it. Every test runs through Isolated.Run with its own host, as adverts, pages
 * and integrations are reached through static members.
 */
using Zentro;
using Zentro.Advertising;
using Zentro.Analytics;
using Zentro.Utilities;

namespace Gemtide.Game.Tests.Kit;

public sealed class AdvertTests
{
    [Fact]
    public void The_ready_adapter_with_the_highest_weight_shows_an_advert_and_a_reward_is_given_once() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var (reports, rewards) = (new List<Adverts.Callback>(), 0);
        // No adapter has been started yet, so this call reports None.
        Adverts.ShowAds(() => rewards++, reports.Add);
        var (light, heavy) = (FakeAdverts.Start(weight: 3), FakeAdverts.Start(weight: 5));
        host.Step(2);
        // Only the adapter with the higher weight is asked to preload.
        Assert.Equal((null, AdType.Rewarded), (light.Loading, heavy.Loading));

        light.Ready = heavy.Ready = true;
        Adverts.ShowAds(() => rewards++, reports.Add);
        // Finishing twice reports Complete twice, but the reward is given once.
        heavy.Finish!();
        heavy.Finish();
        Assert.Equal((1, null), (rewards, light.Finish));

        // A moving page delays the advert, which is no longer available when the page has stopped.
        using (Page.NewActiveAnimation())
        {
            Adverts.ShowAds(() => rewards++, reports.Add);
            heavy.Ready = false;
        }

        host.Step();
        Adverts.Settings.SetADsEnabled(false);
        // With adverts switched off, rewarded ones remain available through the light adapter,
        // while interstitial ones do not.
        Assert.Equal((true, false), (Adverts.IsReady(AdType.Rewarded), Adverts.IsReady(AdType.Interstitial)));
        Adverts.ShowAds(null, reports.Add);
        // A call without a reward asks for an interstitial advert, which is refused above but
        // shown here by force. The heavy adapter is not ready, so the light one shows it.
        Adverts.ShowAds(null, reports.Add, force: true);
        light.Finish!();
        // In order: no adapter, the advert finished twice, the delayed advert, the refused one and
        // the forced one.
        Assert.Equal("None Start Complete Complete None None Start Complete", string.Join(' ', reports));
        Assert.Equal(1, rewards);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void A_page_brings_its_advert_and_its_music_level_and_is_found_by_its_tag() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var adverts = FakeAdverts.Start();
        adverts.Ready = true;
        PageExtension[] extensions =
            [new InterstitialAdsPageExtension(), new MusicPageExtension { volume = 0.5f }, new PageTag { tag = "t" }];
        Page.storage.items.Add(new Page { ID = "Break", extensions = [.. extensions] }.Clone());

        new SceneObject("buttons").Add<UIManager>().ShowPage(Page.GetWithTag("t")!.ID);
        host.Pass(1);
        // Finish is set only by Show, so a value here proves that the page displayed an advert.
        Assert.Equal((true, 0.5f), (adverts.Finish is not null, SoundController.MusicVolumeMultiplier));
    });

    [Fact]
    public void Adapters_without_their_library_keep_their_keys_and_are_never_found() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var adverts = new AdMobIntegration { adKeys = [.. AdMobIntegration.GetTestAdKeys()], typeMask = AdType.Rewarded };
        adverts.adKeys.Add(new AdKey { key = "shop", placeID = "Store", platform = AdPlatform.Android, type = AdType.Rewarded });
        adverts = adverts.Clone();
        Integration.storage.items.AddRange([adverts, new FlurryIntegration().Clone(), new EngineAdsIntegration().Clone()]);

        // A key made for the place "Store" wins there, while "Map" has none and gets the general
        // test key.
        Assert.Equal("shop", adverts.GetAdKey(AdType.Rewarded, "Store")!.key);
        Assert.Equal("test-Android-Rewarded", adverts.GetAdKey(AdType.Rewarded, "Map")!.key);
        Assert.Equal(2, adverts.GetSuitableAdKeys().Count());
        Assert.Null(Integration.Get<AdIntegration>());
        Assert.Null(Integration.Get<AnalyticIntegration>());
        // The assignment inside the condition is intended: it switches the symbol on, and the
        // symbol must still not count as enabled.
        Assert.DoesNotContain(Utils.EmitInheritors<ScriptingDefineSymbolBase>(), symbol => (symbol.state = true) && symbol.IsEnabled);
    });

    [Fact]
    public void Events_reach_every_tracking_adapter_even_past_one_that_fails() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        host.Step(3);
        // Makes BrokenBridge known to the type registry. No test creates it; the Flurry adapter
        // has to find it by the name "flurry".
        Types.Register(typeof(BrokenBridge).Assembly);
        var (recorder, deaf) = (new DebugAnalyticsIntegration(), new DebugAnalyticsIntegration { trackAll = false });
        new FlurryIntegration { ApiKey_Android = "key" }.Initialize();
        Analytic.integrations.AddRange([recorder, deaf, new AnalyticsLog()]);

        Analytic.Event("Twice", Segment.New("a", 1), Segment.New("a", 2));
        Page.Get("Field")!.Show();
        Written.Template("""<object rect="fill"><Image /><Button eventName="Play" /></object>""")
            .Instantiate(host.Find("canvas").Transform);
        host.Tap(Screen.Size / 2);
        Analytic.log = false;
        Analytic.Event("Lost");

        var stored = recorder.events.Clone();
        Assert.Equal(["Twice", "PageView_Field", "ButtonPress_Play"], stored.Select(recorded => recorded.name));
        // Of two segments with the same key the recorder keeps the last value, while the log
        // prints both.
        Assert.Equal("2", stored.First()["a"]);
        Assert.Empty(deaf.events);
        Assert.Contains("event: Twice\na: 1\na: 2", host.Log);
        Assert.Contains("bridge: ButtonPress_Play", host.Log);
        // The bridge has no method for events with segments, so "Twice" fails there once. The
        // events without segments reach EventEmpty.
        Assert.Contains("Wrong API Call: 'EventSegments')", Assert.Single(host.Errors));
    });

    sealed class BrokenBridge : ThirdPartyAPI
    {
        public override string GetName() => "flurry";

        public void Initialize(string key) => Assert.Equal("key", key);

        public void EventEmpty(string name) => Log.Info($"bridge: {name}");
    }
}

/// <summary>
/// An advert adapter controlled by the test. Loading keeps the last type requested, so IsLoading
/// stays true for it, and Finish stays null until an advert has been shown.
/// </summary>
sealed class FakeAdverts : AdIntegration, IAdIntegrationPreloadable
{
    public bool Ready { get; set; }
    public AdType? Loading { get; private set; }
    public Action? Finish { get; private set; }

    public static FakeAdverts Start(int weight = 0)
    {
        var adapter = new FakeAdverts { weight = weight };
        adapter.Initialize();
        return adapter;
    }

    public override string GetName() => "Fake";

    public override bool IsReady(AdType type) => Ready;

    /// <summary>
    /// Nothing ends on its own: the test calls Finish, which runs onComplete first and then reports
    /// Complete. Adding to a null onComplete is valid and leaves just the report.
    /// </summary>
    public override void Show(AdType type, Action onComplete, Action<Adverts.Callback> callback) =>
        Finish = onComplete + (() => callback(Adverts.Callback.Complete));

    public bool IsReadyToPreload(AdType type) => true;

    public void Preload(AdType type) => Loading = type;

    public bool IsLoading(AdType type) => Loading == type;
}
