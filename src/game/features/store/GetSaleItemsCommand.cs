using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>One request in the queue of the <see cref="SaleService"/>. Whatever goes wrong, it reports a failure.</summary>
sealed class GetSaleItemsCommand(
    SaleType saleType, string? salesId = null, SaleTriggerType trigger = SaleTriggerType.NONE, StoreType storeType = StoreType.None)
    : HttpCommand
{
    Action<ConvertableObject>? _onResponseCallback;

    public GetSaleItemsCommand WithResponseCallback(Action<ConvertableObject> callback) => this.With(() => _onResponseCallback += callback);

    protected override void InternalExecute()
    {
        HttpCommand? request = saleType switch
        {
            SaleType.Sale when trigger == SaleTriggerType.NONE => Refuse("Must provide _saleTriggerType to get Sale data!"),
            SaleType.Sale => new GetSalesCommand(trigger).WithResponseCallback(_onResponseCallback),
            SaleType.EndlessSale when string.IsNullOrEmpty(salesId) => Refuse("Must provide _salesId to get EndlessSale data!"),
            SaleType.EndlessSale => new GetEndlessSaleCommand(salesId).WithResponseCallback(_onResponseCallback),
            SaleType.CoinStore when storeType == StoreType.None => Refuse("Must set _storeType parameter!"),
            SaleType.CoinStore => new GetCoinStoreCommand(storeType).WithResponseCallback(_onResponseCallback),
            _ => Refuse("Must set _saleType parameter!"),
        };
        request?.WithFailedResponseCallback(HandleFailedResponse).Execute();
    }

    protected override void OnCommandFailed() => HandleFailedResponse();

    HttpCommand? Refuse(string reason)
    {
        VexoLog.LogError($"{nameof(GetSaleItemsCommand)}: {reason}");
        HandleFailedResponse();
        return null;
    }
}
