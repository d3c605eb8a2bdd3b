using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Products">Prices in dollars, by product id. The purchase window shows the end of the id as the item's name.</param>
/// <param name="CoinPercentByLevel">
/// How many coins a prize brings on each island, in percent of those on the first. On later islands buildings cost more.
/// </param>
/// <param name="CoinsPerMove">How many coins make one move, when a player with nothing left to buy gets moves instead of coins.</param>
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
    // The most card decks that can replace a prize of coins. Opening more would take the player too long.
    const int MostDecks = 5;

    public void Map(FeatureMap map) => map.Hear<LoggingIn>((_, login) => login.Answer["IAPManager"] = new JsonObject
    {
        ["storePrices"] = new JsonArray(),
        ["pricesIAP"] = Wire.List(numbers.Products, Show),
    });

    public decimal PriceOf(string? product) => product is null ? 0 : numbers.Products[product];

    /// <summary>
    /// The prizes that the player can use. Coins are scaled to the player's island, or replaced if nothing is left to buy with them.
    /// </summary>
    public static Prize[] Fit(Call call, IEnumerable<Prize> prizes) => [.. Goods(call, prizes).Select(prize => OfUse(call, prize))];

    /// <summary>Like Fit, but for prizes that are given together: prizes of the same kind are added up.</summary>
    public static Prize[] FitTogether(Call call, IEnumerable<Prize> prizes) => Prize.Join(Fit(call, Prize.Join(prizes)));

    /// <summary>
    /// The prizes that the player can use, with coins scaled to their island. Unlike Fit, this never replaces coins: use it for purchases,
    /// and for prizes that are still to be multiplied.
    /// </summary>
    public static Prize[] Goods(Call call, IEnumerable<Prize> prizes) =>
    [
        .. prizes.Where(prize => CanUse(call, prize.Gift))
            .Select(prize => prize.Gift == Gift.Coins ? prize with { Amount = CoinsHere(call, prize.Amount) } : prize),
    ];

    /// <summary>Converts an amount of coins for the first island into one for the player's island.</summary>
    public static long CoinsHere(Call call, long coins) => coins * call.Feature<Catalogue>().CoinPercent(call.Player.Level) / 100;

    /// <summary>
    /// Returns the prize. But if it is coins and the player has nothing left to buy, returns card decks or moves instead.
    /// </summary>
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
