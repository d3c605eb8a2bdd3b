/*
 * Fills the view of a bundle from the offer's data: colours and ribbon title first, then the
 * prizes. Coins go to one fixed panel, while each other prize gets a view created from a template
 * in the rewards container. The text colour read from the client data is kept in a field and used
 * when those views are made. PlayAnimations depends on the title, so it belongs after SetOffer.
 */
using Feature.Sales;
using Vexo.Assets;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CoinStore;

/// <summary>A store offer with several prizes. Coins have a panel of their own, beside the other prizes.</summary>
public sealed class BundleOffer() : StoreOffer("Bundle Id:")
{
    const string START = "Start";

    SceneObject _coinsContainer = null!;
    Image _coinsBundleIcon = null!;
    Label _coinsAmountText = null!;
    Label _coinsWasAmountText = null!;
    Animator _bundleRibbonAnimator = null!;
    Label _bundleRibbonTitleText = null!;
    Transform _additionalRewardsContainer = null!;
    Image _backgroundImage = null!;
    Image _coinsBackgroundImage = null!;
    string? _prizeAmountColor;

    public override void SetOffer(ResponseStoreItemData item)
    {
        // The colours come before base.SetOffer, so that _prizeAmountColor is ready when AddPrize
        // needs it. Without client data the present look stays.
        if (item.clientData is { } look)
            SetBundleColors(look);
        _bundleRibbonTitleText.Text = item.packName ?? "";
        base.SetOffer(item);
    }

    public override void PlayAnimations()
    {
        // A bundle without a pack name has an empty title, and its ribbon isn't animated.
        if (_bundleRibbonTitleText.Text.Length > 0)
            _bundleRibbonAnimator.SetTrigger(START);
    }

    protected override void SetAvailablePrizes(List<SaleItem> prizes, List<SaleItem>? prizesWas)
    {
        // Hides the coins panel when no prize is of the Coins kind.
        _coinsContainer.SetActive(prizes.Exists(prize => prize.giftType == AvailablePrizes.Coins));
        foreach (var prize in prizes)
        {
            if (prize.giftType == AvailablePrizes.Coins)
                SetCoins(prize, prize.WasIn(prizesWas));
            else
                AddPrize(prize, prizesWas);
            SetExtraPercentageBadge(prize.percentageMore);
        }
    }

    /// <summary>
    /// A null or empty colour leaves the image's present colour.
    /// </summary>
    static void Tint(Image image, string? color)
    {
        if (!string.IsNullOrEmpty(color))
            image.Color = Vexo.Utils.ToColor(color);
    }

    void SetBundleColors(ClientData look)
    {
        _prizeAmountColor = look.prizeAmountTextColor;
        _coinsBundleIcon.Sprite = IconsManager.GetCoinsSprite(look.coinsBundleIconIndex);
        Tint(_backgroundImage, look.backgroundColor);
        Tint(_coinsBackgroundImage, look.coinsPanelColor);
    }

    void SetCoins(SaleItem coins, SaleItem? was)
    {
        // N0 writes whole numbers with group separators, such as 1,500,000 for 1500000 in an
        // English culture.
        _coinsAmountText.Text = $"{coins.amount:N0}";
        // Without an earlier prize this text is empty, and the next line hides the label.
        _coinsWasAmountText.Text = $"{was?.amount:N0}";
        _coinsWasAmountText.Object.SetActive(was != null);
    }

    void AddPrize(SaleItem prize, List<SaleItem>? prizesWas)
    {
        // The colour is applied to the view that Show returns; without a bundle colour that view
        // keeps its own.
        var view = TemplateFor(prize).Show(prize, _additionalRewardsContainer, prizesWas);
        if (!string.IsNullOrEmpty(_prizeAmountColor))
            view.WithTextColor(_prizeAmountColor);
    }
}
