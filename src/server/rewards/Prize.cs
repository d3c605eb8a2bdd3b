using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>The kinds of prizes, with the numbers by which the client knows them.</summary>
public enum Gift
{
    Shield = -1,
    Coins = 1,
    ExtraMoves = 2,
    CardDeck = 4,
    PickAxe = 7,
    Popsicle = 8,
    WinFrenzo = 9,
    CoinFrenzo = 10,
    BuildFrenzo = 11,
    RainbowWheel = 12,
}

public enum Deck { None, Brown, Green, Blue, Purple, Black }

/// <summary>A prize, which the designers write like this: { "gift": "CardDeck", "amount": 1, "deck": "Blue" }.</summary>
/// <param name="Amount">For a boost, its length in minutes.</param>
/// <param name="Percent">The discount of a building boost.</param>
/// <param name="Weight">The prize's relative chance, where one prize is drawn from a list.</param>
public sealed record Prize(Gift Gift, long Amount, Deck Deck = Deck.None, int Percent = 0, int Weight = 1) : IWeighted, IChecked
{
    public static JsonArray Show(IEnumerable<Prize> prizes) => Wire.List(prizes, prize => prize.Show());

    /// <summary>Adds up the prizes that are given together, so that each kind comes only once.</summary>
    public static Prize[] Join(IEnumerable<Prize> prizes) =>
    [
        .. prizes.GroupBy(prize => prize with { Amount = 0 }, (kind, alike) => kind with { Amount = alike.Sum(prize => prize.Amount) }),
    ];

    public Prize Times(long factor) => this with { Amount = Amount * factor };

    /// <summary>Returns this prize or, if the player can't use it yet, the substitute. Either is adjusted to the player's island.</summary>
    public Prize Usable(Call call, Prize substitute) => Catalogue.Fit(call, [this, substitute])[0];

    /// <summary>
    /// A message that only describes the prize. To give the prize to the player, call <see cref="Call.Grant(Prize, string?, Delivery)"/>.
    /// </summary>
    public JsonObject Show()
    {
        var message = new JsonObject { ["giftType"] = (int)Gift, ["amount"] = Amount };
        if (Deck != Deck.None)
            message["envelopeId"] = (int)Deck;
        if (Percent != 0)
            message["buildingPercentageDiscount"] = Percent;
        return message;
    }

    public void Check(NumberCheck check)
    {
        check.That(check.CanGive(Gift), $"no feature gives {Gift}.");
        check.That(Amount > 0, "the amount must be above 0.");
        check.That(Gift == Gift.CardDeck == (Deck != Deck.None), "a card deck, and nothing else, names its \"deck\".");
        check.That(
            Gift == Gift.BuildFrenzo ? Percent is 10 or 25 or 50 : Percent == 0,
            "a building boost, and nothing else, has a \"percent\" of 10, 25 or 50.");
    }
}
