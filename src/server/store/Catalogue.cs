using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Products">Dollars by product id. The purchase window shows the end of the id as the item's name.</param>
/// <param name="CoinPercentByLevel">Coins grow with the prices of the islands.</param>
/// <param name="CoinsPerMove">What a move is worth, where coins have nothing to buy.</param>
sealed record CatalogueNumbers(Dictionary<string, decimal> Products, int[] CoinPercentByLevel, int CoinsPerMove) : IChecked
{
    public void Check(NumberCheck check)
    {
        foreach (var (product, price) in Products)
            check.That(price > 0, $"products['{product}']: a price must be above 0.");
        check.That(CoinPercentByLevel is [_, ..] && CoinPercentByLevel.Min() >= 100, "coinPercentByLevel: from 100 up.");
        check.Positive(CoinsPerMove);
    }
}

/// <summary>What all offers share: the products with their prices, and prizes that fit the player's island.</summary>
sealed class Catalogue(CatalogueNumbers numbers) : IFeature
{
    // In place of one prize. Each takes seconds to open.
    const int MostDecks = 5;

    public void Map(FeatureMap map) => map.Hear<LoggingIn>((_, login) => login.Answer["IAPManager"] = new JsonObject
    {
        ["storePrices"] = new JsonArray(),
        ["pricesIAP"] = Wire.List(numbers.Products, Show),
    });

    public decimal PriceOf(string? product) => product is null ? 0 : numbers.Products[product];

    /// <summary>Without what the player can't use yet, and with the coins of their island, or what comes in place of these.</summary>
    public static Prize[] Fit(Call call, IEnumerable<Prize> prizes) => [.. Goods(call, prizes).Select(prize => OfUse(call, prize))];

    /// <summary>The same for prizes that come together: one of each kind. Coins are summed before anything comes in their place.</summary>
    public static Prize[] FitTogether(Call call, IEnumerable<Prize> prizes) => Prize.Join(Fit(call, Prize.Join(prizes)));

    /// <summary>With coins as coins: for what is bought, and for a prize that is still to be multiplied and then made of use.</summary>
    public static Prize[] Goods(Call call, IEnumerable<Prize> prizes) =>
    [
        .. prizes.Where(prize => CanUse(call, prize.Gift))
            .Select(prize => prize.Gift == Gift.Coins ? prize with { Amount = CoinsHere(call, prize.Amount) } : prize),
    ];

    /// <summary>Coins of the first island, in those of the player's.</summary>
    public static long CoinsHere(Call call, long coins) => coins * call.Feature<Catalogue>().CoinPercent(call.Player.Level) / 100;

    /// <summary>The prize itself, or card decks and moves in place of coins that have nothing to buy.</summary>
    public static Prize OfUse(Call call, Prize prize) =>
        prize.Gift == Gift.Coins && call.Feature<Village>().IsAllBuilt(call) ? call.Feature<Catalogue>().InPlaceOf(call, prize) : prize;

    public static bool CanUse(Call call, Gift gift) => gift switch
    {
        Gift.CardDeck => call.IsOpen(Gate.CollectionsAlbum),
        Gift.Popsicle => call.IsOpen(Gate.TreatStreak),
        Gift.PickAxe => call.Feature<Dig>().IsRunning(call),
        Gift.RainbowWheel => call.Feature<Wheel>().IsOpen(call),
        _ => true,
    };

    Prize InPlaceOf(Call call, Prize coins)
    {
        var worth = coins.Amount * 100 / CoinPercent(call.Player.Level);
        var (deck, amount) = call.Feature<Album>().DecksWorth(worth);
        return amount is > 0 and <= MostDecks
            ? coins with { Gift = Gift.CardDeck, Amount = amount, Deck = deck }
            : coins with { Gift = Gift.ExtraMoves, Amount = Math.Max(1, worth / numbers.CoinsPerMove) };
    }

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
