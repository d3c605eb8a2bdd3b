/*
 * Holds the shared base of the popups for running out of coins or moves, and the coin variant.
 * InitPopup reports an impression under the event name from the subclass's constructor, then wires
 * both buttons. OpenStore launches the store command, reports a click and closes the popup.
 */
using Feature.FTUE;
using Vexo.Analytics;

namespace Vexo.UI;

/// <summary>
/// Tells the player that coins or moves have run out, and offers the store. Without a store, there is only a button back to the game.
/// </summary>
public abstract class StoreOfferPopup(string eventName) : PopupBase
{
    VexoButton _openStoreButton = null!;
    VexoButton _backButton = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        SendEvent(EventType.impression);

        // Read once for both buttons, so that exactly one of them is active.
        var hasStore = ShowCoinStorePopupCommand.IsStoreListed;
        _openStoreButton.Object.SetActive(hasStore);
        _openStoreButton.AddListener(OpenStore, resetButton: true);
        _backButton.Object.SetActive(!hasStore);
        _backButton.AddListener(ClosePopup, resetButton: true);
    }

    void OpenStore()
    {
        // Stops a second tap during closing, which would launch the store and report the click
        // again.
        _openStoreButton.Interactable = false;
        new ShowCoinStorePopupCommand().WithWaitingPlayer().Execute();
        SendEvent(EventType.click);
        ClosePopup();
    }

    void SendEvent(EventType type) => new SendClientEventCommand(GameEventSource.Popup, eventName, type).Execute();
}

public sealed class OutOfCoinsPopup() : StoreOfferPopup(_popuName)
{
    const string _popuName = "out_of_coins";

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        FTUEClientEvents.Impression(FTUEClientEvents.OUT_OF_COINS);
    }

    /// <summary>
    /// The back button and OpenStore both call this overload, so either way out reports FORWARD.
    /// </summary>
    public override void ClosePopup()
    {
        FTUEClientEvents.Click(FTUEClientEvents.OUT_OF_COINS, FTUEClientEvents.FORWARD);
        ClosePopup("CoinSalePopup_Outro");
    }
}
