/*
 * Connects the push service to the player's account and to the game server. Each update of the
 * user data logs the player in to the push service and then posts the notification settings; a
 * change of the permission posts them too. A tap on a push message takes another path: OnClicked
 * reads the coupon from the message's data and hands it to a CollectCouponCommand.
 */
using Vexo.Analytics;
using Vexo.App;
using static Vexo.Services.CollectCouponCommand;

namespace Vexo.Services;

/// <summary>
/// Tells the push service which player is logged in, and tells the game server whether and on which device this player gets push messages.
/// When the player taps a push message with a coupon, the coupon is collected.
/// </summary>
public sealed class OneSignalHandler : SingletonObject<OneSignalHandler>
{
    const string _className = nameof(OneSignalHandler);

    protected override void Initialize()
    {
        LocalPush.Start(OutsideServicesConfig.Load().PushAppId);
        PrizeMessageService.Instance.ShowInCollectPopup(COUPON_SOURCE);
        LocalPush.Clicked += OnClicked;
        NotificationPermission.Changed += () => UpdateNotificationSettings("NotificationsOnPermissionChanged");
        VexoEventSystem.DataEvents.UserDataUpdate += OnUserDataUpdateEventHandler;
    }

    /// <summary>
    /// Posts the current state, read afresh at each call; the source is just for the log. Without a
    /// subscription id there is no device to name, so nothing is sent.
    /// </summary>
    public static void UpdateNotificationSettings(string source)
    {
        // This is the device permission alone. A player who has switched reminders off in the menu
        // still counts as subscribed here.
        var subscribed = LocalPushNotificationsService.IsNotificationsAuthorized();
        var userId = GameManager.GetUserId().ToString();
        VexoLog.Log($"{_className}: UpdateNotificationSettings ->\nSource: {source}\nSubscribed, opted in: {subscribed}\nUser: {userId}");
        if (LocalPush.SubscriptionId is not { Length: > 0 } subscriptionId)
        {
            VexoLog.LogError($"{_className}: 'subscriptionId' is NULL!");
            return;
        }

        var setting = new NotificationSetting(subscribed, subscriptionId, userId);
        HttpProvider.PostData<EmptyRequest>(HttpAPICommands.UPDATE_NOTIFICATION_SETTING, setting, HttpRequestType.Cached, true)
            .DisableNetworkPopup()
            .OnResultReceived(OnResult)
            .Send();
    }

    /// <summary>
    /// Separates three failures: the request failed, it brought no answer, or the server answered
    /// with an error text. Each is logged and none is retried here.
    /// </summary>
    static void OnResult(EmptyRequest? answer, HttpAPIError? error)
    {
        if (error != null)
            VexoLog.LogError($"{_className}: Error in, ex -> {error}");
        else if (answer == null)
            VexoLog.LogError($"{_className}: response is NUll!");
        else if (answer.error is { Length: > 0 })
            VexoLog.LogError($"{_className}: response error -> {answer.error}!");
    }

    static void OnUserDataUpdateEventHandler()
    {
        LocalPush.Login(GameManager.GetUserId().ToString());
        ClientEventManager.Instance.SetAnalyticStatus(AnalyticEvent.AnalyticType.OneSignalEvents, true);
        UpdateNotificationSettings(nameof(OnUserDataUpdateEventHandler));
    }

    /// <summary>
    /// A message without a coupon key is just logged. If the type is missing or a value isn't a
    /// string, the command gets null and refuses the coupon with an error in the log.
    /// </summary>
    static void OnClicked(IReadOnlyDictionary<string, object?> data)
    {
        VexoLog.Log($"{_className}: Push clicked ->\n{Describe(data)}");
        if (data.TryGetValue(COUPON_KEY, out var id))
            new CollectCouponCommand().WithCouponID(id as string).WithCouponType(data.GetValueOrDefault(COUPON_TYPE) as string).Execute();
    }

    /// <summary>
    /// The body of the settings request. The values are fixed at construction, so a later change
    /// needs a new object.
    /// </summary>
    public sealed class NotificationSetting(bool subscribed, string pushToken, string userId) : ConvertableObject
    {
        public bool subscribed { get; } = subscribed;
        public string pushToken { get; } = pushToken;
        public string userId { get; } = userId;
    }
}
