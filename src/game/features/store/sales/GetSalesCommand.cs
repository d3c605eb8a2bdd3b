using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Asks which sales the server offers on an occasion.</summary>
public sealed class GetSalesCommand(SaleTriggerType saleTrigger) : HttpCommand
{
    Action<SalesDataResponse>? _callback;

    public override string FailureText => $"Error getting sales data for sale trigger -> {saleTrigger}, ex -> ";

    /// <summary>Fetches the sales of all occasions ahead, so that their pictures are there when they are shown.</summary>
    public static void Preload()
    {
        foreach (var trigger in Enum.GetValues<SaleTriggerType>().Where(trigger => trigger != SaleTriggerType.NONE))
            new GetSalesCommand(trigger).Execute();
    }

    public GetSalesCommand WithResponseCallback(Action<SalesDataResponse>? callback) => this.With(() => _callback = callback);

    protected override void InternalExecute()
    {
        var request = new SalesDataRequest { saleTrigger = $"{saleTrigger}" };
        Post<SalesDataResponse>(HttpAPICommands.GET_SALES, request, HttpRequestType.Cached, OnResponse, canBeSendTwice: true);
    }

    void OnResponse(SalesDataResponse response)
    {
        SaleService.Instance.OnSaleItemResponse(response);
        _callback?.Invoke(response);
    }

    public sealed class SalesDataRequest : ConvertableObject
    {
        public string? saleTrigger { get; init; }
    }

    public sealed class SalesDataResponse : ConvertableObject
    {
        public List<RegularSaleData> salesData { get; set; } = [];
        public SaleTriggerType saleTrigger { get; set; }
    }

    public sealed class RegularSaleData
    {
        public string saleId { get; set; } = "";

        /// <summary>The default stands for a sale without a countdown.</summary>
        public DateTime endDate { get; set; }
        public string? saleSegmentId { get; set; }
        public List<SaleData> saleOptions { get; set; } = [];
        public RegularSaleClientData? clientData { get; set; }
    }

    public sealed class RegularSaleClientData
    {
        public string? saleBackgroundImageURL { get; set; }
    }
}
