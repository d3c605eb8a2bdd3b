using Vexo.App;

namespace Feature.Sales;

/// <summary>Where the player stands in each endless sale, and the side button that stands for it.</summary>
public sealed class EndlessSalesHandler
{
    readonly Dictionary<string, EndlessSalePurchaseResponse> _endlessSalesDictionary = [];
    readonly Dictionary<string, EndlessSaleSideButton> _endlessSalesSideButtonsDictionary = [];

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

    /// <summary>Without a stage left, the sale is finished.</summary>
    public void UpdateEndlessSaleStages(string id, List<UserStagesForUI> stages)
    {
        LinkProducts(stages);
        _endlessSalesDictionary.GetValueOrDefault(id)?.userStagesForUI = stages;
        if (stages.Count == 0)
            FinishEndlessSale(id);
    }

    public void SetEndlessSaleSideButton(string id, EndlessSaleSideButton button) => _endlessSalesSideButtonsDictionary[id] = button;

    public void Clear()
    {
        _endlessSalesDictionary.Clear();
        _endlessSalesSideButtonsDictionary.Clear();
    }

    static void LinkProducts(List<UserStagesForUI> stages) =>
        SaleService.Instance.SetIAPs(stages.Where(stage => stage.type == ButtonType.Purchase));

    // It leaves the login's list too, or its button would be back with the next level.
    void FinishEndlessSale(string id)
    {
        GameManager.GetUserData()?.endlessSales.RemoveAll(sale => sale.id == id);
        if (_endlessSalesSideButtonsDictionary.Remove(id, out var button) && button != null)
            button.RemoveButton();
    }
}
