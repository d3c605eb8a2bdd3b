/*
 * Passes analytics calls on to LocalAnalytics and keeps its collection setting in line with the
 * player's consent. Initialize checks the dependencies, subscribes to consent changes, applies the
 * present consent, and reports success only after the app instance ID has arrived. LogEventOnce
 * goes through ConsentGate and marks logged events in Settings; when consent is refused,
 * ForgetOnceEvents deletes those marks. Deinitialize removes both subscriptions.
 */
using Pelagon.Privacy;
using Pelagon.StandIns;

namespace Pelagon.Firebase;

[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IFirebaseService : ICoreService
{
    string? AppInstanceId { get; set; }

    /// <param name="parameters">The values must be int, long, string, float or double.</param>
    void LogEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters = null);

    /// <summary>
    /// Logs the event only once in each installation of the app. If the player refuses consent and grants it later, the event can be logged
    /// again.
    /// </summary>
    void LogEventOnce(string eventName);
    void SetConsent(bool hasConsent);
    void SetUserId(string userID);
    void SetUserPropertyString(string name, string propertyString);
}

/// <summary>Sends analytics events. If the player refuses consent, nothing is collected.</summary>
[RequiredServices]
public sealed class FirebaseService : AsyncCoreService, IFirebaseService
{
    /// <summary>
    /// The ID by which CheckConsent looks up this service's consent status.
    /// </summary>
    public const string UsercentricsID = "42vRvlulK96R-F";
    /// <summary>
    /// These enclose the event name in a settings key: "level_done" gives
    /// "event_level_done_tracked". ForgetOnceEvents deletes keys of that form, so no other setting
    /// may use it.
    /// </summary>
    const string OnceStart = "event_", OnceEnd = "_tracked";

    IConsentService? _consent;

    public event Action<string>? AppInstanceIdGranted;

    public string? AppInstanceId { get; set; }

    public void LogEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters = null)
    {
        // A null value matches none of these types and is rejected, as a bool is; a null
        // dictionary passes. The check runs before anything is sent.
        if (parameters?.Values.Any(value => value is not (int or long or string or float or double)) == true)
            throw new ArgumentException("Parameter type is not valid.");
        LocalAnalytics.LogEvent(eventName, parameters);
    }

    public void LogEventOnce(string eventName) => ConsentGate.Pass(() =>
    {
        var key = $"{OnceStart}{eventName}{OnceEnd}";
        if (Settings.GetInt(key) != 0)
            return;
        // The mark is set before the event is sent, so a failure in sending doesn't lead to a
        // repeat.
        Settings.SetInt(key, 1);
        LogEvent(eventName);
    });

    public void SetConsent(bool hasConsent) => LocalAnalytics.SetCollectionEnabled(hasConsent);

    public void SetUserId(string userID) => LocalAnalytics.SetUserId(userID);

    public void SetUserPropertyString(string name, string propertyString) => LocalAnalytics.SetUserProperty(name, propertyString);

    public void SetSessionTimeoutDuration(long seconds) => LocalAnalytics.SetSessionTimeout(TimeSpan.FromSeconds(seconds));

    protected override void Initialize(Action<bool> callback) => LocalAnalytics.CheckAndFixDependencies(status =>
    {
        if (status != DependencyStatus.Available)
        {
            Log.Error($"Cannot initialize FirebaseService. Could not resolve all dependencies. Status: {status}");
            // Nothing has been subscribed at this point. Deinitialize can still run, because
            // removing an absent handler has no effect.
            callback(false);
            return;
        }
        Log.Info("Firebase Service dependencies checked successfully.");
        _consent = Core.GetService<IConsentService>();
        _consent?.ConsentChanged += CheckConsent;
        ConsentGate.Refused += ForgetOnceEvents;
        // Applies a decision made before the subscription, without waiting for a change event.
        CheckConsent(ConsentType.Legal);
        LocalAnalytics.GetInstanceId(id =>
        {
            // The property is set before the handlers run, so they can already read it.
            Guarded.Each(AppInstanceIdGranted, AppInstanceId = id);
            callback(true);
        });
    });

    protected override void Deinitialize(Action callback)
    {
        _consent?.ConsentChanged -= CheckConsent;
        ConsentGate.Refused -= ForgetOnceEvents;
        callback();
    }

    static void ForgetOnceEvents() => Settings.DeleteAll(key =>
        key.StartsWith(OnceStart, StringComparison.Ordinal) && key.EndsWith(OnceEnd, StringComparison.Ordinal));

    void CheckConsent(ConsentType changed)
    {
        var status = _consent?.GetConsentStatus(UsercentricsID);
        // Without a consent service, or while the status is neither granted nor denied, the
        // collection setting stays as it is.
        if (changed.HasFlag(ConsentType.Legal) && status is ConsentStatus.Granted or ConsentStatus.Denied)
            SetConsent(status == ConsentStatus.Granted);
    }
}

// The app has no implementation of the following three interfaces.

[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IFirebaseMessagingService : ICoreService
{
    event Action<string>? TokenReceived;

    string? Token { get; }
}

[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IFirebaseCrashlyticsService : ICoreService
{
    void SetCustomKey(string key, string value);
}

[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IFirebaseInAppMessagingService : ICoreService;
