/*
 * Connects the SDK to the attribution provider: starts it after the consent question, forwards
 * events, purchases and advert revenue, and takes in conversion data. Initialize must run first,
 * because it fetches the configuration and the consent service that starting depends on. The start
 * may come from Initialize, SetCustomUserId, a consent change or the app, and all of them go
 * through StartAttributionProvider. Replies arrive through a static listener, which outlives the
 * instance together with the conversion data and the started flag, so each instance adds its
 * handlers in Initialize and removes them in Deinitialize.
 */
using System.Globalization;
using Pelagon.ApplicationMetadata;
using Pelagon.Firebase;
using Pelagon.Privacy;
using Pelagon.StandIns;

namespace Pelagon.Attribution;

[RequiredServices(typeof(IConsentService), typeof(IAdvertisingIdService), typeof(IApplicationMetadataService))]
[InitializeAfterServices(typeof(IFirebaseService), typeof(IFirebaseMessagingService))]
public sealed class AppsFlyerService : CoreService, IAttributionService
{
    const string Tag = nameof(AppsFlyerService);

    // Static, because the attribution provider can't be stopped and keeps running when the SDK restarts.
    static AppsFlyerListener? _listener;
    static IReadOnlyDictionary<string, object?>? _conversionData;
    static bool _appsFlyerStarted;

    AppsFlyerConfigNode _configNode = new();
    IConsentService _consent = null!;
    /// <summary>
    /// Keeps StartAttributionProvider from replacing the app's own user ID with the Firebase
    /// instance ID.
    /// </summary>
    bool _hasCustomUserId;

    public event Action<IReadOnlyDictionary<string, object?>>? ConversionDataReceived;
    public event Action<string>? ConversionDataFailed;
    public event Action? AttributionProviderStarted;

    public ConversionStatus ConversionDataStatus { get; private set; }
    public bool IsAttributionProviderStarted => _appsFlyerStarted;
    public string UniqueDeviceId => LocalAttribution.DeviceId;
    public IReadOnlyDictionary<string, object?>? ConversionData => _conversionData;

    public void StartAttributionProvider()
    {
        // Removing the handler first means that repeated calls leave at most one subscription
        // while consent is open, and none once the provider starts. Removing a handler that isn't
        // there does nothing.
        _consent.ConsentChanged -= OnConsentChanged;
        if (_appsFlyerStarted)
            return;
        if (!HasRequiredConsents())
        {
            _consent.ConsentChanged += OnConsentChanged;
            return;
        }
        Log.Info($"{Tag} :: StartAttributionProvider");
        // Set before the event is raised, so a handler that calls this method again returns at the
        // check above and doesn't start the provider twice.
        _appsFlyerStarted = true;
        // The Firebase instance ID is only a fallback, used if the app has set no ID and the
        // configuration doesn't demand one. If the service is absent or its ID is null or empty,
        // no user ID is set here.
        if (!_hasCustomUserId && !_configNode.startRequiresCustomUserId
            && Core.GetService<IFirebaseService>()?.AppInstanceId is { Length: > 0 } instanceId)
        {
            LocalAttribution.SetCustomerUserId(instanceId);
        }
        LocalAttribution.Start();
        SetUpUninstallToken();
        Guarded.Each(AttributionProviderStarted);
    }

    public void SetCustomUserId(string customUserId)
    {
        _hasCustomUserId = true;
        LocalAttribution.SetCustomerUserId(customUserId);
        // Completes the automatic start that Initialize put off for lack of a user ID. The ID is
        // passed on first, so the provider already has it when it starts.
        if (_configNode is { startAutomatically: true, startRequiresCustomUserId: true })
            StartAttributionProvider();
    }

    public void SendEvent(string eventName, IReadOnlyDictionary<string, string>? parameters = null) =>
        LocalAttribution.SendEvent(eventName, parameters);

    public void TrackPurchase(double revenue, string currency, string contentId)
    {
        // The purchase connector reports purchases by itself, except in these four stores.
        if (_configNode.usePurchaseConnector
            && _configNode.storeVariant is not (Store.huawei or Store.samsung or Store.xiaomi or Store.amazon))
            return;
        // Reached in every store if the connector is off, and otherwise only in the four stores
        // above. The invariant culture writes 4.99 on every device, where German settings would
        // give 4,99.
        SendEvent("af_purchase", new Dictionary<string, string>
        {
            ["af_currency"] = currency,
            ["af_revenue"] = revenue.ToString(CultureInfo.InvariantCulture),
            ["af_quantity"] = "1",
            ["af_content_id"] = contentId,
        });
    }

    public void LogAdRevenue(
        string monetizationNetwork, AdRevenueMediation mediation, double revenue, string revenueCurrency,
        IReadOnlyDictionary<string, string>? parameters)
    {
        // Other, like any value not listed, becomes null and is then logged and dropped. A new
        // mediation therefore needs its own arm here before its revenue is sent.
        MediationNetwork? network = mediation switch
        {
            AdRevenueMediation.EngineLevelPlay => MediationNetwork.IronSource,
            AdRevenueMediation.AppLovinMax => MediationNetwork.ApplovinMax,
            AdRevenueMediation.Custom => MediationNetwork.Custom,
            AdRevenueMediation.Direct => MediationNetwork.DirectMonetization,
            _ => null,
        };
        if (network is null)
            Log.Warning($"{Tag} :: LogAdRevenue :: AppsFlyer will not log ad revenue for mediation type other.");
        else
            LocalAttribution.LogAdRevenue(monetizationNetwork, network.Value, revenueCurrency, revenue, parameters);
    }

    public void SetAdditionalData(IReadOnlyDictionary<string, string> additionalData) => LocalAttribution.SetAdditionalData(additionalData);

    protected override void Initialize()
    {
        _configNode = Core.Config.GetConfigNode<AppsFlyerConfigNode>(AppsFlyerConfigNode.ConfigKey);
        _consent = Core.GetService<IConsentService>()!;
        // Reuses the listener of an earlier run, so that a restart doesn't add another scene
        // object.
        if (!_listener)
            _listener = new SceneObject(nameof(AppsFlyerListener)).Add<AppsFlyerListener>();
        // The handlers are attached before the provider gets the listener, so that not even an
        // early reply is missed.
        _listener.ConversionDataSuccess += OnConversionDataSuccess;
        _listener.ConversionDataFail += OnConversionDataFail;
        LocalAttribution.Initialize(Core.GetService<IApplicationMetadataService>()!.StoreApplicationIdentifier, _listener);

        const string tag = $"{Tag} :: InitAppsFlyerPurchaseConnector ::";
        if (_configNode.usePurchaseConnector)
            Log.Info($"{tag} BillingClientStateListener Not Exist, tracking In App Purchases will not be possible.");
        else
            Log.Warning($"{tag} Purchase Connector will not be initialized, because Purchase Connector is turned off in Config Node.");
        // Comes last because starting needs the consent service set above. If a custom user ID is
        // required, SetCustomUserId makes this call instead.
        if (_configNode is { startAutomatically: true, startRequiresCustomUserId: false })
            StartAttributionProvider();
    }

    /// <summary>
    /// The static listener would otherwise go on calling this instance, and after a restart each
    /// reply would be handled twice. The provider itself keeps running.
    /// </summary>
    protected override void Deinitialize()
    {
        _listener?.ConversionDataSuccess -= OnConversionDataSuccess;
        _listener?.ConversionDataFail -= OnConversionDataFail;
        _consent.ConsentChanged -= OnConsentChanged;
    }

    /// <summary>
    /// The only caller gets past its started check once per process, so the token handler is added
    /// at most once. Without a messaging service nothing happens.
    /// </summary>
    static void SetUpUninstallToken()
    {
        var messaging = Core.GetService<IFirebaseMessagingService>();
        if (messaging?.Token is { Length: > 0 } token)
            LocalAttribution.UpdateUninstallToken(token);
        else
            messaging?.TokenReceived += LocalAttribution.UpdateUninstallToken;
    }

    void OnConsentChanged(ConsentType changed) => StartAttributionProvider();

    bool HasRequiredConsents()
    {
        // Until the question has been asked, the status counts as Unknown, whatever the consent
        // service holds. Only Unknown delays the start; Unavailable just adds a warning.
        var status = _consent.DidAskForConsent(ConsentType.All) ? _consent.AdvertisingIdentifierStatus : ConsentStatus.Unknown;
        if (status == ConsentStatus.Unavailable)
        {
            Log.Warning($"{Tag} :: HasRequiredConsents :: Advertising ID Consent Status Unavailable. "
                + "Check Consent Service configuration AppsFlyer required Advertising Id consent for proper working.");
        }
        return status != ConsentStatus.Unknown;
    }

    void OnConversionDataSuccess(string text)
    {
        Log.Info($"{Tag} :: OnConversionDataSuccess :: conversionData={text}");
        try
        {
            // If parsing throws, the field keeps its earlier value. Bad text therefore counts as a
            // failure only if there are no earlier data; otherwise those are announced again as
            // received.
            _conversionData = Json.DeserializeFromString<Dictionary<string, object?>>(text)!;
            Origin.Of(_conversionData).TellAnalytics();
        }
        catch (InvalidJsonFormatException failure)
        {
            Log.Warning($"{Tag} :: OnConversionDataSuccess :: Exception while parsing conversion data={failure.Message}");
            if (_conversionData is null)
            {
                ReportFailure(failure.Message);
                return;
            }
        }
        ConversionDataStatus = ConversionStatus.Received;
        Guarded.Each(ConversionDataReceived, _conversionData);
    }

    void OnConversionDataFail(string error)
    {
        Log.Info($"{Tag} :: OnConversionDataFail :: error={error}");
        // The null campaign makes TellAnalytics leave that user property alone and set only the ad
        // network.
        new Origin("unknown", Campaign: null).TellAnalytics();
        ReportFailure(error);
    }

    void ReportFailure(string error)
    {
        // Set before the event, so that handlers already read Failed.
        ConversionDataStatus = ConversionStatus.Failed;
        Guarded.Each(ConversionDataFailed, error);
    }
}
