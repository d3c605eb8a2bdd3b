using Vexo.App;
using Vexo.UI;
using static Vexo.App.AppDesignDataObjects;
using static Vexo.Services.LocalPushNotificationsService;

namespace Vexo.Services;

/// <summary>Reminders for a machine without a notification tray: each is a toast, and so only comes while the game runs.</summary>
sealed class VexoEditorNotificationManager(Action<string> onReceived)
{
    readonly OrderedDictionary<string, ScheduledNotification> _simulatedNotifications = [];

    public void Initialize() => GameManager.OnUpdateEvent += ShowDue;

    public string ScheduleNotification(LocalPushNotificationData data)
    {
        var identifier = Guid.NewGuid().ToString();
        var scheduled = _simulatedNotifications[identifier] = new(data.title, data.message, Clock.UtcNow + data.interval);
        Log.Info($"Notification Scheduled: {scheduled.Title} - {scheduled.Message} at {scheduled.TriggerTime}");
        return identifier;
    }

    public NotificationStatus CheckNotificationStatus(string identifier) =>
        _simulatedNotifications.ContainsKey(identifier) ? NotificationStatus.Scheduled : NotificationStatus.Unknown;

    public void CancelNotification(string identifier)
    {
        if (!_simulatedNotifications.Remove(identifier))
            VexoLog.LogError($"VexoEditorNotificationManager: Couldn't cancel Editor notification with identifier of -> {identifier}");
    }

    void ShowDue()
    {
        for (var i = _simulatedNotifications.Count - 1; i >= 0; i--)
        {
            var (identifier, scheduled) = _simulatedNotifications.GetAt(i);
            if (scheduled.TriggerTime > Clock.UtcNow)
                continue;

            _simulatedNotifications.RemoveAt(i);
            InGameMessagesService.Instance.ShowSystemMessage($"{scheduled.Title}\n{scheduled.Message}");
            onReceived(identifier);
        }
    }

    sealed record ScheduledNotification(string? Title, string? Message, DateTime TriggerTime);
}
