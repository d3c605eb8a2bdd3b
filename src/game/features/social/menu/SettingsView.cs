/*
 * Fills the labels, wires the buttons and decides which of them are shown, all once in OnStart.
 * Visibility depends on the login type, on whether a consent service exists and on the design from
 * the game's settings. The three web pages are opened through Open, which tells the player if that
 * fails.
 */
using Pelagon;
using Pelagon.Privacy;
using Pelagon.StandIns;
using Vexo.App;
using VexoCore.Providers.Login;

namespace Vexo.UI;

/// <summary>The lower half of the settings page.</summary>
public sealed class SettingsView : Component
{
    VexoSettingsMenu _settingsMenu = null!;
    Label _userIdText = null!;
    Label _versionText = null!;
    VexoButton _openContactUsButton = null!;
    VexoButton _termsOfServiceButton = null!;
    VexoButton _privacyPolicyButton = null!;
    VexoButton _consentButton = null!;
    Label _consentAnswerText = null!;
    VexoButton _copyIdButton = null!;
    VexoButton _deleteAccountButton = null!;
    VexoButton _signOutButton = null!;

    protected override void OnStart()
    {
        // OnCopyIdButtonClicked copies this label's text, so anything added to it would end up in
        // the clipboard too.
        _userIdText.Text = $"{GameManager.GetUserId()}";
        _versionText.Text = "v" + GameManager.GetVersion();
        _openContactUsButton.AddListener(ShowContactUsPopup);
        _copyIdButton.AddListener(OnCopyIdButtonClicked);
        _consentButton.AddListener(() => ChangeConsent().Forget());
        // ChangeConsent uses the service without a null check, so the button must stay hidden when
        // there is none.
        _consentButton.Object.SetActive(Core.GetService<IConsentService>() != null);
        ShowConsent();
        _signOutButton.AddListener(SignOut);
        _signOutButton.Object.SetActive(GameManager.GetLoginType() != LoginType.Guest);

        // May be null. The pages' addresses are then null too, and the button for deleting the
        // account is hidden.
        var design = GameManager.GetGSettingsPopupDesign();
        _termsOfServiceButton.AddListener(() => Open(design?.termsOfServiceUrl));
        _privacyPolicyButton.AddListener(() => Open(design?.privacyPolicyUrl));
        _deleteAccountButton.AddListener(() => Open(design?.DeleteAccountDesign?.deleteAccountURL));
        _deleteAccountButton.Object.SetActive(design?.DeleteAccountDesign is { showDeleteAccountButton: true });
    }

    async Task ChangeConsent()
    {
        await Core.GetService<IConsentService>()!.OpenConsentManagementAsync();
        // The view may have been destroyed while the consent window was open, and its label can't
        // be set then.
        if (!IsDestroyed)
            ShowConsent();
    }

    /// <summary>
    /// An answer that hasn't been given yet is null and reads "Notes off", just like a refusal.
    /// </summary>
    void ShowConsent() => _consentAnswerText.Text = LocalConsent.Answer == true ? "Notes on" : "Notes off";

    static void Open(string? page)
    {
        if (!Device.OpenAddress(page))
            InGameMessagesService.Instance.ShowRefusal($"No browser was found for\n{page}");
    }

    void ShowContactUsPopup()
    {
        _settingsMenu.CloseMenu();
        new ShowContactUsPopupCommand().WithWaitingPlayer().Execute();
    }

    // Signing out makes the player a guest. If the guest would get another saved game than the one that is open now, the player is asked
    // first.
    static void SignOut()
    {
        // Equal ids mean that the guest's game is the one that is open, so nothing changes for the
        // player. With a stored id of 7 and an open game of 42, the question below is asked.
        if (ConstStoredPrefs.GetLong(ConstStoredPrefs.GUEST_USER_GUID) == GameManager.GetUserId())
        {
            GameManager.Instance.SignOut();
            return;
        }

        var name = TestAccount.RememberedName(GameManager.GetLoginType());
        OtherGameWindow.Ask($"Guests have a game of their own. Yours stays as it is: sign in as \"{name}\" to come back to it.", isAgreed =>
        {
            if (isAgreed)
                GameManager.Instance.SignOut();
        });
    }

    void OnCopyIdButtonClicked()
    {
        Device.Clipboard = _userIdText.Text;
        InGameMessagesService.Instance.ShowSystemMessage("Copied User ID");
    }
}
