/*
 * Fills a row with the prize, its amount and, if there is one, its former amount. Store items come
 * in through SetOffer, while FreePrizeOffer calls SetAvailablePrizes directly and passes no former
 * prizes.
 */
using Feature.Sales;
using Vexo;
using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>An offer with one prize, shown as a row.</summary>
public class SingleItemOffer() : StoreOffer("Offer Id:")
{
    Transform _rewardsContainer = null!;
    Label _rewardAmountText = null!;
    SceneObject _rewardWasAmountContainer = null!;
    Label _rewardWasAmountText = null!;

    public override void SetOffer(ResponseStoreItemData item)
    {
        // The icon belongs to a prize view inside _rewardsContainer, so the base call has to come
        // first.
        base.SetOffer(item);
        if (item.clientData is { } look)
            _rewardsContainer.GetInChildren<StoreAvailablePrizeContainer>()?.SetCoinsIcon(look.coinsBundleIconIndex);
    }

    protected override void SetAvailablePrizes(List<SaleItem> prizes, List<SaleItem>? prizesWas)
    {
        // A row can be filled again, as happens when the free prizes are fetched anew. Without
        // this, the old prize would stay beside the new one.
        Vexo.Utils.DestroyChildren(_rewardsContainer);
        foreach (var prize in prizes)
        {
            _rewardAmountText.Object.SetActive(prize.amount > 0);
            _rewardAmountText.Text = AvailablePrizesUtils.GetAvailablePrizeText(prize) ?? "";

            var was = prize.WasIn(prizesWas);
            _rewardWasAmountContainer.SetActive(was != null);
            // Without a former amount this writes 0, which isn't seen because the container is
            // hidden.
            _rewardWasAmountText.Text = (was?.amount ?? 0).ToShortAmount();

            var view = TemplateFor(prize).Instantiate(_rewardsContainer);
            (view as CardDeckAvailablePrizeContainer)?.SetPrizeTextComponent(_rewardAmountText);
            view.SetAvailablePrizeContainer(prize);
            SetExtraPercentageBadge(prize.percentageMore);
        }
    }
}
