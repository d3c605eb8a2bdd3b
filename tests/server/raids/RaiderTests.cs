/*
 * Tests the raids that others make on the player. Settle gives a known purse, shields and building
 * levels, then the clock or a move lets raids happen, and the tests read them from the history,
 * the login answer and the pushes. A last test plays boards without the server to measure how
 * often raid packs turn up.
 */
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class RaiderTests : ServerFixture
{
    const long Purse = 100_000;

    protected override bool HasRaids => true;

    string Kinds => string.Join(' ', State<RaiderState>().History.Select(raid => raid.Kind));

    /// <summary>
    /// Kinds stand in the order of the history. Forty days bring no more than three raids, and with
    /// buildings at level 0 only a steal is left.
    /// </summary>
    [Theory]
    [InlineData(2, 2, 0, "")]
    [InlineData(4, 2, 0, "Attacked")]
    [InlineData(9, 2, 1, "Shielded Stolen")]
    [InlineData(24 * 40, 2, 1, "Shielded Stolen Attacked")]
    [InlineData(24, 0, 1, "Stolen")]
    public async Task An_absence_brings_its_raids_once(int hours, int buildingLevel, int shields, string kinds)
    {
        Settle(buildingLevel, shields);
        Clock.Now += TimeSpan.FromHours(hours);
        var user = await LogIn();
        // The second login must add nothing, as the kinds, coins and shields below are checked
        // after both.
        await LogIn();

        Assert.Equal(kinds, Kinds);
        var (history, buildings) = (State<RaiderState>().History, State<VillageState>().Buildings);
        var stolen = history.Sum(raid => raid.Coins);
        Assert.InRange(stolen, 0, Purse / 10);
        Assert.Equal(
            $"{Purse - stolen} {shields - history.Count(raid => raid.Kind == RaidKind.Shielded)} {(kinds == "" ? "true" : "false")}",
            Pick(user, "winnings.vexoCoins", "winnings.shields", "isUserHistoryEmpty"));
        // Each attack must have left one damaged building with the same index and captain, one
        // level lower. Without attacks both sides are empty.
        Assert.Equal(
            history.Where(raid => raid.Kind == RaidKind.Attacked).Select(raid => (raid.Building, raid.Captain, buildingLevel - 1)),
            buildings.Index().Where(at => at.Item.IsDamaged).Select(at => (at.Index, at.Item.Attacker, at.Item.Level)));
        Assert.Empty(TakePushes("add_history_item"));

        await Post("village/get_history");
        Assert.Equal("true", Pick(await LogIn(), "isUserHistoryEmpty"));
    }

    [Fact]
    public async Task A_captain_who_was_hit_strikes_back_after_a_move_that_wins_no_pack()
    {
        Settle(buildingLevel: 1, shields: 2);
        Server.ChangePlayer(player => player.Attacks = 1);
        var captain = Pick(await Post("village/get_random_target_before_attack"), "guid");
        // With its shield taken away, the target is certain to be hit, which is what the captain
        // strikes back for.
        Server.ChangePlayer(player => player.State<AttackState>().Target = player.State<AttackState>().Target! with { HasShield = false });
        await Post("village/attack_random_target", new { buildingIndex = 0 });
        await PlayMatch();
        Clock.Now += TimeSpan.FromHours(1);
        await Post("village/get_village_data");
        await PlayMatch(pack: Chip.Pack(Symbol.FreeMove, 1));
        // Neither the passing hour nor a move that wins a pack brings the strike. The next move
        // does, and the one after it adds no second.
        Assert.Equal("", Kinds);

        var moved = await PlayMatch();
        await PlayMatch();

        var push = Assert.Single(TakePushes("add_history_item"));
        Assert.Equal(
            $"{captain} 1 1 {Pick(moved, "winnings.shieldsUpdateCount")} null null",
            Pick(push, "guid", "type", "winnings.shields", "winnings.shieldsUpdateCount", "winnings.vexoCoins", "winnings.stars"));
    }

    [Fact]
    public void A_raid_pack_is_won_about_every_twelve_moves()
    {
        const int moves = 4000;
        var dealer = Boards.Dealer(new Random(1));
        var board = dealer.Deal();
        var raids = Enumerable.Range(0, moves)
            .Count(_ => dealer.Play(board, dealer.BestMove(board), 1).Pack?.Symbol is Symbol.Attack or Symbol.Steal);
        // The seed makes the count repeatable. The range allows 286 to 400 raids in 4,000 moves.
        Assert.InRange((double)moves / raids, 10, 14);
    }

    /// <summary>
    /// A chance of 1 makes the strike back certain. Content without a raiders part is left as it
    /// is.
    /// </summary>
    protected override void EditContent(string file, JsonObject json) => json["raiders"]?["strikeBackChance"] = 1;

    void Settle(int buildingLevel, int shields) => Server.ChangePlayer(player =>
    {
        player.Coins.Set(Purse);
        player.Shields.Set(shields);
        Array.ForEach(player.State<VillageState>().Buildings, building => building.Level = buildingLevel);
    });
}
