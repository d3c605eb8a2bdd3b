using Feature.Sales;
using Vexo.App;
using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>
/// The red dot on a button that opens the store. It is shown while the player can collect a free gift, until they open the store or take
/// the gift.
/// </summary>
sealed class FreeGiftDot : IDisposable
{
    readonly SceneObject _dot;
    readonly Action? _onShown;

    public FreeGiftDot(SceneObject dot, Action? onShown = null)
    {
        (_dot, _onShown) = (dot, onShown);
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += CheckNotificationStatus;
        CoinStoreHandler.OnFreeGiftAvailableEvent += ToggleOnNotification;
        CoinStoreHandler.OnFreeGiftCountdownEvent += ToggleOffNotification;
        ShowCoinStorePopupCommand.OnOpeningCoinStoreEvent += ToggleOffNotification;
    }

    public void CheckNotificationStatus()
    {
        if (SaleService.Instance.IsFreeGiftAvailable())
            ToggleOnNotification();
        else
            ToggleOffNotification();
    }

    public void ToggleOffNotification() => _dot.SetActive(false);

    public void Dispose()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent -= CheckNotificationStatus;
        CoinStoreHandler.OnFreeGiftAvailableEvent -= ToggleOnNotification;
        CoinStoreHandler.OnFreeGiftCountdownEvent -= ToggleOffNotification;
        ShowCoinStorePopupCommand.OnOpeningCoinStoreEvent -= ToggleOffNotification;
    }

    void ToggleOnNotification()
    {
        _dot.SetActive(true);
        _onShown?.Invoke();
    }
}
