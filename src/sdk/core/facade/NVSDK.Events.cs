/*
 * Starts the SDK's component and republishes events of the advert, attribution and Facebook
 * services as static events. StartNVSDK creates the component, whose OnCreated connects to the
 * core. OnCoreInitialization then attaches listeners to the services after each successful start
 * of the core. The listeners read the static events only when they fire, so handlers may be added
 * before or after that.
 */
using Pelagon;
using Pelagon.Advertisements;
using Pelagon.Facebook;
using Pelagon.Firebase;
using Log = Pelagon.Log;

namespace Tarvok;

// This part of the class contains the static events. None of them is raised before StartNVSDK is called.
public sealed partial class NVSDK
{
    static NVSDK? _instance;

    public static event Action? VideoSuccessEvent;
    public static event Action? VideoFailEvent;
    public static event Action? VideoCancelEvent;
    public static event Action? VideoDisplayEvent;
    public static event Action? VideoClickEvent;
    public static event Action? InterstitialCloseEvent;
    public static event Action? InterstitialDisplayEvent;
    public static event Action? InterstitialClickEvent;
    public static event Action? InterstitialFailEvent;
    public static event Action? InitializationStartEvent;
    public static event Action? BannerDisplayEvent;
    public static event Action<IReadOnlyDictionary<string, object?>>? ReceivedConversionData;
    public static event Action? BackFromBackgroundEvent;
    public static event Action? FbInitComplete;

    public static NVSDK? Instance
    {
        // Reading the property starts the SDK if needed. The result is null if Device.IsRunning is
        // false and no instance was created earlier.
        get
        {
            StartNVSDK();
            return _instance;
        }
    }

    public static void StartNVSDK()
    {
        if (!Device.IsRunning || _instance)
            return;
        // Raised before the component is created, so its handlers run ahead of OnCreated.
        InitializationStartEvent?.Invoke();
        _instance = new SceneObject(nameof(NVSDK)).Add<NVSDK>();
    }

    protected override void OnCreated()
    {
        // A core that is already initialized raised its event before this subscription, so the
        // listeners are attached at once. The subscription serves later starts.
        if (Core.IsInitialized)
            OnCoreInitialization();
        Core.InitializationSucceeded += OnCoreInitialization;
    }

    /// <summary>
    /// The event is static and outlives the component. Without this line, a second component would
    /// add the handler again, and each service event would be passed on twice.
    /// </summary>
    protected override void OnDestroyed() => Core.InitializationSucceeded -= OnCoreInitialization;

    protected override void OnAppPause(bool paused)
    {
        if (!paused)
            BackFromBackgroundEvent?.Invoke();
    }

    // Each start of the SDK creates new services, so the listeners must be added again. They needn't be removed from the old services.
    static void OnCoreInitialization()
    {
        Log.Info("NVSDK :: OnCoreInitialization");
        foreach (var (module, version) in NVCoreModules.Modules)
            Core.GetService<IFirebaseCrashlyticsService>()?.SetCustomKey(module, version);
        if (Ads?.GetInterstitialController() is { } interstitial)
        {
            interstitial.Finished += OnInterstitialFinished;
            interstitial.Showing += () => InterstitialDisplayEvent?.Invoke();
            interstitial.Clicked += () => InterstitialClickEvent?.Invoke();
            interstitial.ShowFailed += () => InterstitialFailEvent?.Invoke();
        }
        if (Ads?.GetRewardedController() is { } rewarded)
        {
            // A failure raises VideoFailEvent, a success with a reward VideoSuccessEvent, and a
            // success without one VideoCancelEvent.
            rewarded.Finished += result =>
                (!result.WasSuccess ? VideoFailEvent : result.WasRewarded ? VideoSuccessEvent : VideoCancelEvent)?.Invoke();
            rewarded.Showing += () => VideoDisplayEvent?.Invoke();
            rewarded.Clicked += () => VideoClickEvent?.Invoke();
        }
        Ads?.GetBannerController()?.Showing += () => BannerDisplayEvent?.Invoke();
        Ads?.GetBannerController()?.ShowFailed += () => BannerDisplayEvent?.Invoke();
        Attribution?.ConversionDataReceived += data => ReceivedConversionData?.Invoke(data);
        var social = Core.GetService<IFacebookService>();
        // If the Facebook SDK is ready already, its event has passed, so FbInitComplete is raised
        // now. If the service is missing, social is null and the else branch does nothing.
        if (social is { IsSdkInitialized: true })
            FbInitComplete?.Invoke();
        else
            social?.SdkInitialized += () => FbInitComplete?.Invoke();
    }

    static void OnInterstitialFinished(IInterstitialAdResult result)
    {
        // InterstitialFailEvent isn't raised here; it comes from ShowFailed.
        if (result.WasSuccess)
            InterstitialCloseEvent?.Invoke();
        else
            Log.Info("Not invoking events on finish as the ad failed");
    }
}
