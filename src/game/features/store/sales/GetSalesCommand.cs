using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Asks the server which sales it offers for a trigger, such as the login or running out of moves.</summary>
public sealed class GetSalesCommand(SaleTriggerType saleTrigger) : HttpCommand
{
    Action<SalesDataResponse>? _callback;

    public override string FailureText => $"Error getting sales data for sale trigger -> {saleTrigger}, ex -> ";

    /// <summary>Fetches the sales for all triggers, and their pictures, in advance.</summary>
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

        /// <summary>When the sale ends. If this isn't set, the sale has no countdown.</summary>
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
