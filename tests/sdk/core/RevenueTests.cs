using Pelagon.Attribution;
using Pelagon.BusinessLogic;
using Pelagon.StandIns;

namespace Pelagon.Tests;

public class RevenueTests
{
    [Fact]
    public void Each_revenue_threshold_is_reported_only_once_even_over_a_restart_and_a_failed_fetch() => Isolated.Run(() =>
    {
        // The failed fetch leaves the tracking flags unset, so Attribution gets nothing from the
        // first 0.375, although Analytics already reports 0.1 to 0.3.
        using var sdk = new SdkHost(before: () => LocalRemoteConfig.Status = LastFetchStatus.Failure);
        Earn(sdk, 0.375);
        Assert.Equal(["ad_impression", "ad_revenue_over_0_1", "ad_revenue_over_0_2", "ad_revenue_over_0_3"], sdk.Events("Analytics"));
        Assert.Empty(sdk.Events("Attribution"));

        sdk.Restart();
        LocalRemoteConfig.Publish(("AF_TRACKING_IMPRESSION", "true"), ("FB_TRACKING_IMPRESSION", "TRUE"));
        // The total survives the restart: 0.375 + 0.125 = 0.5. "Over 0.5" needs more than that, so
        // it follows only in the next step at 1.5, whereas the Social network's 0_50 event is due
        // at exactly 0.5. Thresholds passed before the flags came are not made up later.
        Earn(sdk, 0.125);
        Assert.Equal(["ad_impression", "ad_revenue_over_0_4"], sdk.Events("Analytics"));
        Assert.Equal(["ad_revenue_over_0_4"], sdk.Events("Attribution"));
        Assert.Equal(["ad_revenue_0_40_usd", "ad_revenue_0_50_usd"], sdk.Events("Social network"));

        Earn(sdk, 1);
        Assert.Equal(["ad_revenue_over_0_5", "ad_revenue_over_0_7", "ad_revenue_over_1"], sdk.Events("Attribution"));
        Assert.Equal((6, 5), (sdk.Events("Social network").Length, sdk.Log.Count(line => line.EndsWith("purchase 0.1 USD"))));

        // When the player refuses tracking, the revenue so far is forgotten, so the thresholds are reported again from the lowest.
        LocalConsent.Answer = false;
        LocalConsent.Answer = true;
        Earn(sdk, 0.375);
        Assert.Equal(["ad_impression", "ad_revenue_over_0_1", "ad_revenue_over_0_2", "ad_revenue_over_0_3"], sdk.Events("Analytics"));
        Assert.Equal(["ad_revenue_over_0_3"], sdk.Events("Attribution"));
        Assert.Equal(3, sdk.Events("Social network").Length);
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void Revenue_from_a_source_that_is_not_listed_is_counted_but_not_reported() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(before: () => LocalRemoteConfig.Publish(
            ("FB_REVENUE_WHITELIST", "north, south"), ("AD_REVENUE_DYNAMIC_FB", "true"), ("AD_REVENUE_DYNAMIC_THRESHOLD", "much")));
        Earn(sdk, 0.25);
        Assert.Equal(["ad_revenue_dynamic_fb"], sdk.Events("Social network"));

        Scene.Find<AppsFlyerListener>()!.onConversionDataSuccess("""{"af_status":"Non-organic","media_source":"south"}""");
        // The total is now 0.35. The 0.25 from before the source was listed counts, but its passed
        // thresholds are used up, so only 0_30 is reported.
        Earn(sdk, 0.1);
        Assert.Equal(["ad_revenue_0_30_usd"], sdk.Events("Social network"));
    });

    [Fact]
    public void Only_real_new_purchases_count_towards_the_thresholds() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(before: () => LocalRemoteConfig.Publish(("IAP_REVENUE_MMP_THRESHOLD_LIST", "4.99, 1,-2,x,10")));
        var service = Core.GetService<BusinessLogicService>()!;
        var purchase = new Purchase("coins", "6", PurchaseState.Succeeded);

        service.PurchaseUpdated(purchase with { IsRestored = true });
        service.PurchaseUpdated(purchase with { State = PurchaseState.Failed });
        service.PurchaseUpdated(purchase with { IsSubscription = true });
        service.SubscriptionUpdated(purchase);
        service.PurchaseUpdated(purchase);

        // A price of 6 passes 4.99 and 1 but not 10, while -2 and x yield no event. The order is
        // that of the list, not of size.
        Assert.Equal(["iap_revenue_over_4_990_mmp", "iap_revenue_over_1_mmp"], sdk.Events("Attribution"));
    });

    static void Earn(SdkHost sdk, double revenue)
    {
        sdk.Step();
        sdk.ForgetRecords();
        var impression = new CustomAdImpressionInfo(AdRevenueMediation.EngineLevelPlay, "default", revenue, "sample", "rewarded", "unit");
        // Task.Run makes the call from the thread pool, and Wait holds this thread until it
        // returns. The Step afterwards lets the SDK finish what the call left for the main thread.
        Task.Run(() => Core.GetService<IBusinessLogicService>()!.TrackCustomAdImpression(impression)).Wait();
        sdk.Step();
    }
}
