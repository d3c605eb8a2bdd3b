/*
 * Checks that the parameter needed by the chosen sale type is present, then hands the work to the
 * specific command for that type. The inner command gets this command's response callbacks, and
 * its failure is passed back through HandleFailedResponse. A missing parameter takes the same
 * failure path without any request being made.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>
/// Requests sales, an endless sale or a section of the coin store. <see cref="SaleService"/> runs these commands one at a time.
/// </summary>
sealed class GetSaleItemsCommand(SaleType saleType) : HttpCommand
{
    Action<ConvertableObject>? _onResponseCallback;
    string? _salesId;
    SaleTriggerType _saleTriggerType;
    StoreType _storeType;

    public GetSaleItemsCommand WithSaleId(string saleId) => this.With(() => _salesId = saleId);

    public GetSaleItemsCommand WithSaleTriggerType(SaleTriggerType trigger) => this.With(() => _saleTriggerType = trigger);

    public GetSaleItemsCommand WithStoreType(StoreType storeType) => this.With(() => _storeType = storeType);

    /// <summary>
    /// Add callbacks before Execute: the inner command receives the delegate as it is at that
    /// moment, so later additions don't reach it.
    /// </summary>
    public GetSaleItemsCommand WithResponseCallback(Action<ConvertableObject> callback) => this.With(() => _onResponseCallback += callback);

    protected override void InternalExecute()
    {
        // Order matters: each guarded arm must stand before the plain arm of its type, or the
        // check would never be reached. None and RainbowWheel end in the last arm.
        HttpCommand? request = saleType switch
        {
            SaleType.Sale when _saleTriggerType == SaleTriggerType.NONE => Refuse("Must provide _saleTriggerType to get Sale data!"),
            SaleType.Sale => new GetSalesCommand(_saleTriggerType).WithResponseCallback(_onResponseCallback),
            SaleType.EndlessSale when string.IsNullOrEmpty(_salesId) => Refuse("Must provide _salesId to get EndlessSale data!"),
            SaleType.EndlessSale => new GetEndlessSaleCommand(_salesId).WithResponseCallback(_onResponseCallback),
            SaleType.CoinStore when _storeType == StoreType.None => Refuse("Must set _storeType parameter!"),
            SaleType.CoinStore => new GetCoinStoreCommand(_storeType).WithResponseCallback(_onResponseCallback),
            _ => Refuse("Must set _saleType parameter!"),
        };
        // The request is null after Refuse, which has already reported the failure, so nothing is
        // executed.
        request?.WithFailedResponseCallback(HandleFailedResponse).Execute();
    }

    protected override void OnCommandFailed() => HandleFailedResponse();

    /// <summary>
    /// Returns null in every case; the return type only lets it stand as an arm of the switch.
    /// </summary>
    HttpCommand? Refuse(string reason)
    {
        VexoLog.LogError($"{nameof(GetSaleItemsCommand)}: {reason}");
        HandleFailedResponse();
        return null;
    }
}
