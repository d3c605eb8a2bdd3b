/*
 * Keeps the player's timed boosts in BoostState, at most one for each gift, and turns them into
 * better terms. Give starts or extends a boost when a prize is won, and Expire drops ended ones as
 * time passes. Apply reads the running boosts whenever Terms are put together, and Introduce
 * reports them at login. Find ignores ended boosts, so Give and Apply don't depend on Expire
 * having run.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="BetFactor">
/// The bet boost adds a bet of this many times the highest normal one, if the player has enough moves for it.
/// </param>
sealed record BoostNumbers(int BetFactor, int CoinFactor) : IChecked
{
    public void Check(NumberCheck check)
    {
        // With 1, Apply would list the highest bet twice.
        check.That(BetFactor >= 2, "betFactor: must be 2 or more.");
        check.That(CoinFactor >= 2, "coinFactor: must be 2 or more.");
    }
}

sealed class BoostState
{
    public Dictionary<Gift, RunningBoost> Running { get; set; } = [];
}

/// <param name="Won">When the boost was last won. Winning it again while it runs extends it.</param>
sealed record RunningBoost(DateTime Won, DateTime End, int Percent, bool IsIntroduced);

/// <summary>The three timed boosts: a higher bet, more coins, cheaper buildings. They are won as prizes.</summary>
sealed class Boosts(BoostNumbers numbers) : IFeature
{
    /// <summary>
    /// The names under which the client gets each boost. Map also registers Give for these gifts,
    /// so Give finds a name for each.
    /// </summary>
    static readonly Dictionary<Gift, string> Keys = new()
    {
        [Gift.WinFrenzo] = "winFrenzo",
        [Gift.CoinFrenzo] = "coinFrenzo",
        [Gift.BuildFrenzo] = "buildFrenzo",
    };

    public void Map(FeatureMap map)
    {
        map.State<BoostState>("boosts");
        foreach (var gift in Keys.Keys)
            map.Gives(gift, Give);
        map.Hear<TimePassed>((call, _) => Expire(call));
        map.Hear<Terms>(Apply);
        map.Hear<LoggingIn>(Introduce);
    }

    static RunningBoost? Find(Call call, Gift gift) =>
        call.State<BoostState>().Running.GetValueOrDefault(gift) is { } boost && boost.End > call.Now ? boost : null;

    static void Expire(Call call)
    {
        var running = call.State<BoostState>().Running;
        foreach (var (gift, boost) in running.ToArray())
        {
            // A boost that ends exactly now is over, as in Find.
            if (boost.End <= call.Now)
                running.Remove(gift);
            else
                running[gift] = boost with { Won = call.Past(boost.Won), End = call.Within(boost.End - boost.Won, boost.End) };
        }
    }

    void Give(Call call, Prize prize, JsonObject message)
    {
        var running = Find(call, prize.Gift);
        // Time adds up, but the percentage doesn't: with 20 minutes left at 25 percent, a prize of
        // 30 minutes at 10 percent gives 50 minutes at 25.
        var end = (running?.End ?? call.Now).AddMinutes(prize.Amount);
        var boost = new RunningBoost(call.Now, end, Math.Max(prize.Percent, running?.Percent ?? 0), running?.IsIntroduced ?? false);
        call.State<BoostState>().Running[prize.Gift] = boost;

        message[$"{Keys[prize.Gift]}EndDate"] = end;
        AddValue(message, prize.Gift, boost);
    }

    void Apply(Call call, Terms terms)
    {
        // Takes the last bet as the highest, so the list must be rising and not empty. With 10 and
        // a factor of 3, the extra bet is 30 and needs 30 moves.
        var bet = terms.Bets[^1] * numbers.BetFactor;
        if (Find(call, Gift.WinFrenzo) is not null && bet <= call.Player.Moves.Total)
            terms.Bets.Add(bet);
        if (Find(call, Gift.CoinFrenzo) is not null)
            terms.CoinFactor = numbers.CoinFactor;
        terms.BuildDiscount = Find(call, Gift.BuildFrenzo)?.Percent ?? 0;
    }

    void Introduce(Call call, LoggingIn login)
    {
        var running = call.State<BoostState>().Running;
        // End isn't checked here, so an ended boost is left out only once Expire has removed it.
        foreach (var (gift, boost) in running.ToArray())
        {
            // True only at the first login after the win, because the flag is set below. Extending
            // a running boost keeps the flag.
            var record = new JsonObject { ["endDate"] = boost.End, ["isNowActivated"] = !boost.IsIntroduced };
            AddValue(record, gift, boost);
            login.User[Keys[gift]] = record;
            running[gift] = boost with { IsIntroduced = true };
        }
    }

    void AddValue(JsonObject record, Gift gift, RunningBoost boost)
    {
        if (gift == Gift.CoinFrenzo)
            record["coinMultiplierDiscount"] = numbers.CoinFactor;
        if (gift == Gift.BuildFrenzo)
            record["buildingPercentageDiscount"] = boost.Percent;
    }
}
