/*
 * Tests two recurring gifts: the daily treat with its streak, and the party whose gifts come half
 * an hour apart. SetStreak puts the player at a chosen day, and the tests then collect, move the
 * clock and collect again. Amounts keeps the prizes' order, so the expected lists check that too.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class GiftTests : ServerFixture
{
    const string Treat = "retention/collect_rewards";
    const string PartyGift = "party_time/collect_party_time_prize";

    /// <summary>
    /// Days run from 0 to 27 and then start over. Each missed day costs a popsicle: day 4 seen two
    /// days later misses day 5, so one popsicle leads to day 6. Two misses with one popsicle
    /// restart at 0 and cost none. From day 26 the covered day 27 takes the popsicle, but the new
    /// round does not list it.
    /// </summary>
    [Theory]
    [InlineData(4, 1, 1, "5 1 []")]
    [InlineData(4, 1, 2, "6 0 [5]")]
    [InlineData(4, 1, 3, "0 1 []")]
    [InlineData(4, 2, 3, "7 0 [5,6]")]
    [InlineData(4, 3, 400, "0 3 []")]
    [InlineData(27, 1, 1, "0 1 []")]
    [InlineData(27, 1, 2, "0 1 []")]
    [InlineData(26, 1, 2, "0 0 []")]
    [InlineData(26, 1, 9, "0 1 []")]
    [InlineData(4, 1, -3, "4 1 []")]
    public async Task A_streak_goes_on_while_popsicles_cover_the_missed_days(int day, int popsicles, int daysLater, string expected)
    {
        SetStreak(day, popsicles);
        await Post(Treat);
        Clock.Now += TimeSpan.FromDays(daysLater);

        var streak = await Post("retention/get_retention_data");
        Assert.Equal(expected, Pick(streak, "dayIndex", "popsicle", "daysPopsiclesUsed"));
        // With the clock set back by three days nothing is due.
        Assert.Equal(daysLater > 0, (await Post(Treat))["error"] == null);
        await AssertRefused(Treat);
    }

    [Fact]
    public async Task A_covered_page_comes_once_with_the_next_daily_prize()
    {
        SetStreak(day: 1, popsicles: 1);
        await Post(Treat);
        Clock.Now += TimeSpan.FromDays(2);

        var streak = await Post("retention/get_retention_data");
        Assert.Equal("2 6", Pick(streak, "treatStreakPrizesCollected.0.dayIndex", "treatStreakPrizes.0.dayIndex"));
        // Day 3 pays its own 8, then the 75,000 of the covered day 2; the day after brings just
        // its own prize.
        Assert.Equal([8, 75_000], Amounts(await Post(Treat)));
        Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal([37_500], Amounts(await Post(Treat)));
        Assert.Empty(TakePushes());
    }

    [Fact]
    public async Task A_treat_that_was_shown_before_midnight_is_paid_after_it_and_the_next_is_due_at_once()
    {
        SetStreak(day: 3, popsicles: 0);
        Clock.Now += TimeSpan.FromMinutes(12 * 60 + 5);

        Assert.Equal([8], Amounts(await Post(Treat)));
        // Collecting day 3 late does not push day 4 back by a day.
        Assert.Equal("4 true", Pick(await Post("retention/get_retention_data"), "dayIndex", "isTreatStreakToCollect"));
    }

    [Fact]
    public async Task A_party_keeps_its_pauses_and_the_next_begins_at_a_login_after_the_rest()
    {
        await AssertRefused(Treat);
        await AssertRefused(PartyGift, new { collectIndex = 0 });
        Server.ChangePlayer(player => player.Level = 4);
        await AssertRefused(PartyGift, new { collectIndex = 3 });
        for (var stage = 0; stage < 5; stage++, Clock.Now += TimeSpan.FromMinutes(30))
        {
            var gift = await Post(PartyGift, new { collectIndex = 2 });
            Assert.Equal(stage == 4, (bool)gift["isLastRound"]!);
            Assert.Equal(Pick(gift, "availablePrizeDataCollected"), Pick(TakePushes().Single(), "readMessagesResult"));
            Assert.DoesNotContain($"\"giftType\":{(int)Gift.PickAxe}", gift.ToJsonString());
            await AssertRefused(PartyGift, new { collectIndex = 2 });
        }

        Assert.Equal("true", Pick(await LogIn(), "isCompletedPartyTime"));
        Clock.Now += TimeSpan.FromHours(20);
        // The rest is over, but it takes a login to open the next party.
        await AssertRefused(PartyGift, new { collectIndex = 2 });
        Assert.Equal("false", Pick(await LogIn(), "isCompletedPartyTime"));

        await Post(PartyGift, new { collectIndex = 0 });
        Clock.Now -= TimeSpan.FromDays(9);
        var party = await Post("party_time/get_party_time_data");
        // The clock went back nine days, yet the wait is 30 minutes, not nine days and 30 minutes.
        Assert.Equal((false, Clock.Now.AddMinutes(30)), ((bool)party["isCollectAvailable"]!, (DateTimeOffset)party["nextCollectDate"]!));
    }

    static IEnumerable<long> Amounts(JsonNode answer) =>
        answer["readMessagesResultDailyReward"]!.AsArray().Select(prize => (long)prize!["amount"]!);

    void SetStreak(int day, int popsicles) => Server.ChangePlayer(player =>
        (player.Level, player.State<TreatState>().Day, player.State<TreatState>().Popsicles) = (3, day, popsicles));
}
