/*
 * Builds the options of a sale inside SalePopup, which picks the layout by the number of options.
 * Both layouts create the prize views through ShowPrize and give the purchase button its option
 * and index. A click hands the button to the popup's callback. The popup uses the index to find
 * the option again, so it must equal the position in the sale's option list.
 */
using Feature.CoinStore;

namespace Feature.Sales;

public abstract class SaleLayout : Component
{
    protected SceneObject _saleItemContainerPrefab = null!;
    protected SalePurchaseButton _salePurchaseButton = null!;

    CardDeckAvailablePrizeContainer _cardsSaleItemPrefab = null!;
    StoreAvailablePrizeContainer _availablePrizeSaleItemPrefab = null!;

    protected void ShowPrize(SaleItem prize, SaleData option, Transform parent) =>
        (prize.IsDeck ? _cardsSaleItemPrefab : _availablePrizeSaleItemPrefab).Show(prize, parent, option.availablePrizesDataWas);
}

/// <summary>
/// Shows several options, each as a column with its prizes and a button below them. The last option gets the button for the best offer.
/// </summary>
public sealed class MultiplePurchaseOffersLayout : SaleLayout
{
    SalePurchaseButton _bestPurchaseButton = null!;

    public void InitLayout(List<SaleData> saleOptions, Action<SalePurchaseButton> clickCallback)
    {
        foreach (var (index, option) in saleOptions.Index())
        {
            // The prizes go into the column's first child, the button directly into the column.
            // SalePopup relies on this: it takes the button's parent to find the prize views of
            // the option.
            var column = _saleItemContainerPrefab.Instantiate(Transform).Transform;
            foreach (var prize in option.availablePrizesData)
                ShowPrize(prize, option, column.Child(0));
            // With three options, 0 and 1 get the normal button and 2 the best-offer button.
            var button = index == saleOptions.Count - 1 ? _bestPurchaseButton : _salePurchaseButton;
            button.Instantiate(column).InitButton(new(option, index), clickCallback);
        }
    }
}

/// <summary>Shows a single option: its prizes in one or two grids, with one button below.</summary>
public sealed class SingleSalePurchaseLayout : SaleLayout
{
    const int MAX_ITEMS_COUNT_IN_GRID = 4;

    GridLayout _defaultGridLayout = null!;
    GridLayout _topGridLayout = null!;
    SceneObject _slogan = null!;
    GridSettings[] _gridSettings = [];

    public void InitLayout(SaleData saleData, Action<SalePurchaseButton> clickCallback)
    {
        var prizes = saleData.availablePrizesData;
        SetGridSettings(prizes.Count);
        _salePurchaseButton.InitButton(new(saleData, optionIndex: 0), clickCallback);
        foreach (var (index, prize) in prizes.Index())
        {
            var cell = _saleItemContainerPrefab.Instantiate(GetLayout(index, prizes.Count).Transform).Transform;
            ShowPrize(prize, saleData, cell.Child(cell.ChildCount - 1));
        }
    }

    /// <summary>
    /// Splits the prizes by their total: 5 gives 3 in the top grid and 2 in the default one, 7
    /// gives 3 in the default grid and 4 in the top one. Up to 4 stay in the default grid, which
    /// matches SetGridSettings hiding the top grid for them.
    /// </summary>
    GridLayout GetLayout(int index, int total) => total switch
    {
        5 => index < 3 ? _topGridLayout : _defaultGridLayout,
        6 or 7 => index < 3 ? _defaultGridLayout : _topGridLayout,
        _ => index < MAX_ITEMS_COUNT_IN_GRID ? _defaultGridLayout : _topGridLayout,
    };

    void SetGridSettings(int itemsCount)
    {
        // A count without a row of its own uses the last row, so the table needs at least one row.
        var settings = Array.Find(_gridSettings, row => row.ItemsAmount == itemsCount) ?? _gridSettings[^1];
        foreach (var grid in (GridLayout[])[_defaultGridLayout, _topGridLayout])
            (grid.CellSize, grid.Spacing) = (new Vector2(settings.CellSizeX, settings.CellSizeY), new Vector2(settings.Spacing, 0));
        _topGridLayout.Object.SetActive(itemsCount > MAX_ITEMS_COUNT_IN_GRID);
        _slogan.SetActive(!_topGridLayout.Object.ActiveSelf);
    }

    sealed record GridSettings(int ItemsAmount, int CellSizeX, int CellSizeY, int Spacing);
}
