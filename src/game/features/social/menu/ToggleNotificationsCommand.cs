using Vexo.App;
using Vexo.Services;

namespace Vexo.UI;

/// <summary>Tells the server whether the player wants reminders, and notes it in the user record once the server has it.</summary>
public sealed class ToggleNotificationsCommand(bool isOn) : HttpCommand
{
    public override string FailureText => "There was an error while trying to change the notification status, error: ";

    protected override string Sender => nameof(VexoSettingsMenu);

    protected override void InternalExecute()
    {
        var request = new NotificationSettingsRequest { isDisabled = !isOn };
        Post<NotificationSettingsResponse>(HttpAPICommands.TOGGLE_NOTIFICATION_SETTING, request, HttpRequestType.Cached, answer =>
        {
            if (answer.isSuccess)
                LocalPushNotificationsService.Instance.SetDisabled(!isOn);
            else
                VexoLog.LogError("VexoSettingsMenu: Failed setting the notification status!");
        }, canBeSendTwice: true);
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
