using Vexo.Services;

namespace Feature.Sales;

public enum SaleType { None, Sale, EndlessSale, CoinStore, RainbowWheel }

/// <summary>How the player gets an offer: by paying, for nothing, or by watching an advert.</summary>
public enum ButtonType { Purchase, Collect, Ads }

/// <summary>One offer: an option of a sale, a stage of an endless sale or an item of the coin store.</summary>
public class SaleData
{
    public ButtonType type { get; set; }

    /// <summary>The id of the product that the player buys, not an amount of money.</summary>
    public string? price { get; set; }
    public double priceUSD { get; set; }
    public string? priceWas { get; set; }
    public List<SaleItem> availablePrizesData { get; set; } = [];
    public List<SaleItem>? availablePrizesDataWas { get; set; }

    // The server sends only the products' ids. SaleService.SetIAPs fills these two in.
    public IAP? IAPWas { get; set; }
    public IAP? IAP { get; set; }
}

/// <summary>A prize that is part of an offer.</summary>
public sealed class SaleItem : Message
{
    public int percentageMore { get; set; }
    public int bestStampType { get; set; }
    public int minimumBestStampTypeAmount { get; set; }
    public int minimumStampsAmount { get; set; }

    public bool IsDeck => giftType == PrizeMessageService.AvailablePrizes.CardDeck;

    /// <summary>
    /// Returns the prize of the same kind as this one from <paramref name="prizesBefore"/>, the offer's prizes before the discount.
    /// </summary>
    public SaleItem? WasIn(List<SaleItem>? prizesBefore) => prizesBefore?.Find(before => before.giftType == giftType);
}
