/*
 * Requests a sale by its id and describes the popup that shows it. RequestData gets the data
 * through SaleService, and the subclass turns id and trigger into popup data. The trigger is read
 * when the data is requested, so WithSaleTriggerType must be called before that.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.Sales;

/// <summary>Fetches a sale from the server through the <see cref="SaleService"/>, and then opens it.</summary>
public abstract class ShowSalePopupCommand : GetPopupWithDataCommand<ConvertableObject>
{
    protected readonly string _saleId;
    protected SaleTriggerType _saleTriggerType;

    readonly SaleType _saleType;

    protected ShowSalePopupCommand(string saleId, SaleType saleType, string popupName) : base(popupName) =>
        (_saleId, _saleType) = (saleId, saleType);

    protected ShowSalePopupCommand(string saleId, SaleType saleType, string popupName, AssetBundleType bundle) : base(popupName, bundle) =>
        (_saleId, _saleType) = (saleId, saleType);

    public GetPopupCommand WithSaleTriggerType(SaleTriggerType trigger) => this.With(() => _saleTriggerType = trigger);

    protected override void RequestData(Action<ConvertableObject> onReceived, Action onFailed)
    {
        // Without an id no request is sent. onFailed still has to be called, so that the command
        // learns that no data will come.
        if (string.IsNullOrEmpty(_saleId))
        {
            VexoLog.LogError($"{nameof(ShowSalePopupCommand)}: The _saleId is NULL or empty!");
            onFailed();
            return;
        }

        SaleService.Instance.RequestSaleData(_saleId, _saleType, _saleTriggerType, onReceived, onFailed);
    }
}

public sealed class ShowRegularSalePopupCommand : ShowSalePopupCommand
{
    public ShowRegularSalePopupCommand(string saleId, SaleTriggerType saleTriggerType)
        : base(saleId, SaleType.Sale, PopupsNames.SALE_POPUP) => WithSaleTriggerType(saleTriggerType);

    /// <summary>
    /// The popup data holds the id and trigger, not the received object. SalePopup looks the sale
    /// up in SalesHandler by that id.
    /// </summary>
    protected override Popup Describe(CommandPayload payload) =>
        ShowRegularSalePopupByDataCommand.AsSale(base.Describe(payload), _saleId, _saleTriggerType);
}
