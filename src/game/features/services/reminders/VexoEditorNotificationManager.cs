using Vexo.App;
using Vexo.UI;
using static Vexo.App.AppDesignDataObjects;
using static Vexo.Services.LocalPushNotificationsService;

namespace Vexo.Services;

/// <summary>
/// Shows reminders as messages in the game, because some computers can't show notifications. So reminders come only while the game runs.
/// Each message waits until the player looks at the window.
/// </summary>
sealed class VexoEditorNotificationManager(Action<string> onReceived)
{
    readonly OrderedDictionary<string, ScheduledNotification> _simulatedNotifications = [];
    readonly Queue<string> _unseen = [];
    bool _isLoading = true;

    public void Initialize()
    {
        GameManager.OnUpdateEvent += DeliverDue;
        GameManager.OnUpdateEvent += ShowUnseen;
        VexoEventSystem.AppEvents.ForceReloginEvent += () => _isLoading = true;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += () => _isLoading = false;
    }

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

    /// <summary>Shows the reminder now, even if it is due later.</summary>
    public void Deliver(string identifier)
    {
        if (!_simulatedNotifications.Remove(identifier, out var scheduled))
            return;

        Show($"{scheduled.Title}\n{scheduled.Message}");
        onReceived(identifier);
    }

    public void Show(string text)
    {
        if (_unseen.Contains(text))
            return;

        _unseen.Enqueue(text);
        if (!Display.IsInSight)
            Display.AskForAttention();
    }

    void DeliverDue()
    {
        for (var i = _simulatedNotifications.Count - 1; i >= 0; i--)
        {
            var (identifier, scheduled) = _simulatedNotifications.GetAt(i);
            if (scheduled.TriggerTime <= Clock.UtcNow)
                Deliver(identifier);
        }
    }

    // After a long absence the game loads again. The messages wait until the loading screen has gone.
    void ShowUnseen()
    {
        while (Display.IsInSight && !_isLoading && _unseen.TryDequeue(out var text))
            InGameMessagesService.Instance.ShowSystemMessage(text);
    }

    sealed record ScheduledNotification(string? Title, string? Message, DateTime TriggerTime);
}
