/*
 * Runs popup flows in a played game and checks what the player sees, what stays in the popup queue
 * and what reaches the server. A test starts or launches a PlayedGame, sets network faults before
 * the requests they are meant for, then swaps, taps or advances the clock and waits with helpers
 * such as ShowsPopup and UntilNoPopup. Errors that a test provokes are announced with Expect
 * beforehand. The tests share no fields, and each runs inside Isolated.Run.
 */
using Feature.IdlePopup;
using Vexo.Analytics;
using Vexo.UI;
using static Vexo.UI.PopupsFlowCommand;

namespace Gemtide.Play.Tests;

public sealed class FlowTests
{
    [Fact]
    public void Without_moves_the_player_learns_when_the_next_ones_come_and_gets_back_to_the_board() => Isolated.Run(() =>
    {
        // One move is left, so the first swap spends it and brings up the popup, while the second
        // swap is tried with none.
        using var game = PlayedGame.Start(player => player.Moves.Set(1));
        game.UntilBoard();
        game.SetBoard("..r", "rr.");

        game.Swap(new(2, 1), new(2, 0));
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        Assert.Contains("10 new moves", game.Find("panel/sentence").Get<Label>()!.Text);
        // The pattern accepts 00:02:50 to 00:02:59 besides the full three minutes, as the
        // countdown may have run for some seconds before it is read.
        Assert.Matches("00:02:5.|00:03:00", game.Find("countdown/label").Get<Label>()!.Text);
        Assert.EndsWith(game.TextOf("refill/time"), game.TextOf("countdown/label"));
        Assert.False(game.Gameplay.allowInteraction);

        game.CloseBy("panel/close");
        Assert.True(game.Gameplay.allowInteraction);

        game.Swap(new(2, 1), new(2, 0));
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        // Three minutes cover the whole countdown, so the refill falls due while the popup is
        // open. It must then close without a tap and leave 10 moves.
        game.Clock.Advance(TimeSpan.FromMinutes(3));
        game.UntilNoPopup();
        Assert.Equal(10, DataLayer.Instance.Winnings!.moves);

        Assert.Equal(2, game.Server.ClientEvents.Count(sent => sent is { St1: "popup", St2: "out_of_moves", Name: "impression" }));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Late_offers_for_missing_moves_come_once_and_not_after_the_next_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithOffers(player => player.Moves.Set(0));
        game.UntilBoard();
        // Late sales replies let the second swap come while the offers for the first are still
        // outstanding. One sale popup and one out-of-moves popup must then do for both swaps.
        game.Network.Next("get_sales", Faults.Late(4), Faults.Late(4));
        SwapInVain();
        SwapInVain();
        game.ShowsPopup("SalePopup_id:tide");
        PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        game.CloseBy("panel/close");
        game.Pass(3);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        SwapInVain();
        // The refill ends the shortage that the third swap ran into, so an offer turning up after
        // the next move would be out of place. The empty queue below rules it out.
        game.Clock.Advance(TimeSpan.FromMinutes(3));
        game.Until(() => DataLayer.Instance.Winnings!.moves > 0);
        game.PlayBestMove();
        game.Pass(5);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        void SwapInVain()
        {
            game.Swap(new(4, 4), new(5, 4));
            game.Pass(1);
        }
    });

    [Fact]
    public void Out_of_coins_two_taps_open_the_store_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var ends = 0;
        new OutOfCoinsPopupsFlowCommand().WithReachedEndOfFlowCallback(() => ends++).Execute();
        new OutOfCoinsPopupsFlowCommand().WithReachedEndOfFlowCallback(() => ends++).Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        game.Picture("popup-store-offer");

        game.Tap("panel/store");
        game.Tap("panel/store");
        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        game.CloseBy("stage/close");

        // Both flows reach their end although the player saw one popup: two callbacks, but a
        // single impression and a single click.
        Assert.Equal(2, ends);
        Assert.Equal(["impression", "click"], game.Server.ClientEvents.Where(sent => sent.St2 == "out_of_coins").Select(sent => sent.Name));
    });

    [Fact]
    public void A_flow_passes_over_what_cannot_be_shown() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        // The news feed has to fail during loading already, so the fault is set before
        // UntilLoaded.
        game.Network.Always("news_feed", Faults.Status(404));
        game.UntilLoaded();
        game.Expect("News_Feed", "news_feed", "Command failed!", "can't be opened");
        var ends = 0;
        // OutOfCoins is the last of five entries and the only one that opens, so its popup proves
        // that the flow got past the four before it.
        PopupType[] popups = [PopupType.Undefined, PopupType.NewsFeed, (PopupType)99, PopupType.UpdatePopup, PopupType.OutOfCoins];
        new PopupsFlowCommand(popups, SaleTriggerType.loginPopups).WithReachedEndOfFlowCallback(() => ends++).Execute();

        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        Assert.Equal(0, ends);
        game.Tap(new Vector2(20, 20));
        game.UntilNoPopup();

        Assert.Equal(1, ends);
        game.HasLogged("News_Feed", "news_feed", "GetPopupCommand: Command failed!", "99 can't be opened");
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_update_can_be_put_off_only_if_the_server_still_accepts_this_version(bool isAccepted) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(server: Edits.Server(Edits.AtLogin("UpdatePopup")));
        game.Expect("FinishLogin", "HTTP ERROR");
        // This reply decides the case: with 1.1.1 as the recent version the update stays optional,
        // while status 555 makes it compulsory.
        game.Network.Always("finish_login", isAccepted
            ? Faults.Replaced(("\"recentVersion\":\"1.1.0\"", "\"recentVersion\":\"1.1.1\""))
            : Faults.Status(555));
        game.ShowsPopup(PopupsNames.FORCE_UPDATE_VERSION_POPUP);
        game.Picture($"popup-update-{(isAccepted ? "offered" : "forced")}");

        Assert.Equal(isAccepted, game.Shown("panel/close") != null);
        game.Tap("panel/button");
        game.Tap(new Vector2(20, 20));
        game.Pass(10);

        Assert.Equal([new Uri(GameManager.GetAndroidStoreUrl())], game.OpenedAddresses);
        // The same two taps are made in both cases. They leave 0 popups if the update is optional
        // and 1 if it is forced.
        Assert.Equal(isAccepted ? 0 : 1, PopupManager.TotalPopupsCountInQueue());
    });

    [Fact]
    public void The_wait_popup_lasts_from_the_first_request_to_the_last_close_or_the_time_out() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("due to timeout");
        var waits = IdlePopupService.Instance;
        waits.OpenIdlePopup();
        waits.CloseIdlePopup();
        game.Step(3);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        // Two opens and one close leave one request outstanding, so the popup must stay. It is
        // still there 20 + 29 = 49 seconds after the first open, because the time out counts from
        // the second; at 29 + 1.1 = 30.1 seconds after that one it is gone.
        waits.OpenIdlePopup();
        game.Pass(20);
        waits.OpenIdlePopup();
        waits.CloseIdlePopup();
        game.Pass(29);
        Assert.Equal(1, PopupManager.TotalPopupsCountInQueue());

        game.Pass(1.1f);
        Assert.False(PopupManager.IsAnyPopupInQueue());
        game.HasLogged("due to timeout");
    });

    [Fact]
    public void Client_events_wait_for_the_player_and_are_never_sent_again() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("Error sending client event", "HTTP ERROR");
        static void Send(string name) => new SendClientEventCommand(GameEventSource.Popup, name, EventType.click).Execute();
        Send("one");
        Send("two");
        game.UntilLoaded();
        // The fault is used up by the next request, which carries "lost", so "three" gets through.
        game.Network.Next("client_events", Faults.Status(500));
        Send("lost");
        Send("three");
        game.Relogin();

        Assert.Equal(
            ["first_open", "one", "two", "registration", "three", "registration"], game.Server.ClientEvents.Select(sent => sent.St2));
        // A second attempt at "lost" would show up as a name in the list above or as one more
        // request here.
        Assert.Equal(4, game.Network.To("client_events").Count);
        Assert.Empty(game.Notices);
    });
}
