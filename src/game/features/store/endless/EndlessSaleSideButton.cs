using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Stands for one running sale, counts down to its end and leaves with it.</summary>
public sealed class EndlessSaleSideButton : SideButtonBase
{
    const string _className = nameof(EndlessSaleSideButton);

    ButtonTimerObject _timerObject = null!;
    string? _endlessSaleId;

    public override bool IsButtonActive()
    {
        if (NextSale() is not null)
            return true;

        VexoLog.Log($"{_className}: The endlessSaleId is null or empty");
        return false;
    }

    public override void InitButton()
    {
        base.InitButton();
        if (NextSale() is not { } sale)
        {
            VexoLog.LogError($"{_className}: Can't init button without providing _endlessSaleId!");
            return;
        }

        _endlessSaleId = sale.id;
        SaleService.Instance.GetEndlessSalesHandler().SetEndlessSaleSideButton(sale.id, this);
        _timerObject.WithEndDate(sale.endDate).WithTimerName(_className).WithTimerEndedCallback(RemoveButton).StartTimer();
    }

    public override void OnClickSideButton() => Open(new ShowEndlessSalePopupCommand(_endlessSaleId!));

    /// <summary>A running sale that has no button yet.</summary>
    static EndlessSaleData? NextSale() => GameManager.GetUserData()?.endlessSales.Find(sale =>
        sale.endDate >= Clock.UtcNow && Scene.FindAll<EndlessSaleSideButton>().All(button => button._endlessSaleId != sale.id));
}
