using Feature.Sales;
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CoinStore;

/// <summary>Shows one prize of an offer. Some templates lack the parts that are nullable here.</summary>
public class StoreAvailablePrizeContainer : Component
{
    protected Image? _availablePrizeIcon;
    protected Label? _availablePrizeAmountText;

    Label? _availablePrizeWasAmountText;
    Transform? _badgeContainer;
    ExtraPercentageBadge? _extraPercentagePrefab;
    AvailablePrizes _giftType;

    public AvailablePrizes GetPrizeType() => _giftType;

    /// <summary>
    /// Called on a template. Creates a copy of it that shows the prize, and also the amount before the discount if there was one.
    /// </summary>
    public StoreAvailablePrizeContainer Show(SaleItem prize, Transform parent, List<SaleItem>? prizesWas = null)
    {
        var view = this.Instantiate(parent);
        view.SetAvailablePrizeContainer(prize);
        if (prize.WasIn(prizesWas) is { } was)
            view.SetPreDiscountAvailablePrize(was);
        return view;
    }

    public StoreAvailablePrizeContainer WithTextColor(string color) =>
        this.With(() => _availablePrizeAmountText?.OutlineColor = Vexo.Utils.ToColor(color));

    public virtual void SetAvailablePrizeContainer(SaleItem prize)
    {
        _giftType = prize.giftType;
        _availablePrizeIcon?.Sprite = AvailablePrizesUtils.GetAvailablePrizeSprite(prize);
        SetCoinsIcon(prize.amount switch { < 50_000 => 1, < 500_000 => 2, _ => 3 });
        SetPrizeAmountText(AvailablePrizesUtils.GetAvailablePrizeText(prize), _availablePrizeAmountText);
        _extraPercentagePrefab?.Pin(_badgeContainer, prize.percentageMore);
    }

    /// <summary>If the prize is coins, shows a pile of coins as its icon. A higher index is a larger pile.</summary>
    public void SetCoinsIcon(int index)
    {
        if (_giftType == AvailablePrizes.Coins)
            _availablePrizeIcon?.Sprite = IconsManager.GetCoinsSprite(index);
    }

    public void SetPreDiscountAvailablePrize(SaleItem was)
    {
        ToggleWasAmountContainer(true);
        _availablePrizeWasAmountText?.Text = was.amount.ToShortAmount();
    }

    protected static void SetPrizeAmountText(string? text, Label? label)
    {
        label?.Object.SetActive(true);
        label?.Text = text ?? "";
    }

    protected override void OnCreated() => ToggleWasAmountContainer(false);

    void ToggleWasAmountContainer(bool state) => _availablePrizeWasAmountText?.Transform.Parent!.Object.SetActive(state);
}

/// <summary>Shows a card deck as a prize: how many cards it has, and how many of a certain rarity it contains at least.</summary>
public sealed class CardDeckAvailablePrizeContainer : StoreAvailablePrizeContainer
{
    SceneObject[] _raritiesObjects = [];
    Label _minimumBestStampTypeAmountText = null!;
    Label? _prizeTextComponent;

    /// <summary>From now on, the number of cards is shown in <paramref name="label"/> instead of in this component's own label.</summary>
    public void SetPrizeTextComponent(Label label) => _prizeTextComponent = label;

    public override void SetAvailablePrizeContainer(SaleItem prize)
    {
        _availablePrizeIcon?.Sprite = IconsManager.GetCardsSprite();
        SetPrizeAmountText(Vexo.Utils.ToShortAmount(prize.minimumStampsAmount), _prizeTextComponent ?? _availablePrizeAmountText);
        _minimumBestStampTypeAmountText.Text = $"min. {prize.minimumBestStampTypeAmount} of";
        SetRarity(prize.bestStampType);
    }

    void SetRarity(int rarity)
    {
        if (rarity < 1)
        {
            VexoLog.LogError($"{nameof(CardDeckAvailablePrizeContainer)}: Can't set negative OR zero rarity!");
            return;
        }

        foreach (var (index, marker) in _raritiesObjects.Index())
            marker.SetActive(index < rarity);
    }
}
