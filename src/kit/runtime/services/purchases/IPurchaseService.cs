namespace Zentro.Services;

/// <summary>The platform's store. It calls back on the main thread.</summary>
public interface IPurchaseService
{
    /// <summary>May be called again at any time; purchases that the listener left pending are then delivered anew.</summary>
    void Start(IStoreListener listener);

    StoreProduct? Find(string sku);

    void Buy(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized();

    /// <summary>False leaves the purchase pending: it is paid, but nobody could hand the goods over.</summary>
    bool ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason);
}

/// <summary>A product as the store knows it; once bought, with its transaction and receipt.</summary>
public sealed record StoreProduct(string id, decimal localizedPrice, string? isoCurrencyCode, string? subscriptionPeriod = null)
{
    /// <summary>The end of its id, in words.</summary>
    public string localizedTitle => id.Split('.')[^1].Replace('_', ' ').NameFormat();
    public string localizedDescription => localizedTitle;
    public string localizedPriceString => isoCurrencyCode == "USD" ? $"${localizedPrice:0.00}" : $"{localizedPrice:0.00} {isoCurrencyCode}";
    public bool availableToPurchase { get; init; } = true;
    public string? transactionID { get; init; }
    public string? receipt { get; init; }
}
