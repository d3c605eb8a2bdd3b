/*
 * Tests the chase tournament: points for deeds, gifts for full rounds, and a ranking that pays
 * when the 72 hours are over. EditContent fixes the tasks at 5 points for three purple chips, 20
 * for an attack and 25 for a steal. Enter brings the player in with a chosen score; the tests then
 * report deeds or move the clock, and read the answers and pushes.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class TournamentTests : ServerFixture
{
    const string Data = "challenges/get_chase_tournaments_data";
    const string Gifts = "challenges/collect_chase_tournaments_rewards";
    const string Ranking = "challenges/collect_chase_tournaments_ranking_rewards";
    const string Progress = "update_complete_task_chase_tournaments";
    const string Steps = "chaseTournamentsRoundsListClientData";

    [Fact]
    public async Task Below_its_level_there_is_no_tournament()
    {
        // Worth 25 points from the tournament's level on, but nothing here.
        Server.Run(call => call.Tell(new StealMade()));

        Assert.Equal("1", Pick(await Post(Data), "code"));
        Assert.Null((await LogIn())["chaseLoginData"]);
        Assert.Equal(0, State<TournamentState>().Points);
    }

    [Fact]
    public async Task Only_a_gift_that_waits_moves_the_bar_and_each_is_paid_once()
    {
        await Enter(points: 0);
        await PlayMatch(bet: 2);
        // 5 points times the bet of 2.
        Assert.Equal("10 false [] 0", Pick(LastProgress(), "totalPointsReceived", "isAvailablePrizeToCollect", Steps, "playerRank.rank"));

        Server.ChangePlayer(player => player.State<TournamentState>().Points = 90);
        Server.Run(call => call.Tell(new StealMade()));
        // 90 + 25 fills the first round at 100 and leaves 15 points, which the second shows as 5,
        // so locations are not plain points.
        Assert.Equal(["90 100 true", "0 5 false"], LastProgress()[Steps]!.AsArray().Select(step =>
            Pick(step, "locationStartedTheRound", "locationFinishedTheRound", "isLockedRound")));
        Server.Run(call => call.Tell(new AttackMade(101, false)));
        Assert.Equal("true", Pick(LastProgress(), "isAvailablePrizeToCollect"));

        var due = Prize.Join(Numbers<TournamentNumbers>("tournament").Rounds[0].Gifts.SelectMany(gift => gift)).Length;
        Assert.Equal(due, (await Post(Gifts))["readMessagesResults"]!.AsArray().Count);
        Assert.Equal("[] []", Pick(await Post(Gifts), "readMessagesResults", "availablePrizesAfterMerge"));
        // The attack's 20 are added: 135 points less the first round's 100.
        Assert.Equal("1 35 false", Pick(await Post(Data), "currentRound", "currentRoundPoints", "isLockedRound"));
    }

    [Fact]
    public async Task The_ranking_is_in_order_stays_over_a_restart_and_its_rivals_only_gain()
    {
        await Enter(points: 600);
        Clock.Now += TimeSpan.FromHours(20);
        var early = await Rows();
        await Restart();
        Assert.Equal(early, await Rows());

        Clock.Now += TimeSpan.FromHours(40);
        var late = await Rows();

        Assert.Equal(Enumerable.Range(1, 20), late.Select(row => row.Rank));
        // The sort is stable, so rivals with equal points cannot fail this.
        Assert.Equal(late.OrderByDescending(row => row.Points), late);
        Assert.All(late, row => Assert.True(row.Points >= early.Single(before => before.Id == row.Id).Points));
        // The player, the one id above 1000, earns nothing in these 40 hours and so falls behind.
        Assert.True(late.Single(row => row.Id > 1000).Rank > early.Single(row => row.Id > 1000).Rank);

        async Task<List<(long Id, int Rank, int Points)>> Rows() =>
            [.. (await Post(Data))["leaderboard"]!.AsArray().Select(row => ((long)row!["guid"]!, (int)row["rank"]!, (int)row["points"]!))];
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_end_pays_the_last_rank_with_the_gifts_left_over_once_and_the_next_tournament_follows(bool isAway)
    {
        await Enter(points: 2000);
        // Just before the end, so the rank read here must be the one paid.
        Clock.Now += TimeSpan.FromHours(72) - TimeSpan.FromSeconds(3);
        var rank = (int)(await Post(Data))["playerRank"]!["rank"]!;
        Clock.Now += TimeSpan.FromDays(30);

        var listed = isAway ? (await LogIn())["chaseLoginData"]!["chaseTournamentsRankingRewards"]!.AsArray() : [];
        var next = await Post(Data);
        // A login lists the result and otherwise a push brings it; joining both proves that it
        // comes once.
        var result = Assert.Single(listed.Concat(TakePushes("send_chase_tournaments_rank")))!;

        Assert.Equal(rank, (int)result["rank"]!);
        // The next tournament gets its full 72 hours from the player's return, not from the old
        // end.
        Assert.Equal($"0 true \"{Clock.Now.AddHours(72):s}Z\"", Pick(next, "playerRank.points", "isLockedRound", "endDate"));
        await AssertRefused(Ranking, new { uniqID = "1002-1" });
        var coins = Server.ReadPlayer().Coins.Total;
        await Post(Ranking, new { uniqID = (string?)result["uniqID"] });
        var numbers = Numbers<TournamentNumbers>("tournament");
        // 2000 points fill four rounds, whose uncollected gifts come with the rank's prize; ranks
        // start at 1.
        var won = numbers.Rounds[..4].SelectMany(round => round.Gifts).Append(numbers.RankPrizes[rank - 1]);
        var onFirstIsland = won.Sum(gift => gift.Where(prize => prize.Gift == Gift.Coins).Sum(prize => prize.Amount));
        // For this player the amounts in the numbers are paid doubled.
        Assert.Equal(2 * onFirstIsland, Server.ReadPlayer().Coins.Total - coins);
        await AssertRefused(Ranking, new { uniqID = (string?)result["uniqID"] });
        Assert.Equal("[]", Pick(await Post(Gifts), "readMessagesResults"));
    }

    [Fact]
    public async Task The_last_of_all_wins_something_too()
    {
        await Enter(points: 5);
        Clock.Now += TimeSpan.FromDays(4);
        await Post(Data);

        var result = Assert.Single(TakePushes("send_chase_tournaments_rank"));

        Assert.Equal("20", Pick(result, "rank"));
        Assert.NotEmpty(result["availablePrizesData"]!.AsArray());
    }

    protected override void EditContent(string file, JsonObject json)
    {
        if (file == "tournament")
        {
            json["tasks"] = JsonNode.Parse("""
                [[{ "text": "Purple", "deed": "Chips", "symbols": ["Purple"], "count": 3, "points": 5 }],
                 [{ "text": "Attack", "deed": "Attack", "count": 1, "points": 20 }],
                 [{ "text": "Steal", "deed": "Steal", "count": 1, "points": 25 }]]
                """);
        }
    }

    /// <summary>
    /// Needs exactly one progress push since the last take, so call it after each deed.
    /// </summary>
    JsonObject LastProgress() => Assert.Single(TakePushes(Progress));

    async Task Enter(int points)
    {
        // Level first, as below it the request answers code 1 and deeds earn nothing.
        Server.ChangePlayer(player => player.Level = 4);
        await Post(Data);
        Server.ChangePlayer(player => player.State<TournamentState>().Points = points);
    }
}
