/*
 * Plays raids on other captains' villages, from the card pack that starts them to the coins that
 * come home. WinPack opens the way, Shoot fires at a building by its index, and CollectRaid ends
 * the raid and returns the coins won. The tests compare what the screen shows with the server's
 * player and its AttackState, and they watch sounds and requests, because a raid must have one
 * target, one shot and the right music.
 */
using System.Text.RegularExpressions;
using Feature.Location;
using Gemtide.Server;

namespace Gemtide.Play.Tests;

public sealed class AttackTests
{
    /// <summary>
    /// The least number of seconds that must pass between the sounds AirplaneIn and AirplaneOut.
    /// </summary>
    const float BoatComesIn = 1.05f;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_card_pack_leads_to_one_shot_that_ruins_the_building_unless_a_shield_blocks_it(bool hasShield) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Stars = 60);
        game.WinPack('A', 5);
        game.Shows("pack/card");
        // A tap skips the show of the pack, so the journey is due after 0.1 seconds. Without it
        // 2.5 seconds are allowed.
        if (hasShield)
            game.Tap(Screen.Size / 2);
        game.Shows("journey", hasShield ? 0.1f : 2.5f);
        game.Shows("ship");
        // The shield is changed on the server after the target is chosen and before the shot, so
        // the outcome must come from the server's answer.
        game.Server.ChangePlayer(player => player.State<AttackState>().Target = Target(game) with { HasShield = hasShield });
        // Both values are read before the shot, as the shot changes them.
        var (coins, level) = (game.Server.ReadPlayer().Coins.Total, Target(game).Buildings[3]);
        Assert.Equal("5", game.TextOf("header/bet/value"));

        game.Shoot(3);
        // A second building is tapped after the shot. It must have no effect, since a raid has a
        // single shot.
        game.Tap(game.PixelOf(game.Find("building2")));
        game.Shows(hasShield ? "shield/scene" : "building3/stage" + level + "/Ruin");
        game.Pass(1);
        game.Picture(hasShield ? "attack-blocked" : "attack-hit");
        game.Shows(hasShield ? "panel/blocked" : "panel/scene/hit");
        Assert.Equal(hasShield ? level : level - 1, game.Find("building3").Get<StructureBase>()!.StructureLevel);
        Assert.Equal(["AttackSequenceMusic"], game.Music);
        var won = game.Server.ReadPlayer().Coins.Total - coins;
        // The sum is first shown for a bet of 1. With a bet of 5, a win of 50,000 on the server
        // reads 10,000 here.
        Assert.Equal($"{won / 5:N0}", game.TextOf("sum/coins"));

        Assert.Equal(won, game.CollectRaid());
        Assert.True(game.TimeOf("AirplaneOut") >= game.TimeOf("AirplaneIn") + BoatComesIn);
        AssertCoinsRingAsTheyLand(game);
        game.AssertCountersAgree();
        Assert.Equal(["GemtideMainTheme"], game.Music);
        Assert.Single(game.Network.To("attack_random_target"));
        game.PlayBestMove();
    });

    [Theory]
    [InlineData("revenge", "attack_from_history", 0)]
    [InlineData("friends", "attack_friend_target", 3)]
    public void Another_target_is_picked_once_and_keeps_its_island_and_music(string tab, string path, int delay) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            (player.Attacks, player.State<FriendsState>().Friends) = (2, [104, 103]);
            // Twelve raids by eleven captains: 102 appears twice and must get one row.
            player.State<RaiderState>().History = [.. ((long[])[.. Enumerable.Range(120, 9), 102, 103, 102])
                .Select((captain, index) => new Raid($"{index}", captain, default, RaidKind.Attacked))];
        });

        // All targets are on island 2, so all raids use the same downloaded bundle. The view of the first raid must not unload it when the
        // second raid opens.
        var onIsland2 = Faults.Changed(text => Regex.Replace(text, "\"levelNumber\":.", "\"levelNumber\":2"));
        game.Network.Always("_before_attack", onIsland2);
        game.Relogin();
        game.TapWhenReady("header/friends");
        game.Shows("panel/friends");
        game.TapWhenReady("header/revenge");
        game.TapWhenReady("AttackListPopup/panel/close");
        game.TapWhenReady($"header/{tab}");
        game.Shows($"{tab}/view/rows/TargetRow");
        game.Pass(2);
        game.Picture($"attack-{tab}");
        Assert.Null(game.Shown($"{tab}/empty"));
        var rows = game.Find($"{tab}/view/rows").GetAllInChildren<AttackUserItem>().ToArray();
        // The captain who is already the target gets no row of his own. The -1 equals no captain,
        // so it always counts as one more row in the revenge list.
        var others = tab == "revenge" ? [.. Enumerable.Range(120, 9), 102, 103, -1] : (long[])[104, 103];
        Assert.Equal(others.Count(captain => captain != Target(game).Captain), rows.Length);

        var first = game.Raid;
        // Cleared so that the check below notices if the music is started again instead of playing
        // on.
        game.Heard.Clear();
        // This fault takes the place of the lasting one for one request, so it has to change the
        // island itself as well as add the delay.
        game.Network.Next("_before_attack", (ask, timeOut) => Faults.Late(delay)(() => onIsland2(ask, timeOut), timeOut));
        var name = rows[1].Transform.Find("name")!.Get<Label>()!.Text;
        game.Tap(game.PixelOf(rows[1].Transform.Find("action")!.Object));
        // The second tap comes while the first choice is still under way. The name and the single
        // request checked below show that the first one counts.
        game.Tap(game.PixelOf(rows[0].Transform.Find("action")!.Object));
        game.Until(() => game.Raid != first);
        game.Shoot(0);
        Assert.Equal(name, game.TextOf("header/name"));
        // The land would have lost its sprite if closing the first raid's view had unloaded the
        // shared bundle.
        Assert.True(game.Find("Location002/zoom/island/land").Get<Image>()!.Sprite);
        Assert.True(game.Find("header/avatar/face").Get<Image>()!.Sprite);
        Assert.Equal(["AttackSequenceMusic"], game.Music);
        Assert.DoesNotContain(game.Heard, sound => sound.Name is "AttackSequenceMusic" or "GemtideMainTheme");

        game.CollectRaid();
        game.AssertCountersAgree();
        Assert.Single(game.Network.To(path));
    });

    [Fact]
    public void The_guide_fills_the_lists_of_a_newcomer_who_can_still_attack_anybody() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.WinPack('A');
        foreach (var tab in (string[])["friends", "revenge"])
        {
            game.TapWhenReady($"header/{tab}");
            game.Shows($"{tab}/empty/guide");
            game.Pass(0.3f);
            game.Picture($"attack-no-{tab}");
        }

        // The lookup is the check itself: even without any history there is a row for a random
        // target.
        game.Find("revenge/view/rows/RandomTargetRow");
    });

    [Fact]
    public void After_a_raid_the_village_has_its_music_again_and_its_badge_counts_the_new_coins() => Isolated.Run(() =>
    {
        // With no coins at the start, whatever the badge counts at the end was paid for by the
        // raid.
        using var game = PlayedGame.Start(player => player.Coins.Set(0));
        // The late answer gives the player time to enter the village, so the raid starts from
        // there and has to return there.
        game.Network.Next("/move", Faults.Late(3));
        game.WinPack('A', 20);
        game.Tap("counters/menu");
        game.TapWhenReady("to-village");

        game.Shoot(1);
        game.CollectRaid();
        game.Pass(3);

        Assert.Equal(["VillageMusic"], game.Music);
        game.LeaveVillage();
        Assert.Equal("5", game.TextOf("village/badge/label"));
    });

    [Fact]
    public void A_raid_whose_answer_counts_no_buildings_leaves_the_villages_badge_alone() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(1_000_000));
        game.WinPack('A', 20);
        // Renaming the field makes the answer lack it. A missing count must not be taken for zero,
        // so the badge keeps its 5.
        game.Network.Always("target", Faults.Replaced(("numberOfAvailableBuildingToBuild", "unknown")));

        game.Shoot(1);
        game.CollectRaid();
        game.Pass(1);

        Assert.Equal("5", game.TextOf("village/badge/label"));
    });

    /// <summary>
    /// Call this right after collecting, while the coins are still in flight. The counter must be
    /// behind shortly after the first coin lands and equal to the server's balance a second later.
    /// </summary>
    static void AssertCoinsRingAsTheyLand(PlayedGame game)
    {
        var balance = game.Server.ReadPlayer().Coins.Total;
        game.Until(() => game.Heard.Exists(sound => sound.Name == "CoinsLandEffect"), 3);
        game.Pass(0.2f);
        Assert.NotEqual(balance, game.Counters.Coins);
        game.Pass(1);
        Assert.Equal(balance, game.Counters.Coins);

        var pitches = game.Heard.Where(sound => sound.Name == "CoinsLandEffect").Select(sound => sound.Pitch).ToList();
        Assert.InRange(pitches.Distinct().Count(), 4, 6);
        // Pitches may repeat but never fall: 1, 1, 1.1 passes and 1.1, 1 does not.
        Assert.Equal(pitches.Order(), pitches);
    }

    /// <summary>
    /// Looks the target up anew at each call, so it reflects the latest change. It needs a raid
    /// that has already been given a target.
    /// </summary>
    static AttackTarget Target(PlayedGame game) => game.State<AttackState>().Target!;
}
