using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <param name="Wedges">The wheel's prizes, clockwise from the pointer, each with its weight.</param>
/// <param name="Multipliers">The multipliers on the premium wheel's ring, clockwise. All are equally likely.</param>
sealed record WheelNumbers(int FromLevel, double HoursPerSpin, string PremiumProduct, int PremiumSpins, Prize[] Wedges, int[] Multipliers)
    : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(Wedges.Length == 8, "wedges: the wheel is drawn with 8.");
        check.That(Multipliers.Length == 16 && Multipliers.Min() > 0, "multipliers: the wheel is drawn with 16, and all must be above 0.");
        check.Positive(HoursPerSpin);
        check.Positive(PremiumSpins);
        check.Product("premiumProduct", PremiumProduct);
        check.That(
            Wedges.All(wedge => wedge.Gift is Gift.Coins or Gift.ExtraMoves or Gift.WinFrenzo or Gift.CoinFrenzo or Gift.BuildFrenzo),
            "wedges: each holds what every player can take in any amount: coins, moves or a boost.");
    }
}

sealed class WheelState
{
    public int Spins { get; set; }
    public int PremiumSpins { get; set; }
    public DateTime LastDailySpin { get; set; }

    /// <summary>The number of the premium wheel's latest offer. The client sends it with the purchase.</summary>
    public int WheelId { get; set; }
    public bool IsOnOffer { get; set; }
}

/// <summary>The prize wheel. The player gets a spin a day, and can win more. After the last spin the premium wheel is offered.</summary>
sealed class Wheel(WheelNumbers numbers) : IFeature, ISeller
{
    public const string Bought = "rainbowWheel";

    public void Map(FeatureMap map)
    {
        map.State<WheelState>("wheel");
        map.Command("rainbow_wheel/get_rainbow_wheel", Show);
        map.Command("rainbow_wheel/spin_wheel", Spin);
        map.Gives(Gift.RainbowWheel, (call, prize, _) => AddSpins(call.State<WheelState>(), (int)prize.Amount));
        map.Hear<LoggingIn>(Announce);
    }

    public bool IsOpen(Call call) => call.Player.Level >= numbers.FromLevel;

    public Order Quote(Call call, Fields purchase)
    {
        var wheel = call.State<WheelState>();
        call.Require(wheel.IsOnOffer && purchase["storePriceId"].Int == wheel.WheelId, "This wheel isn't on offer.");
        return new Order(numbers.PremiumProduct, [new Prize(Gift.RainbowWheel, numbers.PremiumSpins)]);
    }

    public JsonObject Deliver(Call call, Order order)
    {
        var wheel = call.State<WheelState>();
        wheel.PremiumSpins += (int)order.Goods[0].Amount;
        wheel.IsOnOffer = false;
        return new JsonObject { ["wheelData"] = Show(call) };
    }

    static void AddSpins(WheelState wheel, int spins) => (wheel.Spins, wheel.IsOnOffer) = (wheel.Spins + spins, false);

    /// <summary>
    /// The wedges' prizes before the multiplier. If the player has nothing left to buy, <see cref="Catalogue.OfUse"/> replaces coins by
    /// card decks or by moves, depending on the amount. Coins that would become moves at the highest multiplier become moves here already.
    /// Otherwise a wedge could show a card deck, but bring moves after the multiplication.
    /// </summary>
    Prize[] Wedges(Call call)
    {
        var highest = numbers.Multipliers.Max();
        return [.. Catalogue.Goods(call, numbers.Wedges).Select(Steady)];

        Prize Steady(Prize wedge) => Catalogue.OfUse(call, wedge.Times(highest)) is { Gift: Gift.ExtraMoves } moves
            ? moves with { Amount = moves.Amount / highest }
            : wedge;
    }

    // The day's spin is given at a login, because the client has no button that opens the wheel later.
    void Announce(Call call, LoggingIn login)
    {
        var wheel = call.State<WheelState>();
        var isTutorial = call.Terms.IsTutorial;
        wheel.LastDailySpin = call.Past(wheel.LastDailySpin);
        if (IsOpen(call) && !isTutorial && call.Now >= wheel.LastDailySpin.AddHours(numbers.HoursPerSpin))
        {
            AddSpins(wheel, 1);
            wheel.LastDailySpin = call.Now;
        }

        // The wheel opens by itself after the login, and ends in an offer. OfferShown keeps other offers away for a while.
        var isAvailable = wheel.Spins + wheel.PremiumSpins > 0 && !isTutorial;
        if (isAvailable)
            call.Tell(new OfferShown());
        login.User["rainbowWheelLoginData"] = new JsonObject { ["isAvailable"] = isAvailable };
    }

    JsonObject Spin(Call call)
    {
        var wheel = call.State<WheelState>();
        call.Require(wheel.Spins + wheel.PremiumSpins > 0, "There is no spin left.", RefusalCode.NoSpinLeft);
        var isPremium = wheel.Spins == 0;
        if (isPremium)
            wheel.PremiumSpins--;
        else if (--wheel.Spins == 0 && wheel.PremiumSpins == 0)
            (wheel.IsOnOffer, wheel.WheelId) = (true, wheel.WheelId + 1);

        var wedges = Wedges(call);
        var prize = call.Random.Draw(wedges);
        var field = isPremium ? call.Random.Next(numbers.Multipliers.Length) : 0;
        var won = Catalogue.OfUse(call, isPremium ? prize.Times(numbers.Multipliers[field]) : prize);
        var answer = Show(call);
        answer["winningIndex"] = Array.IndexOf(wedges, prize);
        answer["multiplierIndex"] = field;
        answer["readMessagesResult"] = call.Grant(won, isPremium ? "upgradeRainbowWheel" : "rainbowWheel", Delivery.Pushed);
        return answer;
    }

    JsonObject Show(Call call)
    {
        var wheel = call.State<WheelState>();
        var product = wheel.IsOnOffer ? numbers.PremiumProduct : null;
        return new JsonObject
        {
            ["amountOfSpins"] = wheel.Spins,
            ["amountOfUpgradeSpins"] = wheel.PremiumSpins,
            ["isUpgradeWheel"] = wheel is { Spins: 0, PremiumSpins: > 0 },
            ["availablePrizesData"] = Wire.List(Wedges(call), wedge => Prize.Show([Catalogue.OfUse(call, wedge)])),
            ["multipliers"] = Wire.List(numbers.Multipliers),
            ["wheelId"] = wheel.WheelId,
            ["price"] = product,
            ["priceUSD"] = call.Feature<Catalogue>().PriceOf(product),
            ["amountOfOfferedSpins"] = numbers.PremiumSpins,
            ["getNewWheel"] = false,
        };
    }
}
