/*
 * Exposes the store's product lists as developer options, both as properties that ask SaleService
 * for fresh text at each read and as methods that write that same text to the log.
 */
using System.ComponentModel;
using Feature.Sales;

namespace Vexo.App;

public sealed partial class DevOptions
{
    [Category("Store")]
    public string IAPData => SaleService.GetIapDictionary();

    [Category("Store")]
    public string EngineIapIntegration => SaleService.GetEngineIapIntegrationDictionary();

    [Category("Store")]
    public string StoreProducts => SaleService.GetStoreProducts();

    [Category("Store")]
    public void PrintIAPDictionaryData() => Log.Info(IAPData);

    [Category("Store")]
    public void PrintEngineIAPIntegrationData() => Log.Info(EngineIapIntegration);

    [Category("Store")]
    public void PrintStoreProducts() => Log.Info(StoreProducts);
}
