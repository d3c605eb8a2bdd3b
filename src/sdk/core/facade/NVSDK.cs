/*
 * Maps static calls onto services that are looked up in Core at each call, so no reference goes
 * stale when the core starts again with new services. Calls that show adverts go through
 * AllowedAds, which yields null once adverts are disabled, so that the rest of the ?. chain is
 * skipped. The readiness checks share IsReady, which also requests an advert that isn't ready.
 * StartNVSDK creates the component itself, whose callbacks raise the static events.
 */
using Pelagon;
using Pelagon.Advertisements;
using Pelagon.ApplicationMetadata;
using Pelagon.Attribution;
using Pelagon.CrossPromo.AdvertisementsProvider;
using Pelagon.Privacy;
using Pelagon.TesterGUI;

namespace Tarvok;

public static class NVCoreModules
{
    public static IReadOnlyDictionary<string, string> Modules => CoreModuleInfo.Versions;
}

/// <summary>The older, static interface of the SDK. An operation does nothing if the service that it needs is missing.</summary>
public sealed partial class NVSDK : Component
{
    /// <summary>
    /// The stored choice is found under this string, so a changed key would bring adverts back for
    /// users who turned them off.
    /// </summary>
    public const string NoAdsKey = "NVSDK_NO_ADS";

    static bool _noAds;

    public static bool InitializationComplete => Core.IsInitialized;
    public static bool HasConversionData => Attribution?.ConversionDataStatus != ConversionStatus.Unspecified;
    public static IReadOnlyDictionary<string, object?>? ConversionData => Attribution?.ConversionData;

    static IAttributionService? Attribution => Core.GetService<IAttributionService>();
    static IAdvertisementsService? Ads => Core.GetService<IAdvertisementsService>();
    /// <summary>
    /// Each read combines the flag with the stored setting, and |= keeps the flag true once either
    /// has been true. Nothing in the class resets it, so clearing the setting then has no effect
    /// until the process restarts.
    /// </summary>
    static IAdvertisementsService? AllowedAds => (_noAds |= Settings.GetInt(NoAdsKey) == 1) ? null : Ads;

    public static void ShowRewarded(string placement) => AllowedAds?.GetRewardedController()?.Show(placement);

    public static void ShowInterstitial(string placement) => AllowedAds?.GetInterstitialController()?.Show(placement);

    /// <summary>Whether an advert is ready. If none is, one is requested.</summary>
    public static bool IsRewardedReady(string placement, bool withCP) => IsReady(Ads?.GetRewardedController(), placement);

    /// <inheritdoc cref="IsRewardedReady"/>
    public static bool IsInterstitialReady(string placement) => IsReady(Ads?.GetInterstitialController(), placement);

    public static void ShowBanner() => AllowedAds?.GetBannerController()?.Show("default_banner");

    public static void HideBanner() => AllowedAds?.GetBannerController()?.Hide();

    public static void StartCachingInterstitial() => AllowedAds?.GetInterstitialController()?.Prepare("StartCachingInterstitial");

    public static void ShowMoreGames() => AllowedAds?.GetCrossPromoMoreGamesController()?.Show("more_games_placement");

    public static void DisableAds(bool pernament)
    {
        // The flag lasts only as long as the process. With pernament, the value 1 that AllowedAds
        // tests for is stored as well.
        _noAds = true;
        if (pernament)
            Settings.SetInt(NoAdsKey, 1);
    }

    /// <summary>
    /// A missing service gives a completed task, so callers can await the result without a null
    /// check.
    /// </summary>
    public static Task ShowConsent() => Core.GetService<IConsentService>()?.AskForConsentAsync(ConsentType.All) ?? Task.CompletedTask;

    public static void SetCustomUserId(string customUserId) => Attribution?.SetCustomUserId(customUserId);

    public static string GetDeviceRegion() => SystemLocaleProvider.Region;

    public static void ShowWifiSettings() => EngineLog.Info("A desktop has no Wi-Fi screen to open.");

    public static void ShowFPSCounter(float x, float y) => Core.GetService<ITesterGUIService>()?.ShowFPSCounter();

    public static void HideFPSCounter() => Core.GetService<ITesterGUIService>()?.HideFPSCounter();

    public static void SetReviewMode(bool reviewMode) { }

    public static void TrackNoRewardedVideo(string placement) => throw new NotImplementedException();

    public static string GetAppId() => throw new NotImplementedException();

    public static string GetParameter(string key) => throw new NotImplementedException();

    public static string GetLocalParameter(string key) => throw new NotImplementedException();

    public static bool IsRewardedShowed() => throw new NotImplementedException("If you get this exception, please contact Tech");

    static bool IsReady<T>(IAdUnitController<T>? controller, string placement) where T : class, IAdResult
    {
        // Prepare runs on each call while the controller isn't ready, so polling repeats the
        // request.
        if (controller is { IsReady: false })
            controller.Prepare(placement);
        // IsReady is read again, so an advert that became ready during Prepare counts. A missing
        // controller gives false.
        return controller is { IsReady: true };
    }
}
