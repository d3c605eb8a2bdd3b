/*
 * Maps product ids to their price entries and connects them with the store integration. Entries
 * come from the server's lists at login and from offers passed to SetIAPs, and both go through
 * AddIAPToDictionary. After a login the whole catalogue is registered with the integration, which
 * is then started if necessary. The price getters read the store's own product data, not this
 * catalogue, and return a marker value when the product is missing.
 */
using Vexo.App;
using Zentro.Services;

namespace Feature.Sales;

// This part keeps the products that the game can sell. They stay when the player logs in again.
public sealed partial class SaleService
{
    const string MissingProduct = "MISSING IAP";

    /// <summary>
    /// The key is the product id of the entry's IAP. AddIAPToDictionary admits only entries with an
    /// IAP, and SetEngineIAPIntegration relies on that.
    /// </summary>
    readonly OrderedDictionary<string, StorePrice> _iapDictionary = [];

    public static EngineIAPIntegration? EngineIAPIntegration => Integration.Get<EngineIAPIntegration>();

    /// <summary>Whether the store is ready. Also true if there is no store at all.</summary>
    public static bool IsIAPInitialized() => EngineIAPIntegration?.IsInitialized() != false;

    public static string GetIapDictionary() => Numbered(Instance._iapDictionary.Values, "Missing IAP Data", entry => $"{entry}");

    public static string GetEngineIapIntegrationDictionary() =>
        Numbered(EngineIAPIntegration?.iaps, "Missing Data", iap => $"{iap.ID} | {iap.SKU} | {iap.Price}");

    public static string GetStoreProducts() => Numbered(
        EngineIAPIntegration?.iaps.Select(iap => EngineIAPIntegration.Service.Find(iap.SKU)).OfType<StoreProduct>(),
        "Missing Data",
        item => $"{item.localizedDescription} | {item.localizedPrice} | {item.localizedTitle} | {item.localizedPriceString}");

    /// <summary>Called at every login with the products that the server sells.</summary>
    public void Initialize(IAPManager? iapManager)
    {
        // Entries of pricesIAP come last, so they win when both lists hold the same product.
        // Without a manager nothing is added, but the steps below still run.
        foreach (var entry in iapManager?.storePrices.Concat(iapManager.pricesIAP) ?? [])
            AddIAPToDictionary(entry);
        // Must follow the loop, because it registers what the dictionary holds by now, including
        // products from earlier logins.
        SetEngineIAPIntegration();
        SetFreePrizeCollectDate(GameManager.GetUserData()?.availableFreePrizeCollectAgainDate);
    }

    /// <summary>Sets <see cref="SaleData.IAP"/> and <see cref="SaleData.IAPWas"/> of all offers that cost money.</summary>
    public void SetIAPs(IEnumerable<SaleData> sales)
    {
        foreach (var sale in sales.Where(sale => sale.priceUSD != 0))
        {
            if (sale.price == null)
            {
                VexoLog.LogError($"{_className}: Missing price parameter!");
                continue;
            }

            // The catalogue has priority; an IAP that the offer already carries is kept only if
            // the lookup finds nothing.
            sale.IAP = GetIAP(sale.price) ?? sale.IAP;
            if (sale.priceWas != null)
                sale.IAPWas = GetIAPWas(sale.priceWas) ?? sale.IAPWas;
            // Replaces the product's entry, so that GetIAPWas can later find this offer's earlier
            // price.
            if (sale.IAP != null)
                AddIAPToDictionary(new StorePrice { storeItemName = sale.price, IAPWas = sale.IAPWas, IAP = sale.IAP });
        }
    }

    /// <summary>
    /// An unknown id is logged and gives null.
    /// </summary>
    public IAP? GetIAP(string priceId) => _iapDictionary.GetValueOrDefault(priceId)?.IAP ?? MissingPrice(nameof(priceId), priceId);

    /// <summary>
    /// Looks first among the earlier prices of all entries, then for a current product with that
    /// id. If both fail, the error is logged once for each kind of id and the result is null.
    /// </summary>
    public IAP? GetIAPWas(string priceWasId) =>
        _iapDictionary.Values.Select(entry => entry.IAPWas).FirstOrDefault(was => was?.productId == priceWasId)
        ?? GetIAP(priceWasId)
        ?? MissingPrice(nameof(priceWasId), priceWasId);

    public Zentro.Services.IAP? GetZentroIAP(string productId) => EngineIAPIntegration?.GetIAP(productId);

    public void Purchase(Zentro.Services.IAP iap) => EngineIAPIntegration?.Purchase(iap);

    public StoreProduct? GetProductById(string productId)
    {
        var product = EngineIAPIntegration?.Service.Find(productId);
        if (product == null)
            VexoLog.LogError($"{_className}: Couldn't find metadata for ProductId of -> {productId}!");
        return product;
    }

    /// <summary>The price as the store writes it, with the currency.</summary>
    public string GetProductLocalPriceString(string productId) => ReadProduct(productId)?.localizedPriceString ?? MissingProduct;

    /// <summary>
    /// A result of -1 means that the product wasn't found, so callers must not show or add it up as
    /// a price.
    /// </summary>
    public decimal GetProductLocalPrice(string productId) => ReadProduct(productId)?.localizedPrice ?? -1;

    public string GetProductLocalCurrency(string productId) => ReadProduct(productId)?.isoCurrencyCode ?? MissingProduct;

    /// <summary>
    /// Gives null in every case, so that it can end a chain of ?? lookups and log only when they
    /// have all failed.
    /// </summary>
    static IAP? MissingPrice(string kind, string id)
    {
        VexoLog.LogError($"{_className}: Couldn't find StorePrice for '{kind}' of -> '{id}'");
        return null;
    }

    /// <summary>
    /// Numbers the entries from 1, one on each line: two entries a and b give "1. a" and "2. b".
    /// </summary>
    static string Numbered<T>(IEnumerable<T>? entries, string whenEmpty, Func<T, string> line) =>
        entries.HasContent() ? string.Concat(entries.Select((entry, index) => $"{index + 1}. {line(entry)}\n")) : whenEmpty;

    static void DebugPrintMetaData(string productId, StoreProduct product) => Log.Info(
        $"{_className}: IAP data of {productId}:\nlocalizedPriceString -> {product.localizedPriceString}\n"
        + $"localizedTitle -> {product.localizedTitle}\nisoCurrencyCode -> {product.isoCurrencyCode}\n"
        + $"localizedDescription -> {product.localizedDescription}\nlocalizedPrice -> {product.localizedPrice}\n");

    /// <summary>
    /// Shared by the price getters. The product's details are logged only in a developer build.
    /// </summary>
    StoreProduct? ReadProduct(string productId)
    {
        var product = GetProductById(productId);
        if (product == null)
            VexoLog.LogError($"{_className}: Couldn't find ProductId of -> {productId}!");
        else if (GameManager.IsDev())
            DebugPrintMetaData(productId, product);
        return product;
    }

    void AddIAPToDictionary(StorePrice? entry)
    {
        // A later entry with the same product id overwrites the earlier one but keeps its place in
        // the order.
        if (entry?.IAP is { } product)
            _iapDictionary[product.productId] = entry;
        else
            VexoLog.LogError($"{_className}: Missing IAP for object with id -> {entry?.storeItemName}!");
    }

    void SetEngineIAPIntegration()
    {
        if (EngineIAPIntegration is not { } integration)
            return;

        foreach (var (id, entry) in _iapDictionary)
        {
            // The price is refreshed for known products too, but only if the service is a
            // LocalStore; otherwise this assignment is skipped.
            var dollars = entry.IAP!.priceUSD;
            (integration.Service as LocalStore)?.Prices[id] = (decimal)dollars;
            // The check prevents duplicates at repeated logins. SKU equals the id, so
            // GetProductById can search the service by product id.
            if (integration.GetIAP(id) == null)
                integration.iaps.Add(new ConsumableIAP { ID = id, SKU = id, PriceValue = dollars, PriceCurrency = "USD" });
        }

        // Comes after the products are added, so that the integration starts with a filled list.
        // Later logins skip it once it is initialized.
        if (!integration.IsInitialized())
            integration.Initialize();
    }
}
