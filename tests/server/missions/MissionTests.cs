/*
 * Tests the mission bar, which counts chips of one colour for one mission at a time and pays its
 * prizes on request. EditContent sets two rounds of 40 purple chips, one for 700 coins and one for
 * a card deck. Finish ends the current mission with one match; its callers ask for the current
 * mission first, as nothing counts before that.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class MissionTests : ServerFixture
{
    const string Current = "challenges/get_current_bar_task";
    const string Complete = "challenges/complete_bar_task";

    [Fact]
    public async Task A_move_counts_its_chips_times_the_bet_once_and_only_after_the_bar_was_asked_for()
    {
        await PlayMatch();
        Assert.Equal("40", Pick(await Post(Current), "tasksList.0.numLeft"));
        Server.ChangePlayer(player => player.Board = Boards.Draw("..p/pp.").ToRows());
        var move = MoveRequest(Boards.Move("12-02"), bet: 2);

        await Send(BoardPlay.MovePath, move);
        // The same request again, as when a client repeats it: it must not count a second time.
        await Send(BoardPlay.MovePath, move);

        var push = Assert.Single(TakePushes("update_bar_task_progress"));
        // Three chips times the bet of 2 are 6, and 40 - 6 leaves 34.
        Assert.Equal("5 34 1", Pick(push, "colorId", "numLeft", "availablePrizesData.0.giftType"));
        Assert.Equal("34", Pick(await Post(Current), "tasksList.0.numLeft"));
    }

    [Fact]
    public async Task A_finished_mission_stays_first_until_it_is_paid_once_also_after_the_rounds_end()
    {
        var id = (string?)(await Post(Current))["tasksList"]![0]!["activityLogID"];
        await AssertRefused(Complete, new { activityLogID = id });
        await Finish();
        Assert.Equal("true false",
            Pick(Assert.Single(TakePushes("update_bar_challenges_data")), "tasksList.0.completedNow", "completedAll"));
        Clock.Now += TimeSpan.FromDays(30);
        await LogIn();
        // Thirty days on, the unpaid mission still holds its place, and the second cannot be
        // claimed ahead of it.
        Assert.Equal($"\"{id}\" true", Pick(await Post(Current), "tasksList.0.activityLogID", "tasksList.0.isComplete"));
        await AssertRefused(Complete, new { activityLogID = "1-1" });
        var coins = Server.ReadPlayer().Coins.Total;

        var paid = await Post(Complete, new { activityLogID = id });

        Assert.Equal($"{coins + 700} 5 40", Pick(paid, "readMessagesResult.0.amountAfter", "task.colorId", "task.num"));
        Assert.Empty(TakePushes());
        var next = await Post(Current);
        // Payment after the old end starts a new event: 24 hours from now and a full 40.
        Assert.Equal($"40 \"{Clock.Now.AddHours(24):s}Z\"", Pick(next, "tasksList.0.numLeft", "endDate"));
        await Finish();
        await AssertRefused(Complete, new { activityLogID = id });
    }

    /// <summary>
    /// At level 1 the deck is paid as coins, at level 3 as a deck.
    /// </summary>
    [Theory]
    [InlineData(1, Gift.Coins)]
    [InlineData(3, Gift.CardDeck)]
    public async Task The_last_round_completes_the_event_and_a_deck_needs_the_album(int level, Gift gift)
    {
        Server.ChangePlayer(player => player.Level = level);
        await Post(Current);
        await Finish();
        await Post(Complete, new { activityLogID = "1-0" });
        Assert.Equal("2 2", Pick(await Post(Current), "roundCounter", "numberOfRounds"));

        await Finish();

        // Both finishes pushed an update and neither was taken, so the last one counts.
        Assert.Equal("true", Pick(TakePushes("update_bar_challenges_data")[^1], "completedAll"));
        Assert.Equal($"{(int)gift}", Pick(await Post(Complete, new { activityLogID = "1-1" }), "readMessagesResult.0.giftType"));
        Assert.Null((await PlayMatch())["error"]);
        Assert.Equal("true true", Pick(await Post(Current), "completedAll", "tasksList.0.isCollectedReward"));
        await AssertRefused(Complete, new { activityLogID = "1-2" });
    }

    protected override void EditContent(string file, JsonObject json)
    {
        if (file == "missions")
        {
            json["rounds"] = JsonNode.Parse("""
                [[{ "symbol": "Purple", "count": 40, "prizes": [{ "gift": "Coins", "amount": 700 }] }],
                 [{ "symbol": "Purple", "count": 40, "prizes": [{ "gift": "CardDeck", "amount": 1, "deck": "Brown" }] }]]
                """);
        }
    }

    Task Finish()
    {
        // 39 of 40, so one match of the colour is enough; chips beyond 40 are not carried over.
        Server.ChangePlayer(player => player.State<MissionState>().Progress = 39);
        return PlayMatch();
    }
}
