/*
 * Binds the shared cross-promotion logic to each kind of advert by naming its ad unit and creating
 * its result object. The rewarded provider also records whether the reward was earned, and the
 * banner provider adds hiding and destroying.
 */
using Pelagon.CrossPromo;
using Pelagon.CrossPromo.AdvertisementsProvider;

namespace Pelagon.Advertisements.CrossPromoProvider;

public sealed class CrossPromoInterstitialProvider() : CrossPromoProviderBase<IInterstitialAdResult>(AdUnit.Interstitial)
{
    protected override IInterstitialAdResult CreateResult(string placement) => new InterstitialAdResult(placement);
}

public sealed class CrossPromoMoreGamesProvider() : CrossPromoProviderBase<IMoreGamesAdResult>(AdUnit.MoreGames)
{
    protected override IMoreGamesAdResult CreateResult(string placement) => new MoreGamesResult(placement);
}

public sealed class CrossPromoRewardedProvider() : CrossPromoProviderBase<IRewardedAdResult>(AdUnit.Rewarded)
{
    protected override IRewardedAdResult CreateResult(string placement) => new RewardedAdResult(placement);

    protected override void OnHiddenHandler()
    {
        // Has to be read before the base call, which clears currentAd and then reports Finished to
        // listeners that may look at WasRewarded.
        CurrentResult.WasRewarded = currentAd is CrossPromo.Rewarded { GrantReward: true };
        base.OnHiddenHandler();
    }
}

public sealed class CrossPromoBannerProvider()
    : CrossPromoProviderBase<IBannerAdResult>(AdUnit.Banner), IHideableAdProvider, IDestroyableAdProvider
{
    // Reports the banner as shown without waiting for its Shown event: BannerController reads the result right after this call.
    public override void Show(string placement)
    {
        base.Show(placement);
        // If no advert was found, the base call has set ShowFailed, which must stand. Otherwise a
        // later Shown event runs the same handler again, so listeners can hear Showing twice.
        if (State != AdState.ShowFailed)
            OnAdShownHandler();
    }

    public void Hide()
    {
        Log.Info($"[{TypeName}] Hiding banner (current ad exists? {currentAd != null})");
        currentAd?.Hide();
    }

    public void Destroy()
    {
        Log.Info($"[{TypeName}] Destroying banner (current ad exists? {currentAd != null})");
        currentAd?.Destroy();
    }

    protected override IBannerAdResult CreateResult(string placement) => new BannerAdResult(placement);
}
