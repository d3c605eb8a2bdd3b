/*
 * Adds the reminder settings, which start with reminders not switched off.
 */
using Vexo.Services;

namespace Vexo.App;

public sealed partial class UserData
{
    public LocalPushNotificationsService.NotificationSettings notificationSettings { get; set; } = new();
}
