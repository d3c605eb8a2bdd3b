using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>Tells the features that the player has stolen coins.</summary>
sealed record StealMade;

/// <summary>The result of a steal. Its coins are still to be multiplied by the bet.</summary>
/// <param name="Coins">
/// On the beach, the rewards in the order in which the player finds them. In the vault, the three prizes, of which the player wins one.
/// </param>
/// <param name="Picks">
/// Only in the vault: the index of the prize that each pick shows. The first prize shown three times is won, and ends the picking.
/// </param>
sealed record Loot(long Captain, long[] Coins, int[]? Picks = null);

sealed class StealState
{
    /// <summary>
    /// The result is kept until the player gets the coins. The client knows it from the start, and could otherwise ask again until it gets
    /// a better one.
    /// </summary>
    public Loot? Loot { get; set; }
}

/// <summary>
/// Decides the result of a steal at its start, and gives the coins at its end. A single steal uses up all the steals that the player has
/// won.
/// </summary>
sealed class Steals(RaidNumbers numbers) : IFeature
{
    const int SlotsPerPrize = 3;

    public void Map(FeatureMap map)
    {
        map.State<StealState>("steal");
        map.Command("village/get_target_before_steal", Offer);
        map.Command("village/steal", Pay);
        map.Hear<LoggingIn>((call, login) => login.User["stealType"] = TypeFor(call));
    }

    /// <summary>The client's number for the place of the steal: 0 is the beach, 1 the vault.</summary>
    public static int TypeFor(Call call) => call.IsOpen(Gate.stealV2) ? 1 : 0;

    static long Won(Loot loot) => loot.Picks is [.., var last] ? loot.Coins[last] : loot.Coins.Sum();

    static JsonObject Pay(Call call)
    {
        var (player, state) = (call.Player, call.State<StealState>());
        var bet = player.Steals;
        call.Require(bet > 0 && state.Loot is not null, "No steal is under way.");

        var coins = Won(state.Loot) * bet;
        player.Coins.Add(coins);
        (player.Steals, state.Loot) = (0, null);
        call.Tell(new StealMade());
        var answer = Payout.Of(call, coins);
        (answer["steal"], answer["multiplier"]) = (0, bet);
        return answer;
    }

    JsonObject Offer(Call call)
    {
        var (state, bet, isVault) = (call.State<StealState>(), call.Player.Steals, call.IsOpen(Gate.stealV2));
        call.Require(bet > 0, "No steal is waiting.");

        // If the vault has replaced the beach since the result was drawn, the result is drawn again.
        if (state.Loot is not { } loot || loot.Picks is not null != isVault)
            state.Loot = loot = isVault ? DrawVault(call) : DrawBeach(call);

        var answer = (call.Captain(loot.Captain) ?? call.Captains[0]).Profile();
        answer["steal"] = bet;
        answer["stealResult"] = new JsonObject
        {
            ["targets"] = loot.Picks is { } picks
                ? Wire.List(picks, prize => new JsonObject { ["target"] = prize })
                : Wire.List(loot.Coins, coins => new JsonObject { ["totalWin"] = coins * bet }),
            ["totalTarget"] = loot.Coins.Max() * bet,
            ["totalWin"] = Won(loot) * bet,
            ["totalWinOptions"] = Wire.List(isVault ? loot.Coins : [], coins => coins * bet),
            ["winTarget"] = loot.Picks?[^1] ?? 0,
        };
        return answer;
    }

    Loot DrawBeach(Call call)
    {
        var coins = call.Terms.IsTutorial ? RestOfIsland(call) : [.. call.Random.Draw(numbers.Steal.Beaches).Percents
            .Select(percent => numbers.Coins(call, percent))];
        call.Random.Shuffle(coins);
        return new Loot(numbers.DrawNeighbour(call).Id, coins);
    }

    // In the tutorial the player must finish the island next, so the steal brings enough coins for the rest of the island.
    static long[] RestOfIsland(Call call)
    {
        const long step = 10 * RaidNumbers.CoinStep;
        var sixth = (call.Feature<Village>().CostToFinish(call) / 6 / step + 1) * step;
        return [sixth, 2 * sixth, 3 * sixth];
    }

    Loot DrawVault(Call call)
    {
        var prizes = numbers.Steal.Vault;
        var won = Array.IndexOf(prizes, call.Random.Draw(prizes));
        int[] picks = [.. Enumerable.Range(0, prizes.Length)
            .SelectMany(prize => Enumerable.Repeat(prize, prize == won ? SlotsPerPrize - 1 : call.Random.Next(SlotsPerPrize)))];
        call.Random.Shuffle(picks);
        return new Loot(numbers.DrawNeighbour(call).Id, [.. prizes.Select(prize => numbers.Coins(call, prize.Percent))], [.. picks, won]);
    }
}
