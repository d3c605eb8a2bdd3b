/*
 * Plays the coin store as a player does: turning bundles, buying, and taking the free gift, also
 * when requests fail or answers come late. A typical test notes the totals, opens the store, taps
 * an offer and answers the purchase window. UntilOwns then compares the counters and the server
 * with the noted totals plus the goods, so goods that come twice or not at all are both caught.
 * Faults are set before the tap that sends the request, and waiting times are skipped with
 * game.Clock. The helpers at the end find offers by their place in the scene and tap their pixels,
 * so an offer has to be in view.
 */
using System.Text.Json.Nodes;
using Feature.CoinStore;
using Gemtide.Server;
using Vexo.Assets;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class CoinStoreTests
{
    /// <summary>
    /// Faults and recorded requests are matched by this path, so its spelling has to stay the same
    /// as in the request the game sends.
    /// </summary>
    const string Redeem = "excute_recipt";

    [Fact]
    public void The_bundles_turn_by_drag_and_marker_and_the_one_in_view_is_bought() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3);
        var (coins, moves) = Totals(game);
        game.OpenStore();
        game.Pass(1);
        game.Picture("store");
        var pages = game.Find("bundles").Get<PageView>()!;
        var middle = game.PixelOf(pages.Object);

        game.Drag(middle, middle + new Vector2(-40, 0));
        // A drag to the right leads to the previous page, as the later turn from 2 to 1 shows. On
        // page 0 there is none, so even 400 pixels must change nothing.
        game.Drag(middle, middle + new Vector2(400, 0));
        Assert.Equal(0, pages.Page);
        game.Tap("markers/Marker");
        game.Pass(0.5f);
        Assert.Equal(2, pages.Page);
        game.Resize(1440, 1920);
        game.Picture("store-wide");
        // The screen changes its size while the finger is down. The half-made drag of 60 pixels
        // must not leave the view on another page.
        game.Press(middle);
        game.Move(middle + new Vector2(30, 0));
        game.Move(middle + new Vector2(60, 0));
        game.Resize(1080, 1920);
        game.Release();
        Assert.Equal(2, pages.Page);
        // Mostly sideways, so it turns the page from 2 to 1. The next drag is mostly upright and
        // has to scroll the list, leaving the page alone.
        game.Drag(middle, middle + new Vector2(300, 20));
        game.Drag(middle, middle + new Vector2(-20, 120), frames: 40);
        game.Pass(1);
        Assert.Equal(1, pages.Page);
        Assert.True(game.PixelOf(pages.Object).Y > middle.Y + 60, "an upright drag on a bundle scrolls the list");

        // Child 1 is the page now in view. Its pixel is taken after the list has scrolled and is
        // used again for the second purchase, so nothing may scroll in between.
        var buy = game.PixelOf(game.Find("pages").Transform.Child(1).Find("buy")!.Object);
        game.Tap(buy);
        game.Shows("PurchaseWindow");
        game.Pass(0.5f);
        game.Picture("purchase-window");
        Assert.Equal("Beachcomber", game.TextOf("panel/item"));
        game.AnswerPurchase("close");
        game.UntilGone("PurchaseInProgressPopup");

        game.Tap(buy);
        game.AnswerPurchase();
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        game.Pass(0.1f);
        // The cancelled purchase before this one ended in that message, which must not stand
        // beside the prizes of the paid one.
        Assert.DoesNotContain(Scene.FindAll<Label>(), label => label.Text == "Purchase failed!");
        game.CollectPrizes();
        game.UntilOwns(coins + 360000, moves + 60);
    });

    [Fact]
    public void The_server_chooses_the_coin_picture_of_a_row_but_only_for_coins() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3, server: Edits.Server(Edits.In("store", json =>
        {
            // Gives the same look to every row, also to those that sell no coins. Exactly three
            // matching pictures therefore show that the other rows ignore it.
            foreach (var item in json["sections"]!["CoinStore_SingleItems"]!.AsArray())
                item!["look"] = new JsonObject { ["coins"] = 4 };
        })));
        game.OpenStore();

        var rows = game.Find("offers").GetAllInChildren<SingleItemOffer>();
        var pictures = rows.Select(row => row.Transform.Find("prizes")!.GetInChildren<Image>()!.Sprite);
        Assert.Equal(3, pictures.Count(picture => picture == IconsManager.GetCoinsSprite(4)));
    });

    [Fact]
    public void The_free_gift_is_taken_and_its_dot_comes_back_when_it_is_due() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var (coins, moves) = Totals(game);
        game.Pass(0.5f);
        game.Picture("free-gift");
        Assert.NotNull(game.Shown("signs/red"));

        game.Tap("features/store");
        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        // Opening the store is enough to clear the red dot, before the gift is taken.
        Assert.Null(game.Shown("red"));
        ScrollToEnd(game);
        TapFreeGift(game);
        game.CollectPrizes();
        game.UntilOwns(coins + 10000, moves);
        game.Pass(3);
        Assert.NotNull(game.Shown("signs/green"));
        Assert.Null(game.Shown("red"));

        game.OpenStore();
        ScrollToEnd(game);
        game.Picture("store-end");
        // The gift is due again after four hours. A few seconds have passed since it was
        // collected, so the countdown starts with 03:59.
        Assert.StartsWith("03:59", game.TextOf("FreePrize/timer/label"));

        // If the server refuses to hand out the prize, the player can ask again without watching a second advert.
        game.Expect("busy");
        game.Network.Next("collect_free_prizes", Faults.Answer("""{ "error": "busy" }"""));
        game.Tap("FreePrize/buy");
        game.WatchAdvert();
        game.Pass(1);
        game.Tap("FreePrize/buy");
        game.CollectPrizes();
        game.UntilOwns(coins + 10000, moves + 5);

        game.Clock.Advance(TimeSpan.FromHours(4));
        // With the four hours over, the red sign must come back by itself, without the store being
        // opened.
        game.Shows("signs/red");
        game.Shows("store/red");
        game.Shows("gift/widget");
        Assert.Null(game.Shown("signs/green"));
    });

    [Fact]
    public void A_gift_that_was_already_taken_gives_way_to_its_countdown() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("This prize isn't due yet.");
        game.OpenStore();
        ScrollToEnd(game);

        // This is how the server's data look if the gift was collected, but both the answer and the pushed message were lost.
        game.Server.ChangePlayer(player => player.State<CoinStoreState>().Due[1] = game.Clock.GetUtcNow().UtcDateTime.AddHours(3));
        // The store was opened before the server's data changed, so it still offers the button.
        // The server refuses with the expected error, and the store has to learn from it that the
        // gift is gone.
        TapFreeGift(game);
        game.Pass(2);

        Assert.False(FreeGiftButton(game).ActiveInHierarchy);
    });

    [Fact]
    public void The_signs_outside_the_store_show_the_free_gift_and_ignore_the_adverts() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The advert's button is reached by name, the gift's through TapFreeGift. Both end with
        // collected prizes and three seconds for the signs to change.
        void TakeGift(bool isAdvert)
        {
            game.OpenStore();
            ScrollToEnd(game);
            if (isAdvert)
            {
                game.Tap("FreePrize/buy");
                game.WatchAdvert();
            }
            else
            {
                TapFreeGift(game);
            }

            game.CollectPrizes();
            game.Pass(3);
        }

        TakeGift(isAdvert: true);
        game.Picture("gift-still-waits");
        AssertSign("red");

        // The gift is taken at hour 2 and is due at hour 6. At 4.1 the sign must still be green,
        // even after a visit to the store, and at 6.1 it must be red.
        game.Clock.Advance(TimeSpan.FromHours(2));
        TakeGift(isAdvert: false);
        AssertSign("green");
        game.Clock.Advance(TimeSpan.FromHours(2.1));
        game.OpenStore();
        game.CloseBy("stage/close");
        AssertSign("green");
        game.Clock.Advance(TimeSpan.FromHours(2));
        game.Pass(1);
        AssertSign("red");

        // The gift becomes due again while the store is open.
        TakeGift(isAdvert: false);
        game.OpenStore();
        game.Clock.Advance(TimeSpan.FromHours(4.1));
        game.Pass(1);
        ScrollToEnd(game);
        TapFreeGift(game);
        game.CollectPrizes();
        game.Pass(3);
        AssertSign("green");

        // Compares both signs at once, so two signs together fail as surely as none.
        void AssertSign(string colour) =>
            Assert.Equal((colour == "red", colour == "green"), (game.Shown("signs/red") != null, game.Shown("signs/green") != null));
    });

    [Fact]
    public void After_a_cancel_a_refusal_and_a_lost_answer_the_buttons_work_and_the_goods_come_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("no such item", "no such purchase");
        var (coins, moves) = Totals(game);
        game.OpenStore();

        BuyFirstRow(game);
        game.AnswerPurchase("close");
        UntilFailed();

        // This purchase is refused before the window opens, so there is nothing to answer.
        game.Network.Next("verify_purchase_request", Faults.Answer("""{ "error": "no such item" }"""));
        BuyFirstRow(game);
        UntilFailed();

        // The two faults belong to two purchases. The first is refused and gives nothing. The
        // second loses only its answer, so the game has to send the receipt again and hand over
        // the goods once.
        game.Network.Next(Redeem, Faults.Answer("""{ "error": "no such purchase" }"""), Faults.Dropped);
        BuyFirstRow(game);
        game.AnswerPurchase();
        UntilFailed();

        BuyFirstRow(game);
        game.AnswerPurchase();
        game.Pass(1);
        game.Picture("purchase-in-progress");
        game.CollectPrizes();
        game.UntilOwns(coins + 100000, moves);

        // Checks the totals again after six more seconds, so goods that slip in after the message
        // are noticed.
        void UntilFailed()
        {
            game.Until(() => Scene.FindAll<Label>().Any(label => label.Text == "Purchase failed!"));
            game.UntilGone("PurchaseInProgressPopup");
            game.Pass(6);
            game.UntilOwns(coins, moves);
        }
    });

    [Fact]
    public void A_store_that_failed_to_load_opens_again_and_goods_that_come_after_the_failure_are_handed_over() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("closed today", "Failed getting CoinStore data", Redeem);
        var (coins, moves) = Totals(game);
        game.Network.Next("get_store_prizes", Faults.Answer("""{ "error": "closed today" }"""));
        game.Pass(1);
        // Taps the counter directly, because OpenStore would wait for a popup that must not come
        // this time.
        game.Tap("counters/coins");
        game.Until(() => game.Errors.Length > 0);
        game.UntilNoPopup();
        game.OpenStore();

        // The first request gets its answer very late and the next three are refused. The game
        // gives up on the purchase, and the goods come while the store is open again.
        game.Network.Next(Redeem, Faults.Late(18), Faults.Refused, Faults.Refused, Faults.Refused);
        BuyFirstRow(game);
        game.AnswerPurchase();
        game.UntilGone("PurchaseInProgressPopup");
        Assert.Equal(PopupsNames.COIN_STORE_POPUP, PopupManager.Instance.CurrentPopup?.popupName);
        game.CollectPrizes();
        game.UntilOwns(coins + 100000, moves);
    });

    [Fact]
    public void More_taps_while_the_store_is_downloading_open_it_only_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The delay keeps the download running while both ways in are tapped.
        game.Network.Next("coin_store", Faults.Late(1));
        game.Pass(1);
        string[] waysIn = ["counters/coins", "features/store"];
        Array.ForEach(waysIn, game.Tap);
        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        game.CloseBy("stage/close");
        // A second store would be waiting in the queue after the first has closed.
        Assert.False(PopupManager.IsAnyPopupInQueue());
        Assert.All(waysIn, way => Assert.True(game.Find(way).Get<VexoButton>()!.Interactable));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_leaves_the_store_without_coins_or_moves_is_not_offered_them_again(bool isInVillage) => Isolated.Run(() =>
    {
        // Joined delegates run in order, so the single move is set after OnIsland has prepared the
        // player. One move and few coins let either branch run dry.
        using var game = PlayedGame.Start(PlayedGame.OnIsland(1, coins: 7_000, 0, 5, 5, 3, 5) + (player => player.Moves.Set(1)));
        game.SetBoard("..r", "rr.");
        if (isInVillage)
        {
            game.OpenVillage();
            game.Tap("build0/upgrade");
        }
        else
        {
            game.Hold("best-move", 1.2f);
        }

        game.OpenStore();
        game.CloseBy("stage/close");
        // Leaves time for an offer that should not come.
        game.Pass(6);
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_has_just_bought_coins_or_moves_is_not_told_that_they_are_out(bool isInVillage) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(PlayedGame.OnIsland(1, coins: 7_000, 0, 5, 5, 3, 5) + (player => player.Moves.Set(1)));
        // Delays the prize popup, which opens a gap between payment and prizes. The player repeats
        // the failed action in that gap, and no popup about missing coins or moves may slip in.
        game.Network.Always("generic_collect_prizes_experience", Faults.Late(2));
        game.SetBoard("..r", "rr.");
        if (isInVillage)
        {
            game.OpenVillage();
            game.Tap("build0/upgrade");
            game.Tap("counters/menu");
            game.Pass(5);
            Assert.False(PopupManager.IsAnyPopupInQueue());
            game.Tap("to-store");
        }
        else
        {
            game.Swap(new(2, 1), new(2, 0));
            game.OpenStore();
        }

        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        game.Pass(3);
        // Row 0 sells coins for the village and row 3 moves for the board, so each case buys what
        // it has run out of.
        BuyRow(game, isInVillage ? 0 : 3);
        game.AnswerPurchase();
        game.UntilNoPopup();
        if (isInVillage)
            game.Tap("build0/upgrade");
        else
            game.Swap(new(2, 1), new(2, 0));

        game.CollectPrizes();
        game.Pass(6);
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_login_waits_for_a_purchase_and_loses_nothing(bool isPaid) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var (coins, moves) = Totals(game);
        game.OpenStore();
        game.Network.Next(Redeem, Faults.Late(4));
        BuyFirstRow(game);
        game.Shows("PurchaseWindow");
        // The relogin comes either after the payment, while the receipt's answer is delayed, or
        // before it, while the window is still open.
        if (isPaid)
            game.AnswerPurchase();
        GameManager.Instance.InvokeRelogin();
        if (!isPaid)
            game.AnswerPurchase();

        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        game.CollectPrizes();
        // The second loading is awaited only after the prizes are collected, as the login has to
        // wait for the purchase.
        game.Until(() => game.Loadings == 2);
        game.UntilLoaded();
        game.UntilOwns(coins + 100000, moves);
        // A second purchase shows that the store still works after the login; the total is then
        // 200,000 above the start.
        game.OpenStore();
        BuyFirstRow(game);
        game.AnswerPurchase();
        game.CollectPrizes();
        game.UntilOwns(coins + 200000, moves);
    });

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void A_receipt_is_sent_until_it_is_answered_and_its_goods_come_once(bool isOnlyAnswerLost, bool logsInAnew) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect(Redeem);
        var (coins, moves) = Totals(game);
        // Dropped means that the server has handled the receipt and only its answer is lost.
        // Refused means that it never got the receipt. The goods must come once in both cases.
        game.Network.Always(Redeem, isOnlyAnswerLost ? Faults.Dropped : Faults.Refused);
        game.OpenStore();
        BuyFirstRow(game);
        game.AnswerPurchase();
        game.Until(() => game.ShowsText("your goods will follow"), 40);
        Assert.False(game.ShowsText("failed"));
        game.Pass(0.6f);
        game.Picture("purchase-delayed");
        game.Pass(20);

        game.Network.Heal();
        // The tester overlay can delete all settings. A paid purchase must survive that.
        Settings.DeleteAll();
        if (logsInAnew)
            game.Relogin();
        // If only the answer was lost, the server has already booked the goods, and a new login
        // brings them with the player's data. No prize popup follows then. In the other three
        // cases the receipt is sent again and the popup appears.
        if (!(isOnlyAnswerLost && logsInAnew))
            game.CollectPrizes();
        game.UntilOwns(coins + 100000, moves);

        game.Pass(20);
        // Forgets the requests so far, so that any receipt found below was sent by the last login.
        // None may be, since the answered one has to be off the list.
        game.ForgetRecords();
        game.Relogin();
        game.UntilOwns(coins + 100000, moves);
        Assert.Empty(game.Network.To(Redeem));
    });

    /// <summary>
    /// Reads the server, not the counters, so it has to be called before anything is bought.
    /// </summary>
    static (long Coins, long Moves) Totals(PlayedGame game) => (game.Server.ReadPlayer().Coins.Total, game.Server.ReadPlayer().Moves.Total);

    static void BuyFirstRow(PlayedGame game) => BuyRow(game, 0);

    /// <summary>
    /// Rows count from 0 in scene order. The tap goes to the button's pixel, so the row must be on
    /// the screen.
    /// </summary>
    static void BuyRow(PlayedGame game, int row) =>
        game.Tap(game.PixelOf(game.Find("offers").GetAllInChildren<SingleItemOffer>()[row].Transform.Find("buy")!.Object));

    static void TapFreeGift(PlayedGame game) => game.Tap(game.PixelOf(FreeGiftButton(game)));

    /// <summary>
    /// Takes the first FreePrizeOffer under the common parent, because the path FreePrize/buy
    /// serves for the advert. It finds the button even while it is hidden, which the countdown test
    /// relies on.
    /// </summary>
    static SceneObject FreeGiftButton(PlayedGame game) =>
        game.Find("FreePrize").Transform.Parent!.GetInChildren<FreePrizeOffer>()!.Transform.Find("buy")!.Object;

    static void ScrollToEnd(PlayedGame game)
    {
        game.Shows("FreePrize");
        // The list needs a second to come to rest, because the taps that follow go to fixed
        // pixels.
        game.Wheel("stage/view", -30);
        game.Pass(1);
    }
}
