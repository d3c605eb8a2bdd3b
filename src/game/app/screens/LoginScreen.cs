/*
 * Offers the player the kinds of login that the server's settings list, and raises one event per
 * kind when its button is pressed. OnStart ties the buttons to the events. The buttons stay hidden
 * until the app design is known: OnEnabled uses a design that is already there, and
 * ReceivedAppDesignEvent brings a later one. Both paths end in OnReceivedAppDesignEventHandler,
 * which picks the buttons and starts the animation.
 */
using Vexo.Analytics;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>Shows a button for each kind of login that is listed in the settings from the server.</summary>
public sealed class LoginScreen : UIScreen
{
    LoginVexoButton[] _loginButtons = [];

    public event Action? OnFacebookLoginClickedEvent;
    public event Action? OnGoogleLoginClickedEvent;
    public event Action? OnAppleLoginClickedEvent;
    public event Action? OnGuestLoginClickedEvent;

    public IEnumerable<LoginVexoButton> GetLoginButton(params LoginType[] loginTypes) =>
        loginTypes.SelectMany(kind => _loginButtons.Where(button => button.GetButtonType() == kind));

    public void SetLoginButton(LoginType loginType, Action? callback)
    {
        // The two delegates are joined, so a press first closes this screen and then runs the
        // callback. A null callback leaves just the closing.
        foreach (var button in GetLoginButton(loginType))
            button.AddListener(OnSelectedLoginType + callback, resetButton: true);
    }

    public override void ResetScreen()
    {
        // Activating an object that is already active wouldn't run OnEnabled again, so the buttons
        // are refreshed directly in that case.
        if (Object.ActiveSelf)
            OnReceivedAppDesignEventHandler();
        else
            OpenScreen();
    }

    protected override void OnStart()
    {
        SetLoginButton(LoginType.Google, () => OnGoogleLoginClickedEvent?.Invoke());
        SetLoginButton(LoginType.Apple, () => OnAppleLoginClickedEvent?.Invoke());
        SetLoginButton(LoginType.Facebook, () => OnFacebookLoginClickedEvent?.Invoke());
        SetLoginButton(LoginType.Guest, () => OnGuestLoginClickedEvent?.Invoke());
        VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddSingle(OnReceivedAppDesignEventHandler);
        // A relogin hides the screen at once, without the END animation that CloseScreen would
        // trigger.
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(DisableScreen);
    }

    // If the settings from the server arrived before this screen was shown, the screen has missed ReceivedAppDesignEvent.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        DisableAllButtons();
        if (GameManager.GetAppDesign() != null)
            OnReceivedAppDesignEventHandler();
    }

    protected override void DisableScreen()
    {
        base.DisableScreen();
        DisableAllButtons();
    }

    void OnSelectedLoginType() => CloseScreen();

    void OnReceivedAppDesignEventHandler()
    {
        // If a link in this chain is null, guest login is offered, so the player isn't left
        // without a button.
        if (GameManager.GetManagerSettingsEngine()?.androidLoginSettings is { } settings)
        {
            ToggleButtonsByType(true, settings.loginTypes);
        }
        else
        {
            VexoLog.LogError("LoginScreen: Missing androidLoginSettings, setting default login!");
            SetDefaultLogin();
        }

        new SendLoginClientEventCommand(EventType.impression).Execute();
        // CloseScreen sets END and hides the object straight away, so that trigger may still be
        // pending and would disturb the START animation.
        ScreenAnimator?.ResetTrigger(END);
        ScreenAnimator?.SetTrigger(START);
    }

    void SetDefaultLogin() => ToggleButtonsByType(true, LoginType.Guest);

    void DisableAllButtons() => ToggleButtonsByType(false);

    /// <summary>Shows the buttons of these kinds and hides all others. A kind that the platform doesn't offer is always hidden.</summary>
    void ToggleButtonsByType(bool state, params LoginType[] loginTypes)
    {
        // Android leaves out Apple, and other platforms leave out Google. With Google and Apple
        // listed, Android shows just Google.
        var foreignKind = GameManager.IsAndroid() ? LoginType.Apple : LoginType.Google;
        foreach (var button in _loginButtons)
        {
            var isOffered = loginTypes.Contains(button.GetButtonType()) && button.GetButtonType() != foreignKind;
            button.Object.SetActive(isOffered);
            button.ToggleButtonInteraction(isOffered && state);
        }
    }
}
