using Feature.Sales;
using Vexo.Services.Ads;
using static Feature.Sales.GetFreePrizesCommand;

namespace Feature.CoinStore;

public sealed partial class CoinStorePopup
{
    FreePrizeOffer _freePrizeItemOfferPrefab = null!;
    bool _hasFreePrizesTitle;
    bool _isCollecting;

    void RequestFreePrizes() => new GetFreePrizesCommand(FreePrizesSource.storePrize, OnReceivedFreePrizesData).Execute();

    void OnReceivedFreePrizesData(List<FreePrizesData> prizes)
    {
        // The dots on the buttons that open the store announce only prizes that need no advert.
        if (prizes.Where(prize => !prize.isAd).Min(prize => (DateTime?)prize.collectAgainDate) is { } due)
            Sales.SetFreePrizeCollectDate(due);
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

        // If collecting fails after the advert, the player can try again without watching another one.
        var isPaidFor = !prize.isAd;
        var row = _freePrizeItemOfferPrefab.Instantiate(_singleItemsContainer.Transform);
        _allOffersList.Add(row.SetPurchaseButtonCallback(_ =>
        {
            if (isPaidFor)
                Collect();
            else
                AdsService.Instance.ShowAd(OnAdEnded);
        }));
        return row;

        void OnAdEnded(bool isWatched)
        {
            if (isPaidFor = isWatched)
                Collect();
        }

        void Collect() => CollectFreePrize(prize, () => isPaidFor = !prize.isAd);
    }

    void CollectFreePrize(FreePrizesData prize, Action onCollected)
    {
        _isCollecting = true;
        ToggleOffersButtonInteraction(false);
        new CollectFreePrizesCommand(prize.freePrizeId, OnCollected).WithFailedResponseCallback(CatchUp).Execute();

        // The store has usually closed by now, because it closes when the prize arrives. The new date must be stored all the same.
        void OnCollected(DateTime collectAgainDate)
        {
            onCollected();
            if (!prize.isAd)
                Sales.SetFreePrizeCollectDate(collectAgainDate);
            CatchUp();
        }

        // Fetches the free prizes again, even after a failure: the server may have given the prize although its answer was lost.
        void CatchUp() => new GetFreePrizesCommand(FreePrizesSource.storePrize, prizes =>
        {
            OnReceivedFreePrizesData(prizes);
            EndCollecting();
        })
        { IsAwaited = false }
            .WithFailedResponseCallback(EndCollecting)
            .Execute();
    }

    void EndCollecting()
    {
        _isCollecting = false;
        Reset();
        AnnounceGift();
    }

    /// <summary>
    /// If the player has left the store without collecting the free gift, the buttons that open the store show a dot again.
    /// </summary>
    void AnnounceGift()
    {
        if (IsDestroyed && !_isCollecting)
            Sales.GetCoinStoreHandler().AnnounceFreeGift();
    }
}
