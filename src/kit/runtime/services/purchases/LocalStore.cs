namespace Zentro.Services;

/// <summary>
/// Replaces a real store on the desktop. It sells every product in the given list: a window asks the player to confirm, but no money is
/// paid.
/// </summary>
public sealed class LocalStore(IReadOnlyList<IAP> offered) : IPurchaseService
{
    const string Currency = "USD";

    readonly List<StoreProduct> _pending = [];
    IStoreListener listener = null!;
    bool _asking;

    /// <summary>Prices in dollars, by SKU. A product without a price can still be bought.</summary>
    public Dictionary<string, decimal> Prices { get; } = [];

    public void Start(IStoreListener listener)
    {
        this.listener = listener;
        listener.OnInitialized();
        var waiting = _pending.ToArray();
        _pending.Clear();
        waiting.ForEach(Deliver);
    }

    // Searches the offered products anew each time, because the game can add more of them after the store has started.
    public StoreProduct? Find(string sku) =>
        offered.Any(iap => iap.SKU == sku) ? new StoreProduct(sku, Prices.GetValueOrDefault(sku, -1), Currency) : null;

    public void Buy(StoreProduct product)
    {
        if (_asking)
        {
            MainThread.Post(() => listener.OnPurchaseFailed(product, PurchaseFailureReason.ExistingPurchasePending));
            return;
        }
        _asking = PurchaseWindow.Ask(product, confirmed =>
        {
            _asking = false;
            if (confirmed)
                Deliver(WithReceipt(product));
            else
                listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled);
        });
        if (!_asking)
            MainThread.Post(() => listener.OnPurchaseFailed(product, PurchaseFailureReason.PurchasingUnavailable));
    }

    static StoreProduct WithReceipt(StoreProduct product)
    {
        var transactionId = $"local-{Guid.NewGuid():N}";
        return product with { transactionID = transactionId, receipt = Json.Write(new { productId = product.id, transactionId }) };
    }

    void Deliver(StoreProduct bought)
    {
        if (!listener.ProcessPurchase(bought))
            _pending.Add(bought);
    }
}
