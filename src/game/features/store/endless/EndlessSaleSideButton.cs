/*
 * Binds a side button to the first running sale that has none yet. IsButtonActive only asks
 * whether there is such a sale; InitButton looks it up again, registers the button for it and
 * starts the countdown that removes the button.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>The side button of one endless sale. It shows the time until the sale ends, and is then removed.</summary>
public sealed class EndlessSaleSideButton : SideButtonBase
{
    const string _className = nameof(EndlessSaleSideButton);

    ButtonTimerObject _timerObject = null!;
    string? _endlessSaleId;

    static EndlessSalesHandler Sales => SaleService.Instance.GetEndlessSalesHandler();

    public override bool IsButtonActive()
    {
        if (Sales.GetNextAvailableEndlessSaleId() != null)
            return true;

        VexoLog.Log($"{_className}: The endlessSaleId is null or empty");
        return false;
    }

    public override void InitButton()
    {
        base.InitButton();
        if (Sales.GetNextAvailableEndlessSaleId() is not { } id)
        {
            VexoLog.LogError($"{_className}: Can't init button without providing _endlessSaleId!");
            return;
        }

        _endlessSaleId = id;
        // From here on, GetNextAvailableEndlessSaleId skips this sale while the button is in its
        // place, so another running sale can get a button of its own.
        Sales.SetEndlessSaleSideButton(id, this);
        _timerObject.WithEndDate(Sales.GetEndlessSaleTimer(id)).WithTimerName(_className).WithTimerEndedCallback(RemoveButton).StartTimer();
    }

    public override void OnClickSideButton() => Open(new ShowEndlessSalePopupCommand(_endlessSaleId!));
}
