/*
 * Opens the popups of endless sales, fetches the data of a sale, and takes its current stage. A
 * stage is taken either by collecting it or by buying it, and both ways end in HandleResponse.
 * That method stores the remaining stages in the handler of endless sales before it tells the
 * caller.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.Sales;

public sealed class ShowEndlessSalePopupCommand(string saleId)
    : ShowSalePopupCommand(saleId, SaleType.EndlessSale, PopupsNames.ENDLESS_SALE_POPUP, AssetBundleType.Endless_Sale)
{
    /// <summary>
    /// Opens all running endless sales one after the other. Calls <paramref name="next"/> when each of them has opened or has failed to
    /// open.
    /// </summary>
    public static void ShowAll(Action next)
    {
        // The loop runs over a copy, so it isn't disturbed if the user's list changes while popups
        // are opening.
        var sales = GameManager.GetUserData()?.endlessSales.ToArray() ?? [];
        // The extra one stands for the loop itself and is taken off by the CountDown call after
        // it. So next can't run before all commands have been started, and it still runs without
        // any sales. With two sales the count starts at 3, and with none it goes from 1 straight
        // to 0.
        var left = sales.Length + 1;
        foreach (var sale in sales)
        {
            // A sale may report both that its popup was created and that the command ended, but
            // must be counted once. Both callbacks therefore share this event. Counting a sale
            // twice would call next while another is still opening.
            VexoOnceEvent done = (Action)CountDown;
            new ShowEndlessSalePopupCommand(sale.id).WithPopupCreatedCallback(done).WithAutoShowPopup().WithEndedCallback(done).Execute();
        }

        CountDown();

        void CountDown()
        {
            if (--left == 0)
                next();
        }
    }

    /// <summary>
    /// The id is part of the name, so that the popups of two sales have different names.
    /// </summary>
    protected override Popup Describe(CommandPayload payload) =>
        base.Describe(payload).WithName($"{PopupsNames.ENDLESS_SALE_POPUP}_id:{_saleId}").WithData(_saleId);
}

sealed class GetEndlessSaleCommand(string endlessSaleId) : HttpCommand
{
    Action<EndlessSalePurchaseResponse>? _callback;

    public override string FailureText => $"Error getting endless sales data for id -> {endlessSaleId}, ex -> ";

    /// <summary>
    /// A second call replaces the earlier callback, unlike WithSuccessCallback below, which adds to
    /// it.
    /// </summary>
    public GetEndlessSaleCommand WithResponseCallback(Action<EndlessSalePurchaseResponse>? callback) =>
        this.With(() => _callback = callback);

    protected override void InternalExecute()
    {
        var request = new EndlessSaleDataRequest { endlessSalesId = endlessSaleId };
        Post<EndlessSalePurchaseResponse>(HttpAPICommands.GET_ENDLESS_SALE, request, HttpRequestType.Cached, response =>
        {
            SaleService.Instance.OnSaleItemResponse(response);
            _callback?.Invoke(response);
        });
    }
}

/// <summary>
/// Collects or buys the current stage of an endless sale. The success callback gets the stages that are left. The server sends the prizes
/// in separate messages.
/// </summary>
abstract class TakeEndlessStageCommand(string endlessSaleId) : HttpCommand
{
    Action<List<UserStagesForUI>>? _onResponseCallback;

    protected string EndlessSaleId => endlessSaleId;

    public HttpCommand WithSuccessCallback(Action<List<UserStagesForUI>> callback) => this.With(() => _onResponseCallback += callback);

    protected void HandleResponse(List<UserStagesForUI> stages)
    {
        // The handler is updated first, so that callbacks which read the sale from it find the new
        // stages.
        SaleService.Instance.GetEndlessSalesHandler().UpdateEndlessSaleStages(endlessSaleId, stages);
        _onResponseCallback?.Invoke(stages);
    }
}

sealed class CollectEndlessSaleCommand(string endlessSaleId) : TakeEndlessStageCommand(endlessSaleId)
{
    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public override bool TellsRefusal => true;

    /// <summary>
    /// Only the id of the sale is sent, so the request doesn't say which stage the player wants.
    /// </summary>
    protected override void InternalExecute() => Post<EndlessSaleCollectResponse>(
        HttpAPICommands.COLLECT_ENDLESS_SALE,
        new EndlessSaleCollectRequest { endlessSalesId = EndlessSaleId },
        HttpRequestType.Cached,
        response => HandleResponse(response.userStagesForUI));
}

sealed class PurchaseEndlessSaleCommand(string endlessSaleId, string? pathId, UserStagesForUI stageData)
    : TakeEndlessStageCommand(endlessSaleId)
{
    /// <summary>
    /// The purchase itself is left to PurchaseItemCommand, and its result is passed back through
    /// this command's own callbacks. An answer without a list of stages counts as an empty list,
    /// which means that no stages are left.
    /// </summary>
    protected override void InternalExecute()
    {
        var purchase = new EndlessSalePurchaseData(stageData) { endlessSaleId = EndlessSaleId, pathId = pathId };
        new PurchaseItemCommand(SaleType.EndlessSale, purchase)
            .WithPurchaseCompletedCallback(response => HandleResponse(response.userStagesForUI ?? []))
            .WithPurchaseFailedCallback(HandleFailedResponse)
            .Execute();
    }
}
