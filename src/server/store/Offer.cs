using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// Prizes that the player gets for money, for watching an advert or for nothing. Amounts of coins are written for the first island, and
/// scaled to the player's island.
/// </summary>
record Offer : IChecked
{
    public required Prize[] Prizes { get; init; }

    /// <summary>The smaller prizes that the offer normally gives. The label "... % more" is computed from the first of them.</summary>
    // With "init" instead of "set", this would be null when a JSON file leaves it out.
    public Prize[] Was { get; set; } = [];

    public string? Product { get; init; }
    public bool Advert { get; init; }

    /// <summary>How long the offer can still be collected after its end. An advert that was begun in time may be closed late.</summary>
    public TimeSpan Extension => Advert ? TimeSpan.FromDays(1) : TimeSpan.Zero;

    public virtual void Check(NumberCheck check)
    {
        check.That(Prizes.Length > 0, "an offer needs a prize.");
        check.That(Product is null || !Advert, "an offer costs a product or an advert, not both.");
        check.Product("product", Product);
        check.That(
            Was.All(was => Prizes.Any(prize => prize.Gift == was.Gift && prize.Amount > was.Amount)),
            "each prize under \"was\" must be less than the offer's own of that kind.");
    }

    /// <summary>The prizes as this player would get them now.</summary>
    public Prize[] Goods(Call call) => Product is null ? Catalogue.FitTogether(call, Prizes) : Catalogue.Goods(call, Prizes);

    public JsonObject Show(Call call) => new()
    {
        ["type"] = Product is not null ? 0 : Advert ? 2 : 1,
        ["price"] = Product,
        ["priceUSD"] = call.Feature<Catalogue>().PriceOf(Product),
        ["availablePrizesData"] = ShowGoods(call),
        ["availablePrizesDataWas"] = Prize.Show(Catalogue.Goods(call, Was)),
    };

    public JsonArray ShowGoods(Call call)
    {
        var compared = Catalogue.Goods(call, Was).FirstOrDefault();
        return Wire.List(Goods(call), prize => Show(call, prize, compared));
    }

    /// <summary>Gives the prizes of an offer that costs no money. The server can't check whether an advert was really watched.</summary>
    public JsonArray Collect(Call call, string freeSource, string advertSource)
    {
        call.Require(Product is null, "This offer must be bought.");
        return call.Grant(Goods(call), Advert ? advertSource : freeSource, Delivery.Pushed);
    }

    static JsonObject Show(Call call, Prize prize, Prize? compared)
    {
        var item = prize.Show();
        if (compared?.Gift == prize.Gift)
            item["percentageMore"] = (prize.Amount - compared.Amount) * 100 / compared.Amount;
        if (prize.Gift == Gift.CardDeck)
        {
            var deck = call.Feature<Album>().Promise(prize.Deck);
            item["minimumStampsAmount"] = deck.Cards * prize.Amount;
            item["minimumBestStampTypeAmount"] = prize.Amount;
            item["bestStampType"] = Math.Max(deck.SureStars, 1);
        }
        return item;
    }
}
