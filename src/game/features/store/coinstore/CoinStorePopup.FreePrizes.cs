using Feature.Sales;
using Vexo.Services.Ads;
using static Feature.Sales.GetFreePrizesCommand;

namespace Feature.CoinStore;

public sealed partial class CoinStorePopup
{
    FreePrizeOffer _freePrizeItemOfferPrefab = null!;
    bool _hasFreePrizesTitle;

    // A date that has passed would end the countdown at once, and the dot would not come back for the others.
    static void AwaitGift(DateTime date)
    {
        if (date > Clock.UtcNow)
            Sales.SetFreePrizeCollectDate(date);
    }

    void RequestFreePrizes() => new GetFreePrizesCommand(FreePrizesSource.storePrize, OnReceivedFreePrizesData).Execute();

    void OnReceivedFreePrizesData(List<FreePrizesData> prizes)
    {
        if (IsDestroyed || prizes.Count == 0)
            return;

        if (!_hasFreePrizesTitle)
            CreateCategorySeparator("Free Prizes");
        _hasFreePrizesTitle = true;
        _singleItemsContainer.Transform.MoveToFront();
        foreach (var prize in prizes)
        {
            var row = _allOffersList.OfType<FreePrizeOffer>().FirstOrDefault(shown => shown.GetProductId() == prize.freePrizeId);
            (row ?? SetSingleOfferObject(prize))?.SetSingleOffer(prize);
        }
    }

    FreePrizeOffer? SetSingleOfferObject(FreePrizesData prize)
    {
        if (prize.availablePrizesData.Count == 0 || (prize.isAd && !AdsService.Instance.IsAdReady()))
            return null;

        var row = _freePrizeItemOfferPrefab.Instantiate(_singleItemsContainer.Transform);
        _allOffersList.Add(row.SetPurchaseButtonCallback(prize.isAd ? _ => AdsService.Instance.ShowAd(OnAdEnded) : CollectFreePrize));
        return row;

        void OnAdEnded(bool isWatched)
        {
            if (isWatched)
                CollectFreePrize(row);
        }
    }

    void CollectFreePrize(BaseOffer row)
    {
        ToggleOffersButtonInteraction(false);
        new CollectFreePrizesCommand(row.GetProductId(), OnCollected).WithFailedResponseCallback(Reset).Execute();
    }

    // The prize's push has usually closed the store by now; the dates count all the same.
    void OnCollected(DateTime collectAgainDate)
    {
        AwaitGift(collectAgainDate);
        new GetFreePrizesCommand(FreePrizesSource.storePrize, prizes =>
        {
            prizes.ForEach(prize => AwaitGift(prize.collectAgainDate));
            OnReceivedFreePrizesData(prizes);
            Reset();
        }).WithFailedResponseCallback(Reset).Execute();
    }
}
