/*
 * Ties a child button to the kind of login it stands for, so that LoginScreen can find it by type.
 * The child is looked up on first use and then kept. Without one, listeners and toggles are
 * ignored.
 */
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

public class LoginVexoButton : Component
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

public sealed class GuestLoginButton : LoginVexoButton;

public sealed class GoogleLoginButton : LoginVexoButton;

public sealed class AppleLoginButton : LoginVexoButton;
