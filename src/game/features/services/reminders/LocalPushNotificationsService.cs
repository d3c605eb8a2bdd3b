/*
 * Plans reminders and keeps track of those that are still due. Changes to the player's moves lead
 * to FollowMoves, which works out when the moves will be full and replaces the reminder if that
 * has changed. Schedule copies the design data for a type, and ScheduleNotification applies the
 * checks and hands the reminder to the VexoEditorNotificationManager. That manager holds its own
 * entry under the same identifier, so both must be added and removed together. On delivery it
 * calls back, and the service drops its entry and raises the event.
 */
using Vexo.App;
using Vexo.Services.Tutorial;
using static Vexo.App.AppDesignDataObjects;

namespace Vexo.Services;

/// <summary>
/// Reminds the player when their moves are refilled or their shields are used up. Only one reminder of each kind is scheduled at a time,
/// and none if the player doesn't want reminders.
/// </summary>
public sealed class LocalPushNotificationsService : SingletonObject<LocalPushNotificationsService>
{
    const string _className = "<color=#f744ef><b>LocalPushNotificationsService</b></color>";
    const string NOTIFICATION_SOURCE = "local_notification_test";

    readonly VexoEditorNotificationManager _vexoNotificationsManager;
    /// <summary>
    /// Holds at most one entry for each type, because ScheduleNotification refuses a second.
    /// Entries leave on cancellation or delivery.
    /// </summary>
    readonly List<LocalPushNotificationData> _scheduledNotifications = [];
    /// <summary>
    /// The number of refills on which the last moves reminder was based. FollowMoves compares it to
    /// tell whether the reminder is still right.
    /// </summary>
    int _refillsUntilReminder;

    /// <summary>
    /// The manager is created here and not in a field initializer, because an initializer can't
    /// refer to an instance method.
    /// </summary>
    public LocalPushNotificationsService() => _vexoNotificationsManager = new(OnNotificationReceivedEventHandler);

    /// <summary>Raised when a scheduled reminder is delivered. The argument is the reminder's identifier.</summary>
    public static event Action<string>? OnNotificationReceivedEvent;

    /// <summary>
    /// The manager answers with Scheduled for an identifier it holds and with Unknown for any
    /// other.
    /// </summary>
    public enum NotificationStatus { Unavailable = -1, Unknown, Scheduled, Delivered }

    protected override void Initialize()
    {
        _vexoNotificationsManager.Initialize();
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += AskForPermission;
        VexoEventSystem.AppEvents.ForceReloginEvent += CancelAll;
        VexoEventSystem.DataEvents.CollectMovesTimeUpdate += FollowMoves;
        VexoEventSystem.DataEvents.MovesAmountDataUpdate += FollowMoves;
        VexoEventSystem.DataEvents.MovesRefilledEvent += DeliverMovesReminder;
        NotificationPermission.Changed += FollowMoves;
    }

    public static bool IsNotificationsAuthorized() => NotificationPermission.IsAllowed;

    /// <summary>True until the player has allowed reminders.</summary>
    public static bool IsNotificationInactive() => !NotificationPermission.IsAllowed;

    /// <summary>
    /// The threshold itself counts: if the design says 3, a player at level 3 passes. Without user
    /// data the answer is false.
    /// </summary>
    public bool IsPushNotificationsAllowedByLevel()
    {
        if (GameManager.GetUserData() is { } user)
            return user.level.levelNumber >= GameManager.GetLocalPushNotificationsDesign().enableAllowNotificationsPopupFromLevel;

        VexoLog.LogError($"{_className}: userData is NULL!");
        return false;
    }

    public bool IsPushNotificationsDisabled()
    {
        // Without user data the comparison gives false, so reminders count as not disabled.
        var isDisabled = GameManager.GetUserData()?.notificationSettings.isDisabled == true;
        if (isDisabled)
            VexoLog.Log($"{_className}: Notifications are disabled by the user in VexoSettingsMenu!");
        return isDisabled;
    }

    /// <summary>Whether the player has allowed reminders and hasn't switched them off in the menu since.</summary>
    public bool AreRemindersWanted() => IsNotificationsAuthorized() && !IsPushNotificationsDisabled();

    /// <summary>Called when the server has stored the setting that the player has changed in the menu.</summary>
    public void SetDisabled(bool isDisabled)
    {
        // Must be set before FollowMoves, which does nothing while the setting says disabled.
        // Without user data nothing is stored.
        GameManager.GetUserData()?.notificationSettings.isDisabled = isDisabled;
        if (isDisabled)
            CancelAll();
        else
            FollowMoves();
    }

    /// <summary>Shows a reminder now, if the player wants reminders. For features that have a timer of their own.</summary>
    public void ShowReminder(string text)
    {
        // Goes straight to the manager without an identifier or an entry in the list, so CancelAll
        // can't take it back.
        if (AreRemindersWanted())
            _vexoNotificationsManager.Show(text);
    }

    /// <summary>
    /// The design's interval is added to the given time: with 1 minute in the design and 30 minutes
    /// given, the reminder is due in 31. The shields reminder uses the design's interval alone.
    /// </summary>
    public void CreateMovesUpdatedLocalPushNotification(TimeSpan timeSpan) =>
        Schedule(NotificationType.UpdateMoves, interval => interval + timeSpan);

    public void CreateNoShieldsLocalPushNotification() => Schedule(NotificationType.NoShields, interval => interval);

    public void TestMovesUpdatedLocalPushNotification(TimeSpan delay) => Test(NotificationType.UpdateMoves, delay);

    public void TestNoShieldsLocalPushNotification(TimeSpan delay) => Test(NotificationType.NoShields, delay);

    /// <summary>
    /// Builds its data here instead of reading the design. It doesn't cancel an earlier test first,
    /// so a second call is refused while one is still scheduled.
    /// </summary>
    public void TestGenericLocalPushNotification(long delayInSeconds) => ScheduleNotification(new()
    {
        type = NotificationType.TEST,
        title = "test title",
        message = "test message",
        interval = TimeSpan.FromSeconds(delayInSeconds),
    });

    public LocalPushNotificationData? GetNotificationByType(NotificationType type) =>
        _scheduledNotifications.Find(data => data.type == type);

    public LocalPushNotificationData? GetNotificationByIdentifier(string identifier) =>
        _scheduledNotifications.Find(data => data.identifier == identifier);

    public bool IsNotificationScheduled(NotificationType type) => GetNotificationByType(type) != null;

    public bool IsNotificationScheduled(string identifier) => GetNotificationByIdentifier(identifier) != null;

    public void CancelNotification(NotificationType type)
    {
        if (GetNotificationByType(type) is not { identifier: { } identifier } data)
        {
            VexoLog.LogError($"{_className}: There is no scheduled notification of type -> {type} to cancel");
            return;
        }

        // Checked before anything is removed, so that the manager's entry and the one in the list
        // go together.
        if (_vexoNotificationsManager.CheckNotificationStatus(identifier) is NotificationStatus.Unknown and var status)
        {
            VexoLog.LogError($"{_className}: The {nameof(NotificationStatus)} is '{status}' for notification of ->\n{data}");
            return;
        }

        _vexoNotificationsManager.CancelNotification(identifier);
        _scheduledNotifications.Remove(data);
        VexoLog.Log($"{_className}: Canceled a scheduled notification of ->\n{data}");
    }

    void CancelAll()
    {
        // Loops over a copy, because CancelNotification removes from the list, and changing a list
        // inside its own foreach throws an exception.
        foreach (var data in _scheduledNotifications.ToArray())
            CancelNotification(data.type);
    }

    /// <summary>
    /// Runs when loading has completed. The command has a check of its own, so the popup may still
    /// not appear if the player was asked recently.
    /// </summary>
    void AskForPermission()
    {
        if (!TutorialService.IsFtueRunning && !IsNotificationsAuthorized() && IsPushNotificationsAllowedByLevel())
            new ShowAllowNotificationsPopupCommand().Execute();
    }

    // The moves may arrive shortly before their reminder is due. Then the reminder is shown at once.
    void DeliverMovesReminder()
    {
        if (GetNotificationByType(NotificationType.UpdateMoves) is { identifier: { } identifier })
            _vexoNotificationsManager.Deliver(identifier);
    }

    // Called after every move, so this doesn't use IsPushNotificationsDisabled, which writes into the log.
    void FollowMoves()
    {
        if (!IsNotificationsAuthorized() || GameManager.GetUserData() is not { notificationSettings.isDisabled: false } user)
            return;

        // The subtraction comes before the null fallback. If the winnings are unknown, the result
        // is therefore 0 missing moves, not the full maximum.
        var missing = user.maxMoves - DataLayer.Instance.Winnings?.moves ?? 0;
        var refill = user.collectMovesResult;
        var perRefill = refill.amountOfMovesPerMovesCollect;
        // Rounds up, because a partly used refill still has to be waited for: 12 missing moves at
        // 5 per refill are 2.4, so 3 refills. The cast keeps the fraction, and the check avoids a
        // division by zero. With more moves than the maximum the result isn't positive, and no
        // reminder is made.
        var refills = perRefill > 0 ? (int)Math.Ceiling((double)missing / perRefill) : 0;
        if (IsNotificationScheduled(NotificationType.UpdateMoves))
        {
            // The same number of refills leaves the reminder at its time. Scheduling it again
            // would count from now and push it back after every move.
            if (refills == _refillsUntilReminder)
                return;

            // Has to come before the new reminder, since ScheduleNotification refuses a second one
            // of the same type.
            CancelNotification(NotificationType.UpdateMoves);
        }

        _refillsUntilReminder = refills;
        // With 3 refills of 10 minutes each, this passes 30 minutes.
        if (refills > 0)
            CreateMovesUpdatedLocalPushNotification(TimeSpan.FromMinutes(refills * refill.minutesPerMovesCollect));
    }

    // A real reminder of this type is usually scheduled already. It is cancelled, because a second reminder of the same type would be
    // refused.
    void Test(NotificationType type, TimeSpan delay)
    {
        // Asked first because CancelNotification logs an error when there is nothing to cancel.
        if (IsNotificationScheduled(type))
            CancelNotification(type);
        Schedule(type, _ => delay);
    }

    /// <summary>
    /// The function receives the design's interval and returns the one to use, so a caller can
    /// extend it, keep it or ignore it.
    /// </summary>
    void Schedule(NotificationType type, Func<TimeSpan, TimeSpan> interval)
    {
        // Works on a clone, because the interval is changed below. On the shared design, an
        // interval of 1 minute would grow by the added time with each reminder.
        if (GameManager.GetLocalPushNotificationsDesign().GetPushNotificationDataByType(type)?.Clone() is not { } data)
        {
            VexoLog.LogError($"{_className}: No design for push notification of type -> {type}!");
            return;
        }

        data.interval = interval(data.interval);
        ScheduleNotification(data);
    }

    /// <summary>
    /// All reminders with an entry in the list pass through here, tests included, so the checks for
    /// the menu setting, level, permission and duplicates hold for each of them.
    /// </summary>
    void ScheduleNotification(LocalPushNotificationData data)
    {
        if (IsPushNotificationsDisabled() || !IsPushNotificationsAllowedByLevel())
            return;

        data.source = NOTIFICATION_SOURCE;
        if (!IsNotificationsAuthorized())
        {
            VexoLog.Log(
                $"{_className}: Notifications are not authorized on this device! This Notification will not be scheduled ->\n{data}");
            return;
        }

        if (GetNotificationByType(data.type) is { } scheduled)
        {
            VexoLog.LogError($"{_className}: There is already a scheduled notification of type -> {data.type}!\n"
                + $"Scheduled notification data ->\n{scheduled}");
            return;
        }

        data.identifier = _vexoNotificationsManager.ScheduleNotification(data);
        // For information: the manager computes its own trigger time in UTC, so changing this
        // value doesn't move the delivery.
        data.targetTime = Clock.LocalNow + data.interval;
        _scheduledNotifications.Add(data);
        VexoLog.Log($"{_className}: Scheduled a notification of ->\n{data}");
    }

    void OnNotificationReceivedEventHandler(string identifier)
    {
        var data = GetNotificationByIdentifier(identifier)!;
        // Removed before the event is raised, so that a listener can schedule a reminder of the
        // same type at once.
        _scheduledNotifications.Remove(data);
        VexoLog.Log($"{_className}: Received scheduled notification of ->\n{data}");
        OnNotificationReceivedEvent?.Invoke(identifier);
    }

    /// <summary>
    /// Kept with the user data. A new object has isDisabled false, so reminders count as wanted
    /// until the player switches them off.
    /// </summary>
    public sealed class NotificationSettings
    {
        public bool subscribed { get; set; }
        public string? pushToken { get; set; }
        public string? userId { get; set; }
        public DateTime lastNotificationDate { get; set; }

        /// <summary>True if the player has switched reminders off in the menu.</summary>
        public bool isDisabled { get; set; }
    }
}
