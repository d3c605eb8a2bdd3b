/*
 * Connects the game's products to a store service. Initialize starts the service with this object
 * as its listener, and OnInitialized then fetches the prices and runs the waiting actions.
 * Purchase checks the product and asks the service to buy it. The answer arrives later through
 * ProcessPurchase or OnPurchaseFailed, which find the product by its SKU and call Success or
 * Failed.
 */
using Zentro.Analytics;

namespace Zentro.Services;

/// <summary>
/// Sells the products in <see cref="iaps"/> through the platform's store, and calls a product's handlers when its purchase has succeeded or
/// failed.
/// </summary>
public sealed class EngineIAPIntegration : Integration, IStoreListener
{
    public readonly List<IAP> iaps = [];

    public Action<StoreProduct>? onPurchase;
    public Action<PurchaseFailureReason>? onPurchaseFailed;
    public Action<bool>? onRestore;
    /// <summary>
    /// Gets true just before a purchase is passed to the store and false when the store answers,
    /// whether it succeeded or failed.
    /// </summary>
    public Action<bool>? onProcessingStatusChanged;
    public Action? onPricesUpdate;
    public Action? onGratitude;

    /// <summary>
    /// Actions that wait for the store to start. They run once and are then dropped.
    /// </summary>
    Action? onInitialize;
    bool initialized;
    /// <summary>
    /// Set when the player starts a purchase. A purchase that the store delivers without such a
    /// start therefore brings no thanks.
    /// </summary>
    bool gratitude;

    /// <summary>
    /// The local store gets the product list itself, while it is still empty, so the list must be
    /// filled and not replaced.
    /// </summary>
    public EngineIAPIntegration() => Service = new LocalStore(iaps);

    /// <summary>
    /// An object initializer can put another store in place of the local one. After that it can't
    /// be changed.
    /// </summary>
    public IPurchaseService Service { get; init; }

    public override string GetName() => "Engine IAP";

    public IAP? GetIAP(string id) => iaps.Find(iap => iap.ID == id);

    /// <summary>
    /// The launch calls the Initialize of the base class, which this method hides but doesn't override. So the store starts only when the
    /// game calls this method, after it has added the first products.
    /// </summary>
    public new void Initialize()
    {
        onGratitude += () => Log.Info("Thank You!");
        InitializePurchasing();
    }

    public void InitializePurchasing() => Service.Start(this);

    public bool IsInitialized() => initialized;

    /// <summary>
    /// Runs the action at once if the store has started, and otherwise keeps it until then. Callers
    /// needn't know which case applies.
    /// </summary>
    public void OnInitialize(Action action)
    {
        if (initialized)
            action();
        else
            onInitialize += action;
    }

    public void UpdatePrices()
    {
        if (!initialized)
            return;
        foreach (var iap in iaps)
        {
            // A product that the store doesn't know keeps its earlier price, and the others are
            // still updated.
            if (Service.Find(iap.SKU) is not { } product)
                continue;
            iap.PriceValue = (float)product.localizedPrice;
            iap.PriceCurrency = product.isoCurrencyCode;
            (iap as SubscriptionIAP)?.SetRawPeriod(product.subscriptionPeriod);
        }
        onPricesUpdate?.Invoke();
    }

    public void Purchase(IAP? iap)
    {
        if (iap == null)
            return;
        // Sent before the checks, so it counts attempts, including those that never reach the
        // store.
        Analytic.Event("IAP_Purchase", Segment.New("SKU", iap.SKU));
        // Without a handler nothing could be given to the player, so the purchase is stopped
        // before any money is spent.
        if (iap.onSuccess == null)
        {
            Log.Error("IAP Reward is empty");
            return;
        }
        // An exception from the store ends here in the log. The caller doesn't see it, and
        // onFailed isn't called.
        try
        {
            StartPurchase(iap);
        }
        catch (Exception failure)
        {
            Log.Error($"BuyProductID: FAIL. Exception during purchase. {failure}");
        }
    }

    public void Success(IAP iap, IAP.PurchaseInfo purchaseInfo)
    {
        Analytic.Event("IAP_Purchased", Segment.New("SKU", iap.SKU));
        iap.onSuccess?.Invoke(purchaseInfo);
        Gratitude();
    }

    public void Failed(IAP iap, PurchaseFailureReason reason) => iap.onFailed?.Invoke(reason);

    /// <summary>
    /// Thanks the player at most once per started purchase, because the flag is cleared after each
    /// call.
    /// </summary>
    public void Gratitude()
    {
        if (gratitude)
            onGratitude?.Invoke();
        gratitude = false;
    }

    /// <summary>Reports a failure, because this platform's store can't restore purchases on request.</summary>
    public void RestorePurchases() => onRestore?.Invoke(false);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("iaps", iaps);
        // Prices are saved as float and cast back to decimal on loading. That cast keeps about
        // seven significant digits, so 0.99 comes back as 0.99.
        if (Service is LocalStore local)
            writer.Write("localPrices", local.Prices.ToDictionary(price => price.Key, price => (float)price.Value));
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        // Refills the same list, because the local store was given this very object.
        iaps.Reuse(reader.ReadCollection<IAP>("iaps").NotNull());
        // Only the local store needs these prices. A real store has its own.
        foreach (var (sku, dollars) in reader.ReadDictionary<float>("localPrices"))
            (Service as LocalStore)?.Prices[sku] = (decimal)dollars;
    }

    void IStoreListener.OnInitialized()
    {
        if (initialized)
            return;
        Log.Info("Engine IAP Purchasing is initialized");
        // Must be set before UpdatePrices, which returns at once without it. The waiting actions
        // run last, so they already see the prices.
        initialized = true;
        UpdatePrices();
        onInitialize?.Invoke();
        onInitialize = null;
    }

    bool IStoreListener.ProcessPurchase(StoreProduct product)
    {
        onProcessingStatusChanged?.Invoke(false);
        // An unknown product, or one without a success handler, is answered with false, and
        // neither handler runs. True is returned only after the product's handler has run.
        if (Own(product) is not { onSuccess: not null } iap)
            return false;
        onPurchase?.Invoke(product);
        Success(iap, InfoOf(iap, product));
        return true;
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason)
    {
        // Comes before the product lookup, so a waiting display ends even if the product is
        // unknown.
        onProcessingStatusChanged?.Invoke(false);
        if (Own(product) is not { } iap)
            return;
        // A duplicate of a non-consumable means that the player already owns it, so it is granted
        // again instead of reported as a failure. For other product types, a duplicate is a
        // failure.
        if (reason == PurchaseFailureReason.DuplicateTransaction && iap is NonConsumableIAP)
        {
            Success(iap, InfoOf(iap, product));
            return;
        }
        Failed(iap, reason);
        onPurchaseFailed?.Invoke(reason);
        Log.Info($"Purchase failed: {reason}");
    }

    void StartPurchase(IAP iap)
    {
        if (!initialized)
        {
            Log.Info("BuyProductID FAIL. Not initialized.");
            // Starts the store but doesn't queue this purchase. The player has to ask again once
            // the store is ready.
            InitializePurchasing();
        }
        else if (Service.Find(iap.SKU) is { availableToPurchase: true } product)
        {
            Log.Info($"Purchasing product asychronously:'{product.id}'");
            // The flag and the status are set before Buy, so they are already right if the store
            // answers during that call.
            gratitude = true;
            onProcessingStatusChanged?.Invoke(true);
            Service.Buy(product);
        }
        else
        {
            Log.Error("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        }
    }

    /// <summary>
    /// uniqID is read when the store answers, so a change made after the purchase began shows up
    /// here.
    /// </summary>
    static IAP.PurchaseInfo InfoOf(IAP iap, StoreProduct bought) => new(bought.transactionID, iap.uniqID, bought.receipt);

    /// <summary>
    /// The store knows products by SKU, whereas GetIAP searches by the app's own ID.
    /// </summary>
    IAP? Own(StoreProduct product) => iaps.Find(iap => iap.SKU == product.id);
}
