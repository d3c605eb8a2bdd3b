/*
 * Runs the more-games advert with a single cross-promotion provider, and uses the fullscreen
 * events to show it again after an interruption.
 */
using Pelagon.Advertisements;
using Pelagon.Advertisements.CrossPromoProvider;
using Pelagon.Advertisements.Events;

namespace Pelagon.CrossPromo.AdvertisementsProvider.MoreGames;

public sealed class MoreGamesController
    : AdUnitController<IMoreGamesAdResult>, ICrossPromoMoreGamesController, IAdEventHandler<FullscreenAdShownEvent>,
        IAdEventHandler<FullscreenAdHiddenEvent>
{
    bool _wasShown;

    public void OnAdEvent(FullscreenAdShownEvent adEvent)
    {
        // Overwritten at each opening, so only the state at that moment decides whether the
        // closing event calls Show with the last placement.
        _wasShown = State == AdState.Showing;
        if (_wasShown)
            (CurrentProvider as IHideableAdProvider)?.Hide();
    }

    public void OnAdEvent(FullscreenAdHiddenEvent adEvent)
    {
        if (_wasShown)
            Show(currentPlacement);
    }

    protected override IAdUnitProvider<IMoreGamesAdResult>[] CreateProviders() => [new CrossPromoMoreGamesProvider()];
}
