using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Opens a sale whose data the <see cref="SalesHandler"/> already has.</summary>
public sealed class ShowRegularSalePopupByDataCommand(string saleId, SaleTriggerType saleTriggerType)
    : GetPopupCommand(PopupsNames.SALE_POPUP)
{
    public sealed record SalePopupDate(string SaleId, SaleTriggerType SaleTriggerType);

    /// <summary>
    /// Fetches and shows the sales for the trigger that has started this flow of popups, such as the login. Calls <paramref name="next"/>
    /// when all of them have closed.
    /// </summary>
    public static void ShowSales(PopupsFlowCommand flow, Action next)
    {
        var isAnswered = false;
        new GetSalesCommand(flow.Trigger)
            .WithResponseCallback(response => Show(response.salesData))
            .WithFailedResponseCallback(() => Show([]))
            .Execute();

        void Show(List<GetSalesCommand.RegularSaleData> sales)
        {
            if (isAnswered || flow.IsStopped)
                return;

            isAnswered = true;
            var left = sales.Count + 1;
            foreach (var sale in sales)
                new ShowRegularSalePopupByDataCommand(sale.saleId, flow.Trigger).WithAutoShowPopup().WithEndedCallback(CountDown).Execute();
            CountDown();

            void CountDown()
            {
                if (--left == 0)
                    next();
            }
        }
    }

    internal static Popup AsSale(Popup popup, string saleId, SaleTriggerType saleTriggerType) => popup
        .WithName($"{PopupsNames.SALE_POPUP}_id:{saleId}")
        .WithPopupType(Popup.PopupTypeEnum.Sales)
        .WithData(new SalePopupDate(saleId, saleTriggerType));

    protected override Popup Describe(CommandPayload payload) => AsSale(base.Describe(payload), saleId, saleTriggerType);
}
