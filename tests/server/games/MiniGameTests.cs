/*
 * Tests two mini games: tumbo, where ten clicks on a ring of captains earn one reward, and the
 * dig, where spoons uncover finds stage by stage for 72 hours. The tests play through requests and
 * edit the player's state to reach rare cases. BeginDig, ClearStage and PickAxesFromClaws play the
 * longer stretches.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class MiniGameTests : ServerFixture
{
    const string Stop = "tumbo/click_tumbo";
    const string Collect = "tumbo/collect_tumbo_rewards";
    const string Dig = "dig/dig";
    const string Complete = "dig/complete_dig_stage";

    [Fact]
    public async Task A_begun_wake_up_game_outlasts_its_friends_and_a_missed_key_pays_no_chest()
    {
        Server.ChangePlayer(player => (player.Level, player.State<FriendsState>().Friends) = (5, [150, 151]));
        // Two friends are too few; the third, added below, is enough to begin.
        Assert.Equal("1", Pick(await Post("tumbo/get_tumbo"), "code"));
        await AssertRefused(Stop, new { clickIndex = 0 });
        Server.ChangePlayer(player => player.State<FriendsState>().Friends.Add(152));
        await LogIn();
        await AssertRefused(Stop, new { clickIndex = 10 });
        // Nine of ten clicks, leaving captain 9 untouched, so collecting is still refused.
        for (var clickIndex = 0; clickIndex < 9; clickIndex++)
            await Post(Stop, new { clickIndex });
        await AssertRefused(Collect);

        Server.ChangePlayer(player => player.State<FriendsState>().Friends.Clear());
        // The friends are gone, but the begun game still shows them.
        Assert.Equal("0 150 true", Pick(await Post("tumbo/get_tumbo"), "code", "friendsData.0.guid", "friendsData.9.isKey"));
        // Captain 4 was already clicked, so this tenth click is a miss: it uses up the last try
        // and takes the key from captain 9.
        Assert.Equal("true false", Pick(await Post(Stop, new { clickIndex = 4 }), "isCollectAvailable", "friendsData.9.isKey"));
        await AssertRefused(Stop, new { clickIndex = 9 });
        Assert.Equal("[] 15 108000", Pick(await Post(Collect), "readMessagesResult", "multiple", "vexoCoinsResult.vexoCoinsDelta"));
        await AssertRefused(Collect);

        Server.ChangePlayer(player => player.State<FriendsState>().Friends = [150, 151, 152]);
        await AssertRefused(Stop, new { clickIndex = 0 });
        // Enough friends alone do not reopen the game; the eight hours must pass too.
        Clock.Now += TimeSpan.FromHours(8);
        Assert.Equal("1", Pick(await Post(Stop, new { clickIndex = 0 }), "numberOfFriendsClicked"));
    }

    [Fact]
    public async Task A_friend_who_accepts_while_the_ring_turns_moves_nobody()
    {
        Server.ChangePlayer(player => (player.Level, player.State<FriendsState>().Friends) = (5, [150, 151, 152]));
        var shown = Captains(await Post("tumbo/get_tumbo"));
        Server.ChangePlayer(player => player.State<FriendsState>().Friends.Insert(0, 153));
        // A clickIndex is a place in the ring. If the new friend at the front shifted it, the
        // click would meet another captain than the one shown.
        Assert.Equal(shown, Captains(await Post(Stop, new { clickIndex = 3 })));

        static string[] Captains(JsonNode game) => [.. game["friendsData"]!.AsArray().Select(captain => $"{captain!["guid"]}")];
    }

    [Fact]
    public async Task Only_a_new_tile_costs_and_only_a_cleared_stage_pays()
    {
        await AssertRefused(Dig, new { rowIndex = 0, colIndex = 0 });
        await BeginDig();
        await AssertRefused(Dig, new { rowIndex = 4, colIndex = 0 });
        await AssertRefused(Complete);
        await ClearStage();
        // The finds cover eight tiles, so 15 - 8 leaves 7 spoons; on the cleared stage further
        // digs are answered but cost nothing.
        for (var colIndex = 0; colIndex < 4; colIndex++)
            Assert.Equal("7 8", Pick(await Post(Dig, new { rowIndex = 0, colIndex }), "numberOfSpoons", "numberOfCellsRevealed"));

        Assert.Equal("1 60000", Pick(await Post(Complete), "stageIndex", "readMessagesResult.0.amount"));
        await AssertRefused(Complete);
        Server.ChangePlayer(player => player.State<DigState>().PickAxes = 0);
        await AssertRefused(Dig, new { rowIndex = 0, colIndex = 0 });
    }

    [Fact]
    public async Task The_next_dig_begins_at_a_login_and_pays_a_chest_that_was_left()
    {
        await BeginDig();
        Clock.Now += TimeSpan.FromHours(72) - TimeSpan.FromSeconds(1);
        await ClearStage();
        Clock.Now += TimeSpan.FromSeconds(1);
        await AssertRefused(Dig, new { rowIndex = 0, colIndex = 0 });

        // The login pays the cleared stage and opens a dig with 15 spoons; the 7 left over are not
        // added.
        Assert.Equal("15 85000", Pick(await LogIn(), "digData.numberOfSpoons", "winnings.vexoCoins"));
        await AssertRefused(Complete);

        Clock.Now -= TimeSpan.FromDays(400);
        // A clock set back by 400 days must not keep the dig open that long: its end is again 72
        // hours away.
        Assert.Equal(Clock.Now.AddHours(72), (DateTimeOffset)(await LogIn())["digData"]!["endDate"]!);
    }

    [Fact]
    public async Task Claws_bring_pick_axes_only_while_the_dig_runs()
    {
        await BeginDig();
        Assert.InRange(await PickAxesFromClaws(), 3, 90);
        // No login follows, so the ended dig is not replaced by a new one before the claws are
        // opened.
        Clock.Now += TimeSpan.FromHours(72);
        Assert.Equal(0, await PickAxesFromClaws());
    }

    async Task BeginDig()
    {
        Server.ChangePlayer(player => player.Level = 6);
        await LogIn();
    }

    async Task ClearStage()
    {
        foreach (var (rowIndex, colIndex) in State<DigState>().Site.Finds.SelectMany(find => find.Cells()))
            await Post(Dig, new { rowIndex, colIndex });
    }

    async Task<int> PickAxesFromClaws()
    {
        var before = State<DigState>().PickAxes;
        for (var claws = 0; claws < 30; claws++)
        {
            Server.ChangePlayer(player => (player.Claws, player.State<ClawState>().Paid) = ([1], null));
            await Post("match_three_game/collect_claw");
        }
        return State<DigState>().PickAxes - before;
    }
}
