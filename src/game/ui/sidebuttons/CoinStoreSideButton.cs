namespace Vexo.UI;

/// <summary>
/// A button that opens the store. It is part of a screen's template, so the <see cref="SideButtonsManager"/> doesn't place it.
/// </summary>
public class CoinStoreSideButton : Component
{
    protected VexoButton _button = null!;

    public void LoadPopup()
    {
        ToggleButtonInteraction(false);
        new ShowCoinStorePopupCommand().WithWaitingPlayer().WithEndedCallback(Reset).Execute();
    }

    public void Reset() => ToggleButtonInteraction(true);

    public void ToggleButtonInteraction(bool state) => _button.Interactable = state;

    protected override void OnStart() => _button.AddListener(LoadPopup, resetButton: true);
}
