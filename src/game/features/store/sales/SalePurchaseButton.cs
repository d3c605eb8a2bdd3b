/*
 * Holds the index and type of one option and shows the matching text: price, free or advert. A
 * layout calls InitButton once the button exists, and a click passes the button itself to
 * SalePopup, which reads both values back. SalePopup blocks and unblocks the buttons through its
 * static event.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>The button of one option of a sale. It shows the price, or that the option is free or needs an advert.</summary>
public sealed class SalePurchaseButton : Component
{
    VexoButton _button = null!;
    Label _priceText = null!;
    Label _freeText = null!;
    Label _adText = null!;
    int _optionIndex;

    public sealed record SalePurchaseButtonData(SaleData saleData, int optionIndex);

    public ButtonType Type { get; private set; }

    public int GetOptionIndex() => _optionIndex;

    public void InitButton(SalePurchaseButtonData data, Action<SalePurchaseButton> clickCallback)
    {
        var option = data.saleData;
        (Type, _optionIndex) = (option.type, data.optionIndex);
        // A purchase option counts as priced if its product has a USD price above 0. Otherwise
        // product is null and the free text appears instead, although Type stays Purchase.
        var product = Type == ButtonType.Purchase && option.IAP is { priceUSD: > 0 } ? option.IAP : null;
        _priceText.Object.SetActive(product != null);
        _freeText.Object.SetActive(product == null && Type is ButtonType.Purchase or ButtonType.Collect);
        _adText.Object.SetActive(Type == ButtonType.Ads);
        if (!Enum.IsDefined(Type))
            VexoLog.LogError($"{nameof(SalePurchaseButton)}: Can't handle type of -> {Type}!");
        if (product != null)
            _priceText.Text = SaleService.Instance.GetProductLocalPriceString(product.productId);
        _button.AddListener(() => clickCallback(this), resetButton: true);
    }

    public void OverrideType(ButtonType type)
    {
        // The price text needs no change, because InitButton hid it for an advert option.
        Type = type;
        _adText.Object.SetActive(type == ButtonType.Ads);
        _freeText.Object.SetActive(type == ButtonType.Collect);
    }

    protected override void OnCreated() => SalePopup.TogglePurchaseButtonsInteractionEvent += _button.ToggleButtonInteraction;

    /// <summary>
    /// The event is static, so without this it would keep calling destroyed buttons.
    /// </summary>
    protected override void OnDestroyed() => SalePopup.TogglePurchaseButtonsInteractionEvent -= _button.ToggleButtonInteraction;
}
