using Vexo.App;

namespace Feature.Sales;

/// <summary>A product that can be bought for money, as the game server lists it.</summary>
public sealed class IAP
{
    public string productId { get; set; } = "";
    public string? appleID { get; set; }
    public string? androidID { get; set; }
    public float priceUSD { get; set; }

    public override string ToString() => $"ProductId: {OrNone(productId)} | PriceUSD: ${priceUSD} | Platform: "
        + (GameManager.IsAndroid() ? $"AndroidId: {OrNone(androidID)}" : $"AppleId {OrNone(appleID)}");

    internal static string OrNone(object? value) => value?.ToString() is { Length: > 0 } text ? text : "NONE";
}

public sealed class StorePrice
{
    public string? storeItemName { get; set; }
    public IAP? IAPWas { get; set; }
    public IAP? IAP { get; set; }

    public override string ToString() => $"IAP: {IAP.OrNone(IAP)} | IAPWas: {IAP.OrNone(IAPWas)}";
}

/// <summary>The lists of products that the server sends at the login.</summary>
public sealed class IAPManager
{
    public List<StorePrice> storePrices { get; set; } = [];
    public List<StorePrice> pricesIAP { get; set; } = [];
}
