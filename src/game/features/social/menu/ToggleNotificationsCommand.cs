using Vexo.App;
using Vexo.Services;

namespace Vexo.UI;

/// <summary>
/// Tells the server whether the player wants reminders. The game's own setting changes only when the server has accepted the choice.
/// </summary>
public sealed class ToggleNotificationsCommand(bool isOn) : SessionCommand<ToggleNotificationsCommand.NotificationSettingsResponse>(
    nameof(VexoSettingsMenu),
    HttpAPICommands.TOGGLE_NOTIFICATION_SETTING,
    new NotificationSettingsRequest { isDisabled = !isOn },
    HttpRequestType.Cached)
{
    public override string FailureText => "There was an error while trying to change the notification status, error: ";

    protected override void OnResponse(NotificationSettingsResponse answer)
    {
        if (answer.isSuccess)
        {
            LocalPushNotificationsService.Instance.SetDisabled(!isOn);
            return;
        }

        VexoLog.LogError($"{Sender}: Failed setting the notification status!");
        HandleFailedResponse();
    }

    public sealed class NotificationSettingsRequest : ConvertableObject
    {
        public bool isDisabled { get; set; }
    }

    public sealed class NotificationSettingsResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
    }
}
