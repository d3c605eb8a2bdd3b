/*
 * Plays the village screen as a player would: each test starts a game in its own Isolated.Run,
 * with OnIsland setting the island, the coins and five building levels, and then taps and reads
 * what is shown. A row of the build panel is named "build0" to "build4", and the building it
 * raises is "building0" to "building4". OpenVillage has to come before taps on either, because it
 * waits until the panel is filled. Network faults are set before the tap whose request they should
 * hit, and AssertCountersAgree closes most of the stories that spend coins.
 */
using Feature.Location;
using Feature.Sales;
using Gemtide.Server;
using Vexo.UI;
using static Gemtide.Testing.PlayedGame;

namespace Gemtide.Play.Tests;

public sealed class BuildTests
{
    const string BuildPath = "village/build";

    [Fact]
    public void Coins_from_the_board_raise_a_building_and_its_star_flies_to_the_counter() => Isolated.Run(() =>
    {
        // The levels 0, 5, 5, 3 and 5 add up to 18, which is the "18 / 25" checked below. With
        // 5,900 coins the badge is still hidden, and the coins from one move are enough to bring
        // it up.
        using var game = Start(OnIsland(1, coins: 5_900, 0, 5, 5, 3, 5));
        game.UntilBoard();
        Assert.Null(game.Shown("village/badge"));
        game.PlayBestMove();
        Assert.Equal("1", game.TextOf("village/badge/label"));

        game.OpenVillage();
        Assert.Contains(Audio.Sounding, sound => sound.Name == "VillageMusic");
        Assert.Equal(("Island #1", "18 / 25"), (game.TextOf("progress/title/label"), game.TextOf("progress/bar/label")));
        game.Tap("building0/marker/BuildMarker/build");
        game.Shows("building0/stage1");
        game.Shows("StarsCollectionEffect");
        // The star is still flying, so the counter must not have moved yet. It reads 1 once the
        // popup below has been closed.
        Assert.Equal(0, game.Counters.Stars);

        // No further tap leads here: the popup follows the build by itself, and it is closed
        // before the counters are compared.
        game.ShowsPopup("OutOfCoinsPopup_ToStore");
        game.Tap("OutOfCoinsPopup_ToStore/panel/close");
        game.AssertCountersAgree();
        Assert.Equal((1, "19 / 25"), (game.Counters.Stars, game.TextOf("progress/bar/label")));
        Assert.Contains(game.Heard, sound => sound.Name == "StarFlyEffect");
        game.LeaveVillage();
        Assert.Null(game.Shown("village/badge"));
        game.PlayBestMove();
    });

    [Fact]
    public void Taps_during_a_build_buy_nothing_and_leave_no_button_stuck() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 100_000, 0, 0, 0, 0, 0));
        game.OpenVillage();
        // The late answer keeps the first build open, so that the next taps fall into the time of
        // waiting.
        game.Network.Next(BuildPath, Faults.Late(1));

        game.Tap("build0/upgrade");
        game.Tap("build1/upgrade");
        game.Tap("Location001/panel/close");
        game.Shows("BuildEffect");
        game.Tap("build2/upgrade");
        game.Shows("building0/stage1");

        // Three build buttons were tapped but one request was sent. The tap on the close button
        // was ignored as well, because the village is still open for the next build.
        Assert.Single(game.Network.To(BuildPath));
        // The same button that was ignored before must work now, which shows that the wait did not
        // leave it locked.
        game.Tap("build1/upgrade");
        game.Shows("building1/stage1");
        game.AssertCountersAgree();
        game.LeaveVillage();
    });

    [Fact]
    public void A_ruin_is_mended_for_half_the_price() => Isolated.Run(() =>
    {
        // Combined delegates run from left to right. OnIsland replaces the whole list of
        // buildings, so the damage to building 4 has to come after it.
        using var game = Start(OnIsland(2, coins: 500_000, 3, 5, 0, 1, 4) + (player => player.State<VillageState>().Damage(4, 104)));
        game.OpenVillage();
        game.Picture("village-ruin");
        game.Find("building4/stage4/Ruin");
        // The price is read before the tap, because the sum at the end checks that exactly the
        // amount on the button was taken, and that a repair earns no star.
        var shown = game.Find("build4").Get<LocationUIBuildButton>()!.GetUpgradeCost();

        game.Tap("build4/repair");

        game.Shows("building4/stage4/Structure");
        game.Find("building4/marker/BuildMarker");
        game.AssertCountersAgree();
        Assert.Equal((500_000 - shown, 0), (game.Counters.Coins, game.Counters.Stars));
    });

    [Fact]
    public void Prices_that_the_coins_no_longer_cover_turn_grey() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 15_000, 0, 0, 0, 0, 0));
        game.OpenVillage();
        string Face(string button) => Path.GetFileName(game.Find(button).Get<Image>()!.Sprite!.Name);
        string[] Faces(string button) => [.. Enumerable.Range(0, 5).Select(i => Face(string.Format(button, i)))];
        // These are patterns for string.Format: Faces puts 0 to 4 in place of {0} and returns the
        // five sprite names in that order.
        const string price = "build{0}/upgrade", marker = "building{0}/marker/BuildMarker/build";
        Assert.All(Faces(price), face => Assert.Equal("ui-button-green", face));
        Assert.All(Faces(marker), face => Assert.Equal("marker-build", face));

        game.Tap("build4/upgrade");
        game.Shows("building4/stage1");

        // 15,000 coins cover each first stage. After building 4 is paid, the rest still covers
        // building 0 but none of the other four, and the panel and the markers must agree on that.
        Assert.Equal(["ui-button-green", .. Enumerable.Repeat("ui-button-grey", 4)], Faces(price));
        Assert.Equal(["marker-build", .. Enumerable.Repeat("marker-too-dear", 4)], Faces(marker));
        game.Picture("village-too-dear");
    });

    [Fact]
    public void A_refused_build_shows_the_island_as_the_server_has_it() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 100_000, 0, 0, 0, 0, 0));
        game.Expect("The building is finished.");
        game.OpenVillage();
        // The level changes on the server alone, so the game still offers building 0 at level 0
        // and its request is refused.
        game.Server.ChangePlayer(player => player.State<VillageState>().Buildings[0].Level = 5);

        game.Tap("build0/upgrade");

        game.Shows("build0/finished");
        // The refused row must return to its resting state and not hang in the animation of a
        // build.
        Assert.Equal("Idle", game.Find("build0").Get<Animator>()!.StateName);
        game.AssertCountersAgree();
        game.LeaveVillage();
        // Building 0 is finished at level 5, which leaves the four others to count on the badge.
        Assert.Equal("4", game.TextOf("village/badge/label"));
    });

    [Fact]
    public void A_repair_whose_answer_is_lost_is_paid_and_shown() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 100_000, 0, 0, 0, 0, 1) + (player => player.State<VillageState>().Damage(4, 104)));
        game.Expect("BuildStructureCommand: Error");
        game.OpenVillage();
        game.Find("building4/stage1/Ruin");
        // Dropped lets the server carry out the request and loses the answer, so the game has to
        // learn of the repair in another way.
        game.Network.Always(BuildPath, Faults.Dropped);

        game.Tap("build4/repair");

        // Building 4 at level 1 is the sole level on this island, so the bar reads "1 / 25" once
        // the repair is known.
        game.Until(() => game.TextOf("progress/bar/label") == "1 / 25", seconds: 60);
        game.Shows("building4/stage1/Structure");
        game.AssertCountersAgree();
    });

    [Fact]
    public void An_island_without_its_buildings_asks_for_them_again() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 0, 3, 0, 0, 0, 0));
        game.Expect("LocationBuildView: Error");
        game.UntilBoard();
        game.Network.Always("get_village_data", Faults.Dropped);
        // OpenVillage would not do here, because it waits for a filled panel, which cannot come
        // while the data is dropped.
        game.Tap("village");
        game.Until(() => game.Errors.Length > 0, seconds: 60);
        game.Pass(20);
        // One notice must stand for the whole outage, even after the further time that has passed.
        Assert.Equal([ConnectionNotice.ConnectionLost], game.Notices);
        game.Network.Heal();
        // Nothing is tapped after the connection heals, so the building can appear only if the
        // game asks again by itself.
        game.Shows("building0/stage3");
    });

    [Fact]
    public void Late_offers_leave_the_way_free_and_do_not_follow_the_player_to_another_place() => Isolated.Run(() =>
    {
        using var game = StartWithOffers(OnIsland(2, coins: 0, 0, 0, 0, 0, 0) + (player => player.Moves.Set(0)), Edits.AtLogin());
        game.Expect("HTTP ERROR");
        game.UntilBoard();

        // A request that is answered with 401 never calls back.
        game.Network.Next("get_sales", Faults.Status(401), Faults.Late(3), Faults.Late(3), Faults.Late(3), Faults.Late(30));
        SwapInVain();
        game.OpenVillage();

        game.Tap("build0/upgrade");
        game.LeaveVillage();
        // The wait of 5 outlasts the delay of 3, so the offer arrives when the player is already
        // back on the board, where it must not open.
        game.Pass(5);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        SwapInVain();
        game.OpenVillage();
        game.Pass(5);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        game.Tap("build0/upgrade");
        game.OpenStore();
        game.CloseBy("stage/close");
        game.Pass(5);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        // A tap also works while the answer to another request is still awaited.
        new GetSalesCommand(SaleTriggerType.loginPopups).Execute();
        game.Tap("build0/upgrade");
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);

        void SwapInVain()
        {
            // The player has no moves, so the swap asks for an offer instead of being played.
            game.Pass(2);
            game.Swap(new(4, 4), new(5, 4));
            game.Pass(1);
        }
    });

    [Fact]
    public void The_boost_lowers_the_prices_while_it_runs() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(1, coins: 0, 0, 0, 0, 0, 0));
        game.Expect("NO ONE handled");
        game.OpenVillage();
        var button = game.Find("build0").Get<LocationUIBuildButton>()!;
        var price = button.GetUpgradeCost();

        game.Server.Run(call => call.Grant(new Prize(Gift.BuildFrenzo, 1, Percent: 25), null, Delivery.Pushed));

        game.Shows("build0/discount");
        // A boost of 25 percent leaves three quarters: a price of 1,000 would become 750. The
        // undiscounted price was read before the grant.
        Assert.Equal((price * 3 / 4, "25"), (button.GetUpgradeCost(), game.TextOf("build0/discount/amount")));
        game.Clock.Advance(TimeSpan.FromMinutes(1));
        game.UntilGone("build0/discount");
        Assert.Equal(price, button.GetUpgradeCost());
    });

    [Fact]
    public void An_island_that_failed_to_come_is_fetched_again_by_the_button() => Isolated.Run(() =>
    {
        // Launch returns before loading is over, so the fault is in place before the island is
        // requested.
        using var game = Launch(OnIsland(2, coins: 0, 0, 0, 0, 0, 0));
        game.Expect("002");
        game.Network.Always("locations_bundles/002", Faults.Status(404));
        game.UntilLoaded();
        game.UntilBoard();
        game.Tap("location/village");
        game.Pass(30);
        Assert.True(game.IsBoardPlayable);

        game.Network.Heal();
        // This tap starts the new download. OpenVillage waits for the island to be downloaded
        // before it taps, so it comes second.
        game.Tap("location/village");

        game.OpenVillage();
        game.Find("Location002");
    });
}
