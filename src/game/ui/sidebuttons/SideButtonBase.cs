using Vexo.App;

namespace Vexo.UI;

/// <summary>A button that opens a feature, placed by the <see cref="SideButtonsManager"/>.</summary>
public abstract class SideButtonBase : Component
{
    protected VexoButton? _button;
    protected NotificationObject? _notificationObject;

    internal Transform Holder => Transform.Parent!;

    /// <summary>Whether the button is to be shown. Called on the template, before the button itself exists.</summary>
    public virtual bool IsButtonActive() => true;

    public virtual void InitButton()
    {
        _button!.AddListener(OnClickSideButton, resetButton: true);
        ToggleNotificationObject(false);
    }

    public abstract void OnClickSideButton();

    public void Reset() => ToggleButtonInteraction(true);

    public void RemoveButton() => SideButtonsManager.Instance.RemoveButton(this);

    public void ToggleNotificationObject(bool state) => _notificationObject?.ToggleActive(state);

    public void ToggleButtonInteraction(bool state)
    {
        if (_button is null)
            VexoLog.LogError("SideButtonBase: _button object is NULL!");
        else
            _button.ToggleButtonInteraction(state);
    }

    protected void Open(GetPopupCommand command) => _button!.Open(command);
}
