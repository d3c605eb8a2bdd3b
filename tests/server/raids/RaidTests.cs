/*
 * Tests attacks and steals from the player's side. A raid takes two requests: the first shows a
 * target or draws a result, which the server remembers, and the second carries it out and is paid.
 * The tests set up the player directly through ChangePlayer or win packs with PlayMatch, then
 * check that the two requests fit together, that nothing is paid twice and that the payout equals
 * what was shown.
 */
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class RaidTests : ServerFixture
{
    const string RandomTarget = "village/get_random_target_before_attack";
    const string FriendTarget = "village/get_friend_before_attack";
    const string RevengeTarget = "village/get_history_target_before_attack";
    const string AttackRandom = "village/attack_random_target";
    const string AttackFriend = "village/attack_friend_target";
    const string AttackRevenge = "village/attack_from_history";
    const string StealTarget = "village/get_target_before_steal";
    const string Steal = "village/steal";

    long Coins => Server.ReadPlayer().Coins.Total;

    [Theory]
    [InlineData(Symbol.Attack, RandomTarget, AttackRandom, "attacks")]
    [InlineData(Symbol.Steal, StealTarget, Steal, "steal")]
    public async Task The_waiting_packs_make_one_bet_that_is_paid_once(Symbol kind, string offer, string raid, string bet)
    {
        var building = new { buildingIndex = 2 };
        await AssertRefused(offer);
        await PlayMatch(pack: Chip.Pack(kind, 2));
        await PlayMatch(pack: Chip.Pack(kind, 5));
        await AssertRefused(raid, building);
        // The raid was refused just before because no target had been asked for. The two packs add
        // up: 2 + 5 = 7.
        Assert.Equal("7", Pick(await Post(offer), bet));
        var before = Coins;

        var request = Request(building);
        var paid = await Send(raid, request);
        // The very same request sent twice gets the same answer, and the coin check below shows
        // that it was paid once. A new request for the same building is refused, as the bet is
        // used up.
        Assert.Equal(paid.ToJsonString(), (await Send(raid, request)).ToJsonString());
        await AssertRefused(raid, building);
        await AssertRefused(offer);

        var won = (long)paid["vexoCoinsDelta"]!;
        Assert.True(won > 0 && won % 7 == 0);
        Assert.Equal((before + won, before + won), (Coins, (long)paid["vexoCoins"]!));
        Assert.Equal("0 0", Pick(await LogIn(), "winnings.attack", "winnings.steal"));
    }

    [Fact]
    public async Task Whoever_asks_for_another_random_village_never_gets_the_same()
    {
        Server.ChangePlayer(player => player.Attacks = 1);
        var shown = "";
        // Arguments are evaluated from left to right, so the first is the previous village and the
        // second stores the new one. A single attack is enough for all draws, because asking
        // spends none.
        for (var draw = 0; draw < 200; draw++)
            Assert.NotEqual(shown, shown = Pick(await Post(RandomTarget), "guid"));
    }

    [Fact]
    public async Task Only_the_village_that_was_shown_last_can_be_hit()
    {
        Server.ChangePlayer(player =>
        {
            (player.Attacks, player.State<FriendsState>().Friends) = (1, [105, 106]);
            // The newest raid stands last here, while get_history answers with the newest first,
            // hence c, b, a at the end.
            player.State<RaiderState>().History =
            [
                new("a", 110, default, RaidKind.Attacked),
                new("b", 110, default, RaidKind.Stolen),
                new("c", 111, default, RaidKind.Shielded),
            ];
        });
        Assert.Equal("105 106", Pick(await Post("player/get_friends"), "friendsData.0.guid", "friendsData.1.guid"));
        await AssertRefused(FriendTarget, new { targetGuid = 107 });
        await AssertRefused(RevengeTarget, new { uniqueId = "forged" });

        Assert.Equal("105", Pick(await Post(FriendTarget, new { targetGuid = 105 }), "guid"));
        // Another friend, a building past the last index of 4 and another kind of attack are each
        // refused. None of them uses up the player's only attack, which the revenge below still
        // needs.
        await AssertRefused(AttackFriend, new { buildingIndex = 0, targetGuid = 106 });
        await AssertRefused(AttackFriend, new { buildingIndex = 5, targetGuid = 105 });
        await AssertRefused(AttackRandom, new { buildingIndex = 0 });

        // Showing the revenge target replaces the friend's, so the friend can no longer be hit.
        Assert.Equal("110", Pick(await Post(RevengeTarget, new { uniqueId = "a" }), "guid"));
        await AssertRefused(AttackFriend, new { buildingIndex = 0, targetGuid = 105 });
        await AssertRefused(AttackRevenge, new { buildingIndex = 0, uniqueId = "c" });
        Assert.Null((await Post(AttackRevenge, new { buildingIndex = 0, uniqueId = "a" }))["error"]);

        Server.ChangePlayer(player => player.Attacks = 1);
        // Raids a and b both came from 110, so avenging a settles b as well. The attack was given
        // back first, so that the refusal can't come from having none.
        await AssertRefused(RevengeTarget, new { uniqueId = "b" });
        Assert.Equal(["c"], await Raids("village/get_history_before_attack"));
        Assert.Equal(["c", "b", "a"], await Raids("village/get_history"));

        async Task<IEnumerable<string?>> Raids(string path) =>
            (await Post(path))["userHistory"]!.AsArray().Select(raid => (string?)raid!["uniqueId"]);
    }

    [Fact]
    public async Task Every_target_has_buildings_to_hit_and_a_shield_lessens_the_gain()
    {
        List<(bool IsBlocked, long Coins)> shots = [];
        // These are 40 rounds from 0 to 234 stars. As 6 leaves a remainder of 1, stars % 5 goes
        // through all five buildings in turn.
        for (var stars = 0; stars < 240; stars += 6)
        {
            Clock.Now += TimeSpan.FromHours(12);
            Server.ChangePlayer(player => (player.Attacks, player.Stars) = (1, stars));
            var target = await Post(RandomTarget);
            Assert.InRange((int)target["level"]!["levelNumber"]!, 1, 8);
            Assert.Equal(5, target["buildings"]!.AsArray().Count(building => (int)building!["level"]! is >= 1 and <= 5));
            var paid = await Post(AttackRandom, new { buildingIndex = stars % 5 });
            shots.Add(((bool)paid["isShieldUsed"]!, (long)paid["vexoCoinsDelta"]!));
        }

        var gains = shots.ToLookup(shot => shot.IsBlocked, shot => shot.Coins);
        // The best shielded gain must be above 0 and below the worst open one. Both kinds have to
        // occur in the rounds, since Max and Min throw on an empty group.
        Assert.InRange(gains[true].Max(), 1, gains[false].Min() - 1);
    }

    [Theory]
    [InlineData(1, "0")]
    [InlineData(5, "1")]
    public async Task A_steal_is_drawn_once_and_pays_what_it_shows(int level, string stealType)
    {
        Server.ChangePlayer(player => player.Level = level);
        Assert.Equal(stealType, Pick(await LogIn(), "stealType"));
        for (var round = 0; round < 25; round++)
        {
            Server.ChangePlayer(player => player.Steals = 3);
            var result = (await Post(StealTarget))["stealResult"]!;
            // The result drawn before the restart must be the one shown after it.
            if (round == 0)
                await Restart();
            Assert.Equal(result.ToJsonString(), Pick(await Post(StealTarget), "stealResult"));
            var shown = level == 1 ? FoundOnBeach(result) : WonInVault(result);
            Assert.Equal($"{shown} 3", Pick(await Post(Steal), "vexoCoinsDelta", "multiplier"));
        }

        static long FoundOnBeach(JsonNode result)
        {
            // Rewards of 10, 20 and 30 need a totalTarget of 30, the largest, but pay their sum of
            // 60.
            long[] rewards = [.. result["targets"]!.AsArray().Select(target => (long)target!["totalWin"]!)];
            Assert.Equal((3, (long)result["totalTarget"]!), (rewards.Length, rewards.Max()));
            return rewards.Sum();
        }

        static long WonInVault(JsonNode result)
        {
            int[] picks = [.. result["targets"]!.AsArray().Select(target => (int)target!["target"]!)];
            // The last pick has to be the one that completes three of a kind. Picks 0, 1, 0, 2, 0
            // pass: before the last, no prize has come more than twice, and prize 0 then pays
            // totalWinOptions[0].
            Assert.All(picks[..^1].CountBy(prize => prize), prize => Assert.InRange(prize.Value, 1, 2));
            Assert.Equal((3, (int)result["winTarget"]!), (picks.Count(prize => prize == picks[^1]), picks[^1]));
            return (long)result["totalWinOptions"]![picks[^1]]!;
        }
    }

    [Fact]
    public async Task A_steal_that_waits_while_the_vault_opens_becomes_a_vaults()
    {
        Server.ChangePlayer(player => player.Steals = 1);
        await Post(StealTarget);
        // The waiting steal was drawn before the vault opened. Asking again at level 5 must give a
        // result in the vault's form, with its three options.
        Server.ChangePlayer(player => player.Level = 5);
        Assert.Equal(3, (await Post(StealTarget))["stealResult"]!["totalWinOptions"]!.AsArray().Count);
    }
}
