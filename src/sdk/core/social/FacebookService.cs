/*
 * Passes events, purchases, log-in and sharing to LocalSocialNetwork, and starts that SDK when the
 * consent status allows it. Initialize subscribes to consent changes and tries StartIfAllowed,
 * which leads through InitializeSdk to OnInitComplete. There the consent settings are applied, the
 * waiting events are sent and SdkInitialized is raised. Until then events wait in a queue, while
 * other calls to the network are dropped with a warning.
 */
using System.Runtime.CompilerServices;
using Pelagon.Privacy;
using Pelagon.StandIns;
using Parameters = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Pelagon.Facebook;

/// <summary>
/// If initializeAutomatically is on, <see cref="InitializeSdk"/> is called as soon as it is known whether the advertising id may be used.
/// </summary>
[InitializeAfterServices(typeof(IConsentService), typeof(IAdvertisingIdService))]
public sealed class FacebookService : CoreService, IFacebookService
{
    public const string UsercentricsServiceId = "ocv9HNX_g";
    public const string FacebookNotInitializedMessage =
        "Facebook is not Initialized, check if method is not invoked too fast and if configuration is correct.";
    const string Tag = nameof(FacebookService);

    /// <summary>
    /// Holds events in the order in which they were logged until the SDK is initialized.
    /// </summary>
    readonly Queue<FbEvent> _eventsQueue = [];
    FacebookConfigNode _configNode = new();
    IConsentService? _consent;
    /// <summary>
    /// True from the start of the initialization until OnInitComplete. A consent change and a
    /// direct call can both request the start, and this keeps the second from starting it again.
    /// </summary>
    bool _initStarted;

    public event Action? SdkInitialized;
    public event Action? ViewWillShow;
    public event Action? ViewClosed;

    public bool IsSdkInitialized => LocalSocialNetwork.IsInitialized;
    public bool IsLoggedIn => LocalSocialNetwork.IsLoggedIn;

    public void InitializeSdk()
    {
        if (IsSdkInitialized || _initStarted)
            return;
        _initStarted = true;
        LocalSocialNetwork.Initialize(OnInitComplete);
    }

    public void FacebookLogin(IEnumerable<string> permissions, Action<LoginResult>? callback, bool readPermission = true)
    {
        // Without an initialized SDK the callback isn't called, so a caller mustn't wait for it.
        // The same holds for the other methods here that take a callback.
        if (IsReady())
            LocalSocialNetwork.LogIn([.. permissions], callback);
    }

    public void FacebookLogout()
    {
        if (IsReady())
            LocalSocialNetwork.LogOut();
    }

    /// <summary>
    /// The parameters are copied, so the caller can change its dictionary while the event is still
    /// in the queue.
    /// </summary>
    public void LogEvent(string logEventName, float? valueToSum = null, Parameters? parameters = null) =>
        SendOrQueue(logEventName, valueToSum, parameters?.ToDictionary());

    public void LogPurchase(float purchaseValue, string currency, Parameters? parameters = null)
    {
        // Unlike events, a purchase isn't queued. One that is logged too early is lost, so check
        // IsSdkInitialized first.
        if (IsReady())
            LocalSocialNetwork.LogPurchase(purchaseValue, currency, parameters);
    }

    public void LogLevelEvent(int level) => SendOrQueue("fb_mobile_level_achieved", null, new() { ["fb_level"] = level });

    public void LogCompletedTutorial(string contentId, bool success) =>
        SendOrQueue("fb_mobile_tutorial_completion", null, new() { ["fb_content_id"] = contentId, ["fb_success"] = success ? 1 : 0 });

    public void LogSpentCreditsEvent(string contentId, string contentType, float totalValue) =>
        SendOrQueue("fb_mobile_spent_credits", totalValue, new() { ["fb_content_id"] = contentId, ["fb_content_type"] = contentType });

    public void GraphApiCall(
        string query, HttpMethod method, Action<GraphApiResult>? callback, IReadOnlyDictionary<string, string>? formData = null)
    {
        if (IsReady())
            LocalSocialNetwork.Request($"{method} {query}", callback);
    }

    public void ShareLink(Uri link, Action<ShareResult>? callback)
    {
        if (IsReady())
            LocalSocialNetwork.Request($"share {link}", callback);
    }

    public void Invite(string message, Action<InviteResult>? callback)
    {
        if (IsReady())
            LocalSocialNetwork.Request($"invite \"{message}\"", callback);
    }

    protected override void Initialize()
    {
        _configNode = Core.Config.GetConfigNode<FacebookConfigNode>(FacebookConfigNode.ConfigKey);
        _consent = Core.GetService<IConsentService>();
        _consent?.AskForConsentFailed += OnConsentFailed;
        _consent?.ConsentChanged += OnConsentChanged;
        LocalSocialNetwork.GameHidden += OnHideEngine;
        // If the status is still Unknown, nothing starts here, and the OnConsentChanged
        // subscription above brings the next try.
        StartIfAllowed();
    }

    protected override void Deinitialize()
    {
        _consent?.AskForConsentFailed -= OnConsentFailed;
        _consent?.ConsentChanged -= OnConsentChanged;
        LocalSocialNetwork.GameHidden -= OnHideEngine;
    }

    static void OnConsentFailed(string error) => Log.Info($"{Tag} :: ConsentFailed :: {error}");

    /// <summary>
    /// The compiler fills in the name of the calling method, so the warning shows which operation
    /// came too early. SendOrQueue passes its own caller's name on, or the warning would only name
    /// SendOrQueue.
    /// </summary>
    bool IsReady([CallerMemberName] string operation = "")
    {
        if (!IsSdkInitialized)
            Log.Warning($"{Tag} :: {operation} :: {FacebookNotInitializedMessage}");
        return IsSdkInitialized;
    }

    void SendOrQueue(string name, float? value, Dictionary<string, object?>? parameters, [CallerMemberName] string operation = "")
    {
        // The event joins the queue even when the SDK is ready, so older events leave before it
        // and the order is kept.
        _eventsQueue.Enqueue(new FbEvent(name, value, parameters));
        if (IsReady(operation))
            SendQueuedEvents();
    }

    void SendQueuedEvents()
    {
        while (_eventsQueue.TryDequeue(out var queued))
            LocalSocialNetwork.LogAppEvent(queued.EventName, queued.EventValue, queued.Parameters);
    }

    void StartIfAllowed()
    {
        if (IsSdkInitialized || !_configNode.initializeAutomatically)
            return;
        // Without a consent service the status counts as Unknown, and only a direct call to
        // InitializeSdk starts the SDK.
        var status = _consent?.AdvertisingIdentifierStatus ?? ConsentStatus.Unknown;
        if (status == ConsentStatus.Unavailable)
        {
            Log.Warning($"{Tag} :: HasAdvertisingIdConsents :: Advertising ID Consent Status Unavailable. "
                + "Check Consent Service configuration, Facebook required Advertising Id consent for proper working.");
        }
        // Denied and Unavailable start the SDK too: what matters here is that the answer is known,
        // not that it is yes. OnInitComplete passes the answer on.
        if (status != ConsentStatus.Unknown)
            InitializeSdk();
    }

    void OnInitComplete()
    {
        Log.Info($"{Tag} :: OnInitComplete");
        _initStarted = false;
        // Consent is applied before ActivateApp and the queued events, so that they go out under
        // the right settings. SdkInitialized comes last, so events logged by its handlers follow
        // the queued ones.
        SetLegalConsent();
        var tracking = _consent?.AdvertisingIdentifierStatus;
        Log.Info($"{Tag} :: SetAdvertisingIdConsent :: {tracking}");
        // With a status other than these two, or with no consent service, the SDK keeps its own
        // setting.
        if (tracking is ConsentStatus.Granted or ConsentStatus.Denied)
            LocalSocialNetwork.IsAdvertiserTrackingEnabled = tracking == ConsentStatus.Granted;
        LocalSocialNetwork.ActivateApp();
        SendQueuedEvents();
        Guarded.Each(SdkInitialized);
    }

    void SetLegalConsent()
    {
        var status = _consent?.GetConsentStatus(UsercentricsServiceId);
        Log.Info($"{Tag} :: SetLegalConsent :: {status}");
        if (status == ConsentStatus.Granted)
            LocalSocialNetwork.SetDataProcessingOptions([]);
        // Anything but Granted turns automatic logging off, including a missing consent service.
        LocalSocialNetwork.IsAutoLogAppEventsEnabled = status == ConsentStatus.Granted;
    }

    void OnConsentChanged(ConsentType changed)
    {
        // A legal change before initialization needs no action, because OnInitComplete reads the
        // current status itself.
        if (changed == ConsentType.Legal && IsSdkInitialized)
            SetLegalConsent();
        if (changed == ConsentType.AdvertisingIdentifier)
            StartIfAllowed();
    }

    void OnHideEngine(bool isHidden)
    {
        Log.Info($"{Tag} :: OnHideEngine :: isEngineHidden={isHidden}");
        // The game is hidden while the network's view covers it, so hidden means that a view opens
        // and visible that it has closed.
        Guarded.Each(isHidden ? ViewWillShow : ViewClosed);
    }

    readonly record struct FbEvent(string EventName, float? EventValue, Parameters? Parameters);
}
