using Feature.Sales;
using Vexo.App;
using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>
/// Opens the store when the player taps the coin counter. A red dot shows that they can collect a free gift, a green dot that they have to
/// wait for the next one.
/// </summary>
public sealed class CoinBalanceUIButton : CoinStoreSideButton
{
    const string START = "Start";
    const string END = "End";

    Animator _giftWidget = null!;
    SceneObject _greenNotification = null!;
    SceneObject _redNotification = null!;
    FreeGiftDot? _dot;
    JobHandle? _closeWidgetJob;

    protected override void OnStart()
    {
        base.OnStart();
        _dot = new FreeGiftDot(_redNotification, OnFreeGiftAvailableEventHandler);
        CoinStoreHandler.OnFreeGiftCountdownEvent += OnFreeGiftCountdownEventHandler;
    }

    protected override void OnDestroyed()
    {
        _dot?.Dispose();
        CoinStoreHandler.OnFreeGiftCountdownEvent -= OnFreeGiftCountdownEventHandler;
    }

    void OnFreeGiftAvailableEventHandler()
    {
        _greenNotification.SetActive(false);
        _giftWidget.SetTrigger(START);
        _closeWidgetJob?.Kill();

        var design = GameManager.GetManagerDesignEngine()?.CoinStoreDesign ?? new();
        _closeWidgetJob = Jobs.After(design.timeToClosePrizeWidget, () => _giftWidget.SetTrigger(END), Object);
    }

    void OnFreeGiftCountdownEventHandler() => _greenNotification.SetActive(true);
}
