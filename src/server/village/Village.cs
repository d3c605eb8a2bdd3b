using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Tells the features that a building was built or repaired. If that finishes the island, IslandFinished follows.</summary>
sealed record Built(int Index, bool WasRepair);

/// <summary>Sells building levels for coins. Finishing an island brings prizes, and leads to the next island if there is one.</summary>
sealed class Village(VillageNumbers numbers) : IFeature
{
    const string CouponSource = "villageChest";

    public void Map(FeatureMap map)
    {
        map.State<VillageState>("village");
        map.Command("village/get_village_data", Visit);
        map.Command("village/build", Build);
        map.Hear<LoggingIn>((call, login) => login.User["isLastIslandFinished"] = call.State<VillageState>().IsLastIslandFinished);
        map.Hear<BuildableAsked>((call, asked) => asked.Count = NextPrices(call).Count(price => price <= call.Player.Coins.Total));
    }

    /// <summary>The coins that the rest of the island costs, repairs included.</summary>
    public long CostToFinish(Call call) =>
        call.State<VillageState>().Buildings.Zip(Prices(call), (building, prices) =>
            NextPrice(building, prices) + prices.Skip(building.Level + 1).Sum() ?? 0).Sum();

    /// <summary>Whether the last island is completely built. The player then has nothing to buy with coins until the next raid.</summary>
    public bool IsAllBuilt(Call call) => call.Player.Level == numbers.Islands.Length && call.State<VillageState>().IsWhole;

    static long? NextPrice(Building building, long[] prices) =>
        building.Level < Building.TopLevel ? prices[building.Level] / (building.IsDamaged ? 2 : 1) : null;

    long[][] Prices(Call call)
    {
        var (island, percent) = (Math.Min(call.Player.Level, numbers.Islands.Length), 100 - call.Terms.BuildDiscount);
        return [.. Enumerable.Range(0, VillageState.BuildingCount).Select(building =>
            Enumerable.Range(0, Building.TopLevel).Select(level => numbers.Price(island, building, level) * percent / 100).ToArray())];
    }

    /// <summary>The price of each building's next level; null for a finished building.</summary>
    long?[] NextPrices(Call call) => [.. call.State<VillageState>().Buildings.Zip(Prices(call), NextPrice)];

    JsonObject Describe(Call call) => new()
    {
        ["userLevel"] = call.Player.Level,
        ["buildingCost"] = Wire.List(Prices(call), prices => new JsonObject { ["costByLevel"] = Wire.List(prices, price => price) }),
        ["buildings"] = Wire.List(call.State<VillageState>().Buildings, building => new JsonObject
        {
            ["level"] = building.Level,
            ["isRebuildAvailable"] = building.IsDamaged,
            ["maxLevel"] = building.BestLevel,
            ["attackingUserData"] = building.IsDamaged ? call.Captain(building.Attacker)?.Profile() : null,
        }),
    };

    // The answer includes the player's totals, which the client may not know: the answer to its last request to build may have been lost.
    JsonObject Visit(Call call)
    {
        var (answer, player) = (Describe(call), call.Player);
        answer["isLastIslandFinished"] = call.State<VillageState>().IsLastIslandFinished;
        answer["numberOfAvailableBuildingToBuild"] = call.Buildable;
        answer["winnings"] = new JsonObject
        {
            ["vexoCoins"] = player.Coins.Total,
            ["vexoCoinsUpdateCount"] = player.Coins.UpdateCount,
            ["moves"] = player.Moves.Total,
            ["movesUpdateCount"] = player.Moves.UpdateCount,
            ["shields"] = player.Shields.Total,
            ["shieldsUpdateCount"] = player.Shields.UpdateCount,
            ["stars"] = player.Stars,
        };
        return answer;
    }

    JsonObject Build(Call call)
    {
        var (player, buildings) = (call.Player, call.State<VillageState>().Buildings);
        call.Require(call.Request["userLevel"].Int == player.Level, "That is not the island being built.");
        var index = call.Index("buildingIndex", buildings.Length);
        var price = NextPrices(call)[index] ?? throw new Refusal("The building is finished.");
        call.Require(price <= player.Coins.Total, "Not enough coins.");

        var building = buildings[index];
        var built = new Built(index, building.IsDamaged);
        var isNew = ++building.Level > building.BestLevel;
        (building.IsDamaged, building.Attacker, building.BestLevel) = (false, 0, Math.Max(building.BestLevel, building.Level));
        player.Coins.Add(-price);
        player.Stars += isNew ? 1 : 0;
        call.Tell(built);

        // These totals don't include the prizes for a finished island, which bring newer totals of their own.
        var answer = Describe(call);
        answer["vexoCoins"] = player.Coins.Total;
        answer["vexoCoinsDelta"] = -price;
        answer["vexoCoinsUpdateCount"] = player.Coins.UpdateCount;
        answer["starsData"] = new JsonObject { ["isChanged"] = isNew, ["starsDelta"] = isNew ? 1 : 0, ["stars"] = player.Stars };
        answer["isOutOfCoins"] = NextPrices(call).Min() > player.Coins.Total;
        if (call.State<VillageState>().IsWhole)
            Finish(call, answer);

        answer["level"] = player.LevelRecord();
        answer["maxShields"] = player.MaxShields;
        answer["maxMoves"] = player.MaxMoves;
        answer["numberOfAvailableBuildingToBuild"] = call.Buildable;
        answer["stealType"] = Steals.TypeFor(call);
        return answer;
    }

    void Finish(Call call, JsonObject answer)
    {
        var (village, finished) = (call.State<VillageState>(), call.Player.Level);

        // The last island can be raided and repaired again and again, but is finished only once.
        if (village.IsLastIslandFinished)
            return;

        if (finished < numbers.Islands.Length)
            MoveOn(call, answer);
        else
            answer["isLastIslandFinished"] = village.IsLastIslandFinished = true;
        call.Tell(new IslandFinished(finished));

        var island = numbers.Islands[finished - 1];
        answer["chestRarity"] = (int)island.ChestColour;
        answer["readMessages"] = call.Grant(island.Chest, CouponSource, Delivery.Answered);
    }

    void MoveOn(Call call, JsonObject answer)
    {
        var (player, next) = (call.Player, numbers.Islands[call.Player.Level]);
        answer["isVillageUpgrade"] = true;
        answer["isMaxMovesChanged"] = next.MaxMoves > player.MaxMoves;
        player.Level++;
        player.MaxMoves = Math.Max(player.MaxMoves, next.MaxMoves);
        player.MaxShields = Math.Max(player.MaxShields, next.MaxShields);
        call.State<VillageState>().Buildings = VillageState.Plots();
    }
}
