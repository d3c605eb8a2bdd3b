/*
 * Posts the chosen option to the server and puts the sale from the answer into SalesHandler.
 * SalePopup runs it for a free option, and also for an advert option once the advert has been
 * watched.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Collects a free option of a sale. The server sends the prizes in separate messages.</summary>
public sealed class CollectSaleCommand(string saleId, int saleOptionIndex, SaleTriggerType saleTriggerType) : HttpCommand
{
    Action? _onSuccessResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public CollectSaleCommand WithSuccessCallback(Action callback) => this.With(() => _onSuccessResponseCallback += callback);

    protected override void InternalExecute()
    {
        var request = new CollectSaleRequest { saleId = saleId, saleOptionIndex = saleOptionIndex, saleLocation = $"{saleTriggerType}" };
        Post<CollectSaleResponse>(HttpAPICommands.COLLECT_SALE, request, HttpRequestType.Cached, response =>
        {
            // The stored sale is replaced before the callbacks run, so they already find the new
            // state there. If the answer has no sale, SetSaleData leaves the stored one as it is.
            SaleService.Instance.GetSalesHandler().SetSaleData(response.sale);
            _onSuccessResponseCallback?.Invoke();
        }, canBeSendTwice: true);
    }

    sealed class CollectSaleRequest : ConvertableObject
    {
        public string? saleId { get; init; }
        public int saleOptionIndex { get; init; }
        public string? saleLocation { get; init; }
    }

    sealed class CollectSaleResponse : ConvertableObject
    {
        public GetSalesCommand.RegularSaleData? sale { get; set; }
    }
}
