/*
 * Brings up the advert network once for all providers, which share the static state here. Begin
 * configures the network, after which two facts are awaited in either order: the consent status
 * and the attribution service. ChangeConsent and AttributionInit each record one of them and call
 * InitIronSource, which goes ahead only when both are known. AfterIronSourceInit then runs the
 * callbacks that EnsureIronSourceIsInitialized had put aside, and from then on impressions are
 * forwarded to the advertisements service.
 */
using Pelagon.Advertisements.UserJourney.LevelPlay;
using Pelagon.Attribution;
using Pelagon.Privacy;
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

/// <summary>Starts the advert network when it is first needed, and tells it whether the player has consented.</summary>
public static class LevelPlayUtils
{
    public const string MediationName = "LevelPlay";

    static Action? _deferredOnInitialized;
    static IConsentService? _consent;
    static bool _initStarted;
    static bool _initCalled;
    /// <summary>
    /// This flag and _attributionKnown stay true once set, even after UnbindImpressionReadyEvent,
    /// so a second start of the network doesn't wait for either again.
    /// </summary>
    static bool _consentKnown;
    static bool _attributionKnown;

    public static bool ironSourceInitialized { get; private set; }

    /// <summary>Starts the network if necessary. Calls <paramref name="onInitialized"/> as soon as the network is running.</summary>
    public static void EnsureIronSourceIsInitialized(Action? onInitialized)
    {
        // Begin has to come before FollowConsent, which returns at once while _initStarted is
        // false.
        if (!_initStarted)
            Begin();
        FollowConsent();
        if (ironSourceInitialized)
            onInitialized?.Invoke();
        else
            _deferredOnInitialized += onInitialized;
    }

    /// <summary>Stops listening to the network. The next call of EnsureIronSourceIsInitialized starts the network again.</summary>
    public static void UnbindImpressionReadyEvent()
    {
        LocalMediation.ImpressionDataReady -= ImpressionDataReadyEvent;
        _initStarted = _initCalled = ironSourceInitialized = false;
    }

    /// <summary>
    /// Passes the player's consent on to the network, now and at every change. This method is called again after a restart of the SDK,
    /// because the restart creates a new consent service.
    /// </summary>
    internal static void FollowConsent()
    {
        var consent = Core.GetService<IConsentService>();
        // While the status is still Unknown, _consentKnown is false and each call asks the same
        // service again. That is why the handler is removed before it is added: otherwise it would
        // be attached twice.
        if (!_initStarted || (consent == _consent && _consentKnown))
            return;
        _consent?.ConsentStatusChanged -= OnConsentStatusChanged;
        (_consent = consent)?.ConsentStatusChanged += OnConsentStatusChanged;
        // Without a consent service the status is Unavailable, which counts as no consent but
        // still lets the network start. Only Unknown holds the start back.
        var status = consent?.GetConsentStatus(LevelPlayConfigNode.Current.serviceId) ?? ConsentStatus.Unavailable;
        if (status != ConsentStatus.Unknown)
            ChangeConsent(status == ConsentStatus.Granted);
    }

    static void Begin()
    {
        // Set first, so that a call of EnsureIronSourceIsInitialized from within the steps below
        // doesn't begin again.
        _initStarted = true;
        var config = LevelPlayConfigNode.Current;
        LocalMediation.ValidateIntegration();
        LocalMediation.Configure(config.segmentName, config.enableAdaptersDebug, config.shouldTrackNetworkState);
        if (config.enableTestSuite)
            LocalMediation.SetMetaData("is_test_suite", "enable");
        // Only a service that exists and isn't initialized yet is waited for. If there is none,
        // the start goes on without a user id being set here.
        if (Core.GetService<IAttributionService>() is { IsInitialized: false } attribution)
            attribution.AttributionProviderStarted += AttributionInit;
        else
            AttributionInit();
    }

    static void OnConsentStatusChanged(ConsentType type, string? serviceId, ConsentStatus status)
    {
        if (serviceId == LevelPlayConfigNode.Current.serviceId)
            ChangeConsent(status == ConsentStatus.Granted);
    }

    static void ChangeConsent(bool consentGranted)
    {
        _consentKnown = true;
        if (consentGranted)
            LocalSocialNetwork.SetDataProcessingOptions([]);
        LocalMediation.SetMetaData("do_not_sell", consentGranted ? "false" : "true");
        LocalMediation.SetMetaData("Moloco_COPPA", consentGranted ? "true" : "false");
        LocalMediation.HasConsent = consentGranted;
        // Comes last, so that the network starts with the consent values already in place. For
        // later changes this call does nothing, because _initCalled is true.
        InitIronSource();
    }

    static void AttributionInit()
    {
        if (Core.GetService<IAttributionService>() is { } attribution)
            LocalMediation.SetUserId(attribution.UniqueDeviceId);
        _attributionKnown = true;
        InitIronSource();
    }

    static void InitIronSource()
    {
        // If consent is known first, that call returns here and the one from AttributionInit
        // starts the network; the reverse order works the same way.
        if (!_consentKnown || !_attributionKnown || _initCalled)
            return;
        var appKey = LevelPlayConfigNode.Current.appKey;
        Core.GetService<LevelPlayUserJourneyService>()?.StartUserJourney(appKey);
        _initCalled = true;
        LocalMediation.Initialize(appKey, AfterIronSourceInit);
    }

    static void AfterIronSourceInit()
    {
        // Set before the callbacks run, so that a callback which calls
        // EnsureIronSourceIsInitialized is served at once instead of being put aside.
        ironSourceInitialized = true;
        // Removing the handler first keeps it attached just once, so no impression is reported
        // twice.
        LocalMediation.ImpressionDataReady -= ImpressionDataReadyEvent;
        LocalMediation.ImpressionDataReady += ImpressionDataReadyEvent;
        // The exchange empties the list as it is read, so a callback can't run again after a
        // restart of the network.
        Guarded.Each(Interlocked.Exchange(ref _deferredOnInitialized, null));
    }

    static void ImpressionDataReadyEvent(MediatedAd ad) => Core.GetService<IAdvertisementsService>()?.AdImpression?.Invoke(
        new AdImpressionInfo(MediationName, ad.Placement, ad.Revenue ?? 0, ad.AdNetwork, ad.AdUnit, ad.InstanceName));
}
