namespace Vexo.UI;

/// <summary>Stands in a screen by itself; the side buttons' manager doesn't place it.</summary>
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
