using Vexo.Analytics;
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>Offers the kinds of login that the design names.</summary>
public sealed class LoginScreen : UIScreen
{
    public Action<LoginType>? OnLoginClickedEvent;

    LoginVexoButton[] _loginButtons = [];

    protected override void OnStart()
    {
        foreach (var button in _loginButtons)
        {
            button.AddListener(() =>
            {
                CloseScreen();
                OnLoginClickedEvent?.Invoke(button.GetButtonType());
            }, resetButton: true);
        }

        VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddSingle(OnReceivedAppDesignEventHandler);
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(DisableScreen);
    }

    // The design has usually arrived long before the screen is shown.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Offer([]);
        if (GameManager.GetAppDesign() != null)
            OnReceivedAppDesignEventHandler();
    }

    protected override void DisableScreen()
    {
        base.DisableScreen();
        Offer([]);
    }

    void OnReceivedAppDesignEventHandler()
    {
        var settings = GameManager.GetManagerSettingsEngine()?.androidLoginSettings;
        if (settings == null)
            VexoLog.LogError("LoginScreen: Missing androidLoginSettings, setting default login!");
        Offer(settings?.loginTypes ?? [LoginType.Guest]);
        new SendLoginClientEventCommand(EventType.impression).Execute();
        ScreenAnimator?.ResetTrigger(END);
        ScreenAnimator?.SetTrigger(START);
    }

    void Offer(LoginType[] loginTypes)
    {
        var foreignKind = GameManager.IsAndroid() ? LoginType.Apple : LoginType.Google;
        foreach (var button in _loginButtons)
        {
            var isOffered = loginTypes.Contains(button.GetButtonType()) && button.GetButtonType() != foreignKind;
            button.Object.SetActive(isOffered);
            button.ToggleButtonInteraction(isOffered);
        }
    }
}

public sealed class LoginVexoButton : Component
{
    LoginType _loginType;
    VexoButton? _button;

    VexoButton? Button => _button ??= this.GetInChildren<VexoButton>();

    public LoginType GetButtonType() => _loginType;

    public void AddListener(Action action, bool resetButton) => Button?.AddListener(action, resetButton);

    public void ToggleButtonInteraction(bool state) => Button?.ToggleButtonInteraction(state);

    protected override void OnCreated()
    {
        if (Button == null)
            VexoLog.LogError("Login button is missing!");
    }
}
