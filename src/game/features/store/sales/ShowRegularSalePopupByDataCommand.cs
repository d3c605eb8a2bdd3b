using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Opens a sale that the <see cref="SalesHandler"/> holds already.</summary>
public sealed class ShowRegularSalePopupByDataCommand(string saleId, SaleTriggerType saleTriggerType)
    : GetPopupCommand(PopupsNames.SALE_POPUP)
{
    public sealed record SalePopupDate(string SaleId, SaleTriggerType SaleTriggerType);

    /// <summary>The step of a popup flow: shows the sales of the occasion, and goes on when the last of them is gone.</summary>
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
