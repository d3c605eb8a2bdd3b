using Vexo.App;
using VexoCore.Providers.Login;

namespace Vexo.UI;

public sealed class ShowConnectToFacebookPopupCommand() : GetPopupCommand(PopupsNames.CONNECT_TO_FACEBOOK_POPUP)
{
    public static GetPopupCommand? ForGuest() =>
        GameManager.GetLoginType() == LoginType.Guest ? new ShowConnectToFacebookPopupCommand() : null;

    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithPopupType(Popup.PopupTypeEnum.BoardFeature);
}

/// <summary>Asks a guest to sign in. Its button starts a new login, which also closes this popup.</summary>
public sealed class ConnectToFacebookPopup : PopupBase
{
    public override void ClosePopup() => ClosePopup("ConnectToFacebookPopup_Outro");
}
