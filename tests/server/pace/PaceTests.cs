/*
 * Runs seeded simulated players and checks the progress they report against bounds. The first
 * plays without buying, the second at bets up to 20, and the third buys its way through.
 */
using Gemtide.Testing;

namespace Gemtide.Server.Tests;

/// <summary>
/// Checks how fast a simulated player gets on. Each test is a single random game, so its bounds are wide. To tune prices and prizes, use
/// the benchmark's row "Pace".
/// </summary>
public sealed class PaceTests(ITestOutputHelper output)
{
    [Fact]
    public void A_player_who_buys_nothing_finishes_the_islands_at_their_pace()
    {
        using var player = new SimulatedPlayer(Boards.Content, seed: 7);
        // Stops at twice the planned last sitting, so a player who gets stuck fails below instead
        // of looping for ever.
        while (!player.HasFinished && player.Sittings.Count < 2 * Sitting.Pace[^1])
            player.Sit();
        player.Sittings.ForEach(sitting => output.WriteLine($"{sitting}"));

        Assert.True(player.HasFinished);
        // A third either way, rounded outwards: a pace of 10 allows 20 / 3 = 6 to 42 / 3 = 14.
        Assert.All(Sitting.Pace.Zip(player.IslandsFinishedIn), island =>
            Assert.InRange(island.Second.Number, island.First * 2 / 3, (island.First * 4 + 2) / 3));
        Assert.InRange(player.Sittings[0].Minutes, 15, 40);
        Assert.InRange(player.UsualLaterMinutes, 8, 15);
        Assert.InRange(player.FullSittings, 0.8, 1);
        Assert.InRange(player.MovesBackPerMove, 0, 0.8);
        Assert.InRange(player.SwapsPerRaid, 10, 14);
        // Null becomes 0, which is out of range and fails.
        Assert.InRange(player.FirstCollectionDay ?? 0, 1, 4);
    }

    [Fact]
    public void The_highest_bet_with_every_boost_does_not_feed_itself()
    {
        using var player = new SimulatedPlayer(Boards.Content, seed: 7) { HighestBet = 20 };

        player.PlayDays(2);

        // Below 1 the moves run out: at 0.8, 100 moves make 500 in all.
        Assert.InRange(player.MovesBackPerMove, 0, 0.8);
    }

    [Fact]
    public void The_store_carries_a_player_through_all_islands_in_one_day()
    {
        using var player = new SimulatedPlayer(Boards.Content, seed: 7);
        player.Sit();

        for (var purchases = 0; purchases < 10 && !player.HasFinished; purchases++)
            player.BuyAndBuild();

        Assert.True(player.HasFinished);
    }
}
