using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Tells the features that the player has attacked a captain.</summary>
sealed record AttackMade(long Captain, bool WasBlocked);

enum TargetKind { Random, Friend, Revenge }

/// <param name="Buildings">The levels of the village's buildings.</param>
/// <param name="Raid">For a revenge, the id of the captain's raid that the player avenges.</param>
sealed record AttackTarget(TargetKind Kind, long Captain, int[] Buildings, bool HasShield, string? Raid = null);

sealed class AttackState
{
    /// <summary>The village that the client was shown last. Only this one can be hit.</summary>
    public AttackTarget? Target { get; set; }
}

/// <summary>
/// Lets the player attack the village of a captain (a made-up player) for coins. A single attack uses up all the attacks that the player
/// has won.
/// </summary>
sealed class Attacks(RaidNumbers numbers, int starsPerIsland) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State<AttackState>("attack");
        map.Command("player/get_friends", call => new() { ["friendsData"] = Wire.List(Friends(call), friend => friend.Profile()) });
        map.Command("village/get_random_target_before_attack", OfferRandom);
        map.Command("village/get_friend_before_attack", OfferFriend);
        map.Command("village/get_history_target_before_attack", OfferRevenge);
        map.Command("village/attack_random_target", call => Attack(call, TargetKind.Random, _ => true));
        map.Command("village/attack_friend_target", call =>
            Attack(call, TargetKind.Friend, at => at.Captain == call.Request["targetGuid"].Long));
        map.Command("village/attack_from_history", call =>
            Attack(call, TargetKind.Revenge, at => at.Raid == call.Request["uniqueId"].Text));
    }

    static IEnumerable<Captain> Friends(Call call) =>
        call.State<FriendsState>().Friends.Select(id => call.Captain(id)).OfType<Captain>();

    // In the tutorial the target must be on the first island, because the client's hint points at a building there.
    JsonObject OfferRandom(Call call) => Offer(call, TargetKind.Random, call.Terms.IsTutorial
        ? call.Captains.MinBy(captain => captain.Stars)! with { Level = 1, Stars = starsPerIsland * 3 / 5 }
        : numbers.DrawNeighbour(call, otherThan: call.State<AttackState>().Target?.Captain));

    JsonObject OfferFriend(Call call) =>
        Offer(call, TargetKind.Friend, Friends(call).FirstOrDefault(friend => friend.Id == call.Request["targetGuid"].Long));

    JsonObject OfferRevenge(Call call)
    {
        var raid = call.State<RaiderState>().History.Find(raid => !raid.IsAvenged && raid.Id == call.Request["uniqueId"].Text);
        return Offer(call, TargetKind.Revenge, call.Captain(raid?.Captain), raid?.Id);
    }

    JsonObject Offer(Call call, TargetKind kind, Captain? captain, string? raid = null)
    {
        call.Require(call.Player.Attacks > 0, "No attack is waiting.");
        call.Require(captain is not null, "This player can't be attacked.");
        var hasShield = !call.Terms.IsTutorial && call.Random.NextDouble() < numbers.Attack.ShieldChance;
        var target = call.State<AttackState>().Target = new AttackTarget(kind, captain.Id, BuildingsOf(captain), hasShield, raid);

        var answer = captain.Profile();
        answer["attacks"] = call.Player.Attacks;
        answer["buildings"] = Wire.List(target.Buildings, level => new JsonObject { ["level"] = level, ["isRebuildAvailable"] = false });
        return answer;
    }

    // The buildings' levels look random, but stay the same until the captain has more stars.
    int[] BuildingsOf(Captain captain)
    {
        var built = Math.Min(1, (double)captain.Stars / starsPerIsland - (captain.Level - 1));
        var taste = new Random((int)captain.Id * captain.Level);
        return [.. Enumerable.Range(0, VillageState.BuildingCount)
            .Select(_ => Math.Clamp((int)(built * Building.TopLevel + taste.NextDouble() * 3), 1, Building.TopLevel))];
    }

    JsonObject Attack(Call call, TargetKind kind, Predicate<AttackTarget> isMeant)
    {
        var (player, state) = (call.Player, call.State<AttackState>());
        var target = state.Target;
        call.Require(player.Attacks > 0, "No attack is waiting.");
        call.Require(target?.Kind == kind && isMeant(target), "This target was not offered.");
        call.Index("buildingIndex", target.Buildings.Length);

        var coins = player.Attacks * CoinsPerBet(call, target);
        player.Coins.Add(coins);
        (player.Attacks, state.Target) = (0, null);
        if (kind == TargetKind.Revenge)
            call.State<RaiderState>().Avenge(target.Captain);
        call.Tell(new AttackMade(target.Captain, target.HasShield));
        var answer = Payout.Of(call, coins);
        answer["isShieldUsed"] = target.HasShield;
        return answer;
    }

    long CoinsPerBet(Call call, AttackTarget target) =>
        call.Terms.IsTutorial ? numbers.Attack.TutorialCoins
        : numbers.Coins(call, target.HasShield ? numbers.Attack.BlockedPercent : call.Random.GetItems(numbers.Attack.HitPercents, 1)[0]);
}
