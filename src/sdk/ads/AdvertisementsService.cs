/*
 * Sets up a controller for each kind of advert in Kinds and gives them out by result type.
 * Initialize completes the configuration, creates the controllers and then initializes them; in
 * doing so each controller calls back to GetSelector for the selector that the configuration
 * names. RaiseEvent passes an event to the controllers that handle it, and tells the listeners of
 * FullscreenAdShown when a fullscreen advert appears or goes away. The list of controllers is null
 * until Initialize fills it, and that is also how a second call is recognized.
 */
using Pelagon.Advertisements.Banners;
using Pelagon.Advertisements.Configuration;
using Pelagon.Advertisements.Events;
using Pelagon.Advertisements.Rewarded;
using Pelagon.Advertisements.Selectors;
using Pelagon.Advertisements.UserJourney;
using Pelagon.Attribution;
using Pelagon.CrossPromo.AdvertisementsProvider;
using Pelagon.CrossPromo.AdvertisementsProvider.MoreGames;
using Pelagon.Engine;
using Pelagon.Firebase;
using Pelagon.Privacy;

namespace Pelagon.Advertisements;

/// <summary>
/// Keeps one controller for each kind of advert. Asking for a controller initializes the service if the SDK hasn't done so yet.
/// </summary>
[RequiredServices]
[InitializeAfterServices(
    typeof(ISceneComponentHostService), typeof(IAttributionService), typeof(IConsentService), typeof(IUserJourneyService),
    typeof(IFirebaseRemoteConfigService))]
public sealed class AdvertisementsService : IAdvertisementsService
{
    public const string DefaultPlacement = "default";

    /// <summary>
    /// The configuration takes its kinds from this table too, through GetAdResultTypes, so a row
    /// here gives a kind both a configuration entry and a controller.
    /// </summary>
    static readonly (Type Result, Func<IAdUnitControllerBase> CreateController)[] Kinds =
    [
        (typeof(IInterstitialAdResult), () => new InterstitialController()),
        (typeof(IRewardedAdResult), () => new RewardedController()),
        (typeof(IBannerAdResult), () => new BannerController()),
        (typeof(IMoreGamesAdResult), () => new MoreGamesController()),
    ];

    List<IAdUnitControllerBase>? _controllers;

    public bool IsInitialized { get; private set; }
    public Action<IAdImpressionInfo>? AdImpression { get; set; }
    public Action<bool>? FullscreenAdShown { get; set; }

    public static IEnumerable<Type> GetAdResultTypes() => Kinds.Select(kind => kind.Result);

    /// <summary>
    /// The name of a generic type ends in a backtick and a count, which is cut off: ISelector`1
    /// with IBannerAdResult becomes ISelector&lt;IBannerAdResult&gt;.
    /// </summary>
    public static string GetTypeLabel(Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(argument => argument.Name))}>"
        : type.Name;

    public static ISelector<T> GetSelector<T>() where T : class, IAdResult
    {
        var type = AdvertisementsConfigNode.Current.GetSelectorTypeForAdUnit<T>();
        // Only an open generic type, such as FirstReadySelector`1, can be completed with T. A type
        // that is closed already or lacks the marker leads to the fallback below.
        if (type.IsGenericTypeDefinition && type.IsAssignableTo(typeof(ISelectorMarker)))
            return (ISelector<T>)ReflectionUtility.CreateInstance(type.MakeGenericType(typeof(T)))!;
        Log.Info($"[AdvertisementsService:GetSelector] Failed creating selector instance of '{type}', "
            + "using 'FirstReadySelector`1' as fallback.");
        return new FirstReadySelector<T>();
    }

    public void Initialize()
    {
        if (_controllers != null)
            return;
        if (AdvertisementsConfigNode.Current.adUnitConfigs.Count == 0)
            Log.Info("[AdvertisementsService] No ad unit configurations found, creating defaults");
        // This has to come before the controllers are initialized, because GetSelector throws for
        // a kind without a configuration entry.
        AdvertisementsConfigNode.Current.InitializeTypes();
        // The field is set before any controller is initialized, so a controller that asks for
        // another one meanwhile doesn't start all this again.
        _controllers = [.. Kinds.Select(kind => kind.CreateController())];
        _controllers.ForEach(controller => controller.Initialize());
        IsInitialized = true;
        Core.SceneComponentHost?.ApplicationQuit += Deinitialize;
    }

    public void Deinitialize() => _controllers?.ForEach(controller => controller.Deinitialize());

    public IAdUnitController<T>? GetAdUnitController<T>() where T : class, IAdResult
    {
        Initialize();
        if (_controllers!.OfType<IAdUnitController<T>>().FirstOrDefault() is { } controller)
            return controller;
        Log.Info("[AdvertisementsService:GetAdUnitController] could not find an instance of controller for result type "
            + GetTypeLabel(typeof(T)));
        return null;
    }

    public void RaiseEvent<TEvent>() where TEvent : IAdEvent, new()
    {
        var adEvent = new TEvent();
        foreach (var handler in _controllers?.OfType<IAdEventHandler<TEvent>>() ?? [])
            handler.OnAdEvent(adEvent);
        if (adEvent is not (FullscreenAdShownEvent or FullscreenAdHiddenEvent))
            return;
        try
        {
            // True means that an advert has appeared, false that it has gone. A listener's
            // exception is logged and doesn't reach the code that raised the event.
            FullscreenAdShown?.Invoke(adEvent is FullscreenAdShownEvent);
        }
        catch (Exception failure)
        {
            Log.Error($"[AdvertisementsService:FullscreenAdShown] Exception while invoking event {failure.Message}.");
        }
    }
}
