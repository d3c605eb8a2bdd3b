using Pelagon.Advertisements.Events;

namespace Pelagon.Advertisements;

/// <summary>Tells other controllers, such as that of the banners, when a fullscreen advert opens and closes.</summary>
public abstract class FullscreenAdController<T> : AdUnitController<T> where T : class, IAdResult
{
    protected FullscreenAdController()
    {
        WillShow += OnAdShowing;
        Finished += OnAdFinished;
    }

    static void OnAdShowing() => Core.GetService<AdvertisementsService>()?.RaiseEvent<FullscreenAdShownEvent>();

    static void OnAdFinished(T result) => Core.GetService<AdvertisementsService>()?.RaiseEvent<FullscreenAdHiddenEvent>();
}
