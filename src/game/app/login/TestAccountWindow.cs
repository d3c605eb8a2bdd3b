using Feature.EditProfile;
using Vexo.UI;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>The window in which the player types the name of a test account.</summary>
public sealed class TestAccountWindow : ServiceSheet
{
    const string Template = "services/TestAccountWindow";

    TextField _nameField = null!;
    Label _errorText = null!;
    VexoButton _signInButton = null!;
    VexoButton _cancelButton = null!;

    /// <param name="answer">
    /// Called with the account's name, or with null if the player cancels. Not called if the window is destroyed.
    /// </param>
    public static TestAccountWindow Ask(Action<string?> answer)
    {
        var window = Resources.Load<TestAccountWindow>(Template)!.Instantiate(null);
        window._signInButton.AddListener(() => window.Confirm(answer));
        window._cancelButton.AddListener(() => window.Leave(() => answer(null)));
        window._nameField.Submitted.Add(_ => window.Confirm(answer));
        window._nameField.Changed.Add(_ => window._errorText.Text = "");
        return window;
    }

    protected override void OnStart() => _nameField.Focus();

    void Confirm(Action<string?> answer)
    {
        var name = _nameField.Text.Trim();
        if (EditNameCommand.FaultOf(name) is not { } fault)
        {
            Leave(() => answer(name));
            return;
        }

        _errorText.Text = fault;
        _nameField.Focus();
    }
}
