namespace Zentro.Services;

/// <summary>The platform's store. It calls its listener on the main thread.</summary>
public interface IPurchaseService
{
    /// <summary>Starts the store. Each further call passes all pending purchases to the listener again.</summary>
    void Start(IStoreListener listener);

    StoreProduct? Find(string sku);

    void Buy(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized();

    /// <summary>
    /// Gives the player what they have paid for. Returns false if that isn't possible now; the purchase stays pending then.
    /// </summary>
    bool ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason);
}

/// <summary>A product in the store. After a purchase, it also has the transaction's ID and the receipt.</summary>
public sealed record StoreProduct(string id, decimal localizedPrice, string? isoCurrencyCode, string? subscriptionPeriod = null)
{
    /// <summary>The last part of the ID, written as normal words.</summary>
    public string localizedTitle => id.Split('.')[^1].Replace('_', ' ').NameFormat();
    public string localizedDescription => localizedTitle;
    public string localizedPriceString => isoCurrencyCode == "USD" ? $"${localizedPrice:0.00}" : $"{localizedPrice:0.00} {isoCurrencyCode}";
    public bool availableToPurchase { get; init; } = true;
    public string? transactionID { get; init; }
    public string? receipt { get; init; }
}
