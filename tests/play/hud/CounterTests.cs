/*
 * Checks that the counters for coins, moves and shields agree with the server and change only when
 * a prize lands on them. Two values matter throughout: DataLayer holds the newest known total,
 * while game.Counters is what the screen shows, and the two may differ while a prize waits or
 * flies. Totals carry an update count, which decides between two that arrive out of order. The
 * tests send prizes through the server or through commands, look at the counters during the
 * flight, and compare again once everything has landed. Others cover the refill countdown, its
 * memory use and the layout with extreme totals.
 */
using System.Text.Json.Nodes;
using Feature.RainbowWheel;
using Gemtide.Server;
using Vexo.Play;
using Vexo.UI;
using Zentro;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Gemtide.Play.Tests;

public sealed class CounterTests
{
    [Fact]
    public void After_three_hundred_moves_every_counter_shows_the_servers_record() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            (player.Stars, player.MaxShields) = (37, 5);
            // Enough for the 15 x 20 = 300 moves below, so the robot can't run dry halfway.
            player.Moves.Set(2000);
        });
        game.FastForward();
        var robot = new Robot(game);
        for (var round = 0; round < 15; round++)
        {
            robot.Strew();
            robot.Play(20);
            // Comparing after each round of 20 moves narrows down where a counter went wrong.
            game.AssertCountersAgree();
        }

        Assert.True(game.Counters.Shields > 0);
    });

    [Fact]
    public void A_moves_coins_are_counted_as_they_land() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.");
        game.Pass(1);
        var before = game.Counters.Coins;
        var firstBurst = new TaskCompletionSource<float>();
        // The event may fire for several bursts; TrySetResult keeps the time of the first and
        // ignores the rest.
        MatchManager.OnCoinsWonEvent += (_, _) => firstBurst.TrySetResult(Time.Now);

        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Until(() => game.Counters.Coins > before);

        // Result would block for good if no burst had been reported, so this line relies on the
        // event having fired before the counter rose.
        Assert.InRange(Time.Now - firstBurst.Task.Result, 0.5f, 0.65f);
        game.UntilBoard();
        game.AssertCountersAgree();
    });

    /// <summary>
    /// The last value names the counter that is lifted above everything else while items fly to it.
    /// Extra moves lift none, hence null.
    /// </summary>
    [Theory]
    [InlineData(Gift.Coins, 5000, "coins")]
    [InlineData(Gift.Shield, 2, "shields")]
    [InlineData(Gift.ExtraMoves, 7, null)]
    public void A_reward_changes_its_counter_when_the_first_item_arrives(Gift gift, int amount, string? lifted) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("NO ONE handled");
        game.Pass(1.5f);
        var before = game.Counters;
        var totals = DataLayer.Instance.Winnings;

        game.Server.PushReward(gift, amount, couponSource: null);
        game.Until(() => Scene.Find<GenericCollectItem>() != null);
        var landedAt = 0;
        // Items land one after another; 0 stands for not yet landed, so only the first landing is
        // kept.
        Scene.Find<GenericCollectItem>()!.Landed.Add(() => landedAt = landedAt == 0 ? Time.Frame : landedAt);
        game.Pass(1.3f);
        // After 1.3 seconds the items are still flying, and no counter may have moved.
        Assert.Equal(before, game.Counters);
        Assert.Equal(lifted, game.Find("system").GetInChildren<ITopUIElement>() is Component view ? view.Object.Name : null);

        game.Until(() => DataLayer.Instance.Winnings != totals);
        var storedAt = Time.Frame;
        // A new window shape lays the counters out afresh, which shows whether the lifted one is
        // truly back in its row: it must have left the system canvas and stand level with the
        // stars.
        game.Resize(1200, 1600);
        game.AssertCountersAgree();
        // The total must be stored within three frames of the first landing, on either side.
        Assert.InRange(storedAt - landedAt, -3, 3);
        Assert.Null(game.Find("system").GetInChildren<ITopUIElement>());
        Assert.Equal(game.PixelOf(game.Find("stars")).Y, game.PixelOf(game.Find(lifted ?? "coins")).Y, 0.01f);
        Assert.All(game.Errors, error => Assert.Contains("NO ONE handled", error));
    });

    /// <summary>
    /// The update count decides, not the order of landing. With 8 and 9 only the 200 is stored;
    /// with 9 and 8 only the 100, as the later flight is older. An answer with count 10 beats both,
    /// so nothing is stored. A count of 0 takes no part in this comparison: its 200 is stored even
    /// after that answer.
    /// </summary>
    [Theory]
    [InlineData(8, 9, 0, "200")]
    [InlineData(9, 8, 0, "100")]
    [InlineData(8, 9, 10, "")]
    [InlineData(8, 0, 10, "200")]
    public void Overlapping_rewards_store_the_newest_total(int first, int second, int answerCount, string stored) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(0));
        var arrivals = 0;
        foreach (var (total, count) in new[] { (100, first), (200, second) })
        {
            new UpdateCoinsCommand().WithFlyEffectCommand(new()).WithTotalVexoCoins(total, count)
                .WithReachTargetCallback(() => arrivals++).Execute();
            game.Pass(0.4f);
        }

        if (answerCount > 0)
            DataLayer.Instance.UpdateCoinsAmount(300, answerCount);
        // Listening starts after the answer's 300 has been stored, so the list holds only what the
        // two flights store when they land.
        List<long?> totals = [];
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += () => totals.Add(DataLayer.Instance.Winnings!.vexoCoins);
        game.Pass(2);

        // Both flights must report their landing, even if their totals are out of date and
        // dropped.
        Assert.Equal((2, stored), (arrivals, string.Join(' ', totals)));
    });

    [Fact]
    public void A_prize_is_counted_when_it_lands_though_a_fetched_board_has_brought_its_total() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(1000));
        var count = DataLayer.Instance.Winnings!.vexoCoinsUpdateCount!.Value + 1;
        // Plays the part of a fetched board that already contains the prize of 5000, before the
        // flight for it has started.
        DataLayer.Instance.UpdateCoinsAmount(6000, count);
        game.Pass(1.5f);

        new UpdateCoinsCommand().WithFlyEffectCommand(new()).WithTotalVexoCoins(6000, count).WithDeltaVexoCoins(5000).Execute();
        game.Pass(0.5f);

        // The counter leaves out what is still in flight: 6000 - 5000 = 1000.
        Assert.Equal(1000, game.Counters.Coins);
        game.Pass(3);
        Assert.Equal(6000, game.Counters.Coins);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gift_that_waits_is_counted_when_it_is_collected_and_not_before(bool logsInAnew) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(1000));
        // The open store keeps the gifts waiting, since they can't be shown on top of it.
        game.OpenStore();
        Prize[] gifts = [new(Gift.Coins, 5000), new(Gift.ExtraMoves, 7), new(Gift.Coins, 700)];
        game.Server.Run(call => call.Grant(gifts, "facebook_login", Delivery.Pushed));
        MatchManager.Instance.BoardReset();
        game.Pass(2);
        // The data already holds 1000 + 5000 + 700 = 6700, while the screen must stay at 1000
        // until the gifts are collected.
        Assert.Equal(6700, DataLayer.Instance.Winnings!.vexoCoins);
        Assert.Equal(1000, game.Counters.Coins);

        // Either way takes the store off the screen, and the waiting gifts must then be offered; a
        // new login must not lose them or count them early.
        if (logsInAnew)
            game.Relogin();
        else
            game.Tap("stage/close");
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        game.Pass(3);
        Assert.Equal(1000, game.Counters.Coins);
        game.Tap("list/collect");
        List<long> shown = [];
        game.Until(() =>
        {
            // Reads the counter at each check, so that a brief drop or jump on the way to 6700
            // isn't missed.
            shown.Add(game.Counters.Coins);
            return shown[^1] == 6700;
        });
        // A list equal to its sorted self never falls, so the counter only rose.
        Assert.Equal(shown.Order(), shown);
        game.AssertCountersAgree();
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_prize_that_was_lost_on_its_way_is_counted_and_can_be_spent(bool logsInAnew) => Isolated.Run(() =>
    {
        // The only prize in the list is 5000 coins, so the claw is sure to raise the coins and not
        // another counter.
        using var game = PlayedGame.Start(player => player.Coins.Set(2000), server: Edits.Server(Edits.In("game", json =>
            json["clawPrizes"] = JsonNode.Parse("""[{ "gift": "Coins", "amount": 5000, "weight": 1 }]"""))));
        game.Expect("CollectClawCommand");
        game.UntilBoard();
        // Two ways to lose the prize: the answer is held back for 8 seconds and a new login comes
        // first, or the socket is cut before the move.
        if (logsInAnew)
            game.Network.Next("collect_claw", Faults.Late(8));
        else
            SocketProvider.Disconnect();
        game.WinPack('C');
        // The server has granted the prize by now, so a login after this point must bring a total
        // that contains it.
        game.Until(() => game.State<ClawState>().Paid != null);
        if (logsInAnew)
            game.Relogin();

        game.Pass(10);
        game.OpenVillage();
        game.Tap("build0/upgrade");
        // After the upgrade the counter must reflect both the lost prize and the price paid.
        game.AssertCountersAgree();
    });

    [Fact]
    public void No_counter_includes_a_prize_before_the_prize_has_been_shown() => Isolated.Run(() =>
    {
        // All three entries give moves, so the counter to watch is known whichever is drawn. The
        // list is cloned for each use because a JsonNode can have only one parent and throws when
        // it is put into a second one.
        var onlyMoves = JsonNode.Parse("""
            [{ "gift": "ExtraMoves", "amount": 7 }, { "gift": "ExtraMoves", "amount": 8 }, { "gift": "ExtraMoves", "amount": 9 }]
            """)!;
        // The player starts with 200 moves, well above the 50 up to which moves refill, so no
        // refill can disturb the moves counter. On the wheel each wedge but the first gets weight
        // 0, which fixes what the spin wins.
        using var game = PlayedGame.Start(
            player =>
            {
                (player.Level, player.State<WheelState>().Spins) = (6, 1);
                player.Moves.Set(200);
            },
            server: Edits.Server(
                Edits.In("game", json => json["clawPrizes"] = onlyMoves.DeepClone())
                + Edits.In("party", json => json["stages"]![0] = onlyMoves.DeepClone())
                + Edits.In("wheel", json => json["wedges"]!.AsArray().Skip(1).ToList().ForEach(wedge => wedge!["weight"] = 0))));

        game.WinPack('C');
        // The claim has to be under way first; AssertStill then waits for its answer, so the
        // totals it reads contain the prize.
        game.Until(() => game.Network.To("collect_claw").Count > 0);
        AssertStill(() => game.Counters.Moves, seconds: 1);
        game.AssertCountersAgree();

        game.OpenBySideButton("PartyTime", PopupsNames.PARTY_TIME_POPUP);
        game.Tap("left/gift");
        AssertStill(() => game.Counters.Moves, seconds: 2);
        game.Picture("party-moves-kept");
        game.Tap("offer/collect");
        game.Pass(2);
        game.CloseBy("stage/close");

        new ShowRainbowWheelCommand().Execute();
        game.ShowsPopup(PopupsNames.RAINBOW_WHEEL_POPUP);
        game.Pass(1);
        game.Tap("spin");
        AssertStill(() => game.Counters.Coins, seconds: 4);
        game.Picture("wheel-coins-kept");
        // Closing the popup ends the showing of the wheel's prize, so from here the counter has to
        // include it.
        PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.AssertCountersAgree();

        // Any answer of the server may bring totals that contain a prize which hasn't been shown yet. The counter must leave such a prize
        // out.
        void AssertStill(Func<long> counter, float seconds)
        {
            var before = counter();
            // Once no request is open, the server's record can be taken as the newest totals to
            // hand to the client.
            game.Until(() => game.Network.Unanswered == 0);
            var player = game.Server.ReadPlayer();
            DataLayer.Instance.UpdateCoinsAmount(player.Coins.Total, player.Coins.UpdateCount);
            DataLayer.Instance.UpdateMovesAmount((int)player.Moves.Total, player.Moves.UpdateCount);
            // Checks after each frame, so a counter that shows the prize for a moment and takes it
            // back fails too.
            for (var end = Time.Now + seconds; Time.Now < end; game.Step())
                Assert.Equal(before, counter());
        }
    });

    [Fact]
    public void The_coin_counter_leads_to_the_store_as_soon_as_a_prize_has_landed() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Coins.Set(0));
        game.Expect("NO ONE handled");
        game.UntilBoard();
        game.Server.PushReward(Gift.Coins, 5000, couponSource: null);
        // The tap follows in the first moment the counter is complete, so it fails if the counter
        // can't yet be pressed after its flight.
        game.Until(() => game.Counters.Coins == 5000);
        game.Picture("hud-coins-landed");
        game.Tap("signs/plus");
        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
    });

    [Fact]
    public void Every_kind_of_item_flies_calls_back_and_leaves_nothing_behind() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // Leaves out the first value of the enum and flies one item of each other kind.
        var kinds = Enum.GetValues<GenericItemType>()[1..];
        // The number of objects under both canvases is compared at the end, to find items that
        // were left behind.
        var children = Children();
        List<GenericItemType> landed = [];
        foreach (var kind in kinds)
        {
            new PlayFlyEffectCommand().WithGenericItemType(kind).WithTargetTransform(StarsUIView.StarsTargetTransform)
                .WithReachedTargetCallback(() => landed.Add(kind)).Execute();
        }

        game.Pass(1);
        Assert.Empty(landed);
        game.Pass(2.1f);
        // The kinds may land in any order, so they are sorted first; a kind that is missing or
        // calls back twice still shows.
        Assert.Equal(kinds, landed.Order());
        Assert.Equal(children, Children());
        Assert.Empty(game.Errors);

        static int Children() =>
            Referencer.Instance._uiCanvas.Transform.ChildCount + Referencer.Instance._systemCanvas.Transform.ChildCount;
    });

    [Fact]
    public void Moves_refill_on_their_countdown_and_a_failed_request_is_repeated_ever_more_slowly() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(32));
        game.Expect("HTTP ERROR", "OnReceivedUpdateMoves");
        game.Pass(1.5f);
        // The refill comes every three minutes, and a second or two has already gone from it.
        Assert.Matches("^10 Moves in 02:5\\d$", game.TextOf("refill/amount") + game.TextOf("refill/time"));
        game.Until(() => game.TextOf("refill/time") == "00:01", 180);
        // At one second to go the counter must still be at 32; the ten moves come only when the
        // countdown ends.
        Assert.Equal(32, game.Counters.Moves);
        game.Pass(1.5f);
        Assert.Equal((42, "+10"), (game.Counters.Moves, game.TextOf("moves/gain")));

        game.Network.Always("update_moves", Faults.Status(500));
        // Six requests are the one that succeeded above and five that fail.
        game.Until(() => game.Network.To("update_moves").Count == 6, 400);
        var times = game.Network.To("update_moves").Skip(1).Select(request => request.At).ToList();
        // The first request is skipped, which leaves five times and four gaps between them. The
        // wait doubles from 10 seconds and stops growing at 60.
        Assert.Equal([10, 20, 40, 60], times.Zip(times.Skip(1), (earlier, later) => (int)MathF.Round(later - earlier)));

        game.Network.Heal();
        game.Pass(200);
        // The seventh request succeeds and fills up to the limit: 42 + 10 would be 52, but the
        // refill ends at 50. With nothing left to refill there are no more requests and the
        // countdown is invisible.
        Assert.Equal((50, 7), (game.Counters.Moves, game.Network.To("update_moves").Count));
        Assert.Equal(0, game.Find("refill").Get<CanvasGroup>()!.Alpha);
    });

    [Fact]
    public void Moves_refill_although_the_clock_was_set_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(0));
        game.Pass(1.5f);
        // The clock jumps three days back during the countdown. The refill must still come after
        // its three minutes, so 185 seconds are enough.
        game.Clock.Shift(TimeSpan.FromDays(-3));
        game.Pass(185);
        Assert.Equal(10, game.Counters.Moves);
    });

    [Fact]
    public void A_running_countdown_allocates_once_a_second_at_most() => Isolated.Run(() =>
    {
        // Ten moves are below the limit of 50, so the countdown keeps running during the
        // measurement.
        using var game = PlayedGame.Start(player => player.Moves.Set(10));
        game.UntilBoard();
        // Downloads are finished beforehand, as one that ends during the 300 steps would allocate
        // and be counted.
        game.DownloadAll();
        game.Pass(5);
        // Counts the steps that allocate and not the bytes. Only memory taken by this thread is
        // seen, so Step has to do its work on it.
        var costly = Enumerable.Range(0, 300).Count(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            return GC.GetAllocatedBytesForCurrentThread() > before;
        });
        Assert.InRange(costly, 0, 7);
    });

    [Theory]
    [InlineData(0, 0, 0, 3, "0", "0/50")]
    [InlineData(999_999_999, 1284, 4, 5, "999,999,999", "50/50")]
    public void Extreme_totals_fit_every_window_shape(
        long coins, int moves, int shields, int maxShields, string coinsText, string movesText) =>
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(player =>
            {
                player.Coins.Set(coins);
                player.Moves.Set(moves);
                player.Shields.Set(shields);
                (player.MaxShields, player.Stars) = (maxShields, moves);
            });
            game.AssertCountersAgree();
            // The moves label stops at the refill limit: 1284 moves read 50/50.
            Assert.Equal((coinsText, movesText), (game.TextOf("coins/label"), game.TextOf("moves/amount")));

            foreach (var (width, height) in new[] { (1080, 1920), (1200, 1600), (720, 1680) })
            {
                game.Resize(width, height);
                game.Pass(0.5f);
                game.Picture($"hud-{coins}-{width}x{height}");
                var view = game.Find("hud").Rect.WorldArea;
                // The board's area is taken from two opposite corners in the field's own space, so
                // it follows the field when the window's shape moves or scales it.
                var board = Rect.Between(game.Field.root.ToWorld(Vector3.Zero).XY, game.Field.root.ToWorld(new Vector3(4.9f, 6.3f, 0)).XY);
                foreach (var part in (string[])["coins/icon", "stars", "shields", "bet", "best-move", "refill"])
                {
                    var area = game.Find(part).Rect.WorldArea;
                    // Each part must lie wholly inside the view and entirely above or below the
                    // board; standing beside it at the same height fails too.
                    Assert.True(view.Contains(area.Min) && view.Contains(area.Max) && (area.Y > board.YMax || area.YMax < board.Y), part);
                }
            }
        });
}
