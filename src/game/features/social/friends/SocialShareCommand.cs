/*
 * Builds the invitation text from the game's share settings and the link, and confirms the copy
 * with a system message.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>Copies the invitation to the clipboard, so that the player can paste it into a message.</summary>
public sealed class SocialShareCommand(SocialShareCommand.ShareType shareType, string? couponInviteLink) : BasicCommand
{
    public enum ShareType { Email, WhatsApp, Messenger, Facebook, NativeShare }

    protected override void InternalExecute()
    {
        // An answer without a url ends here, and the clipboard keeps its content.
        if (string.IsNullOrEmpty(couponInviteLink))
        {
            VexoLog.LogError("SocialShareCommand: Can't execute command without setting '_couponInviteLink'");
            return;
        }

        var texts = GameManager.GetShareSettingsDesign();
        // Only NativeShare leaves out the title: it gives "description link", while Messenger puts
        // the title on a line above that.
        var isMessage = shareType != ShareType.NativeShare;
        Device.Clipboard = (isMessage ? texts.titleText + "\n" : "") + $"{texts.descriptionText} {couponInviteLink}";
        InGameMessagesService.Instance.ShowSystemMessage($"Invite {(isMessage ? "message" : "link")} copied\nto the clipboard");
    }
}
