/*
 * Checks how an advert controller prepares, shows and ends adverts, and how selectors choose
 * between a paying network and a promotion. The fake providers play the network: Loads is the
 * state that preparing leads to, with null for no answer, and Report plays the part of the advert
 * on screen. Work goes on only while the SdkHost steps or passes time, so each test has to let it
 * run before reading a result. Isolated.Run keeps the static state of the SDK apart.
 */
using Pelagon.Advertisements;
using Pelagon.Advertisements.LevelPlay;
using Pelagon.Advertisements.Selectors;
using Pelagon.StandIns;

namespace Pelagon.Tests;

public class ControllerTests
{
    [Fact]
    public void Failed_prepares_are_repeated_ever_more_slowly_until_one_succeeds() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var provider = new FakeProvider { Loads = AdState.PrepareFailed };
        var controller = new FakeController(provider);
        // Ten attempts are needed because nine pauses lie between them.
        sdk.Until(() => provider.PreparedAt.Count == 10, 60);
        provider.Loads = AdState.Ready;
        sdk.Until(() => controller.IsReady);
        controller.Show();
        provider.Report(AdState.Finished);
        sdk.Pass(0.2f);

        var pauses = provider.PreparedAt.Zip(provider.PreparedAt.Skip(1), (earlier, later) => Math.Round(later - earlier, 1));
        // The pause doubles from 0.1 up to 12.8, which is 0.1 times 2 to the power of 7, and then
        // stays there. Rounding to one decimal absorbs the length of a step.
        Assert.Equal([0.1, 0.2, 0.4, 0.8, 1.6, 3.2, 6.4, 12.8, 12.8], pauses.Take(9));
        // After a successful show the next advert is ready within 0.2, so the long pause of 12.8
        // has not been carried over.
        Assert.True(controller.IsReady);
    });

    [Fact]
    public void A_show_ends_once_although_its_provider_and_a_listener_throw() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var (provider, states, results) = (new FakeProvider(), new List<AdState>(), new List<IRewardedAdResult>());
        var controller = new FakeController(provider);
        sdk.Until(() => controller.IsReady);
        controller.StateChanged += states.Add;
        controller.Finished += _ => throw new NotSupportedException("careless listener");

        // The provider throws only during the first show. It must work again before the controller
        // prepares the next advert, or the second show could not happen.
        provider.Throws = true;
        controller.Show(results.Add);
        provider.Throws = false;
        sdk.Until(() => controller.IsReady);
        controller.Show();
        provider.Report(AdState.Finished);

        // The failed show still ends in a single Finished, and preparing goes on although a
        // listener threw. The second show adds further states, so only the first five are
        // compared.
        Assert.Equal([AdState.WillShow, AdState.ShowFailed, AdState.Finished, AdState.Preparing, AdState.Ready], states[..5]);
        // The callback belongs to the first show. Single would fail if it were called twice, or
        // called again by the second show.
        Assert.Equal((false, " [ShowFailed]"), (results.Single().WasSuccess, results.Single().ErrorDescription));
    });

    [Fact]
    public void The_next_advert_is_announced_after_the_one_on_screen() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var (provider, states) = (new FakeProvider(), new List<AdState>());
        var controller = new FakeController(provider);
        sdk.Until(() => controller.IsReady);
        controller.StateChanged += states.Add;

        controller.Show();
        // The provider has its next advert ready while the first is still on screen. The
        // controller must hold this news back until Finished has been announced.
        provider.Report(AdState.Ready);
        provider.Report(AdState.Finished);
        sdk.Step(2);

        Assert.Equal([AdState.WillShow, AdState.Finished, AdState.Ready], states);
    });

    // The last value lists the adverts in the order in which they are shown: "p" is an advert that the network pays for, and a promotion is
    // listed by the reason for showing it, such as "pre-fill".
    [Theory]
    [InlineData("", true, "p p internal-fill p p internal-fill")]
    [InlineData("CPRewardedInterval=1 CPRewardedMaxNumber=1", true, "p internal-fill p p p p")]
    [InlineData("CPRewardedInterval=often XpigRewardedInterval=1", true, "p p internal-fill")]
    [InlineData("XpigRewardedInterval=-1", true, "pre-fill pre-fill")]
    [InlineData("CPRewardedInterval=0", true, "p p p p")]
    [InlineData("MediationRewardedRevenueThreshold=4.5", true, "ecpm-fill ecpm-fill")]
    [InlineData("MediationRewardedRevenueThreshold=3.5", true, "p p internal-fill")]
    [InlineData("", false, "internal-fill internal-fill")]
    [InlineData("CpRewardedPossibleFirst=no", false, "none")]
    public void The_remote_configuration_decides_when_a_promotion_is_shown(string remote, bool networkFills, string expected) =>
        Isolated.Run(() =>
        {
            // "A=1 B=2" becomes two pairs, and an empty text becomes none, so the defaults apply.
            var values = remote.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(pair => (pair.Split('=')[0], pair.Split('=')[1]));
            // The values are published before the SDK initializes, so that it starts with them.
            using var sdk = new SdkHost(before: () => LocalRemoteConfig.Publish([.. values]));
            // A revenue of 0.004 for one advert is 4 for a thousand, which lies between the two
            // thresholds in the cases: 4.5 rejects the network and 3.5 accepts it.
            var paid = new FakeProvider { ExpectedRevenue = 0.004, Loads = networkFills ? AdState.Ready : null };
            var promotion = new FakePromotion();
            var controller = new FakeController(paid, promotion);

            // Shows as many adverts as the expected text has words. With an interval of 1 and a
            // maximum of 1, for example, one paid advert is followed by the one promotion allowed,
            // and then by paid ones only.
            Assert.Equal(expected, string.Join(' ', expected.Split(' ').Select(_ => ShowNext())));

            string? ShowNext()
            {
                sdk.Pass(12);
                // The promotion is a FakeProvider as well, so "none" means that the controller has
                // nothing to show.
                if (controller.CurrentProvider is not FakeProvider chosen)
                    return "none";
                controller.Show();
                chosen.Report(AdState.Finished);
                return chosen == paid ? "p" : promotion.Reason;
            }
        });

    [Fact]
    public void A_promotion_is_prepared_for_a_placement_that_the_network_has_capped() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        LocalMediation.Rewarded.CappedPlacements.Add("store");
        var selector = new NvsdkSelector<IRewardedAdResult>();
        IAdUnitProvider<IRewardedAdResult>[] providers = [new LevelPlayRewardedProvider(), new FakePromotion()];
        // No controller is involved here, so the test has to initialize the network's provider
        // itself.
        providers[0].Initialize();

        var (capped, free) = (Select("store"), Select("sale"));
        // Both selections are still running. Reading Result too early would block the thread that
        // has to move them on.
        sdk.Pass(1);

        Assert.Equal((providers[1], providers[0]), (capped.Result, free.Result));

        Task<IAdUnitProvider<IRewardedAdResult>?> Select(string placement) => selector.SelectProvider(providers, placement, false, default);
    });

    [Fact]
    public void A_banner_leaves_with_the_focus_and_returns_only_while_it_is_wanted() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(patch: """{ "AdvertisementsConfigNode": { "destroyBannersOnFocusLost": true } }""");
        var banner = Core.GetService<IAdvertisementsService>()!.GetBannerController()!;
        banner.Show();
        // The sequence is evaluated in order, and each step changes the same SDK: focused, lost,
        // focused again.
        Assert.Equal([1, 0, 1], new[] { true, false, true }.Select(StripsWithFocus));

        sdk.Focus(false);
        // The banner is hidden while the focus is away, so the returning focus must not bring it
        // back.
        banner.Hide();
        Assert.Equal(0, StripsWithFocus(true));

        int StripsWithFocus(bool isFocused)
        {
            sdk.Focus(isFocused);
            // The loss of focus gets 30 instead of 1, so that a removal that comes with a delay is
            // seen too.
            sdk.Pass(isFocused ? 1 : 30);
            return Scene.FindAll<AdvertStrip>().Count;
        }
    });

    [Fact]
    public void In_a_race_a_provider_that_throws_does_not_beat_one_that_works() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        // In order: one that throws, one that never answers, one that works and a promotion. The
        // race must go to the third, while the selector that favours promotions must take the
        // fourth although the third is ready too.
        FakeProvider[] providers = [new() { Throws = true }, new() { Loads = null }, new(), new FakePromotion()];
        var first = new FirstReadySelector<IRewardedAdResult>().SelectProvider(providers, "default", false, default);
        var favoured = new CrossPromoFirstSelector<IRewardedAdResult>().SelectProvider(providers, "default", false, default);
        sdk.Step(3);

        Assert.Equal((providers[2], providers[3]), (first.Result, favoured.Result));
    });
}
