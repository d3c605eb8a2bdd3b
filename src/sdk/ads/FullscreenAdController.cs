using Pelagon.Advertisements.Events;

namespace Pelagon.Advertisements;

/// <summary>Tells the other kinds of advert when it covers the screen.</summary>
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
