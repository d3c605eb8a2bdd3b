/*
 * Checks building, repairing and finishing islands, and what coin prizes become when coins have no
 * use. Arrange writes island, coins and building levels into the stored state, Build and Price go
 * through the endpoints, and results are read from the answer and from the stored player. Build
 * has to name the island that the player is on, or it is refused.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class VillageTests : ServerFixture
{
    const string BuildPath = "village/build";

    [Fact]
    public async Task A_build_costs_the_shown_price_and_its_copy_nothing()
    {
        var price = await Price(building: 2, level: 0);
        Server.ChangePlayer(player => player.Coins.Set(price + 5));
        // The price of 1 in the request carries no weight: the shown price is taken and 5 coins
        // remain. Sending the same request object twice makes the second a copy, which gets the
        // same answer.
        var request = Request(new { buildingIndex = 2, userLevel = 1, price = 1 });

        var answer = await Send(BuildPath, request);
        var copy = await Send(BuildPath, request);

        Assert.Equal(
            "5 1 true 1 0 true null",
            Pick(answer, "vexoCoins", "buildings.2.level", "starsData.isChanged", "starsData.stars", "numberOfAvailableBuildingToBuild",
                "isOutOfCoins", "isVillageUpgrade"));
        Assert.Equal(answer.ToJsonString(), copy.ToJsonString());
        Assert.Equal((5, 1), (Server.ReadPlayer().Coins.Total, State<VillageState>().Buildings[2].Level));
    }

    /// <summary>
    /// In row order: an index below the range, one above it, a finished building, another island,
    /// no island, and a building one coin too dear.
    /// </summary>
    [Theory]
    [InlineData(-1, 1)]
    [InlineData(5, 1)]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(1, null)]
    [InlineData(4, 1)]
    public async Task A_build_that_is_not_on_offer_or_too_dear_changes_nothing(int buildingIndex, int? userLevel)
    {
        Arrange(1, coins: await Price(building: 4, level: 0) - 1, 5, 0, 0, 0, 0);

        await AssertRefused(BuildPath, new { buildingIndex, userLevel });
    }

    [Fact]
    public async Task A_repair_costs_half_of_the_lost_level_and_brings_no_star()
    {
        Arrange(1, coins: 1_000_000, 4, 0, 0, 0, 0);
        Server.ChangePlayer(player => player.State<VillageState>().Damage(0, attacker: 103));
        var ruin = (await Post("village/get_village_data"))["buildings"]![0];
        Assert.Equal("3 true 103", Pick(ruin, "level", "isRebuildAvailable", "attackingUserData.guid"));

        var answer = await Build(0, island: 1);

        // Index 3 holds the price of going from level 3 to 4, and half of it is charged. The
        // division drops a remainder towards zero, so a price of 7 would give -3.
        Assert.Equal(
            $"{-await Price(building: 0, level: 3) / 2} 4 false false",
            Pick(answer, "vexoCoinsDelta", "buildings.0.level", "buildings.0.isRebuildAvailable", "starsData.isChanged"));
    }

    [Fact]
    public async Task The_last_build_pays_the_chest_once_and_opens_an_empty_island()
    {
        Arrange(6, coins: 10_000_000, 5, 5, 5, 5, 4);

        var answer = await Build(4, island: 6);

        var player = Server.ReadPlayer();
        // The answer still shows the finished building at level 5, although the stored island is
        // already the new, empty one.
        Assert.Equal(
            $"true 7 5 true {player.MaxMoves} false",
            Pick(answer, "isVillageUpgrade", "level.levelNumber", "buildings.4.level", "isMaxMovesChanged", "maxMoves", "isOutOfCoins"));
        var coins = answer["readMessages"]!.AsArray().Single(message => (int)message!["giftType"]! == (int)Gift.Coins)!;
        // The answer's vexoCoins leaves the chest out, so the message's amount has to be added to
        // reach the stored total. The higher update count marks the message as the later change of
        // coins.
        Assert.Equal(player.Coins.Total, (long)answer["vexoCoins"]! + (long)coins["amount"]!);
        Assert.True((int)coins["vexoCoinsUpdateCount"]! > (int)answer["vexoCoinsUpdateCount"]!);
        Assert.Empty(TakePushes());
        Assert.All(State<VillageState>().Buildings, building => Assert.Equal(0, building.Level));
        await AssertRefused(BuildPath, new { buildingIndex = 4, userLevel = 6 });
    }

    [Fact]
    public async Task The_last_island_stays_when_it_is_finished_and_pays_its_chest_once()
    {
        Arrange(8, coins: 10_000_000, 5, 5, 5, 5, 4);

        var answer = await Build(4, island: 8);

        Assert.Equal("null 8 false 5", Pick(answer, "isVillageUpgrade", "level.levelNumber", "isOutOfCoins", "chestRarity"));
        Assert.NotEmpty(answer["readMessages"]!.AsArray());
        Assert.All(State<VillageState>().Buildings, building => Assert.Equal(5, building.Level));
        // Damage and repair complete the island a second time, and no chest may come with it.
        Server.ChangePlayer(player => player.State<VillageState>().Damage(2, attacker: 103));
        Assert.Null((await Build(2, island: 8))["readMessages"]);
    }

    [Fact]
    public async Task Where_coins_have_nothing_to_buy_they_are_won_as_decks_and_moves()
    {
        Arrange(8, coins: 0, 5, 5, 5, 5, 5);
        var offered = (await Post("vexo_store/get_free_prizes"))["freePrizes"]![0];
        Assert.Equal("4 2", Pick(offered, "availablePrizesData.0.giftType", "availablePrizesData.0.minimumStampsAmount"));
        Assert.Equal("4 1 1", await FreeGift());
        // 5,000 coins become 2 moves and 2,500,000 become 1,250, which fits one move per 2,000
        // coins rounded down; 250,000 becomes a deck instead.
        Assert.Equal("2 2", Fitted(5_000));
        Assert.Equal("4 2 5", Fitted(250_000));
        Assert.Equal("2 1250", Fitted(2_500_000));
        Server.Run(call =>
        {
            var offer = new Offer { Prizes = [new Prize(Gift.ExtraMoves, 5), new Prize(Gift.Coins, 5_000)] };
            // The 2 moves made from 5,000 coins are merged into the 5 already there, giving one
            // prize of 7.
            Assert.Equal([new Prize(Gift.ExtraMoves, 7)], offer.Goods(call));
        });

        // A damaged building gives coins a use again, so the next gift is paid in coins.
        Server.ChangePlayer(player => player.State<VillageState>().Damage(2, attacker: 103));

        Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal("1 60000 null", await FreeGift());

        async Task<string> FreeGift()
        {
            var gift = await Post("vexo_store/collect_free_prizes", new { freePrizeId = 1 });
            return Pick(gift["messages"]![0], "giftType", "amount", "envelopeId");
        }

        string Fitted(long coins)
        {
            Prize? prize = null;
            Server.Run(call => prize = Catalogue.Fit(call, [new Prize(Gift.Coins, coins)])[0]);
            return string.Join(' ', prize!.Show().Select(field => field.Value));
        }
    }

    [Fact]
    public async Task A_move_tells_how_many_buildings_could_be_paid()
    {
        // Buildings at level 5 are finished and do not count, which leaves those at 0, 2 and 4.
        Arrange(1, coins: 10_000_000, 5, 0, 5, 2, 4);

        Assert.Equal("3", Pick(await PlayMatch(), "numberOfAvailableBuildingToBuild"));
    }

    /// <summary>
    /// Replaces the whole building list, so earlier damage is gone too; the position of a level is
    /// the building's index.
    /// </summary>
    void Arrange(int island, long coins, params int[] levels) => Server.ChangePlayer(player =>
    {
        player.Level = island;
        player.Coins.Set(coins);
        player.State<VillageState>().Buildings = [.. levels.Select(level => new Building { Level = level })];
    });

    Task<JsonNode> Build(int buildingIndex, int island) => Post(BuildPath, new { buildingIndex, userLevel = island });

    /// <summary>
    /// Reads the price of the step from level to level + 1 as the server shows it, so the result
    /// depends on the island the player is on at the time.
    /// </summary>
    async Task<long> Price(int building, int level) =>
        (long)(await Post("village/get_village_data"))["buildingCost"]![building]!["costByLevel"]![level]!;
}
