/*
 * Lists the rewarded providers, mediation before cross-promotion, and leaves showing and the
 * fullscreen events to the inherited controller code.
 */
using Pelagon.Advertisements.CrossPromoProvider;
using Pelagon.Advertisements.LevelPlay;

namespace Pelagon.Advertisements.Rewarded;

public sealed class RewardedController : FullscreenAdController<IRewardedAdResult>, IRewardedController
{
    protected override IAdUnitProvider<IRewardedAdResult>[] CreateProviders() =>
        [new LevelPlayRewardedProvider(), new CrossPromoRewardedProvider()];
}
