/*
 * Plays simulated players in parallel and turns their statistics into rows. Five seeds at bet 1
 * supply the progress rows, mostly as medians over the players; shorter runs at higher bets supply
 * only the moves given back. AsOrdered keeps the results in the order of the seeds and bets, so
 * the output doesn't depend on which simulation ends first.
 */
namespace Gemtide.Bench;

/// <summary>
/// Simulates three weeks of a player who buys nothing, once for each seed, and compares the player's progress with the planned progress.
/// Then simulates a few days at each bet above 1, with every boost.
/// </summary>
public sealed class Pace : Figure
{
    const int Days = 21, BoostedDays = 3;
    const double MostMovesBack = 0.8;

    static readonly int[] Seeds = [1, 2, 3, 4, 5];
    static readonly int[] Bets = [2, 3, 5, 10, 20];

    public override IEnumerable<Row> Measure()
    {
        var players = Seeds.AsParallel().AsOrdered().Select(seed => Play(seed, bet: 1, Days)).ToList();
        foreach (var (island, planned) in Sitting.Pace.Index())
        {
            // A player who never finished the island counts as 999. The median hides up to two of
            // these among five players: 40, 42, 45, 999, 999 gives 45, but a third would push the
            // row over its limit.
            var sittings = players.ConvertAll(player => player.IslandsFinishedIn.ElementAtOrDefault(island)?.Number ?? 999);
            var what = $"Pace: island {island + 1} finished in sitting {string.Join(", ", sittings)}";
            yield return new Row(what, "sittings", Median(sittings), $"planned, {Sitting.PerDay} a day", planned, 1.34, Least: 0.66);
        }

        yield return Between("the first sitting", "min", 20, 30, player => player.Sittings[0].Minutes);
        yield return Between("a later sitting, the median", "min", 8, 15, player => player.UsualLaterMinutes);
        yield return Between("sittings with a raid and a build", "%", 90, 100, player => 100 * player.FullSittings);
        yield return Between("from raid to raid", "moves", 10, 14, player => player.SwapsPerRaid);
        yield return Between("to the first collection", "days", 2, 3, player => player.FirstCollectionDay ?? 999);
        yield return MovesBack("bet 1, the luckiest seed", players.Max(player => player.MovesBackPerMove));
        // Each bet is also the seed of its run.
        foreach (var boosted in Bets.AsParallel().AsOrdered().Select(bet => Play(seed: bet, bet, BoostedDays)))
            yield return MovesBack($"bet {boosted.HighestBet}, every boost", boosted.MovesBackPerMove);

        // The yardstick is the upper bound, so the range becomes a ratio from least / most to 1.
        // For 20 to 30 minutes, a median of 25 gives 0.83 and passes, while 18 gives 0.6 and falls
        // below 0.67.
        Row Between(string what, string unit, double least, double most, Func<SimulatedPlayer, double> measure) =>
            new($"Pace: {what}", unit, Math.Round(Median(players.Select(measure)), 1), $"from {least} up to", most, 1, least / most);
    }

    static Row MovesBack(string how, double moves) =>
        new($"Pace: given back for a move, {how}", "moves", Math.Round(moves, 2), "the limit", MostMovesBack);

    static SimulatedPlayer Play(int seed, int bet, int days)
    {
        // The player is disposed on return, yet callers read its statistics afterwards, so these
        // must not depend on anything that disposal releases.
        using var player = new SimulatedPlayer(Folders.Shipped, seed) { HighestBet = bet };
        player.PlayDays(days);
        return player;
    }
}
