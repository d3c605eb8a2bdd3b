using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Products">Dollars by product id. The purchase window shows the end of the id as the item's name.</param>
/// <param name="CoinPercentByLevel">Coins grow with the prices of the islands.</param>
sealed record CatalogueNumbers(Dictionary<string, decimal> Products, int[] CoinPercentByLevel) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(Products.Values.All(price => price > 0), "every product needs a price above 0.");
        check.That(CoinPercentByLevel is [_, ..] && CoinPercentByLevel.Min() >= 100, "coins need a percentage of 100 or more.");
    }
}

/// <summary>What all offers share: the products with their prices, and prizes that fit the player's island.</summary>
sealed class Catalogue(CatalogueNumbers numbers) : IFeature
{
    public void Map(FeatureMap map) => map.Hear<LoggingIn>((_, login) => login.Answer["IAPManager"] = new JsonObject
    {
        ["storePrices"] = new JsonArray(),
        ["pricesIAP"] = Wire.List(numbers.Products, Show),
    });

    public decimal PriceOf(string? product) => product is null ? 0 : numbers.Products[product];

    /// <summary>Without what the player can't use yet, and with the coins of their island.</summary>
    public static Prize[] Fit(Call call, Prize[] prizes)
    {
        var percent = call.Feature<Catalogue>().CoinPercent(call.Player.Level);
        return [.. prizes
            .Where(prize => CanUse(call, prize.Gift))
            .Select(prize => prize.Gift == Gift.Coins ? prize with { Amount = prize.Amount * percent / 100 } : prize)];
    }

    public static bool CanUse(Call call, Gift gift) => gift switch
    {
        Gift.CardDeck => call.IsOpen(Gate.CollectionsAlbum),
        Gift.Popsicle => call.IsOpen(Gate.TreatStreak),
        Gift.PickAxe => call.Feature<Dig>().IsRunning(call),
        Gift.RainbowWheel => call.Feature<Wheel>().IsOpen(call),
        _ => true,
    };

    int CoinPercent(int level) => numbers.CoinPercentByLevel[Math.Min(level, numbers.CoinPercentByLevel.Length) - 1];

    static JsonObject Show(KeyValuePair<string, decimal> product) => new()
    {
        ["storeItemName"] = product.Key,
        ["IAP"] = new JsonObject
        {
            ["productId"] = product.Key,
            ["appleID"] = product.Key,
            ["androidID"] = product.Key,
            ["priceUSD"] = product.Value,
        },
    };
}
