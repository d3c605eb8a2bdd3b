/*
 * Follows the way from the last build of an island through the celebration, the chest and the map
 * to the next island, and breaks it at different points by lost answers, missing bundles, a
 * relogin or a closed village. BeforeLastBuild opens island 1 one level short of completion,
 * BuildLast finishes it, and AssertArrived checks that island 2 is reached and usable. Island 8
 * has no successor, so its tests end with WatchLastDecks instead. Where the game misses the
 * completion, the tests count Loadings: 1 is the start, and 2 means that the game has loaded
 * itself again.
 */
using Feature.FrenzoFeatures;
using Feature.Location;
using Feature.Location.Progression;
using Gemtide.Server;
using Vexo.UI;
using static Gemtide.Testing.PlayedGame;

namespace Gemtide.Play.Tests;

public sealed class CompletionTests
{
    const string Chest = PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP;
    const string Map = PopupsNames.LOCATIONS_PROGRESSION_POPUP;

    [Fact]
    public void The_last_build_leads_by_chest_and_map_to_the_next_island() => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        List<string?> announced = [];
        // Notes which popup is open at the moment of the event, or null if there is none. The list
        // at the end thus proves both that the event came once and that the map was already open.
        VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent += () => announced.Add(PopupManager.Instance.CurrentPopup?.popupName);

        BuildLast(game);
        Assert.Equal(("1.", "Palm Cove"), (game.TextOf("crest/number"), game.TextOf("completed/panel/name")));
        game.Picture("village-completed");
        game.Tap("continue");
        game.ShowsPopup(Chest);
        game.Pass(4);
        // The prizes are counted before they are collected, after a pause that lets the chest
        // open.
        Assert.Equal(2, game.Find("prizes").Transform.ChildCount);
        game.Tap("collect");
        game.ShowsPopup(Map);
        // The map has no close button on this way, although it has one when the player opens it
        // from the village. The player is led on and cannot stop halfway.
        Assert.Null(game.Shown("stage/close"));

        AssertArrived(game);
        Assert.Equal([Map], announced);
    });

    [Fact]
    public void A_raid_that_ends_during_the_celebration_leaves_no_counters_over_it() => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        game.Server.ChangePlayer(player => player.Attacks = 1);
        game.Tap("build4/upgrade");
        // The raid is requested between the last build and its celebration, so that both are under
        // way at the same time.
        new ShowAttackVillagePopupCommand().WithAutoShowPopup().Execute();
        game.Shows("continue");
        game.Until(() => game.Raid != null);
        game.Pass(2);

        game.Raid!.DestroyPopup();
        game.Pass(1.5f);

        // The end of a raid must not bring the counters back while the celebration still hides
        // them, so their alpha stays 0.
        Assert.Equal(0, game.Find("hud/counters").Get<CanvasGroup>()!.Alpha);
    });

    [Fact]
    public void A_boost_from_a_chest_runs_on_the_next_island() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(6, coins: 10_000_000, 5, 5, 5, 5, 4));
        game.OpenVillage();
        BuildLast(game);
        game.Tap("continue");
        game.ShowsPopup(Chest);
        game.Pass(6);
        game.Picture("village-chest-with-boost");

        game.Tap("collect");

        // Collecting the chest starts the boost with some delay, as the journey to the next island
        // lies between, so the wait is long.
        game.Until(() => FrenzoService.Instance.IsFrenzoActive(FrenzoType.CoinsFrenzo), seconds: 60);
    });

    [Theory]
    [InlineData("chest_opening_experience")]
    [InlineData("locations_progression_view")]
    [InlineData("locations_bundles/002")]
    public void A_missing_bundle_costs_neither_the_prizes_nor_the_way_on(string bundle) => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild(missing: bundle);
        game.Expect("Failed downloading", "OnFailedDownloading", "GetPopupCommand: Command failed!", "Error loading location ID -> 002!");
        BuildLast(game);

        game.Tap("continue");
        // Without its bundle the chest cannot be shown, so there is nothing to collect and the way
        // leads straight on. With one of the other bundles missing, the chest still has to be
        // emptied.
        if (!bundle.StartsWith("chest"))
        {
            game.ShowsPopup(Chest);
            game.Pass(4);
            game.Tap("collect");
        }

        AssertArrived(game);
    });

    [Fact]
    public void A_next_island_that_is_slow_to_come_is_announced() => Isolated.Run(() =>
    {
        // The bundle of island 2 comes late instead of failing, so the game has to fill the time
        // until then.
        using var game = BeforeLastBuild("locations_bundles/002", Faults.Late(60));
        BuildLast(game);
        game.Tap("continue");
        game.ShowsPopup(Chest);
        game.Pass(4);
        game.Tap("collect");

        // The lookout stands in while the island is loading. AssertArrived later checks that it
        // has gone.
        game.Shows("view/lookout");
        AssertArrived(game);
    });

    [Theory]
    [InlineData("BuildEffect")]
    [InlineData("continue")]
    [InlineData("collect")]
    public void A_relogin_after_the_last_build_still_leads_to_the_new_island(string moment) => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        game.Tap("build4/upgrade");
        // "BuildEffect" and "continue" appear after the build without help, but "collect" appears
        // only once the celebration has been left.
        if (moment == "collect")
        {
            game.Pass(2);
            game.Tap("continue");
        }

        game.Shows(moment);
        game.Relogin();
        game.Pass(5);

        // Nothing of the interrupted celebration may be left over after the relogin, or it would
        // block the move that follows.
        Assert.False(PopupManager.IsAnyPopupInQueue());
        game.PlayBestMove();
        game.OpenVillage();
        AssertArrived(game);
    });

    [Fact]
    public void Closing_the_village_before_the_chest_loses_neither_the_chest_nor_the_counters() => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        BuildLast(game);

        LocationController.Instance.HideLocationView();

        // The chest was not opened by the player, yet the coins must still fly to the counter and
        // be counted.
        game.Shows("CoinsCollectionEffect");
        game.AssertCountersAgree();
        game.OpenVillage();
        AssertArrived(game);
    });

    [Fact]
    public void A_completion_whose_answer_was_lost_is_found_out() => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        game.Expect("BuildStructureCommand: Error");
        game.Network.Always("village/build", Faults.Dropped);

        game.Tap("build4/upgrade");

        // The lost answer is made good by loading the game again: the start was the first loading,
        // this is the second.
        game.Until(() => game.Loadings == 2, seconds: 60);
        game.UntilLoaded();
        game.OpenVillage();
        AssertArrived(game);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void An_island_that_was_finished_on_a_broken_connection_counts_as_finished_later(int island) => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(island, coins: 10_000_000, 5, 5, 5, 5, 4));
        BuildLastUnheard(game);
        LocationController.Instance.HideLocationView();
        game.OpenStore();

        game.Network.Heal();
        game.Pass(60);
        // The connection has been back for a while, but the store is open. The game must not load
        // itself again under the player, so it waits until the store is closed.
        Assert.Equal(1, game.Loadings);
        game.Tap("stage/close");
        if (island == 8)
            WatchLastDecks(game);

        game.Until(() => game.Loadings == 2);
        game.UntilBoard();
        var user = DataLayer.Instance.UserData!;
        // Island 1 leads to level 2 and is not the last one. Island 8 stays at Min(9, 8) = 8 and
        // is marked as finished instead.
        Assert.Equal((Math.Min(island + 1, 8), island == 8), (user.level.levelNumber, user.isLastIslandFinished));
        game.Pass(60);
        game.Picture($"village-left-{island}");
        // A second long wait shows that the game does not go on loading itself again and again.
        Assert.Equal(2, game.Loadings);
    });

    [Fact]
    public void A_connection_that_breaks_during_the_very_last_build_costs_no_chest() => Isolated.Run(() =>
    {
        // The offer at login shows up again after the second loading, so it has to be closed
        // before the decks can be watched.
        using var game = Start(OnIsland(8, coins: 10_000_000, 5, 5, 5, 5, 4), server: Edits.Server(Edits.AtLogin("WinFrenzo")));
        BuildLastUnheard(game);
        Assert.Single(game.Notices, ConnectionNotice.ConnectionLost);

        game.Network.Heal();

        game.Until(() => game.Loadings == 2);
        game.ShowsPopup("WinFrenzoPopup");
        game.Tap("WinFrenzoPopup/panel/close");
        WatchLastDecks(game);
        game.AssertCountersAgree();
        game.OpenVillage();
        game.Pass(2);
        // The prize on the bar belongs to an unfinished island. If it were still there, the game
        // would have forgotten the completion.
        Assert.Null(game.Shown("bar/prize"));
        Assert.Equal(2, game.Loadings);
    });

    [Fact]
    public void Closing_the_village_during_the_very_last_build_costs_no_chest() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(8, coins: 10_000_000, 5, 5, 5, 5, 4));
        game.DownloadAll();
        game.OpenVillage();
        // The answer is held back so that the village is closed before the completion is known.
        game.Network.Next("village/build", Faults.Late(1));
        game.Tap("build4/upgrade");

        LocationController.Instance.HideLocationView();

        WatchLastDecks(game);
        game.ShowsPopup(PopupsNames.RAINBOW_WHEEL_POPUP);
        game.CloseBy("stage/close");
        game.AssertCountersAgree();
    });

    [Fact]
    public void The_new_board_rests_under_the_finished_island() => Isolated.Run(() =>
    {
        using var game = BeforeLastBuild();
        BuildLast(game);
        game.Pass(60);

        // Looks through up to 600 steps for one that allocates nothing on this thread. One such
        // step is enough to show that the board has come to rest, while some of the others may
        // still allocate.
        Assert.Contains(Enumerable.Range(0, 600), _ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
    });

    [Fact]
    public void The_last_island_is_celebrated_once_and_stays() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(8, coins: 10_000_000, 5, 5, 5, 5, 4));
        game.OpenVillage();
        game.Pass(1);
        game.Picture("village-last-island");
        Assert.NotNull(game.Shown("bar/prize"));
        game.Tap("build4/upgrade");
        // The store is opened while the last build is running, so the celebration must still be
        // there after it is closed.
        game.OpenStore();
        game.CloseBy("stage/close");
        Assert.Equal("8.", game.TextOf("crest/number"));
        Assert.NotNull(game.Shown("panel/coins"));
        game.Picture("village-all-completed");
        game.Tap("continue");
        game.ShowsPopup(Chest);
        game.Pass(4);
        game.Picture("village-last-chest");
        game.Tap("chest/collect");
        WatchLastDecks(game);
        game.ShowsPopup(PopupsNames.RAINBOW_WHEEL_POPUP);
        game.Pass(1);
        game.Picture("wheel-without-coins");
        game.CloseBy("stage/close");
        game.Pass(1);
        Assert.Equal(1, game.Find("hud/counters").Get<CanvasGroup>()!.Alpha);
        Assert.Null(game.Shown("bar/prize"));

        game.Tap("LocationsProgression");
        game.ShowsPopup(Map);
        game.Pass(1);
        // All the stops, with the last island among them, must be completed, and none may be left
        // in progress.
        Assert.All(
            game.Find("view/locations").GetAllInChildren<LocationProgressionContainer>(),
            stop => Assert.Equal("Completed", stop.Get<Animator>()!.StateName));
        game.CloseBy("stage/close");
        game.LeaveVillage();

        // A finished island can still be damaged. Its repair must lead back to the finished row
        // and not to a second celebration.
        game.Server.ChangePlayer(player => player.State<VillageState>().Damage(4, 104));
        game.OpenVillage();
        game.Tap("build4/repair");
        game.Shows("build4/finished");
        game.LeaveVillage();
        game.AssertCountersAgree();
    });

    [Fact]
    public void The_map_scrolls_to_the_last_island_and_shows_what_opens_where() => Isolated.Run(() =>
    {
        using var game = Start(OnIsland(3, coins: 0, 0, 0, 0, 0, 0));
        game.OpenVillage();
        game.Tap("LocationsProgression");
        game.ShowsPopup(Map);
        game.Pass(3);
        game.Picture("village-map");

        for (var turn = 0; turn < 12; turn++)
        {
            game.Wheel($"{Map}/view", -5);
            game.Pass(0.3f);
        }

        var stops = game.Find("view/locations").GetAllInChildren<LocationProgressionContainer>();
        // The player is on island 3, so two islands lie behind and five ahead: 2 + 1 + 5 = 8
        // stops.
        Assert.Equal(
            ["Completed", "Completed", "InProgress", .. Enumerable.Repeat("Locked", 5)],
            stops.Select(stop => stop.Get<Animator>()!.StateName));
        // Stops are counted from 0, so this is island 3.
        Assert.NotNull(stops[2].Transform.Find("album(Clone)"));
        game.Until(() => game.Shown("place/loader") == null);
        game.CloseBy("stage/close");
        game.LeaveVillage();
    });

    /// <summary>
    /// Returns with the village open and 24 of 25 levels built. The fault is set between Launch and
    /// UntilLoaded, because bundles may be fetched during loading. It applies only if a path is
    /// given, and is a 404 unless the caller names another.
    /// </summary>
    static PlayedGame BeforeLastBuild(string? missing = null, Fault? fault = null)
    {
        var game = Launch(OnIsland(1, coins: 100_000, 5, 5, 5, 5, 4));
        if (missing != null)
            game.Network.Always(missing, fault ?? Faults.Status(404));
        game.UntilLoaded();
        game.OpenVillage();
        return game;
    }

    /// <summary>Lets the server finish the last building without the game learning of it. The connection stays broken afterwards.</summary>
    static void BuildLastUnheard(PlayedGame game)
    {
        game.Expect("BuildStructureCommand: Error", "LocationBuildView: Error");
        game.OpenVillage();
        game.Network.Always("village/build", Faults.Dropped);
        // Refusing this request too keeps the game from reading the finished building from the
        // server.
        game.Network.Always("get_village_data", Faults.Refused);
        game.Tap("build4/upgrade");
        game.Pass(60);
    }

    /// <summary>
    /// Needs an open village in which building 4 lacks one level. It returns when the celebration
    /// can be left by its button.
    /// </summary>
    static void BuildLast(PlayedGame game)
    {
        game.Tap("build4/upgrade");
        game.Shows("continue");
        game.Pass(1.5f);
    }

    /// <summary>
    /// Takes four decks in turn. Each is collected before the next is watched, so the test fails if
    /// the row breaks off early.
    /// </summary>
    static void WatchLastDecks(PlayedGame game)
    {
        for (var deck = 0; deck < 4; deck++)
        {
            game.WatchDeck();
            game.CollectDeck();
        }
    }

    /// <summary>
    /// Fits only a player who started on island 1, and needs the village to be open or on its way.
    /// It leaves the game on the board.
    /// </summary>
    static void AssertArrived(PlayedGame game)
    {
        // The finished island shows a full bar, so an empty one is the sign that the new island
        // has replaced it.
        game.Until(() => game.TextOf("progress/bar/label") == "0 / 25");
        game.AssertCountersAgree();
        Assert.Equal(("Island #2", 2), (game.TextOf("progress/title/label"), game.Server.ReadPlayer().Level));
        Assert.Equal(1, game.Find("hud/counters").Get<CanvasGroup>()!.Alpha);
        Assert.Null(game.Shown("view/cover"));
        Assert.Null(game.Shown("view/lookout"));
        // A build and a move prove that the island and the board take input again, and do not
        // merely look right.
        game.Tap("build0/upgrade");
        game.Shows("building0/stage1");
        game.LeaveVillage();
        game.PlayBestMove();
    }
}
