/*
 * Stores sales for SalePopup, which reads them by id, and passes their products on to SaleService.
 * CollectSaleCommand updates single entries through SetSaleData.
 */
using Vexo.App;
using static Feature.Sales.GetSalesCommand;

namespace Feature.Sales;

/// <summary>Keeps the sales that the server has sent, by their id.</summary>
public sealed class SalesHandler
{
    readonly Dictionary<string, RegularSaleData> _salesDataDictionary = [];

    public void Set(SalesDataResponse response)
    {
        response.salesData.ForEach(SetSaleData);
        // One command fetches the pictures of all sales in the answer. A sale without client data
        // adds null to the list.
        new GetSaleSpritesCommand([.. response.salesData.Select(sale => sale.clientData?.saleBackgroundImageURL)]).Execute();
    }

    public void SetSaleData(RegularSaleData? sale)
    {
        if (sale == null)
            return;

        // A sale with a known id replaces the old one, but an open popup keeps the object it has
        // read.
        _salesDataDictionary[sale.saleId] = sale;
        SaleService.Instance.SetIAPs(sale.saleOptions);
    }

    public RegularSaleData? GetSaleData(string saleId)
    {
        if (!_salesDataDictionary.TryGetValue(saleId, out var sale))
            VexoLog.LogError($"{nameof(SalesHandler)}: No sale exist with id of -> {saleId}!");
        return sale;
    }

    public void Clear() => _salesDataDictionary.Clear();
}
