/*
 * Follows rewards from where they are granted to where the client sees them, either as a push over
 * the socket or in the answer to a request. Rewards wait in the player's outbox while the socket
 * is down, so the tests choose when to call Connect and then read NextPush. The claw tests add
 * repeats and leftovers from earlier sessions. EditContent fixes the prizes, so that the amounts
 * expected don't depend on a draw.
 */
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class RewardTests : ServerFixture
{
    const string ClawPath = "match_three_game/collect_claw";

    [Fact]
    public async Task A_reward_granted_while_the_socket_is_down_arrives_once_when_it_is_back()
    {
        var coins = Server.ReadPlayer().Coins.Total;
        // The amount is larger than a 32-bit integer can hold, and the push must survive a restart
        // before the first connection.
        Server.PushReward(Gift.Coins, 5_000_000_000, "freePrizes");
        await Restart();

        await Connect();

        Assert.Equal(
            $"1 5000000000 {coins + 5_000_000_000} 2 true \"freePrizes\"",
            Pick((await NextPush())[0], "giftType", "amount", "amountAfter", "vexoCoinsUpdateCount", "isSuccess", "couponSource"));
        Server.PushReward(Gift.ExtraMoves, 4, "freePrizes");
        // Single shows that the coins delivered before aren't sent along a second time.
        Assert.Equal("2 4 \"freePrizes\"", Pick(Assert.Single((await NextPush()).AsArray()), "giftType", "amount", "couponSource"));
    }

    [Fact]
    public async Task Shields_above_the_maximum_arrive_as_moves()
    {
        // There is room for one shield, so of the 3 granted one arrives as a shield and 2 arrive
        // as moves.
        Server.ChangePlayer(player => player.Shields.Set(player.MaxShields - 1));
        await Connect();

        Server.PushReward(Gift.Shield, 3);

        Assert.Equal("-1 1 2 2", Pick(await NextPush(), "0.giftType", "0.amount", "1.giftType", "1.amount"));
    }

    [Fact]
    public async Task A_claw_pays_once_and_is_pushed_to_its_popup()
    {
        await Connect();
        // The player now holds two claws, one given here and one won in the match. A repeated
        // request without a match in between must return the first answer and leave the second
        // claw alone.
        Server.ChangePlayer(player => player.Claws.Add(1));
        await PlayMatch(pack: Chip.Pack(Symbol.Claw, 2));

        var first = await Post(ClawPath);
        var copy = await Post(ClawPath);

        Assert.Equal("\"matchThreeTableTop\"", Pick(first, "messages.0.couponSource"));
        Assert.Equal(Pick(first, "messages"), (await NextPush()).ToJsonString());
        Assert.Equal(first.ToJsonString(), copy.ToJsonString());
        Assert.Single(Server.ReadPlayer().Claws);

        await PlayMatch();
        // After another match the second claw is paid, under a new id. After one more there is
        // none left, and the answer says so without an error.
        Assert.NotEqual(Pick(first, "messages.0.id"), Pick(await Post(ClawPath), "messages.0.id"));
        await PlayMatch();
        Assert.Equal("false []", Pick(await Post(ClawPath), "isSuccess", "messages"));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(8, 6)]
    public async Task A_claws_coins_grow_with_the_island(int island, int factor)
    {
        Server.ChangePlayer(player => (player.Level, player.Claws) = (island, [3]));

        // The claw's 3 multiplies the prize of 10,000 coins. On island 8 that is 3 * 10,000 * 6 =
        // 180,000.
        Assert.Equal($"1 {3 * 10_000 * factor}", Pick((await Post(ClawPath))["messages"]![0], "giftType", "amount"));
    }

    [Fact]
    public async Task Where_coins_have_nothing_to_buy_ten_times_a_prize_is_one_big_deck_and_a_party_has_two_gifts_alike()
    {
        // On island 8 with every building at its top level, coins have no use. Both the claw of 10
        // and the wheel's multiplier of 10 make ten times a prize.
        Server.ChangePlayer(player =>
        {
            (player.Level, player.Claws, player.State<WheelState>().PremiumSpins) = (8, [10], 1);
            Array.ForEach(player.State<VillageState>().Buildings, building => building.Level = Building.TopLevel);
        });

        Assert.Equal("4 1 5", Pick((await Post(ClawPath))["messages"]![0], "giftType", "amount", "envelopeId"));
        Assert.Equal("4 1 5", Pick((await Post("rainbow_wheel/spin_wheel"))["readMessagesResult"]![0], "giftType", "amount", "envelopeId"));

        var party = await Post("party_time/collect_party_time_prize", new { collectIndex = 0 });
        // The chosen prize is put back with the two that weren't, and the list is sorted because
        // their order may vary. The coins have turned into a second deck, so two of the three are
        // alike.
        string[] gifts = [.. party["availablePrizeDataNotCollected"]!.AsArray().Append(party["availablePrizeDataCollected"])
            .Select(gift => Pick(gift![0], "giftType", "amount")).Order()];
        Assert.Equal(["2 10", "4 1", "4 1"], gifts);
    }

    [Fact]
    public async Task A_claw_left_from_an_earlier_session_is_paid_by_the_answer_alone()
    {
        // No socket is connected when the claw is won, and the login begins a new session. The
        // answer then carries the prize, and nothing may stay in the outbox to be pushed later.
        await PlayMatch(pack: Chip.Pack(Symbol.Claw, 1));
        Assert.Equal("1", Pick(await LogIn(), "winnings.claw"));

        Assert.NotEmpty((await Post(ClawPath))["messages"]!.AsArray());

        Assert.Empty(Server.ReadPlayer().Outbox);
    }

    /// <summary>
    /// With a single claw prize, equal wedges and sixteen equal multipliers, every draw gives the
    /// same result. Only the first stage of the party is replaced, which is the one the test
    /// collects from.
    /// </summary>
    protected override void EditContent(string file, JsonObject json)
    {
        if (file == "game")
            json["clawPrizes"] = JsonNode.Parse("""[{ "gift": "Coins", "amount": 10000 }]""");
        if (file == "party")
            json["stages"]![0] = JsonNode.Parse("""
                [
                  { "gift": "Coins", "amount": 20000 }, { "gift": "CardDeck", "amount": 1, "deck": "Green" },
                  { "gift": "ExtraMoves", "amount": 10 }
                ]
                """);
        if (file == "wheel")
        {
            foreach (var wedge in json["wedges"]!.AsArray())
                (wedge!["gift"], wedge["amount"]) = ("Coins", 10_000);
            json["multipliers"] = new JsonArray([.. Enumerable.Repeat(10, 16).Select(factor => (JsonNode)factor)]);
        }
    }
}
