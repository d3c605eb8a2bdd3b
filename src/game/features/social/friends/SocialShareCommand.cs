using Vexo.App;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>
/// Shares the invitation. A desktop has no messaging app to call, so it copies the link to the clipboard and tells the player.
/// </summary>
public sealed class SocialShareCommand(SocialShareCommand.ShareType shareType, string? couponInviteLink) : BasicCommand
{
    public enum ShareType { Email, WhatsApp, Messenger, Facebook, NativeShare }

    protected override void InternalExecute()
    {
        if (string.IsNullOrEmpty(couponInviteLink))
        {
            VexoLog.LogError("SocialShareCommand: Can't execute command without setting '_couponInviteLink'");
            return;
        }

        var texts = GameManager.GetShareSettingsDesign();
        var isMessage = shareType != ShareType.NativeShare;
        Device.Clipboard = (isMessage ? texts.titleText + "\n" : "") + $"{texts.descriptionText} {couponInviteLink}";
        InGameMessagesService.Instance.ShowSystemMessage($"Invite {(isMessage ? "message" : "link")} copied\nto the clipboard");
    }
}
