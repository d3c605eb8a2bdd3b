/*
 * Lists the interstitial providers, mediation before cross-promotion, for the inherited controller
 * code, which also announces when the fullscreen advert opens and closes.
 */
using Pelagon.Advertisements.CrossPromoProvider;
using Pelagon.Advertisements.LevelPlay;

namespace Pelagon.Advertisements;

public sealed class InterstitialController : FullscreenAdController<IInterstitialAdResult>, IInterstitialController
{
    protected override IAdUnitProvider<IInterstitialAdResult>[] CreateProviders() =>
        [new LevelPlayInterstitialProvider(), new CrossPromoInterstitialProvider()];
}
