using Feature.RainbowWheel;
using Vexo.App;
using Vexo.Services;

namespace Feature.Sales;

/// <summary>Tells the server which offer the player buys. The server takes the price and the goods from its own tables.</summary>
public class PurchaseData
{
    public PurchaseData(string kind, int number, SaleData offer)
    {
        storeProductType = kind;
        storePriceId = number;
        price = offer.price;
        priceUSDClient = offer.priceUSD;
        IAP = offer.IAP;
    }

    public string storeProductType { get; }
    public int storePriceId { get; }
    public double priceUSDClient { get; }
    public string? price { get; }
    public string? currency { get; set; }
    public decimal priceAtCurrency { get; set; }
    public IAP? IAP { get; }

    public string GetProductID() => IAP?.productId ?? throw new InvalidOperationException($"The catalogue has no product '{price}'.");
}

public sealed class SalePurchaseData(string kind, int number, SaleData offer) : PurchaseData(kind, number, offer)
{
    public string? saleId { get; init; }
    public string? saleSegmentId { get; init; }
}

public sealed class EndlessSalePurchaseData(UserStagesForUI stage)
    : PurchaseData(PrizeMessageService.ENDLESS_SALE_PURCHASE, stage.stageIndex, stage)
{
    public string? endlessSaleId { get; init; }
    public string? pathId { get; init; }
}

public sealed class PurchaseRequest : ConvertableObject
{
    public PurchaseData? purchaseData { get; init; }
}

/// <summary>
/// The server sends such a request with only the purchase's id. The game adds the store's receipt and sends the request back.
/// </summary>
public sealed class ReceiptRequest : ConvertableObject
{
    public string? uniqID { get; set; }
    public string? receipt { get; set; }
}

/// <summary>The server's answer to a paid purchase. Only the members that belong to the kind of offer that was bought are set.</summary>
public sealed class PurchaseResponse : ConvertableObject
{
    public List<Message>? availablePrizesData { get; set; }
    public string? endlessSaleId { get; set; }
    public List<UserStagesForUI>? userStagesForUI { get; set; }
    public GetSalesCommand.RegularSaleData? sale { get; set; }
    public RainbowWheelData? wheelData { get; set; }
}
