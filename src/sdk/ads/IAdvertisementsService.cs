namespace Pelagon.Advertisements;

[ServiceIdentifyingType]
public interface IAdvertisementsService : ICoreService
{
    /// <summary>Called once for each shown advert that brings revenue.</summary>
    Action<IAdImpressionInfo>? AdImpression { get; set; }
    Action<bool>? FullscreenAdShown { get; set; }

    /// <summary>Returns the controller for the kind of advert whose result interface is T.</summary>
    IAdUnitController<T>? GetAdUnitController<T>() where T : class, IAdResult;

    IAdUnitController<T>? GetController<T>() where T : class, IAdResult => GetAdUnitController<T>();
}

public static class AdvertisementsServiceExtensions
{
    public static IInterstitialController? GetInterstitialController(this IAdvertisementsService service) =>
        service.GetAdUnitController<IInterstitialAdResult>() as IInterstitialController;

    public static IRewardedController? GetRewardedController(this IAdvertisementsService service) =>
        service.GetAdUnitController<IRewardedAdResult>() as IRewardedController;

    public static IBannerController? GetBannerController(this IAdvertisementsService service) =>
        service.GetAdUnitController<IBannerAdResult>() as IBannerController;
}
