using Feature.Sales;

namespace Feature.CoinStore;

/// <summary>
/// A row with a free prize. The player may have to watch an advert for it. Until the prize can be collected, a countdown is shown in place
/// of the button.
/// </summary>
public sealed class FreePrizeOffer : SingleItemOffer
{
    Vexo.UI.Timer _timer = null!;
    Label _adText = null!;

    public void SetSingleOffer(FreePrizesData prize)
    {
        SetProductId(prize.freePrizeId);
        SetDebugText($"{Blue($"Type: {(prize.isAd ? "Ad Offer" : "FREE Offer")} | Offer Id:")} {prize.freePrizeId}");
        SetBasicOffer("FREE");
        TogglePurchaseText(!prize.isAd);
        _adText.Object.SetActive(prize.isAd);
        SetAvailablePrizes(prize.availablePrizesData, prizesWas: null);
        ToggleTimer(!prize.isAvailableToCollect);
        if (!prize.isAvailableToCollect)
            _timer.SetTimer(prize.collectAgainDate);
    }

    protected override void OnCreated() =>
        _timer.WithTimerName("CoinStorePopup: FreePrizeOffer Timer").WithOnTimerEndedCallback(OnTimerEnd);

    void OnTimerEnd() => ToggleTimer(false);

    void ToggleTimer(bool isWaiting)
    {
        _timer.Object.SetActive(isWaiting);
        TogglePurchaseButton(!isWaiting);
    }
}
