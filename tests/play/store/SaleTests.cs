/*
 * Plays sales and the endless sale from their popup to the delivered goods. Each game starts
 * through StartWithOffers; a popup then comes up because the player runs out on the board, because
 * a command starts a flow, or at login through Edits.AtLogin. TapOption picks an option of a sale
 * and TakeStage walks the endless sale, while LoseReceipts keeps paid goods back until the network
 * heals. Results are read from the popup on show, from the number of times a flow has ended, and
 * from UntilOwns, which compares exact totals.
 */
using System.Text.Json.Nodes;
using Feature.Sales;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class SaleTests
{
    [Fact]
    public void Out_of_moves_the_player_buys_a_sale_and_plays_on() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(player => player.Moves.Set(1));
        game.UntilBoard();
        game.SetBoard("..r", "rr.");
        game.Swap(new(2, 1), new(2, 0));
        game.ShowsPopup("SalePopup_id:tide");
        game.Picture("sale-several");
        // Read after the swap, so anything the match brought in is already counted. The last move
        // is spent, so the 80 moves of the option are the whole total afterwards.
        var coins = game.Server.ReadPlayer().Coins.Total;

        TapOption(game, 1);
        game.AnswerPurchase();
        game.Shows("MovesCollectionEffect");
        game.Pass(0.5f);
        game.Picture("sale-prizes-fly");
        game.UntilOwns(coins + 50000, 80);
        game.UntilNoPopup();
        game.UntilBoard();
        game.PlayBestMove();
        game.AssertCountersAgree();
    });

    [Fact]
    public void A_sale_opened_by_its_id_is_fetched_first() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        // No flow has run, so the command has only the id to go by and must fetch the sale itself.
        new ShowRegularSalePopupCommand("tide", SaleTriggerType.OutOfMovesPopups).WithAutoShowPopup().Execute();
        game.ShowsPopup("SalePopup_id:tide");
        game.Pass(1);
        TapOption(game, 1);
        game.Shows("PurchaseWindow");
    });

    [Fact]
    public void A_sale_that_ends_during_its_purchase_still_delivers_and_the_flow_goes_on() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        var (player, ends) = (game.Server.ReadPlayer(), 0);
        new OutOfCoinsPopupsFlowCommand().WithReachedEndOfFlowCallback(() => ends++).Execute();
        game.ShowsPopup("SalePopup_id:builders");
        game.Tap("buy");
        game.Shows("PurchaseWindow");

        // Sixteen minutes outlast the sale while its purchase window is still open. The flow moves
        // on to the next popup, but the payment has to count all the same.
        game.Clock.Advance(TimeSpan.FromMinutes(16));
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        game.AnswerPurchase();
        game.UntilGone("PurchaseInProgressPopup");
        // The prizes are awaited only once the popup that took the sale's place has been closed.
        game.Tap("panel/close");
        game.CollectPrizes();
        game.UntilOwns(player.Coins.Total + 450000, player.Moves.Total + 30);
        // Neither the end of the sale nor the late delivery may end the flow a second time.
        Assert.Equal(1, ends);
    });

    [Fact]
    public void An_option_for_an_advert_needs_it_watched_but_only_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        game.Expect("busy");
        var player = game.Server.ReadPlayer();
        new OutOfMovesPopupsFlowCommand().Execute();
        game.ShowsPopup("SalePopup_id:tide");

        // With adverts failing, a tap must not reach the server, so no collect request may be
        // recorded.
        DevOptions.Current.DebugAdsStatusFlag = false;
        TapOption(game, 0);
        game.Pass(6);
        Assert.Empty(game.Network.To("collect_sale_option"));

        DevOptions.Current.DebugAdsStatusFlag = true;
        // The advert is watched, but the server refuses the prize.
        game.Network.Next("collect_sale_option", Faults.Answer("""{ "error": "busy" }"""));
        TapOption(game, 0);
        game.WatchAdvert();
        game.Until(() => game.Errors.Length > 0);

        // Adverts fail again from here on. The last tap can succeed only if the game remembers the
        // one already watched.
        DevOptions.Current.DebugAdsStatusFlag = false;
        TapOption(game, 0);
        game.UntilNoPopup();
        game.UntilOwns(player.Coins.Total + 5000, player.Moves.Total + 5);
    });

    [Fact]
    public void The_prize_for_an_advert_arrives_although_its_sale_has_ended() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        var player = game.Server.ReadPlayer();
        new OutOfMovesPopupsFlowCommand().Execute();
        game.ShowsPopup("SalePopup_id:tide");
        // Leaves four seconds of the sale's fifteen minutes, so it runs out before the prize has
        // been collected.
        game.Clock.Advance(TimeSpan.FromMinutes(15) - TimeSpan.FromSeconds(4));
        TapOption(game, 0);
        game.WatchAdvert();
        game.CollectPrizes();
        game.UntilOwns(player.Coins.Total + 5000, player.Moves.Total + 5);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_sale_that_was_taken_by_a_lost_request_closes_at_the_next_press(int option) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        game.Expect("cant reach host");
        var player = game.Server.ReadPlayer();
        new OutOfMovesPopupsFlowCommand().Execute();
        game.ShowsPopup("SalePopup_id:tide");
        // The server books the prize, but four answers in a row are lost, so the game gives up
        // without knowing.
        game.Network.Next("collect_sale_option", Enumerable.Repeat(Faults.Dropped, 4).ToArray());
        TapOption(game, 0);
        game.WatchAdvert();
        game.Pass(22);

        // Either option has to close the sale. The totals rise by the advert's 5,000 coins and 5
        // moves only, so the prize isn't given twice and option 1 sells nothing.
        TapOption(game, option);
        game.UntilNoPopup();
        game.UntilOwns(player.Coins.Total + 5000, player.Moves.Total + 5);
    });

    [Theory]
    [InlineData(SaleTriggerType.OutOfMovesPopups, "SalePopup_id:tide", 1, true)]
    [InlineData(SaleTriggerType.OutOfCoinsPopups, "SalePopup_id:builders", 0, false)]
    public void Goods_that_were_paid_for_late_close_their_own_sale_and_no_other(
        SaleTriggerType next, string sale, int option, bool closes) =>
        Isolated.Run(() =>
        {
            using var game = PlayedGame.StartWithOffers();
            var (player, ends) = (game.Server.ReadPlayer(), 0);
            // Buys option 1 of the first sale while receipts can't be delivered, then closes the
            // popup by hand, which ends the flow.
            new OutOfMovesPopupsFlowCommand().WithReachedEndOfFlowCallback(() => ends++).Execute();
            game.ShowsPopup("SalePopup_id:tide");
            LoseReceipts(game);
            TapOption(game, 1);
            game.AnswerPurchase();
            game.Until(() => game.ShowsText("your goods will follow"), 40);
            PopupManager.Instance.CurrentPopup!.ClosePopup();
            game.Until(() => ends == 1);

            // Four hours are more than the hour in which no further offer comes up, so the next
            // flow can show a sale again.
            game.Clock.Advance(TimeSpan.FromHours(4));
            new PopupsFlowCommand([PopupsFlowCommand.PopupType.Sales], next).Execute();
            game.ShowsPopup(sale);
            TapOption(game, option);
            // A cancelled purchase in the new popup must not be mistaken for the old one, whose
            // receipt goes through once the network heals.
            game.AnswerPurchase("close");
            game.Network.Heal();
            game.Pass(20);
            // The late goods belong to the tide sale. If that sale is open again, it closes and no
            // popup is left; the builders sale has to stay.
            Assert.Equal(closes ? null : sale, PopupManager.Instance.CurrentPopup?.popupName);
            game.UntilOwns(player.Coins.Total + 50000, player.Moves.Total + 80);
        });

    [Fact]
    public void The_deck_and_then_the_wheel_of_a_sale_open_when_it_has_closed() => Isolated.Run(() =>
    {
        // The player's own settings run after those of StartWithOffers, so level 3 replaces its
        // level 2.
        using var game = PlayedGame.StartWithOffers(player => player.Level = 3, Edits.AtLogin("Sales"));
        game.ShowsPopup("SalePopup_id:lagoon");
        game.Picture("sale-single");

        game.Tap("buy");
        game.AnswerPurchase();
        // The deck has to be finished first; the wheel, with its three spins, may open only after
        // it.
        game.WatchDeck();
        game.CollectDeck();
        game.ShowsPopup(PopupsNames.RAINBOW_WHEEL_POPUP);
        Assert.Equal("(3)", game.TextOf("spins"));
    });

    [Fact]
    public void After_an_offer_no_other_comes_up_for_an_hour_on_any_occasion() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(player => player.Moves.Set(1), Edits.AtLogin("Sales"));
        game.ShowsPopup("SalePopup_id:lagoon");
        PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.UntilNoPopup();
        // A new login within the hour must not bring another sale.
        game.Relogin();
        game.Pass(2);
        Assert.Null(PopupManager.Instance.CurrentPopup);

        game.SetBoard("..r", "rr.");
        game.Swap(new(2, 1), new(2, 0));
        // Sales stands first in this flow too, so going straight to the plain popup shows that the
        // pause holds here as well.
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);

        // Once the hour is over, a login offers a sale again, and a different one.
        game.Clock.Advance(TimeSpan.FromHours(1));
        game.Relogin();
        game.ShowsPopup("SalePopup_id:sunset");
    });

    [Fact]
    public void The_endless_sale_is_walked_to_its_end_and_its_button_stays_away() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(numbers: Edits.AtLogin("EndlessSale"));
        var player = game.Server.ReadPlayer();
        game.ShowsPopup("EndlessSalePopup_id:treasure");
        game.Picture("endless-sale");
        game.CloseBy("stage/close");
        game.UntilBoard();
        // Closing the popup doesn't end the sale, so its button has to open it again.
        game.Tap("EndlessSale");
        game.ShowsPopup("EndlessSalePopup_id:treasure");

        game.Tap("Stage/card/buy");
        game.Pass(0.5f);
        // The stages are taken in order from 0, so the tap before must not have started a
        // purchase.
        Assert.Empty(game.Network.To("verify_purchase_request"));
        TakeStage(game, 0);
        // The signs on the coin counter are hidden while the stages are played and must be back
        // after the popup has closed.
        game.Until(() => game.Find("coins/signs").Get<CanvasGroup>()!.Alpha == 0, seconds: 2);
        // There are eight stages, 0 to 7. The loop takes 1 to 6 and leaves the last for the checks
        // on its position and text.
        for (var stage = 1; stage < 7; stage++)
            TakeStage(game, stage);
        game.Pass(2);
        game.Picture("endless-sale-last");
        Assert.Equal(0, game.Find("stages").GetInChildren<EndlessSalePackage>()!.Rect.WorldCenter.X, 0.01f);
        Assert.Equal("The last prize of the trail!", game.TextOf("instructions/label"));
        TakeStage(game, 7);

        game.UntilNoPopup();
        game.UntilOwns(player.Coins.Total + 975000, player.Moves.Total + 285);
        game.Until(() => game.Find("coins/signs").Get<CanvasGroup>()!.Alpha == 1);
        // A change of level must not bring back the button of a finished sale.
        DataLayer.Instance.UpdateUserLevel(new() { levelNumber = 3 });
        game.Step();
        Assert.Null(game.Shown("EndlessSale"));
    });

    [Fact]
    public void After_a_lost_or_refused_collect_the_endless_sale_catches_up_with_the_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(numbers: Edits.AtLogin("EndlessSale"));
        game.Expect("CollectEndlessSaleCommand: Error", "Json", "busy");
        var player = game.Server.ReadPlayer();
        game.ShowsPopup("EndlessSalePopup_id:treasure");

        // The second stage costs a single advert, even if it has to be collected twice. The third costs money.
        game.Network.Next("collect_endless_stage", Faults.Cut, Faults.Answer("""{ "error": "busy" }"""), Faults.Cut);
        // The faults are used in order: the answer for stage 0 is cut off, stage 1 is refused as
        // busy, and its second try is cut off too. After a cut the server has already moved on,
        // and the popup has to follow.
        TakeStage(game, 0);
        TakeStage(game, 1);
        DevOptions.Current.DebugAdsStatusFlag = false;
        TakeStage(game, 1);
        TakeStage(game, 2);
        game.UntilGone("PurchaseInProgressPopup");
        // Each stage counts once: 25,000 and 150,000 coins make 175,000, with 45 moves. A stage
        // booked twice would exceed that.
        game.UntilOwns(player.Coins.Total + 25000 + 150000, player.Moves.Total + 45);
    });

    [Fact]
    public void A_stage_that_was_paid_for_late_disappears_from_a_popup_that_was_opened_since() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(numbers: Edits.AtLogin("EndlessSale"));
        var player = game.Server.ReadPlayer();
        game.ShowsPopup("EndlessSalePopup_id:treasure");
        TakeStage(game, 0);
        TakeStage(game, 1);
        // Comes after the first two stages, because only the third costs money and needs a
        // receipt.
        LoseReceipts(game);
        TakeStage(game, 2);
        game.Until(() => game.ShowsText("your goods will follow"), 40);
        game.UntilGone("PurchaseInProgressPopup");
        game.CloseBy("stage/close");
        game.UntilBoard();
        // The popup opened here is a new one, which the purchase knows nothing of. The unpaid
        // stage is still in it.
        game.Tap("EndlessSale");
        game.ShowsPopup("EndlessSalePopup_id:treasure");

        game.Network.Heal();
        // TakeStage waits for stage 3 to lead the row. That happens only when the late receipt has
        // removed stage 2 from the new popup.
        TakeStage(game, 3);
        game.UntilOwns(player.Coins.Total + 225000, player.Moves.Total + 45);
    });

    [Fact]
    public void An_endless_sale_whose_time_runs_out_while_it_is_open_gives_nothing_more() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(numbers: Edits.AtLogin("EndlessSale"));
        game.ShowsPopup("EndlessSalePopup_id:treasure");
        game.Clock.Advance(TimeSpan.FromHours(48));
        game.Until(() => game.ShowsText("Ended"));

        // Taps the pixel directly, since TakeStage would first wait for a button that can be
        // pressed, and the ended sale should offer none.
        game.Tap(game.PixelOf(game.Find("stages").GetInChildren<EndlessSalePackage>()!.Transform.Find("buy")!.Object));
        game.Pass(1);

        Assert.Empty(game.Network.To("collect_endless_stage"));
        game.CloseBy("stage/close");
    });

    [Fact]
    public void After_a_purchase_the_flow_ends_with_no_other_sale_and_no_word_of_missing_coins() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers();
        // Adds a copy of the first sale under another id, so that two sales are waiting in the
        // queue when the first is bought.
        game.Network.Next("get_sales", Faults.Changed(text =>
        {
            var answer = JsonNode.Parse(text)!;
            var other = answer["salesData"]![0]!.DeepClone();
            other["saleId"] = "other";
            answer["salesData"]!.AsArray().Add(other);
            return answer.ToJsonString();
        }));
        var ends = 0;
        new OutOfCoinsPopupsFlowCommand().WithReachedEndOfFlowCallback(() => ends++).Execute();
        game.ShowsPopup("SalePopup_id:builders");
        Assert.Equal(2, PopupManager.TotalPopupsCountInQueue());

        game.Tap("buy");
        game.AnswerPurchase();
        // The purchase ends the flow at once. Neither the copied sale nor the popup about missing
        // coins may follow.
        game.Until(() => ends == 1);
        game.UntilNoPopup();
    });

    [Theory]
    [InlineData(0, "EndlessSalePopup_id:treasure")]
    [InlineData(2, "EndlessSalePopup_id:treasure")]
    [InlineData(3, null)]
    public void A_login_shows_three_popups_at_most_and_only_one_of_them_is_a_sale(int others, string? sale) => Isolated.Run(() =>
    {
        // With two others, those two and the endless sale make three popups, and the ordinary sale
        // is left out. With three others the limit is reached before any sale. With none, the
        // endless sale comes alone, so WinFrenzo adds no popup.
        string[] popups = ["WinFrenzo", .. Enumerable.Repeat("OutOfCoins", others), "EndlessSale", "Sales"];
        using var game = PlayedGame.StartWithOffers(numbers: Edits.AtLogin([.. popups]));

        List<string> shown = [];
        // Closes each popup as it comes and gives the next two seconds to appear; the loop ends
        // when none does.
        for (game.Pass(1); PopupManager.Instance.CurrentPopup is { } popup; game.Pass(2))
        {
            shown.Add(popup.popupName);
            popup.ClosePopup();
        }

        // A null sale is dropped by OfType, so the last case expects the three others alone.
        Assert.Equal(Enumerable.Repeat(PopupsNames.OUT_OF_COINS_POPUP, others).Append(sale).OfType<string>(), shown);
    });

    /// <summary>
    /// The fault lasts until the network heals, so a purchase made after this call is paid for but
    /// its goods are held back.
    /// </summary>
    static void LoseReceipts(PlayedGame game)
    {
        game.Expect("excute_recipt");
        game.Network.Always("excute_recipt", Faults.Refused);
    }

    /// <summary>
    /// Waits until this stage is the first in the row and can be tapped, then takes it, with a purchase or an advert if it needs one.
    /// </summary>
    static void TakeStage(PlayedGame game, int index)
    {
        // Waiting for the index as well keeps the tap from hitting the previous stage while it is
        // still in the row.
        game.Until(() => Head().Stage.stageIndex == index && Head().GetInChildren<VexoButton>()!.Interactable);
        game.Tap(game.PixelOf(Head().Transform.Find("buy")!.Object));
        // The first package is looked up again after the tap, so the choice relies on the tapped
        // stage still leading the row.
        if (Head().Stage.type == ButtonType.Purchase)
            game.AnswerPurchase();
        else if (Head().Stage.type == ButtonType.Ads)
            game.WatchAdvert();

        EndlessSalePackage Head() => game.Find("stages").GetInChildren<EndlessSalePackage>()!;
    }

    /// <summary>
    /// Options count from 0 in scene order. In the tide sale, 0 is the one for an advert and 1 is
    /// paid for; in the builders sale, 0 is paid for.
    /// </summary>
    internal static void TapOption(PlayedGame game, int index) =>
        game.Tap(game.PixelOf(game.Find("panel/layout").GetAllInChildren<SalePurchaseButton>()[index].Object));
}
