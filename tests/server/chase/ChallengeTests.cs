/*
 * Tests the chase challenges, in which made specials count towards tasks whose prizes are
 * collected one at a time. EditContent replaces the tasks by two that need 3 and 6 specials, and
 * MakeSpecial plays the move that earns one. Task ids join the event's number and the task's
 * index, so 2-0 opens the second event.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class ChallengeTests : ServerFixture
{
    const string Data = "challenges/get_chase_challenges_data";
    const string Collect = "challenges/complete_chase_task";

    [Fact]
    public async Task Specials_count_from_the_level_on_and_each_prize_is_collected_once_before_the_next_task_shows()
    {
        await AssertRefused(Data);
        await MakeSpecial(bet: 3);
        Server.ChangePlayer(player => player.Level = 2);

        await MakeSpecial(bet: 2);
        // A special counts as often as the bet: 3 - 2 leaves 1, and the one made below level 2 is
        // not counted.
        Assert.Equal("1", Pick(Assert.Single(TakePushes("update_chase_task_progress")), "numLeft"));
        await AssertRefused(Collect, new { activityLogID = "1-0" });
        await MakeSpecial(bet: 3);
        Assert.Equal("true", Pick(Assert.Single((await Post(Data))["tasksList"]!.AsArray()), "isComplete"));

        var paid = await Post(Collect, new { activityLogID = "1-0" });

        // 2 + 3 is two over the first task's 3, but the next still needs all 6.
        Assert.Equal("true 6", Pick(paid["chaseChallenges"], "tasksList.0.isCollectedReward", "tasksList.1.numLeft"));
        Assert.Equal("700 \"chaseChallengesTask\"", Pick(Assert.Single(TakePushes())["readMessagesResult"], "0.amount", "0.couponSource"));
        await AssertRefused(Collect, new { activityLogID = "1-0" });
    }

    [Fact]
    public async Task A_prize_that_waits_at_the_end_is_kept_and_the_next_event_starts_behind_it()
    {
        Server.ChangePlayer(player => player.Level = 2);
        await Post(Data);
        // First task paid, second finished but not collected.
        Server.ChangePlayer(player => (player.State<ChallengeState>().Paid, player.State<ChallengeState>().Progress) = (1, 6));
        Clock.Now += TimeSpan.FromDays(9);

        Assert.Equal($"\"{Clock.Now.AddHours(24):s}Z\" true", Pick(await Post(Data), "endDate", "tasksList.1.isComplete"));
        var next = (await Post(Collect, new { activityLogID = "1-1" }))["chaseChallenges"];

        Assert.Equal("false \"2-0\" 3", Pick(next, "collectedAll", "tasksList.0.activityLogID", "tasksList.0.numLeft"));
        await AssertRefused(Collect, new { activityLogID = "1-1" });
    }

    protected override void EditContent(string file, JsonObject json)
    {
        if (file == "challenges")
        {
            json["tasks"] = JsonNode.Parse("""
                [{ "specials": 3, "prize": { "gift": "Coins", "amount": 700 } },
                    { "specials": 6, "prize": { "gift": "Coins", "amount": 9 } }]
                """);
        }
    }

    Task MakeSpecial(int bet)
    {
        // The chip drops into the gap of the row below and makes four in a line, enough for a
        // special.
        Server.ChangePlayer(player => player.Board = Boards.Draw("..p./pp.p").ToRows());
        return Send(BoardPlay.MovePath, MoveRequest(Boards.Move("12-02"), bet));
    }
}
