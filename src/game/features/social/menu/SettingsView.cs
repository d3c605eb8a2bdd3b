using Vexo.App;

namespace Vexo.UI;

/// <summary>The lower half of the settings page: support, the legal links, the player's id and the version.</summary>
public sealed class SettingsView : Component
{
    VexoSettingsMenu _settingsMenu = null!;
    Label _userIdText = null!;
    Label _versionText = null!;
    VexoButton _openContactUsButton = null!;
    VexoButton _termsOfServiceButton = null!;
    VexoButton _privacyPolicyButton = null!;
    VexoButton _copyIdButton = null!;
    VexoButton _deleteAccountButton = null!;

    protected override void OnStart()
    {
        _userIdText.Text = $"{GameManager.GetUserId()}";
        _versionText.Text = "v" + GameManager.GetVersion();
        _openContactUsButton.AddListener(ShowContactUsPopup);
        _copyIdButton.AddListener(OnCopyIdButtonClicked);

        var design = GameManager.GetGSettingsPopupDesign();
        _termsOfServiceButton.AddListener(() => Device.OpenAddress(design?.termsOfServiceUrl));
        _privacyPolicyButton.AddListener(() => Device.OpenAddress(design?.privacyPolicyUrl));
        _deleteAccountButton.AddListener(() => Device.OpenAddress(design?.DeleteAccountDesign?.deleteAccountURL));
        _deleteAccountButton.Object.SetActive(design?.DeleteAccountDesign is { showDeleteAccountButton: true });
    }

    void ShowContactUsPopup()
    {
        _settingsMenu.CloseMenu();
        new ShowContactUsPopupCommand().WithAutoShowPopup().Execute();
    }

    void OnCopyIdButtonClicked()
    {
        Device.Clipboard = _userIdText.Text;
        InGameMessagesService.Instance.ShowSystemMessage("Copied User ID");
    }
}
