/*
 * Common base of the views that sell something. The SetBasicOffer overloads form a chain: a store
 * item sets the product id, badge and prizes and passes its price on to the sale overload, which
 * looks up the local price and hands it to the text overload. A press on the button reaches the
 * one stored callback, with this offer as its argument.
 */
using Feature.Sales;
using Vexo.App;
using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>Shows one offer: a button with the price, and places for badges.</summary>
public abstract class BaseOffer : Component
{
    protected VexoButton _purchaseButton = null!;

    Label _purchaseButtonText = null!;
    Transform? _hotSaleBadgeContainer;
    SceneObject? _hotSaleBadgePrefab;
    Transform? _extraPercentageBadgeContainer;
    ExtraPercentageBadge? _extraPercentagePrefab;
    Action<BaseOffer>? _onPurchaseButtonCallback;
    int _productId;

    public int GetProductId() => _productId;

    public void SetProductId(int productId) => _productId = productId;

    public BaseOffer SetPurchaseButtonCallback(Action<BaseOffer> callback) => this.With(() => _onPurchaseButtonCallback = callback);

    public void ToggleOfferButtonInteraction(bool state) => _purchaseButton.ToggleButtonInteraction(state);

    public virtual void PlayAnimations() { }

    /// <summary>
    /// The callback is read at the press, so it may be set or replaced after this listener was
    /// added.
    /// </summary>
    protected override void OnStart() => _purchaseButton.AddListener(() => _onPurchaseButtonCallback?.Invoke(this));

    /// <summary>
    /// Called only for store items. A subclass that uses the SaleData overload has to show its
    /// prizes itself.
    /// </summary>
    protected virtual void SetAvailablePrizes(List<SaleItem> prizes, List<SaleItem>? prizesWas) { }

    protected void SetBasicOffer(ResponseStoreItemData item)
    {
        _productId = item.storePriceId;
        // The cast selects the SaleData overload. Without it, this method would call itself
        // endlessly.
        SetBasicOffer((SaleData)item);
        IsHotSale(item.hot);
        SetAvailablePrizes(item.availablePrizesData, item.availablePrizesDataWas);
    }

    protected void SetBasicOffer(SaleData offer)
    {
        if (offer.IAP is { } product)
            SetBasicOffer(SaleService.Instance.GetProductLocalPriceString(product.productId));
        else
            VexoLog.LogError($"{nameof(BaseOffer)}: Missing IAP for priceId!");
    }

    protected void SetBasicOffer(string buttonText) => _purchaseButtonText.Text = buttonText;

    protected void TogglePurchaseText(bool state) => _purchaseButtonText.Object.SetActive(state);

    protected void TogglePurchaseButton(bool state) => _purchaseButton.Object.SetActive(state);

    /// <summary>
    /// Shows nothing if the template or the container is missing, or if the percentage is 0 or
    /// less.
    /// </summary>
    protected void SetExtraPercentageBadge(int percentage) => _extraPercentagePrefab?.Pin(_extraPercentageBadgeContainer, percentage);

    void IsHotSale(bool isHot)
    {
        if (!isHot || _hotSaleBadgeContainer == null)
            return;

        _hotSaleBadgeContainer.Object.SetActive(true);
        _hotSaleBadgePrefab?.Instantiate(_hotSaleBadgeContainer);
    }
}
