/*
 * Spreads events and tags over three services, each behind its own `Route`. `SendEvent` and
 * `AddTag` wrap the work for each service in an action. The route runs it, keeps it until the
 * service's status is known, or drops it. `SetAnalyticStatus` decides the status and releases what
 * has waited. Because waiting work is run later, it reads the event, the player's level and
 * similar values at that time, so don't change an event after sending it.
 */
using System.Globalization;
using Pelagon.StandIns;
using Vexo.App;
using Vexo.Services.Tutorial;
using static Vexo.Analytics.AnalyticEvent;

namespace Vexo.Analytics;

/// <summary>Sends events and tags to the services for attribution, analytics and push messages.</summary>
public sealed class ClientEventManager : VexoSingleton<ClientEventManager>
{
    public const string LoginCompleted = "LoginCompleted";
    public const string UserId = "UserId";
    public const string GuestLogin = "GuestLogin";
    public const string FacebookLogin = "FacebookLogin";
    public const string GoogleLogin = "GoogleLogin";
    public const string AppleLogin = "AppleLogin";
    public const string Purchase = "Purchase";
    public const string OpenStore = "OpenStore";
    public const string LevelUp = "level_up";
    public const string LevelCompleted_1 = "LevelCompleted_1";
    public const string LevelCompleted_3 = "LevelCompleted_3";
    public const string LevelCompleted_10 = "LevelCompleted_10";
    public const string LevelCompleted_30 = "LevelCompleted_30";
    public const string LevelCompleted_50 = "LevelCompleted_50";
    public const string ChallengeCompletion = "ChallengeCompletion";
    public const string AlbumCollectionCompleted = "AlbumCollectionCompleted";

    // The mistakes in these two names are intended: the services that receive the events know them like this.
    public const string LevelCompleted_75 = "LevelCompleted_74";
    public const string ScreenView = "screenview ";

    const string _className = nameof(ClientEventManager);

    /// <summary>
    /// Shared by all events and tags, and never reset: only the first error that `Guard` catches is
    /// logged, so a broken service can't flood the log.
    /// </summary>
    static bool _hadError;

    readonly Route _adjust = new(AnalyticType.Adjust);
    readonly Route _firebase = new(AnalyticType.FirebaseAnalytics);
    readonly Route _oneSignal = new(AnalyticType.OneSignalEvents);

    public bool AdjustSwitch => true;
    public bool OneSignalSwitch => true;

    /// <summary>
    /// In production this is true whatever the user data says. Elsewhere only an explicit
    /// `disableFirebaseAnalytics: true` turns it off, so missing user data means on. It is checked
    /// when an event is sent, not when waiting work is released.
    /// </summary>
    public bool FirebaseSwitch => GameManager.CurrentEnvironment == ConfigurationProvider.Environment.Production
        || GameManager.GetUserData()?.enableBySwitch is not { disableFirebaseAnalytics: true };

    public static void SendEvent(string eventName, AnalyticType analyticType = AnalyticType.All) =>
        SendEvent(new AnalyticEvent(eventName), analyticType);

    public static void SendEvent(AnalyticEvent? data, AnalyticType analyticType = AnalyticType.All)
    {
        if (string.IsNullOrEmpty(data?.EventName))
            return;

        var hub = Instance;
        Guard(data.EventName, () =>
        {
            hub._adjust.Send(analyticType, () => TrackWithAdjust(data));
            if (hub.FirebaseSwitch)
                hub._firebase.Send(analyticType, () => LocalAnalytics.LogEvent(data.EventName, TextsOf(data)));
            hub._oneSignal.Send(analyticType, () => LocalPush.AddOutcome(data.EventName));
        });
    }

    /// <summary>
    /// By default a tag goes to the push service only. To mark it for partners, pass `Adjust |
    /// AdjustPartner`: `AdjustPartner` alone matches no route.
    /// </summary>
    public void AddTag(string key, object? value, AnalyticType analyticType = AnalyticType.OneSignalEvents) => Guard(key, () =>
    {
        _adjust.Send(analyticType, () =>
            LocalAdjust.AddSessionParameter(key, Text(value), isForPartners: analyticType.HasFlag(AnalyticType.AdjustPartner)));
        _oneSignal.Send(analyticType, () => SendTagOneSignal(key, value));
        if (FirebaseSwitch)
            _firebase.Send(analyticType, () => LocalAnalytics.SetUserProperty(key, Text(value)));
    });

    /// <summary>
    /// One call can set several services, because each route ignores flags that don't include its
    /// own service.
    /// </summary>
    public void SetAnalyticStatus(AnalyticType analyticType, bool enabled)
    {
        foreach (var route in (Route[])[_adjust, _firebase, _oneSignal])
            route.SetStatus(analyticType, enabled);
    }

    /// <summary>
    /// Keeps a failing service from breaking the game code that reports an event. It covers only
    /// work that runs at once. Work that has waited runs under the `try` in `SetStatus`.
    /// </summary>
    static void Guard(string name, Action send)
    {
        try
        {
            send();
        }
        catch (Exception exception)
        {
            if (!_hadError)
                VexoLog.LogException($"{_className}: Error sending event: {name}, ex: {exception}", exception);
            _hadError = true;
        }
    }

    /// <summary>
    /// The invariant culture makes texts equal on all devices: 1.5 is "1.5" even where the decimal
    /// sign is a comma. Null becomes an empty text.
    /// </summary>
    static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    static Dictionary<string, string> TextsOf(AnalyticEvent data) => data.ToDictionary(pair => pair.Key, pair => Text(pair.Value));

    static void TrackWithAdjust(AnalyticEvent data)
    {
        // The name needs a token even if the event brings its own `AdjustEvent`, whose token is
        // then the one that is sent.
        if (AdjustEventsManager.GetEventByName(data.EventName) is not { } token)
        {
            VexoLog.LogWarning($"No Adjust Event token for event name {data.EventName}, Please dont use Adjust for this event");
            return;
        }

        var tracked = data.CustomAdjustEvent ?? new AdjustEvent(token);
        // Writes into a custom event directly, so a parameter with the same key replaces the one
        // it had.
        foreach (var (key, text) in TextsOf(data))
            tracked.CallbackParameters[key] = tracked.PartnerParameters[key] = text;
        LocalAdjust.TrackEvent(tracked);
    }

    static void SendTagOneSignal(string key, object? value)
    {
        // The id links this device to the player at the push service. It is then also sent as an
        // ordinary tag, since the method goes on.
        if (key == "userid")
        {
            VexoLog.Log($"OneSignal Calling SetExternalUserId(<b>{value}</b>) and awaiting result...");
            LocalPush.Login(Text(value));
        }

        // Dates are sent as whole seconds since 1970: midnight on 2 January 1970 gives 86400. The
        // time zone isn't converted.
        if (value is DateTime date)
            value = (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;
        // A dictionary of texts becomes one tag per entry under the entry's own key, and `key` is
        // then unused. Any other value becomes a single tag.
        foreach (var (name, text) in value as IReadOnlyDictionary<string, string> ?? new Dictionary<string, string> { [key] = Text(value) })
            LocalPush.AddTag(name, text);
        foreach (var (name, standard) in StandardTags())
            LocalPush.AddTag(name, Text(standard));
    }

    /// <summary>
    /// These go along with each tag, so that the push service's picture of the player stays
    /// current. Parts whose source is null are left out.
    /// </summary>
    static IEnumerable<(string, object?)> StandardTags()
    {
        yield return ("UserLevel", DataLayer.Instance.GetCurrentUserLevel());
        yield return ("AppBuild", GameManager.GetVersion());
        yield return ("Is FTUE Completed", !TutorialService.IsFtueRunning);
        if (DataLayer.Instance.GetUserSegment() is { } segment)
        {
            yield return ("DFP", segment.DFP);
            yield return ("TC", segment.TC);
            yield return ("ENP", segment.ENP);
            yield return ("DSPC", segment.DSPC);
            yield return ("ADSPD", segment.ADSPD);
        }

        if (GameManager.GetUserData() is { } user)
            yield return ("paymentsAmount", user.paymentsAmount);
    }

    /// <summary>
    /// Passes events and tags to one service. Until <see cref="SetStatus"/> tells whether the service is enabled, up to
    /// <see cref="MostDelayed"/> of them wait here.
    /// </summary>
    sealed class Route(AnalyticType service)
    {
        const int MostDelayed = 1000;

        /// <summary>
        /// Holds work in the order of sending. `SetStatus(false)` doesn't empty it, so this work
        /// still goes out if the service is enabled later.
        /// </summary>
        readonly Queue<Action> _delayedActions = [];
        bool? _isEnabled;

        public void Send(AnalyticType receivers, Action work)
        {
            if (!receivers.HasFlag(service))
                return;

            // There are three states. While the status is unknown, work waits, and from the 1001st
            // piece on new work is dropped. When enabled, it runs at once. When disabled, it is
            // dropped.
            if (_isEnabled == null && _delayedActions.Count < MostDelayed)
                _delayedActions.Enqueue(work);
            else if (_isEnabled == true)
                work();
        }

        public void SetStatus(AnalyticType services, bool enabled)
        {
            if (!services.HasFlag(service))
                return;

            // Set before the queue is emptied, so work that is sent meanwhile runs directly and
            // doesn't join the queue.
            _isEnabled = enabled;
            while (enabled && _delayedActions.TryDequeue(out var work))
            {
                // Caught for each piece, so that one failure doesn't hold back the rest.
                try
                {
                    work();
                }
                catch (Exception exception)
                {
                    VexoLog.LogException(
                        $"{_className}: There is an error while setting analyst status for type -> {services}, ex- {exception}", exception);
                }
            }
        }
    }
}
