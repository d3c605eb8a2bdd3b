using Vexo.Services;

namespace Feature.Sales;

public enum SaleType { None, Sale, EndlessSale, CoinStore, RainbowWheel }

/// <summary>What an offer costs: money, nothing, or an advert.</summary>
public enum ButtonType { Purchase, Collect, Ads }

/// <summary>One thing on offer: an option of a sale, a stage of an endless sale or an item of the coin store.</summary>
public class SaleData
{
    public ButtonType type { get; set; }

    /// <summary>The id of the product that is sold.</summary>
    public string? price { get; set; }
    public double priceUSD { get; set; }
    public string? priceWas { get; set; }
    public List<SaleItem> availablePrizesData { get; set; } = [];
    public List<SaleItem>? availablePrizesDataWas { get; set; }

    // The server names the products; the catalogue fills them in.
    public IAP? IAPWas { get; set; }
    public IAP? IAP { get; set; }
}

/// <summary>A prize as an offer promises it.</summary>
public sealed class SaleItem : Message
{
    public int percentageMore { get; set; }
    public int bestStampType { get; set; }
    public int minimumBestStampTypeAmount { get; set; }
    public int minimumStampsAmount { get; set; }

    public bool IsDeck => giftType == PrizeMessageService.AvailablePrizes.CardDeck;

    /// <summary>What the offer gave of this kind before its discount.</summary>
    public SaleItem? WasIn(List<SaleItem>? prizesBefore) => prizesBefore?.Find(before => before.giftType == giftType);
}
