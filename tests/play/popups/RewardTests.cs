/*
 * Runs the game against a test server and checks how prizes travel from a push to the player's
 * balance. A prize either flies straight to its counter, goes to a subscriber that claims it, or
 * waits for a popup in which the player collects it. The tests push through the server when the
 * whole path matters and call the prize service directly when they need exact fields. They then
 * compare the client's winnings, the popup queue and the logged errors. A started game without
 * special settings shows 25,000 coins, which is the base of the sums below.
 */
using Gemtide.Server;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Gemtide.Play.Tests;

public sealed class RewardTests
{
    const string CollectPopup = PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE;
    const string Unclaimed = "NO ONE handled";

    static PrizeMessageService Prizes => PrizeMessageService.Instance;

    /// <summary>
    /// This is the client's balance, not the server's, so it can lag behind while coins are still
    /// flying or waiting in a popup.
    /// </summary>
    static long? ShownCoins => DataLayer.Instance.Winnings!.vexoCoins;

    [Fact]
    public void A_pushed_reward_reaches_its_counter_and_gives_the_board_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("NO ONE handled", "No Support for PlayFlyEffectCommand");
        game.Server.PushReward(Gift.Coins, 5000);
        game.Server.PushReward(Gift.ExtraMoves, 7);
        game.Server.PushReward(Gift.Shield, 2);

        game.ShowsPopup(PopupsNames.IDLE_POPUP);
        game.Picture("rewards-flying");
        // The server has already granted 5,000 coins, but the counter must not run ahead of the
        // animation. It moves from 25,000 to 30,000 in the wait below, along with moves from 50 to
        // 57.
        Assert.Equal(25_000, ShownCoins);

        game.Until(() => DataLayer.Instance.Winnings is { vexoCoins: 30_000, moves: 57, shields: 2 });
        // A prize with amount 0 has nothing to collect, so it must not leave a popup in the queue.
        Prizes.HandlePrize(new Message { giftType = AvailablePrizes.Coins, amount = 0, amountAfter = 30_000 });
        game.Pass(3);

        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Fact]
    public void The_prize_of_a_claw_left_from_the_last_session_arrives() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Claws = [1]);
        game.ShowsPopup(PopupsNames.IDLE_POPUP);
        game.UntilNoPopup();

        var (player, shown) = (game.Server.ReadPlayer(), DataLayer.Instance.Winnings!);
        // The claw has to be gone on the server as well, and all three totals must agree on both
        // sides. A prize shown but not booked, or booked but not shown, would fail here.
        Assert.Empty(player.Claws);
        Assert.Equal<long?>([player.Coins.Total, player.Moves.Total, player.Shields.Total], [shown.vexoCoins, shown.moves, shown.shields]);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_prize_without_an_owner_waits_for_the_queue_and_is_collected_in_the_popup() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("NO ONE handled");
        // This popup occupies the screen, so the prize that nobody claims has to wait until it is
        // closed.
        new OutOfCoinsPopupsFlowCommand().Execute();
        game.Server.PushReward(Gift.Coins, 1500, "nobody");
        // An expected message still lands in Errors, which makes it usable as the signal that the
        // service has found no owner.
        game.Until(() => game.Errors.Length > 0);
        game.Pass(3);
        Assert.Equal(1, PopupManager.TotalPopupsCountInQueue());

        game.Tap("panel/close");
        game.Until(() => PopupManager.Instance.CurrentPopup?.popupName == CollectPopup);
        game.Pass(0.2f);
        // The first tap leaves the balance at 25,000 while the title and amount can be read. The
        // second tap, further down, collects and brings it to 26,500.
        game.Tap("list/collect");
        game.Pass(3);
        Assert.Equal(25_000, ShownCoins);
        Assert.EndsWith("nobody", game.Find("title/label").Get<Label>()!.Text);
        Assert.StartsWith("1.5", game.Find("amount").Get<Label>()!.Text);

        game.Tap("list/collect");
        game.Pass(1.2f);
        game.Picture("rewards-collected");
        game.UntilNoPopup();
        Assert.Equal(26_500, ShownCoins);
        game.HasLogged(Unclaimed);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gift_that_comes_during_a_move_is_shown_when_no_gem_falls_any_more(bool isAutomatic) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // The short press makes a single move and the long one starts automatic play. The gift
        // must wait for the board in both modes.
        game.Hold("best-move", isAutomatic ? 1.3f : 0.1f);
        // Pushing before the move has begun would let the popup open on a resting board and prove
        // nothing.
        game.Until(() => !MatchManager.Instance.IsWaitingForPlayerTurn);
        game.Server.PushReward(Gift.Coins, 1500, FREE_PRIZES);

        game.ShowsPopup(CollectPopup);
        Assert.True(MatchManager.Instance.IsAtRest);
    });

    [Fact]
    public void Prizes_collected_late_leave_the_newer_bets_and_count_of_builds() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(PlayedGame.OnIsland(1, coins: 0, 0, 5, 5, 5, 5));
        game.Expect(Unclaimed);
        new OutOfCoinsPopupsFlowCommand().Execute();
        // The order matters: three unclaimed prizes come first and wait, then the moves and 6,000
        // coins arrive with newer data. Coins end at 0 + 5 + 6,000 = 6,005 and moves at 50 + 100 =
        // 150 before anything is collected.
        game.Server.PushReward(Gift.Coins, 5, "nobody");
        game.Server.PushReward(Gift.BuildFrenzo, 10, "nobody");
        game.Server.PushReward(Gift.WinFrenzo, 10, "nobody");
        game.Server.PushReward(Gift.ExtraMoves, 100);
        game.Server.PushReward(Gift.Coins, 6_000);
        game.Until(() => DataLayer.Instance.Winnings is { vexoCoins: 6_005, moves: 150 });
        // Taken after the newest data is in. Collecting the older prizes afterwards must not put
        // their outdated bets back.
        var bets = DataLayer.Instance.MoveOptions;

        game.Tap("panel/close");
        game.CollectPrizes();

        game.UntilNoPopup();
        Assert.Equal("1", game.TextOf("village/badge/label"));
        Assert.Equal(bets, DataLayer.Instance.MoveOptions);
    });

    [Theory]
    [InlineData("missing bundle")]
    [InlineData("destroyed")]
    [InlineData("relogin while waiting")]
    public void Prizes_survive_their_popup(string fate) => Isolated.Run(() =>
    {
        // The game is launched but not yet loaded, so the fault for the bundle is in place before
        // anything can download it.
        using var game = PlayedGame.Launch();
        game.Expect("Failed downloading", "OnFailedDownloading", "Command failed!");
        if (fate == "missing bundle")
            game.Network.Always("generic_collect_prizes_experience", Faults.Status(404));
        game.UntilLoaded();
        if (fate == "relogin while waiting")
            new OutOfCoinsPopupsFlowCommand().Execute();
        game.Pass(1);
        var prize = new Message
        {
            id = 7,
            giftType = AvailablePrizes.Coins,
            amount = 5,
            amountAfter = 25_005,
            vexoCoinsUpdateCount = 99,
            couponSource = FREE_PRIZES,
        };
        List<bool> handledAtCallback = [];

        Prizes.HandlePrize(prize);
        // The callback stores the state of the prize at the moment it runs. One true in the list
        // therefore proves both that it ran once and that the prize was handled before it.
        Prizes.CheckForPrizesByCouponSource(FREE_PRIZES, () => handledAtCallback.Add(prize.isHandled));
        game.Pass(1);
        if (fate == "destroyed")
            PopupManager.Instance.CurrentPopup!.Object.Destroy();
        // The prize was handed to the client alone and the server knows nothing of it, so after a
        // relogin the balance is not checked, just the callback and the queue.
        if (fate == "relogin while waiting")
            game.Relogin();
        else
            game.Until(() => ShownCoins == 25_005);
        game.Pass(7);

        Assert.Equal([true], handledAtCallback);
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Fact]
    public void The_first_tap_opens_a_chest_and_the_second_collects() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var prize = new Message { giftType = AvailablePrizes.Coins, amount = 5, amountAfter = 25_005, vexoCoinsUpdateCount = 99 };
        new ShowChestOpeningExperiencePopupCommand()
            .WithPopupData(new ChestObject.ChestData(CardDeckType.Purple, [prize]))
            .WithAutoShowPopup()
            .Execute();
        game.ShowsPopup(PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP);

        game.Tap("chest/collect");
        game.Step();
        Assert.NotNull(game.Shown("box/open")?.Get<Image>()!.Sprite);
        // Opening the box must not pay out yet. If the first tap also collected, the player would
        // never see what was inside.
        Assert.False(prize.isHandled);

        game.Tap("chest/collect");
        game.UntilNoPopup();
        Assert.Equal(25_005, ShownCoins);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_newest_subscriber_that_claims_a_prize_without_failing_gets_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("InvalidOperationException");
        // Subscribers are asked from the newest to the oldest. Number 4 has unsubscribed, 3
        // declines, 2 throws and is passed over, and 1 claims the prize, so 0 gets nothing.
        Subscriber[] all =
            [new(_ => true), new(_ => true), new(_ => throw new InvalidOperationException()), new(_ => false), new(_ => true)];
        Array.ForEach(all, Prizes.SubscribeForMessages);
        Prizes.Unsubscribe(all[^1]);

        game.Server.PushReward(Gift.Coins, 5, SALE_PURCHASE);
        game.Until(() => all[1].Taken > 0);
        game.Pass(3);

        Assert.Equal([0, 1, 0, 0, 0], all.Select(subscriber => subscriber.Taken));
        // A claimed prize is the subscriber's business. This one merely counts it, so the balance
        // stays as it was and no popup follows.
        Assert.Equal(25_000, ShownCoins);
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Fact]
    public void Waiting_prizes_survive_a_relogin_but_not_a_change_of_the_player() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        Message Prize(int id) => new() { id = id, giftType = AvailablePrizes.Coins, amount = 5, couponSource = FREE_PRIZES };
        Prizes.HandlePrize(Prize(1));
        game.Relogin();
        game.ShowsPopup(CollectPopup);

        Prizes.HandlePrize(Prize(2));
        // Another local id and no stored guest id make the next login a different player. Prizes
        // that still wait belong to the former one and must be dropped, or the new player would be
        // paid for them.
        ConstStoredPrefs.SetString(ConstStoredPrefs.OVERRIDE_LOCAL_ID_KEY, "somebody-else");
        ConstStoredPrefs.ResetKey(ConstStoredPrefs.GUEST_USER_GUID);
        var before = GameManager.GetUserId();
        game.Relogin();
        game.Pass(5);

        Assert.NotEqual(before, GameManager.GetUserId());
        Assert.False(PopupManager.IsAnyPopupInQueue());
        Assert.Equal(25_000, ShownCoins);
    });

    /// <summary>
    /// Grouping works on the given messages alone, so this test starts no game.
    /// </summary>
    [Fact]
    public void Grouping_sums_amounts_and_keeps_the_newest_total()
    {
        static Message Coins(long amount, int count, long after) =>
            new() { giftType = AvailablePrizes.Coins, amount = amount, vexoCoinsUpdateCount = count, amountAfter = after };
        static Message Deck(CardDeckType colour) => new() { giftType = AvailablePrizes.CardDeck, envelopeId = colour, amount = 1 };

        var groups = GroupAvailablePrizes(
            [Coins(10, 5, 100), Deck(CardDeckType.Blue), Coins(20, 7, 120), Deck(CardDeckType.Black), Coins(30, 7, 130)])!;

        // Coins merge although decks stand between them: 10 + 20 + 30 = 60. The total comes from
        // the highest update count, 7, and of the two messages with that count the first wins, so
        // it is 120 and not 130. Decks of different colours stay apart.
        Assert.Equal(
            [(60, 120, 7), (1, 0, 0), (1, 0, 0)],
            groups.Select(group => ((int)group.amount, (int)group.amountAfter, group.vexoCoinsUpdateCount)));
    }

    /// <summary>
    /// The given function decides whether a prize is claimed and may throw. Taken counts prizes
    /// that were handed over, not questions asked.
    /// </summary>
    sealed class Subscriber(Func<Message, bool> claims) : IPrizeMessageSubscriber
    {
        public int Taken { get; private set; }

        public bool CanHandlePrize(Message message) => claims(message);

        public void HandlePrize(Message message) => Taken++;
    }
}
