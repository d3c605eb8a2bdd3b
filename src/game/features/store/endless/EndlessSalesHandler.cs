using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>Keeps the data and the side button of each endless sale.</summary>
public sealed class EndlessSalesHandler
{
    readonly Dictionary<string, EndlessSalePurchaseResponse> _endlessSalesDictionary = [];
    readonly Dictionary<string, EndlessSaleSideButton> _endlessSalesSideButtonsDictionary = [];

    static List<EndlessSaleData> LoginSales => GameManager.GetUserData()?.endlessSales ?? [];

    public void Set(EndlessSalePurchaseResponse sale)
    {
        LinkProducts(sale.userStagesForUI);
        _endlessSalesDictionary[sale.endlessSaleId] = sale;
    }

    public EndlessSalePurchaseResponse? GetEndlessSaleData(string id)
    {
        if (!_endlessSalesDictionary.TryGetValue(id, out var sale))
            VexoLog.LogError($"{nameof(EndlessSalesHandler)}: No endless sale exist with id of -> {id}!");
        return sale;
    }

    /// <summary>Stores the stages that are left. If there are none, the sale is finished.</summary>
    public void UpdateEndlessSaleStages(string id, List<UserStagesForUI> stages)
    {
        LinkProducts(stages);
        _endlessSalesDictionary.GetValueOrDefault(id)?.userStagesForUI = stages;
        if (stages.Count == 0)
            FinishEndlessSale(id);
    }

    /// <summary>Returns the id of a running sale that has no side button yet, or null.</summary>
    public string? GetNextAvailableEndlessSaleId()
    {
        if (LoginSales.Count == 0)
            VexoLog.Log($"{nameof(EndlessSalesHandler)}: The endlessSales list from login is null or empty");
        return LoginSales.Find(sale => sale.endDate >= Clock.UtcNow && !HasButton(sale.id))?.id;
    }

    public DateTime GetEndlessSaleTimer(string id) => LoginSales.Find(sale => sale.id == id)?.endDate ?? default;

    public void SetEndlessSaleSideButton(string id, EndlessSaleSideButton button) => _endlessSalesSideButtonsDictionary[id] = button;

    public void Clear()
    {
        _endlessSalesDictionary.Clear();
        _endlessSalesSideButtonsDictionary.Clear();
    }

    static void LinkProducts(List<UserStagesForUI> stages) =>
        SaleService.Instance.SetIAPs(stages.Where(stage => stage.type == ButtonType.Purchase));

    // A removed button still exists until the end of the frame. So this also asks whether the button is still in its place.
    bool HasButton(string id) =>
        _endlessSalesSideButtonsDictionary.TryGetValue(id, out var button) && SideButtonsManager.Instance.IsPlaced(button);

    // The sale is also removed from the list that came with the login. Otherwise its button would come back when the player reaches the
    // next level.
    void FinishEndlessSale(string id)
    {
        LoginSales.RemoveAll(sale => sale.id == id);
        RemoveEndlessSaleSideButton(id);
    }

    void RemoveEndlessSaleSideButton(string id)
    {
        if (_endlessSalesSideButtonsDictionary.Remove(id, out var button) && button != null)
            button.RemoveButton();
    }
}
