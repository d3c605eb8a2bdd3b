/*
 * Asks the player to accept the terms and stores the answer. OpenScreen reports that the screen
 * was seen, and Accept saves the agreement, reports the click and closes. This class doesn't read
 * the stored value, so its caller has to decide whether the screen is needed.
 */
using Vexo.Analytics;
using Vexo.UI;

namespace Vexo.App;

public sealed class EulaAgreementScreen : UIScreen
{
    VexoButton _termsOfServiceButton = null!;
    VexoButton[] _privacyPolicyButtons = [];
    VexoButton _acceptButton = null!;

    public static void ResetAgreement()
    {
        ConstStoredPrefs.ResetKey(ConstStoredPrefs.AGREED_TO_EULA_AGREEMENT);
        Log.Info("EulaAgreementScreen: The agreement was reset.");
    }

    public override void OpenScreen()
    {
        base.OpenScreen();
        new SendEulaAgreementScreenClientEventCommand(EventType.impression).Execute();
        ScreenAnimator?.SetTrigger(START);
    }

    // The addresses are read when a button is pressed, because the server may send them only after this screen has opened.
    protected override void OnStart()
    {
        _acceptButton.AddListener(Accept);
        _termsOfServiceButton.AddListener(() => Device.OpenAddress(GameManager.GetGSettingsPopupDesign()?.termsOfServiceUrl));
        foreach (var button in _privacyPolicyButtons)
            button.AddListener(() => Device.OpenAddress(GameManager.GetGSettingsPopupDesign()?.privacyPolicyUrl));
    }

    void Accept()
    {
        // Stored before the event is sent and the screen closes, so the agreement is kept even if
        // one of those steps fails.
        ConstStoredPrefs.SetBool(ConstStoredPrefs.AGREED_TO_EULA_AGREEMENT, true);
        new SendEulaAgreementScreenClientEventCommand(EventType.click).Execute();
        CloseScreen();
    }
}
